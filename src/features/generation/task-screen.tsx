import { useLingui } from '@lingui/react';
import { type Href, useIsFocused, useRouter } from 'expo-router';
import { WarningIcon } from 'phosphor-react-native/src/icons/Warning';
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { LiveRegion } from '@/components/ui/live-region';
import { Progress } from '@/components/ui/progress';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import type { GalleryTask } from '@/features/gallery/tasks/schema';
import {
  getGalleryTaskErrorDescriptor,
  getGalleryTaskFailureAction,
  getGalleryTaskRequestFailure,
} from '@/features/gallery/tasks/task-failures';
import { useRetryGalleryTask } from '@/features/gallery/tasks/mutations';
import {
  getGalleryTaskOutcome,
  useGalleryTaskPolling,
  useGalleryTaskProgressPresentation,
} from '@/features/gallery/tasks/task-polling';
import { useCountdown } from '@/lib/countdown';
import { i18n } from '@/lib/i18n/i18n';
import { useBusyRun } from '@/lib/one-run';
import { useSubmissionLatch } from '@/lib/submission-latch';
import { useIsMounted } from '@/lib/use-is-mounted';
import { useGoBack } from '@/navigation/go-back';
import { Page } from '@/navigation/page';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { generationSession } from './generation-session-store';
import { dismissPendingTaskNotification } from './local-notifications';

/** Follows one generation to its end, and opens its work. */
export function TaskScreen() {
  const { id = '' } = useRouteParams();
  const path = returnPath('/gallery/task', id);
  const session = useAuthenticatedRoute(path);
  if (session !== 'authenticated') {
    return (
      <View className="flex-1 items-center justify-center bg-background">
        <Spinner />
      </View>
    );
  }
  return <TaskView key={id} id={id} path={path} />;
}

function TaskView({ id, path }: { id: string; path: string }) {
  const { _ } = useLingui();
  // Still queued on the phone that asked for it, so the server knows nothing of it.
  const isExpired = id.startsWith('creating-');
  const { data: task, error, refetch } = useGalleryTaskPolling(isExpired ? '' : id);
  const isGone = getGalleryTaskOutcome(task, error) === 'gone';
  const gate = useAuthActionGate(path);
  const isFocused = useIsFocused();
  const recover = useEffectEvent(() => isFocused && gate.recoverAuthentication(error));
  useEffect(() => {
    if (error) recover();
  }, [error]);

  const retry = useTaskRetry(id, refetch, gate.recoverAuthentication);
  useNextScreen(task, retry.newTaskId);

  if (isExpired || isGone) {
    return (
      <TaskLayout
        body={
          isExpired
            ? _('D-K0o1' /* The creation parameters have expired */)
            : _('X0fX9J' /* This content can't be found */)
        }
        hasFailed
        title={_('Mmt07y' /* This one didn't work out */)}
      />
    );
  }
  const { failure } = retry;
  if (failure || task?.phase === 'failed') {
    const { id: messageId, ...message } =
      failure?.message ?? getGalleryTaskErrorDescriptor(task?.errorCode);
    return (
      <TaskLayout
        body={_(messageId, message.values, { message: message.message })}
        hasFailed
        title={_('Mmt07y' /* This one didn't work out */)}
      >
        <CreditsLine credits={task?.phase === 'failed' ? task.credits : null} />
        <NextStep retry={retry} task={task} />
      </TaskLayout>
    );
  }
  if (task?.phase === 'succeeded') {
    return (
      <TaskLayout
        body={_('xPBPH1' /* Opening your work */)}
        title={_('0i4PM1' /* Generation completed */)}
      />
    );
  }
  return (
    <TaskLayout
      body={_('wmcafG' /* You can leave this page */)}
      title={
        task?.status === 'PENDING'
          ? _('3USayy' /* Queuing */)
          : _('LkOTOT' /* Generating your image */)
      }
    >
      <TaskProgress progress={task?.progress} />
    </TaskLayout>
  );
}

/** Goes on to the work, or to the task that takes the place of a failed one. */
function useNextScreen(task: GalleryTask | undefined, newTaskId: string | undefined): void {
  const router = useRouter();
  const isFocused = useIsFocused();
  const workId = task?.phase === 'succeeded' ? task.workId : null;
  const goOn = useEffectEvent(() => {
    if (task && workId) {
      generationSession.markSeen(task.id);
      void dismissPendingTaskNotification(task.id);
    }
    const next: Href = workId
      ? { pathname: '/gallery/work/[id]', params: { id: workId, owner: 'me' } }
      : { pathname: '/gallery/task/[id]', params: { id: newTaskId ?? '' } };
    router.replace(next);
  });
  // The router replaces whatever screen is on top, so a covered one waits.
  const isDue = isFocused && Boolean(workId || newTaskId);
  useEffect(() => {
    if (isDue) goOn();
  }, [isDue]);
}

type TaskRetry = ReturnType<typeof useTaskRetry>;

function useTaskRetry(
  id: string,
  refetch: () => Promise<unknown>,
  recoverAuthentication: (error: unknown) => boolean,
) {
  const { mutateAsync, data, error, reset } = useRetryGalleryTask();
  const latch = useSubmissionLatch(`retry:${id}`);
  const isMounted = useIsMounted();
  const failure = error && getGalleryTaskRequestFailure('retry', error);

  const { seconds, start } = useCountdown(() => 0);
  const [countedError, setCountedError] = useState(error);
  if (error !== countedError) {
    // Each refusal counts anew, also one that asks for as long a wait as the last.
    setCountedError(error);
    start(failure?.recovery === 'retry-later' ? Math.ceil(failure.retryAfterSeconds ?? 0) : 0);
  }

  const [refresh, isRefreshing] = useBusyRun(async () => {
    await refetch();
    reset();
  });
  return {
    failure,
    newTaskId: data?.taskId,
    secondsToWait: seconds,
    isBusy: latch.busy || isRefreshing,
    refresh,
    signIn: () => recoverAuthentication(error),
    async run() {
      if (!latch.begin()) return;
      try {
        await mutateAsync(id);
        latch.retain();
        generationSession.markSeen(id);
      } catch (refusal) {
        const { recovery, message } = getGalleryTaskRequestFailure('retry', refusal);
        // The screen itself says it to whoever is still here.
        if (!isMounted()) showError(i18n._(message));
        else if (recovery === 'refresh-task') await refresh();
        latch.release();
      }
    },
  };
}

/** The one thing to do about a failure. */
function NextStep({ task, retry }: { task: GalleryTask | undefined; retry: TaskRetry }) {
  const { _ } = useLingui();
  const goBack = useGoBack();
  const { failure, secondsToWait, isBusy } = retry;
  const step = (): [label: string, press: () => unknown] => {
    switch (failure?.recovery ?? getGalleryTaskFailureAction(task?.errorCode)) {
      case 'edit-input':
      case 'adjust-input':
        return [_('QWkijH' /* Change the content */), goBack];
      case 'refresh-credits':
        return [_('vQOQFg' /* Go back */), goBack];
      case 'leave-template':
      case 'go-back':
        return [_('SmBcVU' /* Back */), goBack];
      case 'refresh-task':
        return [_('cfdHr6' /* Refresh status */), retry.refresh];
      case 'reauthenticate':
        return [_('Rp-1cL' /* Sign in */), retry.signIn];
      case 'retry-later':
        if (!failure) return [_('mbpl8t' /* Try again later */), retry.run];
    }
    const label = secondsToWait
      ? _('cZY9sA' /* Try again in {retryAfterCountdown}s */, {
          retryAfterCountdown: secondsToWait,
        })
      : _('SW181B' /* Generate again */);
    return [label, retry.run];
  };
  const [label, press] = step();
  return (
    <Button
      accessibilityLabel={isBusy ? _('qfXFWt' /* Starting to generate */) : label}
      accessibilityState={{ busy: isBusy }}
      className="mt-6 min-w-48"
      disabled={isBusy || secondsToWait > 0}
      onPress={() => void press()}
    >
      {isBusy && <Spinner size="sm" />}
      <Button.Label>{isBusy ? _('7gHFx4' /* Creating */) : label}</Button.Label>
    </Button>
  );
}

/** What becomes of the credits that a failed task was paid with. */
export function getGalleryTaskCreditsDescriptor(credits: GalleryTask['credits']) {
  if (!credits) return null;
  const { settled, charged, refunded } = credits;
  if (!settled) return { id: 'QFeXqO' /* Uses for this one are still being counted */ };
  if (refunded <= 0) return null;
  return refunded >= charged
    ? { id: 'XyBpYr' /* All uses for this one were returned */ }
    : { id: 'wKJuJy' /* Some uses were returned */ };
}

function CreditsLine({ credits }: { credits: GalleryTask['credits'] }) {
  const { _ } = useLingui();
  const line = getGalleryTaskCreditsDescriptor(credits);
  if (!line) return null;
  return (
    <Typography align="center" className="mt-3" color="muted" type="body-xs">
      {_(line.id)}
    </Typography>
  );
}

function TaskProgress({ progress }: Pick<GalleryTask, 'progress'>) {
  const shown = useGalleryTaskProgressPresentation(progress);
  if (shown.percent === null) return null;
  return (
    <View className="mt-8 w-full max-w-dialog gap-2">
      <View className="flex-row items-baseline justify-between">
        <Typography type="body-sm" weight="semibold">
          {shown.stageLabel}
        </Typography>
        <Typography className="text-sm text-content-brand" weight="semibold">
          {shown.percentLabel}
        </Typography>
      </View>
      <Progress
        accessibilityLabel={shown.stageLabel}
        aria-valuetext={shown.accessibilityValueText}
        testID="gallery-task-progress"
        value={shown.percent}
      />
      <View className="flex-row justify-between">
        <Typography color="muted" type="body-xs">
          {shown.queueLabel}
        </Typography>
        <Typography color="muted" type="body-xs">
          {shown.timingLabel}
        </Typography>
      </View>
    </View>
  );
}

type TaskLayoutProps = { title: string; body: string; hasFailed?: boolean; children?: ReactNode };

function TaskLayout({ title, body, hasFailed = false, children }: TaskLayoutProps) {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  return (
    <Page title={_('lhOJNq' /* Progress */)}>
      <View
        className="flex-1 items-center justify-center px-6 pb-16"
        style={{ marginBottom: bottom }}
      >
        {hasFailed ? (
          <View className="size-32 items-center justify-center rounded-full bg-destructive/10">
            <Icon as={WarningIcon} className="text-destructive" size={48} />
          </View>
        ) : (
          <View className="size-32 items-center justify-center rounded-full border-4 border-primary/25 bg-primary/10">
            <Spinner size="lg" />
          </View>
        )}
        <LiveRegion className="mt-6 items-center gap-2">
          <Typography align="center" className="text-xl" role="heading" weight="bold">
            {title}
          </Typography>
          <Typography align="center" className="max-w-dialog" color="muted">
            {body}
          </Typography>
        </LiveRegion>
        {children}
      </View>
    </Page>
  );
}
