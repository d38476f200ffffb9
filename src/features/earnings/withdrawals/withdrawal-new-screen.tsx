import { useLingui } from '@lingui/react';
import { useIsMutating } from '@tanstack/react-query';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { PaperPlaneTiltIcon } from 'phosphor-react-native/src/icons/PaperPlaneTilt';
import { ShieldIcon } from 'phosphor-react-native/src/icons/Shield';
import { useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { confirm } from '@/components/ui/alert-dialog';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Textarea } from '@/components/ui/input';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { Panel } from '@/components/ui/panel';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useUntilAnswered } from '@/data/until-answered';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useRestartHold } from '@/lib/restart-hold';
import { cutText } from '@/lib/text-length';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { accountLine, AccountTile, useAccountName } from '../accounts/account-look';
import { compareMoney, fmtMoney, fmtMoneyWithComma, moneySign } from '../money';
import { CardTitle, MoneyPage } from '../money-page';
import { Money } from '../money-view';
import { SUBMIT_WITHDRAWAL_KEY } from '../mutations';
import { useKycStatus, usePayoutAccounts, useWallet } from '../queries';
import { DEFAULT_MIN_WITHDRAWAL, type PayoutAccount } from '../schema';
import { AccountPickerSheet } from './account-picker-sheet';
import { amountProblem } from './amount';
import { AmountField } from './amount-field';
import { useWithdrawal } from './use-withdrawal';

const MAX_REMARK_LENGTH = 200;

export function WithdrawalNewScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const wallet = useUntilAnswered(useWallet());
  const needsKyc = wallet.data?.withdrawalRequiresKyc === true;
  const { data: kyc } = useKycStatus(needsKyc);
  const isBlocked = needsKyc && kyc !== undefined && kyc.status !== 'VERIFIED';
  const accounts = useUntilAnswered(usePayoutAccounts());
  const { selected, select } = useChosenAccount(accounts.data);
  const [amountText, setAmountText] = useState('');
  const [remark, setRemark] = useState('');
  const withdrawal = useWithdrawal();
  // Counts those of all screens: the form can be left and opened again while a withdrawal is on its
  // way.
  const isBusy = useIsMutating({ mutationKey: SUBMIT_WITHDRAWAL_KEY }) > 0 || withdrawal.isDone;
  useRestartHold(amountText !== '' || remark !== '');

  const amount = fmtMoney(amountText);
  const withdrawable = fmtMoney(wallet.data?.withdrawableBalance);
  const problem = useInLanguage(() => amountProblem(amountText, withdrawable));
  const isValid =
    !!selected && !problem && !isBlocked && compareMoney(amountText, DEFAULT_MIN_WITHDRAWAL) >= 0;

  const submit = () => {
    if (!selected || !isValid || isBusy) return;
    const { id, holderNameMask, bankCardNoMask } = selected;
    const body = { amount, payoutAccountId: id, remark: remark.trim() || undefined };
    confirm({
      title: _('ahgJoj' /* Confirm this withdrawal? */),
      message: _('ZyFrdR' /* Withdraw ¥{0} to {1}{2} */, {
        0: amount,
        1: holderNameMask ?? '',
        2: bankCardNoMask ? ` · ${bankCardNoMask}` : '',
      }),
      label: _('81gxyF' /* Confirm submit */),
      cancelLabel: _('RfbFUz' /* Go back */),
      onConfirm: () => withdrawal.submit(body),
    });
  };

  return (
    <KeyboardAvoidingView className="flex-1 bg-surface-grouped">
      <MoneyPage title={_('dw0B9I' /* Withdraw */)} trailing={<RecordsLink />}>
        <ScrollView
          contentContainerClassName="gap-3 px-page-gutter pt-1 pb-6"
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
        >
          <BalanceCard
            balance={wallet.data ? withdrawable : null}
            onWithdrawAll={() => setAmountText(withdrawable)}
          />
          {isBlocked && <KycNotice onPress={() => navigation.push('/earnings/kyc')} />}
          <Panel className="gap-2">
            <CardTitle>{_('5VCD2J' /* Amount */)}</CardTitle>
            <AmountField onChange={setAmountText} value={amountText} />
            <View className="flex-row flex-wrap justify-between gap-x-3 border-t border-border pt-2">
              <Typography
                aria-live="polite"
                className={`text-xs ${problem ? 'text-on-danger-soft' : 'text-muted-foreground'}`}
              >
                {problem ?? _('9GQJKH' /* Min ¥{0} */, { 0: fmtMoney(DEFAULT_MIN_WITHDRAWAL) })}
              </Typography>
              {wallet.data && (
                <Typography className="text-xs" color="muted">
                  {_('1utJB-' /* Balance ¥{0} */, { 0: fmtMoneyWithComma(withdrawable) })}
                </Typography>
              )}
            </View>
          </Panel>
          <AccountChoice
            accounts={accounts.data ?? []}
            isLoading={accounts.isPending}
            onSelect={select}
            selected={selected}
          />
          <Panel className="gap-2">
            <View className="flex-row justify-between">
              <CardTitle>{_('QJo-yT' /* Note */)}</CardTitle>
              <Typography className="text-xs tabular-nums" color="muted">
                {`${remark.length}/${MAX_REMARK_LENGTH}`}
              </Typography>
            </View>
            <Textarea
              accessibilityLabel={_('QJo-yT' /* Note */)}
              className="text-sm!"
              numberOfLines={3}
              onChangeText={(text) => setRemark(cutText(text, MAX_REMARK_LENGTH))}
              placeholder={_('Wnpoix' /* Optional, seen only by you and our reviewers */)}
              value={remark}
              variant="bare"
            />
          </Panel>
          <Typography className="px-1 text-xs-prose" color="muted">
            {_('uMXg8N' /* We hold the amount while we review it, then pay it out. … */)}
          </Typography>
        </ScrollView>
        <BottomBar>
          <Button
            className="flex-1"
            disabled={!isValid}
            onPress={submit}
            pending={isBusy}
            variant="primary"
          >
            <Icon as={PaperPlaneTiltIcon} size={16} weight="bold" />
            <ButtonLabel>
              {moneySign(amount) > 0 && !problem
                ? _('tWN1L4' /* Withdraw ¥{0} */, { 0: amount })
                : _('su2GS4' /* Submit request */)}
            </ButtonLabel>
          </Button>
        </BottomBar>
      </MoneyPage>
    </KeyboardAvoidingView>
  );
}

/** The chosen account as long as there is one, otherwise the default one. */
function useChosenAccount(accounts: readonly PayoutAccount[] | undefined) {
  const [chosenId, select] = useState<string | null>(null);
  const known = accounts?.find(({ id }) => id === chosenId);
  const selected = known ?? accounts?.find(({ isDefault }) => isDefault) ?? accounts?.[0] ?? null;
  // From now on this one stays, also when another becomes the default elsewhere.
  if (accounts && selected?.id !== (chosenId ?? undefined)) select(selected?.id ?? null);
  return { selected, select };
}

function RecordsLink() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <Button
      className="px-2"
      onPress={() => navigation.push('/earnings/withdrawals')}
      size="sm"
      variant="ghost"
    >
      <ButtonLabel className="text-xs">{_('kVVBZt' /* Withdrawals */)}</ButtonLabel>
    </Button>
  );
}

/** Without a balance, it is still loading. */
function BalanceCard({
  balance,
  onWithdrawAll,
}: {
  balance: string | null;
  onWithdrawAll: () => void;
}) {
  const { _ } = useLingui();
  return (
    <Panel className="flex-row flex-wrap items-center justify-between gap-3">
      <View className="gap-1">
        <Typography className="text-xs" color="muted">
          {_('Bq58nM' /* Available now */)}
        </Typography>
        {balance === null ? (
          <Skeleton className="my-1 h-6 w-28" />
        ) : (
          <Money size="lg" value={balance} withComma />
        )}
      </View>
      <Button
        className="rounded-full"
        disabled={moneySign(balance) <= 0}
        onPress={onWithdrawAll}
        size="sm"
        variant="secondary"
      >
        {_('cZ4Rh-' /* Withdraw all */)}
      </Button>
    </Panel>
  );
}

function KycNotice({ onPress }: { onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <Pressable
      className="min-h-12 flex-row items-center gap-2 rounded-card-compact bg-warning-soft px-panel-inset py-2 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <Icon as={ShieldIcon} className="text-on-warning-soft" size={18} />
      <Typography className="flex-1 text-xs text-on-warning-soft" weight="medium">
        {_('28xytP' /* Identity verification required to withdraw */)}
      </Typography>
      <Icon as={CaretRightIcon} className="text-on-warning-soft" size={14} />
    </Pressable>
  );
}

type AccountChoiceProps = {
  accounts: readonly PayoutAccount[];
  isLoading: boolean;
  selected: PayoutAccount | null;
  onSelect: (id: string) => void;
};

/** Where the money goes. A press opens the list of accounts. */
function AccountChoice({ accounts, isLoading, selected, onSelect }: AccountChoiceProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const nameOf = useAccountName();
  const [isOpen, setOpen] = useState(false);
  const { closeThen, onDismissed } = useAfterDismissAction(() => setOpen(false), isOpen);
  return (
    <>
      <Pressable
        aria-disabled={isLoading}
        className="rounded-card active:opacity-pressed"
        disabled={isLoading}
        onPress={() => setOpen(true)}
        role="button"
      >
        <Panel className="flex-row items-center gap-3">
          <AccountTile account={selected ?? undefined} />
          <View className="flex-1 gap-0.5">
            <Typography className="text-xs" color="muted">
              {_('dFQik8' /* Pay to */)}
            </Typography>
            {isLoading ? (
              <Skeleton className="my-1 h-4 w-32" />
            ) : (
              <Typography
                className="text-sm"
                numberOfLines={selected ? 1 : undefined}
                weight="semibold"
              >
                {selected ? nameOf(selected) : _('oSVDNy' /* No payout account chosen */)}
              </Typography>
            )}
            {selected && (
              <Typography className="text-xs" color="muted" numberOfLines={1}>
                {accountLine(selected)}
              </Typography>
            )}
          </View>
          <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
        </Panel>
      </Pressable>
      <AccountPickerSheet
        accounts={accounts}
        onAddAccount={() => closeThen(() => navigation.push('/earnings/accounts/alipay'))}
        onClose={() => setOpen(false)}
        onDismissed={onDismissed}
        onSelect={({ id }) => {
          onSelect(id);
          setOpen(false);
        }}
        selectedId={selected?.id ?? null}
        visible={isOpen}
      />
    </>
  );
}
