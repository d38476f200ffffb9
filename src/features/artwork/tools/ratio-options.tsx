import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

import type { ArtworkRatio } from '../document';

const OPTIONS: ArtworkRatio[] = ['default', '1:1', '3:4', '16:9'];
const SHAPES = {
  '1:1': { width: 24, height: 24 },
  '3:4': { width: 20, height: 28 },
  '16:9': { width: 28, height: 16 },
};

function shapeOf(ratio: ArtworkRatio, defaultAspectRatio: number) {
  if (ratio !== 'default') return SHAPES[ratio];
  const aspect = Math.min(Math.max(defaultAspectRatio, 0.25), 4);
  if (aspect === 1) return SHAPES['1:1'];
  return aspect > 1 ? { width: 16 * aspect, height: 16 } : { width: 20, height: 20 / aspect };
}

type RatioOptionsProps = {
  ratio: ArtworkRatio;
  defaultAspectRatio: number;
  onChange: (ratio: ArtworkRatio) => void;
};

/** The shapes that the canvas can have. */
export function RatioOptions({ ratio, defaultAspectRatio, onChange }: RatioOptionsProps) {
  const { _ } = useLingui();
  return (
    <View className="flex-row gap-2 px-page-gutter">
      {OPTIONS.map((option) => {
        const selected = option === ratio;
        return (
          <Pressable
            key={option}
            {...ariaState({ selected })}
            className={cn(
              'h-20 flex-1 items-center justify-center rounded-control border border-border bg-card active:opacity-pressed',
              selected && 'border-stroke-selected-brand bg-surface-selected-brand',
            )}
            onPress={() => onChange(option)}
            role="button"
          >
            <View className="h-8 items-center justify-center">
              <View
                className={cn(
                  'rounded-xs border-2 border-input',
                  selected && 'border-stroke-selected-brand',
                )}
                style={shapeOf(option, defaultAspectRatio)}
                testID={`artwork-ratio-preview-${option}`}
              />
            </View>
            <Typography
              className={cn('text-xs', selected && 'text-content-brand')}
              weight={selected ? 'semibold' : 'normal'}
            >
              {option === 'default' ? _('ozxBe2' /* Default */) : option}
            </Typography>
          </Pressable>
        );
      })}
    </View>
  );
}
