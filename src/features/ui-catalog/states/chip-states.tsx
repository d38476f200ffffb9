/*
 * Shows chips as a single choice, in three sizes, disabled, and with a label too long for its
 * line. The name of the chosen chip is the one piece of state; colours, variant, font weight and
 * the selected state for screen readers are worked out from it on each render.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Chip, ChipLabel } from '@/components/ui/chip';
import { cn } from '@/components/ui/class-names';
import { LONG_CHINESE } from './long-texts';
import { State } from './state-section';

/**
 * Gives the chips of the size row a press handler, next to a disabled chip that has none.
 */
const doNothing = () => {};

export function ChipStates() {
  // Holding one name rather than a flag per chip keeps two chips from being selected together.
  // Pressing "Mugs" stores that name, and in the next render "All" no longer matches. The starting
  // value has to be one of the listed names, or no chip starts selected.
  const [chosen, setChosen] = useState('All');
  return (
    <>
      <State name="A choice">
        <View className="flex-row gap-2">
          {['All', 'Shirts', 'Mugs'].map((name) => (
            <Chip
              key={name}
              accessibilityState={{ selected: name === chosen }}
              className={cn(
                'rounded-full border px-4 py-2',
                name === chosen
                  ? 'border-stroke-selected-brand bg-surface-selected-brand'
                  : 'border-border bg-background',
              )}
              color={name === chosen ? 'accent' : 'default'}
              onPress={() => setChosen(name)}
              variant={name === chosen ? 'soft' : 'tertiary'}
            >
              <ChipLabel className={name === chosen ? 'font-semibold' : undefined}>
                {name}
              </ChipLabel>
            </Chip>
          ))}
        </View>
      </State>
      <State name="Sizes, disabled">
        <View className="flex-row items-center gap-2">
          {(['sm', 'md', 'lg'] as const).map((size) => (
            <Chip key={size} onPress={doNothing} size={size} variant="secondary">
              <ChipLabel>{size}</ChipLabel>
            </Chip>
          ))}
          <Chip disabled variant="secondary">
            <ChipLabel>disabled</ChipLabel>
          </Chip>
        </View>
      </State>
      <State name="Long label">
        <Chip variant="secondary">
          <ChipLabel numberOfLines={1}>{LONG_CHINESE}</ChipLabel>
        </Chip>
      </State>
    </>
  );
}
