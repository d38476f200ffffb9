/*
 * Shows checkboxes in their plain, fixed and recoloured forms. One ticked flag is shared by the
 * first box, the box with the long label and that label itself, so a press on one of them shows on
 * both boxes. The remaining boxes have a fixed value and no change handler.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Checkbox } from '@/components/ui/checkbox';
import { Label } from '@/components/ui/label';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

export function CheckboxStates() {
  // The boxes hand their new value straight to the setter, while the label has no value to give
  // and flips the one from the current render.
  const [isTicked, setIsTicked] = useState(false);
  // In the dark row the boolean itself tells the two boxes apart, so it is turned into the keys
  // "true" and "false".
  return (
    <>
      <State name="Press me, ticked, disabled, disabled and ticked">
        <View className="flex-row gap-6">
          <Checkbox
            accessibilityLabel="Press me"
            checked={isTicked}
            onCheckedChange={setIsTicked}
          />
          <Checkbox accessibilityLabel="Ticked" checked />
          <Checkbox accessibilityLabel="Disabled" disabled />
          <Checkbox accessibilityLabel="Disabled and ticked" checked disabled />
        </View>
      </State>
      <State name="With a long label">
        <View className="flex-row items-center gap-3">
          <Checkbox
            accessibilityLabel={LONG_ENGLISH}
            checked={isTicked}
            onCheckedChange={setIsTicked}
          />
          <View className="flex-1">
            <Label onPress={() => setIsTicked(!isTicked)}>{LONG_ENGLISH}</Label>
          </View>
        </View>
      </State>
      <State name="On a dark video">
        <View className="flex-row gap-6 rounded-control bg-black p-4">
          {[true, false].map((checked) => (
            <Checkbox
              key={String(checked)}
              accessibilityLabel="White"
              checked={checked}
              className="size-[18px]! border-white! bg-transparent!"
              iconClassName="text-black"
              indicatorClassName="bg-white!"
            />
          ))}
        </View>
      </State>
    </>
  );
}
