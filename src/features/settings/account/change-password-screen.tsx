import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { showToast } from '@/components/ui/toast';
import { useSession } from '@/data/session';
import { AuthHeading } from '@/features/auth/auth-heading';
import { AuthScreenLayout } from '@/features/auth/auth-screen-layout';
import { CodeStep } from '@/features/auth/code-step';
import { PasswordField } from '@/features/auth/password-field';
import { isPasswordValid } from '@/features/auth/password-rules';
import { useCodeRequest } from '@/features/auth/use-code-request';
import { toE164 } from '@/lib/phone-number';
import { useRestartHold } from '@/lib/restart-hold';
import { useGoBack, useGoBackWhenFocused } from '@/navigation/go-back';
import { useScreenBackButton } from '@/navigation/screen-back-button';

import { resetPassword, sendResetCode } from './account-codes';

/** Sets the first password, or another one, with a code to the number of the account. */
export function ChangePasswordScreen() {
  const { _ } = useLingui();
  const goBack = useGoBack();
  const goBackWhenFocused = useGoBackWhenFocused();
  const linkedPhone = useSession().data?.user.phoneNumber;
  // As the server takes it. Codes for signing in are other codes, and are remembered without the
  // country code.
  const phone = linkedPhone ? toE164(linkedPhone) : '';
  const [password, setPassword] = useState('');
  useRestartHold(password !== '');
  /** The one that a code is to confirm; then the step that takes it shows. */
  const [chosen, setChosen] = useState<string | null>(null);
  const returnToPassword = () => setChosen(null);
  useScreenBackButton(returnToPassword, chosen !== null);

  const { isSending, requestCode } = useCodeRequest(sendResetCode, () => setChosen(password));
  const canSend = phone !== '' && isPasswordValid(password);
  const submit = () => {
    if (canSend) void requestCode(phone);
  };
  const title = _('OfhIO9' /* Password */);
  if (chosen !== null) {
    return (
      <AuthScreenLayout headerTitle={title} onBack={returnToPassword}>
        <CodeStep
          isInSettings
          onVerified={() => {
            showToast({ text: _('Sx1P25' /* Password changed */), preset: 'success' });
            goBackWhenFocused();
          }}
          phone={phone}
          send={() => sendResetCode(phone)}
          submitLabel={_('sQF6Os' /* Confirm */)}
          verify={(code) => resetPassword(phone, code, chosen)}
        />
      </AuthScreenLayout>
    );
  }
  return (
    <AuthScreenLayout headerTitle={title} onBack={goBack}>
      <AuthHeading
        description={
          phone
            ? _('PdiHSg' /* We'll send a code to your linked number … */)
            : _('6skx39' /* Please bind a phone number before setting a password */)
        }
        title={_('fl-yfM' /* Set a new password */)}
      />
      <View className="my-6">
        <PasswordField
          autoComplete="new-password"
          autoFocus
          onChangeText={setPassword}
          onSubmitEditing={submit}
          placeholder={_('7FlUgx' /* Enter new password */)}
          showClearButton={false}
          value={password}
        />
      </View>
      <Button className="w-full" disabled={!canSend} onPress={submit} pending={isSending}>
        {_('kKESKF' /* Get code */)}
      </Button>
    </AuthScreenLayout>
  );
}
