/*
 * Lets the user choose the shape of the picture and, where offered, whether to stay close to the
 * original work. The panel keeps no state: the current ratio and switch come in as props, and a
 * press goes out through the callbacks. The ratio strings serve as list keys, labels, values and
 * the source of the drawn icons, so they have to keep the form width:height.
 */
import { useLingui } from '@lingui/react';
import { SlidersHorizontalIcon } from 'phosphor-react-native/src/icons/SlidersHorizontal';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Switch } from '@/components/ui/switch';
import { Typography } from '@/components/ui/typography';

/** From tall to wide. A template may begin with another one. */
export const TEMPLATE_EDITOR_ASPECT_RATIOS = ['9:16', '3:4', '1:1', '4:3', '16:9'] as const;

type TemplateOutputPanelProps = {
  /**
   * May be a ratio outside the fixed list. A template with '2:3' shows that in the heading, while
   * none of the options is marked as selected.
   */
  value: string;
  onChange: (ratio: string) => void;
  /**
   * False leaves the switch out altogether; useReference keeps its value and is just not shown.
   */
  showReferenceSwitch: boolean;
  useReference: boolean;
  onReferenceChange: (useReference: boolean) => void;
};

/** What the picture will be like, whatever is on it. */
export function TemplateOutputPanel({
  value,
  onChange,
  showReferenceSwitch,
  useReference,
  onReferenceChange,
}: TemplateOutputPanelProps) {
  const { _ } = useLingui();
  // Used both as the visible text and as the name of the switch, so that what is read aloud
  // matches the screen.
  const referenceLabel = _('OEExXn' /* Stay close to the original work */);
  return (
    <View className="gap-3" testID="template-editor-aspect-panel">
      <View className="flex-row items-center gap-3">
        <Icon as={SlidersHorizontalIcon} className="text-muted-foreground" size={20} />
        <View className="flex-1">
          <Typography className="text-sm" weight="bold">
            {_('sZ3-Kn' /* Aspect ratio */)}
          </Typography>
          <Typography color="muted" type="body-xs">
            {_('JJ0VvV' /* Generates a {value} image */, { value })}
          </Typography>
        </View>
        <Typography className="text-sm tabular-nums" weight="semibold">
          {value}
        </Typography>
      </View>
      <View className="gap-3" testID="template-editor-aspect-content">
        <View className="flex-row gap-2" testID="template-editor-aspect-ratio-rail">
          {TEMPLATE_EDITOR_ASPECT_RATIOS.map((ratio) => (
            <RatioOption
              key={ratio}
              isSelected={ratio === value}
              onPress={() => onChange(ratio)}
              ratio={ratio}
            />
          ))}
        </View>
        {showReferenceSwitch && (
          <View className="min-h-12 flex-row items-center justify-between gap-3">
            <Typography className="shrink text-sm">{referenceLabel}</Typography>
            <Switch
              accessibilityLabel={referenceLabel}
              checked={useReference}
              onCheckedChange={onReferenceChange}
            />
          </View>
        )}
      </View>
    </View>
  );
}

type RatioOptionProps = { ratio: string; isSelected: boolean; onPress: () => void };

/**
 * Background, text and icon change colour together on isSelected. Changing one of them alone would
 * put the wrong foreground on the dark or light fill.
 */
function RatioOption({ ratio, isSelected, onPress }: RatioOptionProps) {
  return (
    <Pressable
      {...ariaState({ selected: isSelected })}
      accessibilityLabel={ratio}
      className={cn(
        'flex-1 items-center gap-1 rounded-card-compact border py-2.5',
        isSelected
          ? 'border-action-neutral bg-action-neutral'
          : 'border-border bg-card active:bg-surface-pressed',
      )}
      onPress={onPress}
      role="button"
      testID={`template-editor-aspect-option-${ratio}`}
    >
      <AspectRatioIcon ratio={ratio} selected={isSelected} />
      <Typography
        className={cn('text-xs tabular-nums', isSelected && 'text-on-action-neutral')}
        weight={isSelected ? 'semibold' : 'normal'}
      >
        {ratio}
      </Typography>
    </Pressable>
  );
}

/**
 * Length of the longer side of the drawn frame, before its shape is applied to the other side.
 */
const LONG_SIDE = 28;

/**
 * Draws a frame in the proportions of the ratio. It is hidden from screen readers because the
 * option around it already carries the ratio as its label.
 */
export function AspectRatioIcon({ ratio, selected }: { ratio: string; selected: boolean }) {
  // The defaults fill in a missing part, so '3' is read as 3 by 1. They don't catch a part that
  // isn't a number, which becomes NaN and spoils both sides.
  const [width = 1, height = 1] = ratio.split(':').map(Number);
  // Scaling by the longer side makes tall and wide frames equally long: '16:9' gives 28 / 16 =
  // 1.75 and a frame of 28 by 15.75, '3:4' gives 28 / 4 = 7 and 21 by 28.
  const scale = LONG_SIDE / Math.max(width, height);
  return (
    <View
      aria-hidden
      className="h-8 items-center justify-center"
      importantForAccessibility="no-hide-descendants"
      testID={`aspect-ratio-icon-${ratio}`}
    >
      <View
        className={cn(
          'rounded-sm border-2',
          selected ? 'border-on-action-neutral' : 'border-muted-foreground',
        )}
        style={{ width: width * scale, height: height * scale }}
      />
    </View>
  );
}
