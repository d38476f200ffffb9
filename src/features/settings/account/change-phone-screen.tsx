import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { showToast } from '@/components/ui/toast';
import { AuthScreenLayout } from '@/features/auth/auth-screen-layout';
import { CodeStep } from '@/features/auth/code-step';
import { sendOtp } from '@/features/auth/one-time-codes';
import { PhoneStep } from '@/features/auth/phone-step';
import { useCodeRequest } from '@/features/auth/use-code-request';
import { useGoBack, useGoBackWhenFocused } from '@/navigation/go-back';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import { changePhone } from './account-codes';

/** Puts a new number on the account, with a code that goes there. */
export function ChangePhoneScreen() {
  const { _ } = useLingui();
  const goBack = useGoBack();
  const goBackWhenFocused = useGoBackWhenFocused();
  const [phone, setPhone] = useState('');
  /** Where a code has gone; then the step that takes it shows. */
  const [sentTo, setSentTo] = useState<string | null>(null);
  const returnToPhone = () => setSentTo(null);
  useScreenBackButton(returnToPhone, sentTo !== null);

  const { isSending, requestCode } = useCodeRequest(sendOtp, (_to, number) => setSentTo(number));
  const title = _('uMXkO-' /* Link phone number */);
  if (sentTo !== null) {
    return (
      <AuthScreenLayout headerTitle={title} onBack={returnToPhone}>
        <CodeStep
          isInSettings
          onVerified={() => {
            showToast({ text: _('ngLpOS' /* Phone number changed */), preset: 'success' });
            goBackWhenFocused();
          }}
          phone={sentTo}
          send={() => sendOtp(sentTo)}
          submitLabel={_('Njs7OW' /* Confirm new number */)}
          verify={(code) => changePhone(sentTo, code)}
        />
      </AuthScreenLayout>
    );
  }
  return (
    <AuthScreenLayout headerTitle={title} onBack={goBack}>
      <PhoneStep
        description={_('np_eos' /* We'll send a code to the new number */)}
        isSending={isSending}
        onChangePhone={setPhone}
        onSubmit={requestCode}
        phone={phone}
        title={_('A4liJW' /* Change Phone Number */)}
      />
    </AuthScreenLayout>
  );
}
