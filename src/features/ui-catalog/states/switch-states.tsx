/*
 * Shows a switch that can be pressed beside three fixed ones, then toggles in two variants. Each
 * variant has three sizes that can be pressed and a disabled one with an icon alone. The live
 * controls are all driven by one flag, which also fills the heart in the toggles.
 */
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { useState } from 'react';
import { View } from 'react-native';

import { Switch } from '@/components/ui/switch';
import { Toggle, ToggleIcon, ToggleLabel } from '@/components/ui/toggle';
import { State } from './state-section';

export function SwitchStates() {
  // Shared by the first switch and the six sized toggles, so pressing any of them flips all seven.
  // The fixed switches and the disabled toggles neither read nor set it.
  const [isOn, setIsOn] = useState(false);
  return (
    <>
      <State name="Switch: press me, on, disabled, disabled and on">
        <View className="flex-row gap-6">
          <Switch accessibilityLabel="Press me" checked={isOn} onCheckedChange={setIsOn} />
          <Switch accessibilityLabel="On" checked />
          <Switch accessibilityLabel="Disabled" disabled />
          <Switch accessibilityLabel="Disabled and on" checked disabled />
        </View>
      </State>
      {(['default', 'outline'] as const).map((variant) => (
        <State key={variant} name={`Toggle, ${variant}: three sizes, disabled`}>
          <View className="flex-row flex-wrap items-center gap-2">
            {(['sm', 'default', 'lg'] as const).map((size) => (
              <Toggle
                key={size}
                accessibilityLabel={`${variant} ${size}`}
                onPressedChange={setIsOn}
                pressed={isOn}
                size={size}
                variant={variant}
              >
                <ToggleIcon as={HeartIcon} weight={isOn ? 'fill' : 'regular'} />
                <ToggleLabel>Like</ToggleLabel>
              </Toggle>
            ))}
            <Toggle accessibilityLabel={`${variant} disabled`} disabled variant={variant}>
              <ToggleIcon as={HeartIcon} />
            </Toggle>
          </View>
        </State>
      ))}
    </>
  );
}
