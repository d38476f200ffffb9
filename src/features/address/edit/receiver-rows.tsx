import { useLingui } from '@lingui/react';
import { useEffect, useRef, useState } from 'react';
import { useWatch } from 'react-hook-form';
import { Keyboard } from 'react-native';

import { FormField } from '@/components/ui/form-field';
import { Input, type InputProps } from '@/components/ui/input';
import { useSteadyCursor } from '@/components/ui/steady-cursor';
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
  const phone = useWatch({ control, name: 'receiverPhone' });
  const { data } = useAddressSuggestions(isAdding);
  const known = isAdding ? data : undefined;
  const names = known?.receiverNames.map(({ name }) => name) ?? [];
  const phones = known?.phones.map((suggested) => readSuggestedPhone(suggested.phone)) ?? [];

  const isPhoneFilled = useRef(false);
  const ownPhone = isFirstAddress && !phone ? onlyPhone(phones) : null;
  useEffect(() => {
    if (!ownPhone || isPhoneFilled.current) return;
    isPhoneFilled.current = true;
    setValue('receiverPhone', ownPhone, { shouldDirty: true });
  }, [ownPhone, setValue]);

  return (
    <>
      <SuggestingRow
        form={form}
        known={names}
        label={_('BtfmXA' /* Recipient */)}
        name="receiverName"
        placeholder={_('3defIA' /* Name */)}
      />
      <SuggestingRow
        form={form}
        format={formatPhoneDigits}
        keyboardType="phone-pad"
        known={phones}
        label={_('3UbZQA' /* Phone */)}
        maxLength={PASTED_LENGTH}
        name="receiverPhone"
        placeholder={_('0a_4jg' /* Phone number */)}
        read={readPhoneDigits}
      />
    </>
  );
}

type SuggestingRowProps = InputProps & {
  form: AddressForm;
  name: 'receiverName' | 'receiverPhone';
  label: string;
  known: string[];
  /** How the value is written for the user, and read from what the user types. */
  format?: (value: string) => string;
  read?: (text: string) => string;
};

const asItIs = (text: string) => text;

/** Offers what is known as long as the field has the focus. */
function SuggestingRow({
  form,
  name,
  label,
  known,
  format = asItIs,
  read = asItIs,
  ...props
}: SuggestingRowProps) {
  const [hasFocus, setHasFocus] = useState(false);
  const typed = useWatch({ control: form.control, name });
  const steadyCursor = useSteadyCursor((text) => format(read(text)));
  const choose = (text: string) => {
    fillIn(form, { [name]: text });
    setHasFocus(false);
    Keyboard.dismiss();
  };
  return (
    <>
      <FormField control={form.control} label={label} labelPlace="beside" name={name}>
        {({ input, value, onChange }) => (
          <Input
            variant="bare"
            {...props}
            {...input}
            {...steadyCursor}
            onBlur={(event) => {
              input.onBlur?.(event);
              setHasFocus(false);
            }}
            onChangeText={(text) => onChange(read(text))}
            onFocus={() => setHasFocus(true)}
            value={format(value)}
          />
        )}
      </FormField>
      {hasFocus && (
        <TipsBubble
          maxHeight={180}
          onSelect={({ id }) => choose(id)}
          tips={suggest(known, typed).map((text) => ({ id: text, title: format(text) }))}
        />
      )}
    </>
  );
}
