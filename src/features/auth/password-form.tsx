/*
 * Draws a heading, an account field, a password field and a button, and runs the sign-in that the
 * caller supplies. The button and the keyboard's done key both go through submitWithConsent, which
 * checks validity and hands submit to the agreement. submit ends either in finish, with the
 * route's redirect, or in a refusal shown above the fields. An edit in either field takes that
 * refusal away.
 */
import { useLingui } from '@lingui/react';
import { type ComponentType, type ReactNode, useRef, useState } from 'react';
import { useController, useFormState } from 'react-hook-form';
import { Keyboard, type TextInput, View } from 'react-native';
import type { z } from 'zod';

import { Button } from '@/components/ui/button';
import type { FieldRowProps } from '@/components/ui/field-row';
import { LiveRegion } from '@/components/ui/live-region';
import { Typography } from '@/components/ui/typography';
import { useOneRun } from '@/lib/one-run';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useRouteParams } from '@/navigation/route-params';

import { AgreementCheckbox, AgreementSheet, useAgreement } from './agreement';
import { AuthHeading } from './auth-heading';
import { useFinishAuthFlow } from './finish-auth-flow';
import { PasswordField } from './password-field';

/**
 * The form drives the account field through these props alone, so a component that accepts them
 * will do, as PhoneInput does.
 */
export type AccountFieldProps = Pick<
  FieldRowProps,
  'value' | 'onChangeText' | 'autoFocus' | 'returnKeyType' | 'submitBehavior' | 'onSubmitEditing'
>;

type Credentials = { account: string; password: string };

type PasswordFormProps = {
  title: string;
  AccountField: ComponentType<AccountFieldProps>;
  /** What has to be entered before the server is asked. Made anew for each check. */
  createSchema: () => z.ZodType<Credentials, Credentials>;
  /** Returns what to show, or null on success. */
  signIn: (account: string, password: string) => Promise<string | null>;
  /** Stands between the fields and the button. */
  children?: ReactNode;
};

/** Signs in with an account and its password, and ends the sign-in flow. */
export function PasswordForm({
  title,
  AccountField,
  createSchema,
  signIn,
  children,
}: PasswordFormProps) {
  const { _ } = useLingui();
  const { redirect } = useRouteParams();
  const finish = useFinishAuthFlow();
  const agreement = useAgreement();
  const passwordField = useRef<TextInput>(null);
  // Checking on each change keeps isValid current; it enables the button and lets
  // submitWithConsent through.
  const { control, handleSubmit } = useCheckedForm(createSchema, {
    mode: 'onChange',
    defaultValues: { account: '', password: '' },
  });
  const { isSubmitting, isValid } = useFormState({ control });
  const account = useController({ control, name: 'account' }).field;
  const password = useController({ control, name: 'password' }).field;

  // Not an error of the form, which would take nothing more until something in it has changed.
  const [refusal, setRefusal] = useState<string | null>(null);
  const submit = useOneRun(
    handleSubmit(async (entered) => {
      Keyboard.dismiss();
      // Edits clear the refusal too, but the same entries can be sent again without one, and the
      // old text would then stand during the new attempt.
      setRefusal(null);
      // signIn has to turn its failures into text, as signInWithAccount does: a rejection would
      // reach neither finish nor setRefusal.
      const reason = await signIn(entered.account, entered.password);
      if (reason === null) finish(redirect);
      else setRefusal(reason);
    }),
  );
  const submitWithConsent = () => {
    // The button is disabled while entries are invalid, but the done key still gets here, for
    // example with a password of 7 characters under createLoginSchema.
    if (isValid) agreement.runWithConsent(submit);
  };
  /** The refusal was about what stood there before. */
  const edit = (change: (text: string) => void) => (text: string) => {
    setRefusal(null);
    change(text);
  };
  // With submitBehavior "submit" the account field keeps its focus until the ref moves it to the
  // password, so the keyboard stays up in between. Without children, a spacer keeps the button off
  // the fields.
  return (
    <>
      <AuthHeading title={title} />
      <LiveRegion className="min-h-8 justify-center py-2">
        {refusal && <Typography className="text-sm text-destructive">{refusal}</Typography>}
      </LiveRegion>
      <View className="gap-3">
        <AccountField
          autoFocus
          onChangeText={edit(account.onChange)}
          onSubmitEditing={() => passwordField.current?.focus()}
          returnKeyType="next"
          submitBehavior="submit"
          value={account.value}
        />
        <PasswordField
          ref={passwordField}
          onChangeText={edit(password.onChange)}
          onSubmitEditing={submitWithConsent}
          placeholder={_('KKDE2B' /* Enter your password */)}
          value={password.value}
        />
      </View>
      {children ?? <View className="h-6" />}
      <Button
        className="w-full"
        disabled={!isValid}
        pending={isSubmitting}
        onPress={submitWithConsent}
      >
        {_('yIs0M9' /* Sign in */)}
      </Button>
      <AgreementCheckbox {...agreement.checkbox} />
      <AgreementSheet {...agreement.sheet} />
    </>
  );
}
