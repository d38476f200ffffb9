import { useLingui } from '@lingui/react';
import type { Ref } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';
import { useGuideAnchor } from '@/features/onboarding/guides/guides';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { Side } from '@/features/quick-design/sides';
import {
  multiSurfaceCombos,
  singleComboForSurface,
  singleSurfaceCombos,
  surfaceDisplayName,
} from '@/features/quick-design/templates/print-combos';
import type { PrintCombo } from '@/features/quick-design/templates/schema';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';

/** Chooses whether one side is printed or both, and which of them is on the canvas. */
export function PrintComboBar({ onSelectionChange }: { onSelectionChange?: () => void }) {
  const { _ } = useLingui();
  const { combos, selectedCombo, templateSurfaces } = usePrintCombo();
  const activeSide = useDesignStore((design) => design.activeSide);
  const setSelectedCombo = useDesignStore((design) => design.setSelectedCombo);
  const setActiveSide = useDesignStore((design) => design.setActiveSide);
  const guideAnchor = useGuideAnchor('qd-print-side');
  if (!selectedCombo) return null;
  const isTwoSided = selectedCombo.surfaces.length > 1;
  if (combos.length === 1 && !isTwoSided) return null;

  const singles = singleSurfaceCombos(combos);
  const [double] = multiSurfaceCombos(combos);
  const sides = isTwoSided ? selectedCombo.surfaces : singles.flatMap(({ surfaces }) => surfaces);
  const selectedSide = isTwoSided ? activeSide : selectedCombo.surfaces[0];

  const choose = (combo: PrintCombo | null | undefined) => {
    if (!combo || combo.key === selectedCombo.key) return;
    setSelectedCombo(combo.key, combo.surfaces);
    onSelectionChange?.();
  };
  const show = (side: Side) => {
    if (!isTwoSided) return choose(singleComboForSurface(combos, side));
    if (side === activeSide) return;
    setActiveSide(side);
    onSelectionChange?.();
  };
  const nameOf = (side: Side) =>
    surfaceDisplayName(templateSurfaces, side) ??
    (side === 'back' ? _('V6nL9t' /* Back side */) : _('yIKtZz' /* Front side */));
  return (
    <View className="flex-row flex-wrap items-center justify-between gap-2 px-page-gutter py-1">
      <View className="flex-row rounded-full bg-muted-surface p-0.5">
        {singles.length > 0 && (
          <Segment
            isSelected={!isTwoSided}
            label={_('gB2xLs' /* Single-sided */)}
            onPress={() => choose(singleComboForSurface(combos, activeSide) ?? singles[0])}
          />
        )}
        {double && (
          <Segment
            isSelected={isTwoSided}
            label={_('cU4nOc' /* Two-sided */)}
            onPress={() => choose(double)}
          />
        )}
      </View>
      {sides.length > 0 && (
        <View className="flex-row rounded-full bg-muted-surface p-0.5">
          {sides.map((side) => (
            <Segment
              key={side}
              isSelected={side === selectedSide}
              label={nameOf(side)}
              onPress={() => show(side)}
              // The guide leads to the side that is still to be designed.
              {...(side !== selectedSide && guideAnchor)}
            />
          ))}
        </View>
      )}
    </View>
  );
}

type SegmentProps = {
  ref?: Ref<View>;
  label: string;
  isSelected: boolean;
  onPress: () => void;
};

const Segment = ({ ref, label, isSelected, onPress }: SegmentProps) => (
  <Pressable
    ref={ref}
    {...ariaState({ selected: isSelected })}
    accessibilityLabel={label}
    className={cn(
      'min-h-8 items-center justify-center rounded-full px-3 active:opacity-pressed',
      isSelected && 'bg-foreground',
    )}
    hitSlop={{ top: 8, bottom: 8 }}
    onPress={onPress}
    role="button"
  >
    <Typography
      className={cn('text-sm', isSelected ? 'text-background' : 'text-muted-foreground')}
      weight="medium"
    >
      {label}
    </Typography>
  </Pressable>
);
