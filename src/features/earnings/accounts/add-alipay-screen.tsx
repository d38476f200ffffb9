import { useLingui } from '@lingui/react';
import { useIsMutating } from '@tanstack/react-query';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { useFormState } from 'react-hook-form';
import { ScrollView } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { FormField } from '@/components/ui/form-field';
import { Icon } from '@/components/ui/icon';
import { Input, type InputProps } from '@/components/ui/input';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { Panel } from '@/components/ui/panel';
import { Separator } from '@/components/ui/separator';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { apiErrorMessage, readApiFailure } from '@/lib/api-errors';
import { queryClient } from '@/lib/query-client';
import { useRestartHold } from '@/lib/restart-hold';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useGoBackWhenFocused } from '@/navigation/go-back';

import { MoneyPage } from '../money-page';
import { ADD_ACCOUNT_KEY, useAddAlipayAccount } from '../mutations';
import { useKycStatus } from '../queries';
import { alipayAccountSchema } from '../schema';

const REFUSALS: Partial<Record<string, string>> = {
  KYC_REQUIRED: '7nvIS4' /* Please complete identity verification first */,
  HOLDER_NAME_MISMATCH: 'xp10cS' /* The name doesn't match your verified name */,
  TOO_MANY_ACCOUNTS: 'ER2cgA' /* Alipay account limit reached */,
};

const FIELD: InputProps = {
  autoCapitalize: 'none',
  autoCorrect: false,
  className: 'h-12! text-sm!',
  variant: 'bare',
};

export function AddAlipayScreen() {
  const { _ } = useLingui();
  const goBack = useGoBackWhenFocused();
  const holderHint = useKycStatus().data?.realNameMask;
  const { control, handleSubmit } = useCheckedForm(alipayAccountSchema, {
    mode: 'onTouched',
    defaultValues: { alipayLogonId: '', holderName: '' },
  });
  const { isValid, isDirty } = useFormState({ control });
  useRestartHold(isDirty);

  const { mutateAsync: addAccount, isSuccess } = useAddAlipayAccount();
  // Also while this screen slides away, or an earlier one still waits for its answer.
  const isBusy = useIsMutating({ mutationKey: ADD_ACCOUNT_KEY }) > 0 || isSuccess;
  const submit = handleSubmit((account) => {
    // A second press can come before the first has had any effect on the screen.
    if (queryClient.isMutating({ mutationKey: ADD_ACCOUNT_KEY }) > 0) return;
    void addAccount(account).then(
      () => {
        showToast(_('ONSLak' /* Payout account added */));
        goBack();
      },
      (error) => {
        const refusal = REFUSALS[readApiFailure(error).code ?? ''];
        const text = refusal ? _(refusal) : apiErrorMessage(error, _('-T8gXn' /* Save failed */));
        showError(text);
      },
    );
  });

  const title = _('VeC30f' /* Add Alipay */);
  const nameHint = _('j72_-9' /* Must match your verified name */);
  return (
    <KeyboardAvoidingView className="flex-1 bg-surface-grouped">
      <MoneyPage title={title}>
        <ScrollView
          contentContainerClassName="gap-3 px-page-gutter pt-3 pb-10"
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
        >
          <Panel className="px-0 py-1">
            <FormField
              control={control}
              hint={_('QjfXTW' /* Phone number or email */)}
              isLast
              label={_('y4o7Kl' /* Alipay account */)}
              labelPlace="beside"
              name="alipayLogonId"
            >
              {({ input }) => (
                <Input
                  {...FIELD}
                  autoFocus
                  keyboardType="email-address"
                  placeholder={_('nlx57K' /* Enter the account */)}
                  {...input}
                />
              )}
            </FormField>
            <Separator className="mx-4 w-auto" />
            <FormField
              control={control}
              hint={nameHint}
              isLast
              label={_('hRK7B1' /* Holder's name */)}
              labelPlace="beside"
              name="holderName"
            >
              {({ input }) => (
                <Input
                  {...FIELD}
                  placeholder={
                    holderHint
                      ? _('ifOHHx' /* Full name of {holderHint} */, { holderHint })
                      : _('laaQ4N' /* Enter the holder's name */)
                  }
                  {...input}
                />
              )}
            </FormField>
          </Panel>
          <Typography className="px-1 text-xs-prose" color="muted">
            {_('G4PzAz' /* · Check the account: payouts go to this … account */)}
          </Typography>
        </ScrollView>
        <BottomBar>
          <Button
            className="flex-1"
            disabled={!isValid}
            onPress={() => void submit()}
            pending={isBusy}
            variant="primary"
          >
            <Icon as={CheckCircleIcon} size={16} />
            <ButtonLabel>{title}</ButtonLabel>
          </Button>
        </BottomBar>
      </MoneyPage>
    </KeyboardAvoidingView>
  );
}
