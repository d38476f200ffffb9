import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { PhoneInput } from '@/components/ui/phone-input';
import { isCompletePhone } from '@/lib/phone-number';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

import { AgreementCheckbox, AgreementSheet, useAgreement } from './agreement';
import { AuthHeading } from './auth-heading';
import { AuthScreenLayout } from './auth-screen-layout';
import { sendOtp } from './one-time-codes';
import { AuthFooter, OtherLoginSheet } from './other-login';
import { SwitchMethodLink } from './switch-method-link';
import { useCodeRequest } from './use-code-request';

export function SmsLoginScreen() {
  const { _ } = useLingui();
  const { redirect = '' } = useRouteParams();
  const navigation = useGuardedNavigation();
  const agreement = useAgreement();
  const [phone, setPhone] = useState('');
  const [showsOtherMethods, setShowsOtherMethods] = useState(false);
  const { isSending, requestCode } = useCodeRequest(sendOtp, ({ push }, sentTo) =>
    push({ pathname: '/(auth)/verify-code', params: { phone: sentTo, redirect } }),
  );
  const submit = () => {
    if (isCompletePhone(phone)) agreement.runWithConsent(() => requestCode(phone));
  };
  return (
    <AuthScreenLayout footer={<AuthFooter onOtherLogin={() => setShowsOtherMethods(true)} />}>
      <AuthHeading
        description={_('C__PmY' /* Unregistered phone numbers will be signed up automatically */)}
        title={_('4ySvHd' /* Sign in to unlock all features */)}
      />
      <View className="mt-6">
        <PhoneInput autoFocus onChangeText={setPhone} onSubmitEditing={submit} value={phone} />
      </View>
      <SwitchMethodLink
        label={_('8Lk8gD' /* Sign in with password */)}
        onPress={() =>
          navigation.push({ pathname: '/(auth)/password-login', params: { redirect } })
        }
      />
      <Button
        className="w-full"
        disabled={!isCompletePhone(phone)}
        pending={isSending}
        onPress={submit}
      >
        {_('x_hUHb' /* Get code */)}
      </Button>
      <AgreementCheckbox {...agreement.checkbox} />
      <AgreementSheet {...agreement.sheet} />
      <OtherLoginSheet onClose={() => setShowsOtherMethods(false)} visible={showsOtherMethods} />
    </AuthScreenLayout>
  );
}
