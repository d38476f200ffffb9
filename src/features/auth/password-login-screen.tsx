/*
 * The screen for signing in with a password: it fills PasswordForm with a phone input, the login
 * rules and signInWithAccount, and adds ways to other methods. The only state is whether the sheet
 * with those methods is open; the footer opens it and the sheet closes it.
 */
import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { useState } from 'react';

import { PhoneInput } from '@/components/ui/phone-input';

import { AuthScreenLayout } from './auth-screen-layout';
import { AuthFooter, OtherLoginSheet } from './other-login';
import { PasswordForm } from './password-form';
import { createLoginSchema } from './password-rules';
import { signInWithAccount } from './password-sign-in';
import { SwitchMethodLink } from './switch-method-link';

export function PasswordLoginScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const [showsOtherMethods, setShowsOtherMethods] = useState(false);
  // createSchema gets the function, not a schema, so its messages are made when the form asks. The
  // link to codes goes back instead of pushing, which relies on the code screen lying beneath this
  // one.
  return (
    <AuthScreenLayout footer={<AuthFooter onOtherLogin={() => setShowsOtherMethods(true)} />}>
      <PasswordForm
        AccountField={PhoneInput}
        createSchema={createLoginSchema}
        signIn={signInWithAccount}
        title={_('tBw5L4' /* Sign in with password */)}
      >
        <SwitchMethodLink label={_('rChDH5' /* Sign in with a code */)} onPress={router.back} />
      </PasswordForm>
      <OtherLoginSheet onClose={() => setShowsOtherMethods(false)} visible={showsOtherMethods} />
    </AuthScreenLayout>
  );
}
