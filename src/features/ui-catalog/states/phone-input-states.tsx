/*
 * Shows a phone input that can be typed in, with the kept value below it, and a disabled one with
 * a fixed number.
 */
import { useState } from 'react';

import { PhoneInput } from '@/components/ui/phone-input';
import { Typography } from '@/components/ui/typography';
import { State } from './state-section';

export function PhoneInputStates() {
  // Empty at first, and an empty string is falsy, so the text reads "Kept: nothing".
  const [digits, setDigits] = useState('');
  return (
    <>
      <State name="Type or paste a number">
        <PhoneInput onChangeText={setDigits} value={digits} />
        <Typography type="body-sm">Kept: {digits || 'nothing'}</Typography>
      </State>
      <State name="Filled, disabled">
        <PhoneInput editable={false} onChangeText={setDigits} value="13800138000" />
      </State>
    </>
  );
}
