/*
 * Shows the pill action in two variants, each pressable and disabled, then with a long label.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { PillAction } from '@/components/ui/pill-action';
import { LONG_CHINESE } from './long-texts';
import { State } from './state-section';

export function PillActionStates() {
  // One flag serves both variants, so pressing either makes both busy for two seconds.
  // StateSection mounts this component once per theme, so the copy in the other theme stays idle.
  const [isPending, setIsPending] = useState(false);
  const start = () => {
    setIsPending(true);
    setTimeout(() => setIsPending(false), 2000);
  };
  return (
    <>
      {(['secondary', 'primary'] as const).map((variant) => (
        <State key={variant} name={`${variant}: busy when pressed, disabled`}>
          <View className="flex-row gap-3">
            <PillAction onPress={start} pending={isPending} variant={variant}>
              Load again
            </PillAction>
            <PillAction disabled variant={variant}>
              Load again
            </PillAction>
          </View>
        </State>
      ))}
      <State name="Long label">
        <PillAction>{LONG_CHINESE}</PillAction>
      </State>
    </>
  );
}
