/*
 * Shows bottom bars holding one action, a price with an action, and several actions. Only the
 * first has behaviour: its button goes busy for a moment when pressed. In the others `flex-1`,
 * `shrink` and `justify-between` decide how the width is shared.
 */
import { ChatCircleDotsIcon } from 'phosphor-react-native/src/icons/ChatCircleDots';
import { useState } from 'react';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { State } from './state-section';

export function BottomBarStates() {
  const [isSaving, setIsSaving] = useState(false);
  // Imitates a save with a timer: the flag turns on at once and off after 1500 ms. No work is done
  // in between, and only the first button reads the flag.
  const save = () => {
    setIsSaving(true);
    setTimeout(() => setIsSaving(false), 1500);
  };
  return (
    <>
      <State name="One action">
        <BottomBar>
          <Button className="flex-1" onPress={save} pending={isSaving}>
            Save address
          </Button>
        </BottomBar>
      </State>
      <State name="An amount and an action">
        <BottomBar className="justify-between">
          <PriceText amount="128.00" size="lg" smallDecimals />
          <Button className="shrink px-8" variant="brand">
            Confirm order
          </Button>
        </BottomBar>
      </State>
      <State name="Several actions">
        <BottomBar>
          <Button accessibilityLabel="Customer service" size="icon" variant="ghost">
            <Icon as={ChatCircleDotsIcon} size={24} />
          </Button>
          <Button className="flex-1" variant="outline">
            Add to cart
          </Button>
          <Button className="flex-1">Buy now</Button>
        </BottomBar>
      </State>
    </>
  );
}
