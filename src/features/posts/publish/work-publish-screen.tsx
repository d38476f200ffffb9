/*
 * Lets a signed-in user publish a work, and leads on to the result. The screen loads the work by
 * the id in the route and shows a spinner, a message or the form, depending on access, loading and
 * the state of the work. A press on publish passes the form's validation, then the auth gate, then
 * a latch against double submission. Success replaces this screen with the post or the work. A
 * rejection, or a failure other than that the work is already published, releases the latch so
 * that the form can be sent again.
 */
import { useLingui } from '@lingui/react';
import type { Href } from 'expo-router';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { useState } from 'react';
import { useFormState } from 'react-hook-form';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';
import { showError, showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import type { GalleryWork } from '@/features/gallery/works/schema';
import { usePublishOwnGalleryWork } from '@/features/gallery/works/mutations';
import { fetchGalleryWork, useGalleryWork } from '@/features/gallery/works/queries';
import { isApiErrorCode } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';
import { queryView } from '@/lib/query-view';
import { useRestartHold } from '@/lib/restart-hold';
import { useSubmissionLatch } from '@/lib/submission-latch';
import { dropCovered } from '@/navigation/drop-covered';
import { useGoBack } from '@/navigation/go-back';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { useGalleryContentActionFailurePresenter } from '../detail/content-action-failures';
import { canBeDescribed, canBePublished } from './publishable';
import { WorkPublishFields } from './work-publish-fields';
import { useWorkPublishForm } from './work-publish-form';
import type { WorkPublishValues } from './work-publish-rules';

export function WorkPublishScreen() {
  const { _ } = useLingui();
  const { id = '' } = useRouteParams();
  const returnTo = returnPath('/gallery/work', id, 'publish');
  const access = useAuthenticatedRoute(returnTo);
  const gate = useAuthActionGate(returnTo);
  const query = useGalleryWork(access === 'authenticated' ? id : '');
  const [hasFailed, setHasFailed] = useState(false);
  // Set during render, which React answers by rendering again at once; the second condition stops
  // that from repeating. It is not set back, so a later retry keeps the message instead of the
  // spinner.
  if (query.isError && !hasFailed) setHasFailed(true);

  // Kept by the screen, not by one of its views: what was typed survives the end of a session.
  const form = useWorkPublishForm(query.data);
  // Filling the form by reset makes the work's values the new defaults, so isDirty turns true
  // through edits and not through loading.
  useRestartHold(useFormState({ control: form.control }).isDirty);
  const publication = useWorkPublication(id, returnTo, query.refetch);
  const work = publication.work ?? query.data;

  // The early returns come after the hooks, which must run in the same order in each render.
  if (access !== 'authenticated') return <WorkPublishLoading />;
  if (!work) {
    // While it is tried again, the message stays, and its button is busy.
    const isLoading = queryView(query) === 'loading' && !hasFailed && id !== '';
    return isLoading ? (
      <WorkPublishLoading />
    ) : (
      <WorkPublishMessage
        message={_('zplnQi' /* Couldn't load works */)}
        onRetry={() => void query.refetch()}
        pending={query.isFetching}
      />
    );
  }
  if (!canBePublished(work)) {
    return (
      <WorkPublishMessage
        message={_('D5O946' /* This work doesn't need to be published again */)}
      />
    );
  }
  return (
    <WorkPublishFields
      form={form}
      isPublishing={publication.isBusy}
      onPublish={form.handleSubmit((values) =>
        gate.run(() => void publication.publish(work, values)),
      )}
      work={work}
    />
  );
}

/** Publishes once, and leads to what has become of the work. */
function useWorkPublication(id: string, returnTo: string, readAgain: () => Promise<unknown>) {
  const { _ } = useLingui();
  const navigateWhenFocused = useNavigateWhenFocused();
  const { mutateAsync } = usePublishOwnGalleryWork();
  const latch = useSubmissionLatch(id);
  const [sent, setSent] = useState<GalleryWork>();

  // The page of the work, from which this screen was opened, shows the same once more.
  const goOn = (href: Href) =>
    navigateWhenFocused(({ replace }) => {
      dropCovered({ pathname: '/gallery/work/[id]', params: { id } });
      replace(href);
    });
  const openWork = () => goOn({ pathname: '/gallery/work/[id]', params: { id, owner: 'me' } });
  const present = useGalleryContentActionFailurePresenter({
    returnTo,
    entityId: id,
    onOpenContent: async () => {
      // Awaited before leaving, so that the work's page is not opened while the work is still
      // being read.
      await readAgain();
      openWork();
    },
  });
  // Brings the form back into use. If the sent copy were not cleared, the screen would go on
  // showing it in place of the queried work.
  const stay = () => {
    latch.release();
    setSent(undefined);
  };
  // The latch is not released on the way out, so that a press before the screen is gone does not
  // send the work again.
  const leave = (status: string, postId?: string | null) => {
    latch.retain();
    if (status !== 'PUBLISHED') {
      showToast({ text: _('6dgf03' /* Submitted for review */), preset: 'info' });
      openWork();
      return;
    }
    showToast(_('gxqqQn' /* Work published */));
    if (postId) goOn({ pathname: '/gallery/post/[id]', params: { id: postId, workId: id } });
    else openWork();
  };

  const send = async (
    work: GalleryWork,
    values: WorkPublishValues,
  ): Promise<{ status: GalleryWork['status']; postId?: string | null }> => {
    const taskId = canBeDescribed(work) ? work.sourceTaskId : undefined;
    try {
      return await mutateAsync({ workId: id, taskId, ...values });
    } catch (error) {
      // When only the answer was lost, the work itself tells what has become of it.
      const now = mayHaveActed(error) && (await fetchGalleryWork(id).catch(() => null));
      // Three cases keep the original error: the request can't have acted, the work could not be
      // read, or its status is still the one it was sent with. A changed status counts as the
      // answer. It comes without a post id, so even PUBLISHED then opens the work's page instead
      // of the post.
      if (!now || now.status === work.status) throw error;
      return { status: now.status };
    }
  };
  const publish = async (work: GalleryWork, values: WorkPublishValues) => {
    // A second press while a submission is under way ends here, before anything is sent.
    if (!latch.begin()) return;
    setSent(work);
    try {
      const { status, postId } = await send(work, values);
      if (status !== 'REJECTED') {
        leave(status, postId);
        return;
      }
      // A rejection arrives as an ordinary answer, not as an error, so it has its own message
      // here, and the form stays open with its values.
      showError(_('0dg1rI' /* This work didn't pass review. Edit it, then publish. */));
      stay();
    } catch (error) {
      present('publish-work', error);
      // For a work that is already published the latch stays taken and the sent copy stays on
      // show; other errors allow another attempt.
      if (!isApiErrorCode(error, 'ALREADY_PUBLISHED')) stay();
    }
  };
  return {
    publish,
    isBusy: latch.busy,
    /**
     * The work as it was sent: while the screen leaves, the form does not turn into the message that
     * there is nothing to publish.
     */
    work: sent,
  };
}

const WorkPublishLoading = () => (
  <View className="flex-1 items-center justify-center bg-background">
    <Spinner />
  </View>
);

type WorkPublishMessageProps = { message: string; onRetry?: () => void; pending?: boolean };

/**
 * A retry handler stands for a failed load: it brings the cloud icon and the retry button. Without
 * it, going back is the one thing offered.
 */
function WorkPublishMessage({ message, onRetry, pending }: WorkPublishMessageProps) {
  const { _ } = useLingui();
  const goBack = useGoBack();
  return (
    <View className="flex-1 bg-background">
      <EmptyState icon={onRetry ? CloudSlashIcon : ImageIcon} title={message}>
        <View className="items-center gap-2">
          {onRetry && (
            <PillAction onPress={onRetry} pending={pending}>
              {_('jKkiBC' /* Try again */)}
            </PillAction>
          )}
          <Button onPress={goBack} variant="ghost">
            {_('-0R8Wf' /* Back to work */)}
          </Button>
        </View>
      </EmptyState>
    </View>
  );
}
