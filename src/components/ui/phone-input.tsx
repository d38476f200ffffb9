/*
 * Shows a phone number field with a fixed +86 in front. The caller's value is grouped by
 * formatPhoneDigits on its way into FieldRow, and changed text passes through readPhoneDigits
 * before onChangeText hears of it, so the spacing belongs to the display and not to the caller's
 * state. The field keeps no number of its own.
 */
import { useLingui } from '@lingui/react';
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { Pressable } from 'react-native';

import { formatPhoneDigits, formatTypedPhone, readPhoneDigits } from '@/lib/phone-number';

import { FieldRow } from './field-row';
import { Icon } from './icon';
import type { InputProps } from './input';
import { useSteadyCursor } from './steady-cursor';
import { showToast } from './toast';
import { Typography } from './typography';

/** Room for a pasted number with its country code, spaces and dashes. */
const PASTED_LENGTH = 20;

export type PhoneInputProps = Omit<InputProps, 'value' | 'onChangeText'> & {
  /** Digits alone. */
  value: string;
  onChangeText: (digits: string) => void;
};

export function PhoneInput({ value, onChangeText, editable = true, ...props }: PhoneInputProps) {
  const { _ } = useLingui();
  const steadyCursor = useSteadyCursor(formatTypedPhone);
  // There is no list of countries behind this: a press only shows a toast about which numbers are
  // accepted.
  const countryCode = (
    <Pressable
      aria-disabled={!editable}
      className="min-w-12 flex-row items-center disabled:opacity-disabled"
      disabled={!editable}
      hitSlop={{ top: 12, bottom: 12 }}
      onPress={() => showToast({ text: _('krgPxd' /* Only mainland China numbers */), icon: null })}
      role="button"
    >
      <Typography className="text-foreground" weight="medium">
        +86
      </Typography>
      <Icon as={CaretDownIcon} className="ml-1 text-foreground" size={16} weight="regular" />
    </Pressable>
  );
  // The length limit counts the pasted text before it is read: "+86 138 0013 8000" has 17
  // characters for 11 digits, so a limit of 11 would cut the number short.
  return (
    <FieldRow
      autoComplete="tel"
      editable={editable}
      accessibilityLabel={_('Upvl6b' /* Enter your phone number */)}
      keyboardType="phone-pad"
      leading={countryCode}
      maxLength={PASTED_LENGTH}
      onChangeText={(text) => onChangeText(readPhoneDigits(text))}
      placeholder={_('0a_4jg' /* Phone number */)}
      value={formatPhoneDigits(value)}
      {...steadyCursor}
      {...props}
    />
  );
}
