import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { PhoneInput } from '@/components/ui/phone-input';
import { isCompletePhone } from '@/lib/phone-number';

import { AuthHeading } from './auth-heading';

type PhoneStepProps = {
  title: string;
  description: string;
  phone: string;
  onChangePhone: (digits: string) => void;
  isSending: boolean;
  /** Called with a complete number only. */
  onSubmit: (phone: string) => unknown;
};

/** Takes the number that an account is to have, and has a code sent there. */
export function PhoneStep({
  title,
  description,
  phone,
  onChangePhone,
  isSending,
  onSubmit,
}: PhoneStepProps) {
  const { _ } = useLingui();
  const isComplete = isCompletePhone(phone);
  const submit = () => void (isComplete && onSubmit(phone));
  return (
    <>
      <AuthHeading description={description} title={title} />
      <View className="my-6">
        <PhoneInput autoFocus onChangeText={onChangePhone} onSubmitEditing={submit} value={phone} />
      </View>
      <Button className="w-full" disabled={!isComplete} onPress={submit} pending={isSending}>
        {_('kKESKF' /* Get code */)}
      </Button>
    </>
  );
}
