/*
 * Shows a radio group as labelled rings, as a disabled pair and as tiles drawn by the caller. The
 * first and last groups are controlled by one state, so a choice in either moves both, while the
 * disabled one is fixed on S. Each tile is drawn by a render function, which gets isSelected and
 * picks the border, background, text colour and weight from it.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import {
  RadioGroup,
  RadioGroupItem,
  RadioGroupOption,
  RadioGroupRow,
} from '@/components/ui/radio-group';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE } from './long-texts';
import { State } from './state-section';

export function RadioGroupStates() {
  // Holds the value of an item, not its index. S and M occur in both live groups, so they show as
  // chosen in both. The long text exists only among the rings: choosing it matches the value of no
  // tile. L exists only among the tiles and is disabled there.
  const [size, setSize] = useState('S');
  return (
    <>
      <State name="Rings with labels">
        <RadioGroup
          accessibilityLabel="Size"
          className="gap-0"
          onValueChange={setSize}
          value={size}
        >
          {['S', 'M', LONG_CHINESE].map((value) => (
            <RadioGroupRow key={value} label={value} value={value} />
          ))}
        </RadioGroup>
      </State>
      <State name="Disabled">
        <RadioGroup
          accessibilityLabel="Disabled size"
          className="flex-row gap-6"
          disabled
          onValueChange={setSize}
          value="S"
        >
          <RadioGroupItem accessibilityLabel="Disabled S" value="S" />
          <RadioGroupItem accessibilityLabel="Disabled M" value="M" />
        </RadioGroup>
      </State>
      <State name="Options with a look of their own">
        <RadioGroup
          accessibilityLabel="Size as tiles"
          className="flex-row gap-2"
          onValueChange={setSize}
          value={size}
        >
          {['S', 'M', 'L'].map((value) => (
            <RadioGroupOption key={value} disabled={value === 'L'} value={value}>
              {({ isSelected }: { isSelected: boolean }) => (
                <View
                  className={cn(
                    'size-12 items-center justify-center rounded-control border',
                    isSelected
                      ? 'border-stroke-selected-brand bg-surface-selected-brand'
                      : 'border-border',
                    value === 'L' && 'opacity-disabled',
                  )}
                >
                  <Typography
                    className={isSelected ? 'text-content-brand' : undefined}
                    type="body-sm"
                    weight={isSelected ? 'semibold' : 'normal'}
                  >
                    {value}
                  </Typography>
                </View>
              )}
            </RadioGroupOption>
          ))}
        </RadioGroup>
      </State>
    </>
  );
}
