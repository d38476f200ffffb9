import { useLingui } from '@lingui/react';
import { useIsMutating } from '@tanstack/react-query';
import { ShieldIcon } from 'phosphor-react-native/src/icons/Shield';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { Panel } from '@/components/ui/panel';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { formatDate, MOMENT } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { queryClient } from '@/lib/query-client';

import { MoneyError, moneyView } from '../load-state';
import { MoneyPage } from '../money-page';
import { useKycStatus } from '../queries';
import type { KycStatus } from '../schema';
import { START_KYC_KEY, useStartKyc } from './flow';

export function KycScreen() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const query = useKycStatus();
  const { mutate: startKyc } = useStartKyc();
  // Of any screen: somebody may leave during the check and come back.
  const isStarting = useIsMutating({ mutationKey: START_KYC_KEY }) > 0;
  const view = moneyView(query);

  const start = () => {
    if (queryClient.isMutating({ mutationKey: START_KYC_KEY }) > 0) return;
    // Toasts belong to this screen: whoever has left it sees the status elsewhere.
    startKyc(undefined, {
      onSuccess: (outcome) => {
        if (outcome.type === 'verified') showToast(_('P3-WC2' /* You're verified */));
        if (outcome.type === 'pending') {
          showToast(_('F3QhXl' /* Still confirming. Pull to refresh, or verify again. */));
        }
        if ('message' in outcome) showError(outcome.message);
      },
      onError: () => showError(_('MSzD0E' /* Verification didn't finish. Please try again. */)),
    });
  };

  return (
    <MoneyPage title={_('Ugk03K' /* Identity verification */)}>
      <ScrollView
        contentContainerClassName="grow px-page-gutter pt-3"
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
        refreshControl={
          <AsyncRefreshControl onRefresh={query.refetch} refreshing={query.isRefetching} />
        }
      >
        {view === 'loading' && <SkeletonView />}
        {view === 'failed' && (
          <MoneyError onRetry={query.refetch} path="/earnings/kyc" query={query} />
        )}
        {view === 'ready' && query.data && (
          <KycCard kyc={query.data} onStart={start} starting={isStarting} />
        )}
      </ScrollView>
    </MoneyPage>
  );
}

type KycCardProps = { kyc: KycStatus; onStart: () => void; starting: boolean };

function KycCard({ kyc, onStart, starting }: KycCardProps) {
  const { _ } = useLingui();
  const isVerified = kyc.status === 'VERIFIED';
  return (
    <Panel className="items-center gap-5 px-5 py-8">
      <View
        className={cn(
          'size-20 items-center justify-center rounded-full',
          isVerified ? 'bg-success-soft' : 'bg-warning-soft',
        )}
      >
        <Icon
          as={isVerified ? ShieldCheckIcon : ShieldIcon}
          className={isVerified ? 'text-on-success-soft' : 'text-on-warning-soft'}
          size={40}
        />
      </View>
      <View className="gap-2">
        <Typography align="center" className="text-lg" role="heading" weight="bold">
          {isVerified
            ? _('MdJBmw' /* Identity verified */)
            : _('IvJ-rR' /* Verify your identity */)}
        </Typography>
        <Typography align="center" className="text-sm" color="muted">
          {isVerified
            ? _('E9AFVD' /* Identity verified. Withdrawals are now enabled. */)
            : _('1kEoBn' /* Regulations require identity verification before withdrawal. … */)}
        </Typography>
      </View>
      {isVerified ? (
        <Details kyc={kyc} />
      ) : (
        <Button
          className="w-full rounded-full"
          onPress={onStart}
          pending={starting}
          variant="primary"
        >
          {_('-a94a9' /* Start verification */)}
        </Button>
      )}
      <Typography align="center" className="text-xs" color="muted">
        {isVerified
          ? _('v4k6ld' /* Your details are stored encrypted */)
          : _('8TjVlR' /* Your information is encrypted end-to-end and used only for … */)}
      </Typography>
    </Panel>
  );
}

function Details({ kyc: { realNameMask, idNumberMask, verifiedAt } }: { kyc: KycStatus }) {
  const { _ } = useLingui();
  const time = useInLanguage(() => formatDate(verifiedAt, MOMENT));
  return (
    <View className="w-full gap-3 rounded-card-compact bg-surface-control p-panel-inset">
      <LabelValueRow label={_('2rRnir' /* Real name */)}>{realNameMask || '—'}</LabelValueRow>
      <LabelValueRow label={_('EbimD_' /* ID number */)}>{idNumberMask || '—'}</LabelValueRow>
      {time && <LabelValueRow label={_('HkFBet' /* Verified on */)}>{time}</LabelValueRow>}
    </View>
  );
}

const SkeletonView = () => (
  <SkeletonPulseGroup>
    <Panel className="items-center gap-5 px-5 py-8">
      <Skeleton className="size-20 rounded-full" />
      <Skeleton className="h-6 w-40" />
      <Skeleton className="h-4 w-3/4" />
      <Skeleton className="h-12 w-full rounded-full" />
    </Panel>
  </SkeletonPulseGroup>
);
