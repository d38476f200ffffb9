/*
 * Shows each button variant idle, busy, disabled and as an icon, then the sizes, long labels and a
 * button that turns busy when pressed. The variants come from the button module's own map, so the
 * rows follow that map.
 */
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { useState } from 'react';
import { View } from 'react-native';

import { Button, BUTTON_FOREGROUND, type ButtonVariant } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * `Object.keys` is typed as `string[]`, so the cast restores the variant names. A variant added to
 * `BUTTON_FOREGROUND` gets its row here by itself.
 */
const VARIANTS = Object.keys(BUTTON_FOREGROUND) as ButtonVariant[];

function BusyButton() {
  const [isBusy, setIsBusy] = useState(false);
  // Turns the busy state on at once and off after 1500 ms, which shows the change both ways; the
  // busy buttons in the variant rows stay fixed.
  const save = () => {
    setIsBusy(true);
    setTimeout(() => setIsBusy(false), 1500);
  };
  return (
    <Button className="self-start" onPress={save} pending={isBusy}>
      <Icon as={HeartIcon} />
      <Button.Label>Keep this design</Button.Label>
    </Button>
  );
}

/**
 * Text alone is passed as a plain child, while an icon with text needs `Button.Label` beside it.
 * The icon-only button has no text, so its accessibility label is built from the variant, such as
 * "outline icon".
 */
export function ButtonStates() {
  return (
    <>
      {VARIANTS.map((variant) => (
        <State key={variant} name={`${variant}: idle, busy, disabled, icon`}>
          <View className="flex-row gap-2">
            <Button className="flex-1" size="sm" variant={variant}>
              Save
            </Button>
            <Button className="flex-1" pending size="sm" variant={variant}>
              Save
            </Button>
            <Button className="flex-1" disabled size="sm" variant={variant}>
              Save
            </Button>
            <Button
              accessibilityLabel={`${variant} icon`}
              className="size-10"
              size="icon"
              variant={variant}
            >
              <Icon as={HeartIcon} />
            </Button>
          </View>
        </State>
      ))}
      <State name="Busy for a moment when pressed">
        <BusyButton />
      </State>
      <State name="Sizes">
        <Button size="sm">Small</Button>
        <Button>Default</Button>
        <Button size="lg">Large</Button>
        <Button className="rounded-full">Pill</Button>
      </State>
      <State name="Long labels">
        <Button>{LONG_ENGLISH}</Button>
        <Button size="sm" variant="outline">
          <Icon as={HeartIcon} />
          <Button.Label>{LONG_CHINESE}</Button.Label>
        </Button>
      </State>
    </>
  );
}
