/*
 * Shows progress bars without a value, at 50 and at 150, and one that a button moves on.
 */
import { useState } from 'react';

import { Button } from '@/components/ui/button';
import { Progress } from '@/components/ui/progress';
import { State } from './state-section';

export function ProgressStates() {
  // Grows by 35 and wraps at 110: 20, 55, 90, then 125 becomes 15. It can pass 100, as 70 gives
  // 105.
  const [value, setValue] = useState(20);
  return (
    <>
      <State name="None, half, beyond the end">
        <Progress />
        <Progress value={50} />
        <Progress value={150} />
      </State>
      <State name="Moving">
        <Progress value={value} />
        <Button onPress={() => setValue((value + 35) % 110)} size="sm" variant="secondary">
          Move on
        </Button>
      </State>
    </>
  );
}
