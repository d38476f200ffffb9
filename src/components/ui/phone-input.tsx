import { useLingui } from '@lingui/react';
import { CaretDown } from 'phosphor-react-native/src/icons/CaretDown';
import { XCircle } from 'phosphor-react-native/src/icons/XCircle';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { formatPhoneDigits, readPhoneDigits } from '@/lib/phone-number';

import { Icon } from './icon';
import { Input, type InputProps } from './input';
import { showToast } from './toast';
import { Typography } from './typography';

const FIELD_CLASS_NAME =
  'text-foreground! text-base-meta! h-full! min-h-0! w-auto! flex-1! rounded-none! border-0! bg-transparent! p-0! shadow-none! web:outline-none!';

/** Room for a pasted number with its country code, spaces and dashes. */
const PASTED_LENGTH = 20;

export type PhoneInputProps = Omit<InputProps, 'value' | 'onChangeText'> & {
  /** Digits alone. */
  value: string;
  onChangeText: (digits: string) => void;
};

export function PhoneInput({ value, onChangeText, onFocus, onBlur, ...props }: PhoneInputProps) {
  const { _ } = useLingui();
  const [hasFocus, setHasFocus] = useState(false);
  const [isClearing, setIsClearing] = useState(false);
  return (
    <View className="bg-surface-field h-12 flex-row items-center rounded-lg px-3.5">
      <Pressable
        className="w-12 flex-row items-center"
        hitSlop={{ top: 12, bottom: 12 }}
        onPress={() =>
          showToast({ text: _('krgPxd' /* Only mainland China numbers */), icon: null })
        }
        role="button"
      >
        <Typography className="text-foreground" weight="medium">
          +86
        </Typography>
        <Icon as={CaretDown} className="text-foreground ml-1" size={16} weight="regular" />
      </Pressable>
      <View className="bg-border mr-1 ml-2 h-5 w-px" />
      <Input
        className={FIELD_CLASS_NAME}
        accessibilityLabel={_('Upvl6b' /* Enter your phone number */)}
        keyboardType="phone-pad"
        maxLength={PASTED_LENGTH}
        onBlur={(event) => {
          setHasFocus(false);
          onBlur?.(event);
        }}
        onChangeText={(text) => onChangeText(readPhoneDigits(text))}
        onFocus={(event) => {
          setHasFocus(true);
          onFocus?.(event);
        }}
        placeholder={_('Upvl6b' /* Enter your phone number */)}
        placeholderTextColorClassName="accent-foreground/25"
        value={formatPhoneDigits(value)}
        {...props}
      />
      {value !== '' && (hasFocus || isClearing) && (
        <View
          // The press takes the focus from the field, and must still reach its end.
          onStartShouldSetResponderCapture={() => {
            setIsClearing(true);
            return false;
          }}
        >
          <Pressable
            accessibilityLabel={_('qJPjL1' /* Clear */)}
            className="ml-1 size-5 items-center justify-center"
            hitSlop={14}
            onPress={() => onChangeText('')}
            // The browser reports the press itself only after its end.
            onPressOut={() => setTimeout(() => setIsClearing(false))}
            role="button"
          >
            <Icon as={XCircle} className="text-icon-secondary" size={16} weight="regular" />
          </Pressable>
        </View>
      )}
    </View>
  );
}
