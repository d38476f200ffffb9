/*
 * Puts the email variant of password sign-in together: PasswordForm is given the field to draw,
 * the schema for its values and the call that signs in.
 */
import { useLingui } from '@lingui/react';
import { z } from 'zod';

import { FieldRow } from '@/components/ui/field-row';

import { AuthScreenLayout } from './auth-screen-layout';
import { type AccountFieldProps, PasswordForm } from './password-form';
import { PASSWORD_MIN } from './password-rules';
import { signInWithEmail } from './password-sign-in';

/**
 * Any account that is not empty passes, so the form of the address is not judged here.
 */
const createEmailLoginSchema = () =>
  z.object({ account: z.string().min(1), password: z.string().min(PASSWORD_MIN) });

export function EmailLoginScreen() {
  const { _ } = useLingui();
  return (
    <AuthScreenLayout>
      <PasswordForm
        AccountField={EmailField}
        createSchema={createEmailLoginSchema}
        signIn={signInWithEmail}
        title={_('TFBhyf' /* Sign in with email */)}
      />
    </AuthScreenLayout>
  );
}

/**
 * Declared outside the screen so that its identity stays the same between renders and the input
 * keeps its focus. The given props come last and win over the defaults here.
 */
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
