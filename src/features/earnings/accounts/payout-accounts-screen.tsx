import { useLingui } from '@lingui/react';
import { CreditCardIcon } from 'phosphor-react-native/src/icons/CreditCard';
import { PlusCircleIcon } from 'phosphor-react-native/src/icons/PlusCircle';
import { Fragment } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { confirm } from '@/components/ui/alert-dialog';
import { Button, ButtonLabel } from '@/components/ui/button';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Separator } from '@/components/ui/separator';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { apiErrorMessage } from '@/lib/api-errors';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { MoneyError, moneyView } from '../load-state';
import { MoneyPage } from '../money-page';
import { useDeletePayoutAccount, useSetDefaultAccount } from '../mutations';
import { useKycStatus, usePayoutAccounts, useWallet } from '../queries';
import { MAX_ALIPAY_ACCOUNTS, type PayoutAccount } from '../schema';
import { AccountRow } from './account-row';

export function PayoutAccountsScreen() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const addAccount = useAddAction();
  return (
    <MoneyPage title={_('S3SOA4' /* Payout accounts */)}>
      <ScrollView
        bounces={false}
        contentContainerClassName="gap-3 px-page-gutter pt-3"
        contentContainerStyle={{ paddingBottom: bottom + 100 }}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        testID="payout-accounts-scroll"
      >
        <Accounts />
        <Typography className="px-1 text-xs" color="muted">
          {_('Hk0LAf' /* Withdrawals go to your default account unless you choose another. … */)}
        </Typography>
      </ScrollView>
      <View className="absolute inset-x-4" pointerEvents="box-none" style={{ bottom: bottom + 16 }}>
        <Button className="rounded-full" onPress={addAccount} variant="primary">
          <Icon as={PlusCircleIcon} size={16} weight="bold" />
          <ButtonLabel>{_('B_6zk7' /* Add payout method */)}</ButtonLabel>
        </Button>
      </View>
    </MoneyPage>
  );
}

/** Whoever has to show who they are does that first. While that is unknown, nobody is sent there. */
function useAddAction() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { data: accounts = [] } = usePayoutAccounts();
  const { data: wallet } = useWallet();
  const needsKyc = wallet?.withdrawalRequiresKyc === true;
  const { data: kyc } = useKycStatus(needsKyc);
  return () => {
    if (needsKyc && kyc && kyc.status !== 'VERIFIED') {
      return confirm({
        title: _('huwsuz' /* Identity verification needed */),
        message: _('xt2LMF' /* Before you add a payout account, we need to know it's you */),
        label: _('r1pkA_' /* Verify now */),
        cancelLabel: _('RuINob' /* Not now */),
        onConfirm: () => navigation.push('/earnings/kyc'),
      });
    }
    const alipayCount = accounts.filter(({ accountType }) => accountType === 'ALIPAY').length;
    if (alipayCount >= MAX_ALIPAY_ACCOUNTS) {
      return showError(_('ER2cgA' /* Alipay account limit reached */));
    }
    navigation.push('/earnings/accounts/alipay');
  };
}

function Accounts() {
  const { _ } = useLingui();
  const query = usePayoutAccounts();
  const { defaultId, deletedId, setDefault, askToDelete } = useAccountChanges();
  const accounts = query.data ?? [];
  const view = moneyView(query);
  if (view === 'failed') {
    return <MoneyError onRetry={query.refetch} path="/earnings/accounts" query={query} />;
  }
  if (view === 'loading') return <SkeletonList />;
  if (accounts.length === 0) {
    return (
      <Panel className="p-0">
        <EmptyState
          className="py-12"
          description={_('OhXOr2' /* Add an Alipay account to withdraw what you earn */)}
          icon={CreditCardIcon}
          isOnCard
          title={_('2mIJsk' /* No payout accounts */)}
        />
      </Panel>
    );
  }
  return (
    <DoubleTapShield>
      <Panel className="p-0">
        {accounts.map((account, index) => (
          <Fragment key={account.id}>
            {index > 0 && <Separator className="mx-4 w-auto" />}
            <AccountRow
              account={account}
              onDelete={askToDelete}
              onSetDefault={setDefault}
              pendingDelete={deletedId === account.id}
              pendingSetDefault={defaultId === account.id}
            />
          </Fragment>
        ))}
      </Panel>
    </DoubleTapShield>
  );
}

function useAccountChanges() {
  const { _ } = useLingui();
  const defaulting = useSetDefaultAccount();
  const deletion = useDeletePayoutAccount();
  const setDefault = ({ id, isDefault }: PayoutAccount) => {
    if (isDefault) return;
    void defaulting.mutateAsync(id).then(
      () => showToast(_('PqCqNg' /* Default account changed */)),
      (error) => showError(apiErrorMessage(error, _('AZElpj' /* Update failed */))),
    );
  };
  const remove = (id: string) =>
    void deletion.mutateAsync(id).then(
      () => showToast(_('KVfkfn' /* Deleted */)),
      (error) => showError(apiErrorMessage(error, _('DX31Ex' /* Delete failed */))),
    );
  const askToDelete = ({ id, isDefault }: PayoutAccount) => {
    if (isDefault) return showError(_('XgruwS' /* The default account can't be deleted */));
    confirm({
      title: _('mP93j5' /* Delete this payout account? */),
      message: _('hLhAbs' /* You can add it again when you need it */),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => remove(id),
    });
  };
  return {
    setDefault,
    askToDelete,
    defaultId: defaulting.isPending ? defaulting.variables : null,
    deletedId: deletion.isPending ? deletion.variables : null,
  };
}

const SkeletonList = () => (
  <SkeletonPulseGroup>
    <Panel className="gap-5">
      {['w-1/2', 'w-2/3'].map((width) => (
        <View key={width} className="flex-row items-center gap-3">
          <Skeleton className="size-10 rounded-card-tight" />
          <View className="flex-1 gap-2">
            <Skeleton className="h-4 w-1/3" />
            <Skeleton className={`h-3 ${width}`} />
          </View>
        </View>
      ))}
    </Panel>
  </SkeletonPulseGroup>
);
