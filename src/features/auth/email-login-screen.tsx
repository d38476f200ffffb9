import { useLingui } from '@lingui/react';

import { FieldRow } from '@/components/ui/field-row';

import { AuthScreenLayout } from './auth-screen-layout';
import { type AccountFieldProps, PasswordForm } from './password-form';
import { PASSWORD_MIN } from './password-rules';
import { signInWithEmail } from './password-sign-in';

export function EmailLoginScreen() {
  const { _ } = useLingui();
  return (
    <AuthScreenLayout>
      <PasswordForm
        AccountField={EmailField}
        canSubmit={(email, password) => email !== '' && password.length >= PASSWORD_MIN}
        signIn={signInWithEmail}
        title={_('TFBhyf' /* Sign in with email */)}
      />
    </AuthScreenLayout>
  );
}

function EmailField(props: AccountFieldProps) {
  const { _ } = useLingui();
  return (
    <FieldRow
      accessibilityLabel={_('Ru3sUu' /* Enter your email */)}
      autoCapitalize="none"
      autoComplete="email"
      autoCorrect={false}
      keyboardType="email-address"
      placeholder={_('Ru3sUu' /* Enter your email */)}
      {...props}
    />
  );
}
