import { useLingui } from '@lingui/react';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { useState } from 'react';
import { View } from 'react-native';

import { LoadError } from '@/components/ui/load-error';
import { Spinner } from '@/components/ui/spinner';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { useBusyRun } from '@/lib/one-run';
import { queryView } from '@/lib/query-view';

import { CreatorApprovedScreen } from './creator-approved-screen';
import { CreatorPage } from './creator-page';
import { CreatorTaskStatus } from './creator-task-status';
import { useBecomeCreator } from './mutations';
import { useCreatorVerificationStatus } from './queries';

const PATH = '/creator-apply';

/** The way to becoming a creator, and what awaits those who are one. */
export function CreatorTaskScreen() {
  const isSignedIn = useAuthenticatedRoute(PATH) === 'authenticated';
  const status = useCreatorVerificationStatus(isSignedIn);
  const upgrade = useUpgrade();
  if (!isSignedIn || queryView(status) === 'loading') return <FullScreenLoading />;
  if (!status.data) return <FullScreenError onRetry={status.refetch} />;
  const { verified, verifiedAt, taskCompleted, communityQrcode } = status.data;
  if (verified) return <CreatorApprovedScreen qrcode={communityQrcode} verifiedAt={verifiedAt} />;
  return (
    <CreatorTaskStatus
      onUpgrade={upgrade.run}
      taskCompleted={taskCompleted}
      upgradeError={upgrade.error}
      upgrading={upgrade.isRunning}
    />
  );
}

function useUpgrade() {
  const { _ } = useLingui();
  const becomeCreator = useBecomeCreator();
  const { recoverAuthentication } = useAuthActionGate(PATH);
  const [error, setError] = useState<string | null>(null);
  const [run, isRunning] = useBusyRun(async () => {
    setError(null);
    try {
      await becomeCreator();
    } catch (failure) {
      if (!recoverAuthentication(failure)) {
        setError(
          getCommerceRecoveryAction(failure).kind === 'refresh-creator-task'
            ? _('qAmlzs' /* The task isn't complete yet */)
            : _('frgspT' /* Upgrade failed. Please try again. */),
        );
      }
    }
  });
  return { run, isRunning, error };
}

function FullScreenLoading() {
  return (
    <View className="flex-1 items-center justify-center bg-background">
      <Spinner size="lg" />
    </View>
  );
}

function FullScreenError({ onRetry }: { onRetry: () => unknown }) {
  const { _ } = useLingui();
  return (
    <CreatorPage>
      <LoadError
        description={_('rvGsgQ' /* Check your connection, or try again later */)}
        icon={WarningCircleIcon}
        onRetry={onRetry}
        retryLabel={_('YvXpzm' /* Try again */)}
        title={_('ACUvQ3' /* Loading failed */)}
      />
    </CreatorPage>
  );
}
