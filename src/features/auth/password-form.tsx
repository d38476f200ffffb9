import { useLingui } from '@lingui/react';
import { type ComponentType, type ReactNode, useRef, useState } from 'react';
import { Keyboard, type TextInput, View } from 'react-native';

import { Button } from '@/components/ui/button';
import type { FieldRowProps } from '@/components/ui/field-row';
import { Typography } from '@/components/ui/typography';
import { useOneRun } from '@/lib/one-run';
import { useRouteParams } from '@/navigation/route-params';

import { AgreementCheckbox, AgreementSheet, useAgreement } from './agreement';
import { AuthHeading } from './auth-heading';
import { useFinishAuthFlow } from './finish-auth-flow';
import { PasswordField } from './password-field';

export type AccountFieldProps = Pick<
  FieldRowProps,
  'value' | 'onChangeText' | 'autoFocus' | 'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'
>;

type PasswordFormProps = {
  title: string;
  AccountField: ComponentType<AccountFieldProps>;
  canSubmit: (account: string, password: string) => boolean;
  /** Returns what to show, or null on success. */
  signIn: (account: string, password: string) => Promise<string | null>;
  /** Stands between the fields and the button. */
  children?: ReactNode;
};

/** Signs in with an account and its password, and ends the sign-in flow. */
export function PasswordForm({
  title,
  AccountField,
  canSubmit,
  signIn,
  children,
}: PasswordFormProps) {
  const { _ } = useLingui();
  const { redirect } = useRouteParams();
  const finish = useFinishAuthFlow();
  const agreement = useAgreement();
  const passwordField = useRef<TextInput>(null);
  const [account, setAccount] = useState('');
  const [password, setPassword] = useState('');
  const [error, setError] = useState('');
  const [isSigningIn, setIsSigningIn] = useState(false);

  const submit = useOneRun(async () => {
    Keyboard.dismiss();
    setError('');
    setIsSigningIn(true);
    const refusal = await signIn(account, password);
    setIsSigningIn(false);
    if (refusal === null) finish(redirect);
    else setError(refusal);
  });
  const isReady = canSubmit(account, password);
  const submitWithConsent = () => {
    if (isReady) agreement.runWithConsent(submit);
  };
  const edit = (change: (text: string) => void) => (text: string) => {
    change(text);
    setError('');
  };
  return (
    <>
      <AuthHeading title={title} />
      <View aria-live="polite" className="min-h-8 justify-center py-2">
        {error ? <Typography className="text-sm text-destructive">{error}</Typography> : null}
      </View>
      <View className="gap-3">
        <AccountField
          autoFocus
          onChangeText={edit(setAccount)}
          onSubmitEditing={() => passwordField.current?.focus()}
          returnKeyType="next"
          submitBehavior="submit"
          value={account}
        />
        <PasswordField
          ref={passwordField}
          onChangeText={edit(setPassword)}
          onSubmitEditing={submitWithConsent}
          placeholder={_('KKDE2B' /* Enter your password */)}
          value={password}
        />
      </View>
      {children ?? <View className="h-6" />}
      <Button
        className="w-full"
        disabled={!isReady}
        pending={isSigningIn}
        onPress={submitWithConsent}
      >
        {_('yIs0M9' /* Sign in */)}
      </Button>
      <AgreementCheckbox {...agreement.checkbox} />
      <AgreementSheet {...agreement.sheet} />
    </>
  );
}
