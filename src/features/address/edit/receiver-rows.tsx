import { useLingui } from '@lingui/react';
import { useEffect, useRef, useState } from 'react';
import { useWatch } from 'react-hook-form';
import { Keyboard, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { FormField } from '@/components/ui/form-field';
import { Input } from '@/components/ui/input';
import { formatPhoneDigits, readPhoneDigits } from '@/lib/phone-number';

import { useAddressSuggestions } from '../queries';
import { type AddressForm, fillIn } from './address-form';
import { onlyPhone, readSuggestedPhone, suggest } from './suggestions';
import { TipsBubble } from './tips-bubble';

/** Room for a pasted number with its country code, spaces and dashes. */
const PASTED_LENGTH = 20;

type ReceiverRowsProps = { form: AddressForm; isAdding: boolean; isFirstAddress: boolean };

/** Name and phone, with what the user has written there before. */
export function ReceiverRows({ form, isAdding, isFirstAddress }: ReceiverRowsProps) {
  const { _ } = useLingui();
  const { control, setValue } = form;
  const [name, phone] = useWatch({ control, name: ['receiverName', 'receiverPhone'] });
  const [focused, setFocused] = useState<'receiverName' | 'receiverPhone' | null>(null);
  const { data } = useAddressSuggestions(isAdding);
  const names = isAdding ? (data?.receiverNames ?? []).map((known) => known.name) : [];
  const phones = isAdding
    ? (data?.phones ?? []).map((known) => readSuggestedPhone(known.phone))
    : [];

  const isPhoneFilled = useRef(false);
  const ownPhone = isFirstAddress && !phone ? onlyPhone(phones) : null;
  useEffect(() => {
    if (!ownPhone || isPhoneFilled.current) return;
    isPhoneFilled.current = true;
    setValue('receiverPhone', ownPhone, { shouldDirty: true });
  }, [ownPhone, setValue]);

  const choose = (field: 'receiverName' | 'receiverPhone', text: string) => {
    fillIn(form, { [field]: text });
    setFocused(null);
    Keyboard.dismiss();
  };
  return (
    <>
      <View className={cn(focused === 'receiverName' && 'z-10')}>
        <FormField
          control={control}
          label={_('BtfmXA' /* Recipient */)}
          labelPlace="beside"
          name="receiverName"
        >
          {({ input }) => (
            <Input
              placeholder={_('YcATwO' /* Enter the recipient's name */)}
              variant="bare"
              {...input}
              onBlur={(event) => {
                input.onBlur?.(event);
                setFocused(null);
              }}
              onFocus={() => setFocused('receiverName')}
            />
          )}
        </FormField>
        {focused === 'receiverName' && (
          <TipsBubble
            className="absolute top-full right-4 left-27"
            maxHeight={180}
            onSelect={({ id }) => choose('receiverName', id)}
            tips={suggest(names, name).map((text) => ({ id: text, title: text }))}
          />
        )}
      </View>
      <View className={cn(focused === 'receiverPhone' && 'z-10')}>
        <FormField
          control={control}
          label={_('3UbZQA' /* Phone */)}
          labelPlace="beside"
          name="receiverPhone"
        >
          {({ input, value, onChange }) => (
            <Input
              keyboardType="phone-pad"
              maxLength={PASTED_LENGTH}
              placeholder={_('Upvl6b' /* Enter your phone number */)}
              variant="bare"
              {...input}
              onBlur={(event) => {
                input.onBlur?.(event);
                setFocused(null);
              }}
              onChangeText={(text) => onChange(readPhoneDigits(text))}
              onFocus={() => setFocused('receiverPhone')}
              value={formatPhoneDigits(value)}
            />
          )}
        </FormField>
        {focused === 'receiverPhone' && (
          <TipsBubble
            className="absolute top-full right-4 left-27"
            maxHeight={180}
            onSelect={({ id }) => choose('receiverPhone', id)}
            tips={suggest(phones, phone).map((text) => ({
              id: text,
              title: formatPhoneDigits(text),
            }))}
          />
        )}
      </View>
    </>
  );
}
