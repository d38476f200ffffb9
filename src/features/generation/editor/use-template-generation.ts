/*
 * Fetches the price of a generation and starts one from the editor. The caller gets the quote
 * first and hands it to the generation hook, which derives the button's props from it. A press
 * goes through the sign-in gate, then the edited state is read from the store, and a latch keeps a
 * second task from being sent. Success leads to the profile; failure releases the latch, refreshes
 * the quote first or leaves the template.
 */
import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent } from 'react';

import { showError } from '@/components/ui/toast';
import { refreshQueries } from '@/data/write';
import type { useAuthActionGate } from '@/features/auth/auth-gate';
import { GalleryApiError } from '@/features/gallery/api';
import { galleryKeys } from '@/features/gallery/keys';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import { useCreateGalleryTask } from '@/features/gallery/tasks/mutations';
import { useGalleryGenerationCreditQuote } from '@/features/gallery/tasks/queries';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';
import { i18n } from '@/lib/i18n/i18n';
import { useSubmissionLatch } from '@/lib/submission-latch';
import { useGoBack } from '@/navigation/go-back';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { openTab } from '@/navigation/open-tab';

import { generationSession } from '../generation-session-store';
import { showGenerationStartedLocalNotification } from '../local-notifications';
import { buildTaskInput } from '../template-editor-model';
import { useTemplateEditorStore } from './template-editor-store';

type Gate = ReturnType<typeof useAuthActionGate>;

/** For a template that is gone: other screens must not offer it any longer. */
function useLeaveTemplate(): () => void {
  const goWhenFocused = useNavigateWhenFocused();
  const goBack = useGoBack();
  // The refresh isn't awaited, so a slow or failed one doesn't hold up leaving the screen.
  return () => {
    void refreshQueries([galleryKeys.templates()]);
    goWhenFocused(goBack);
  };
}

/** The price of a generation. It is also what tells that a template is gone. */
export function useTemplateQuote(templateId: string, sourceWorkId: string | undefined, gate: Gate) {
  const { _ } = useLingui();
  const leaveTemplate = useLeaveTemplate();
  const quote = useGalleryGenerationCreditQuote({
    scene: 'TEMPLATE',
    templateId,
    ...(sourceWorkId && { sourceWorkId }),
  });

  // An effect event sees the current gate and translations without making them dependencies, so
  // the effect below runs when the error changes and not on every render.
  const presentQuoteFailure = useEffectEvent((error: unknown) => {
    // Errors of other kinds bring no toast here; for a signed-in user without a quote, the bar
    // shows them through quoteError.
    if (gate.recoverAuthentication(error) || !(error instanceof GalleryApiError)) return;
    if (error.code === 'RATE_LIMITED') showError(error.message);
    if (error.code !== 'NOT_FOUND') return;
    showError(_('HRLTfB' /* This template is no longer available */));
    leaveTemplate();
  });
  useEffect(() => {
    if (quote.error) presentQuoteFailure(quote.error);
  }, [quote.error]);
  return quote;
}

type Options = {
  template: GalleryTemplate;
  sourceWorkId?: string;
  quote: ReturnType<typeof useTemplateQuote>;
  gate: Gate;
};

/** The start of a generation from the editor. */
export function useTemplateGeneration({ template, sourceWorkId, quote, gate }: Options) {
  const latch = useSubmissionLatch(template.id);
  const { mutateAsync: createTask, isPending } = useCreateGalleryTask();
  const goWhenFocused = useNavigateWhenFocused();
  const leaveTemplate = useLeaveTemplate();

  const presentFailure = (error: unknown) => {
    const { message, recovery } = getGalleryTaskRequestFailure('create', error);
    showError(i18n._(message));
    if (recovery === 'refresh-credits') {
      // The latch is held until the new quote has settled, either way, so the next try isn't
      // judged by the old balance.
      void quote.refetch().finally(latch.release);
    } else if (recovery === 'leave-template') {
      latch.retain();
      leaveTemplate();
    } else {
      latch.release();
    }
  };

  const start = () => {
    // Without quote data canAfford is undefined, which stops the start just as false does.
    if (isPending || latch.isLocked() || !quote.data?.canAfford) return;
    // Read at the moment of the start, so the latest edits count and this hook needs no
    // subscription. Building the input before the latch begins also means that an error thrown
    // here can't leave it locked.
    const input = buildTaskInput(template, useTemplateEditorStore.getState(), sourceWorkId);
    if (!latch.begin()) return;
    // presentFailure is the second argument of then, not a catch, so it sees a failed request
    // alone. An error thrown after the task exists must not be reported as a failed creation or
    // release the latch.
    createTask(input).then(({ taskId }) => {
      latch.retain();
      // A notice goes with the screen that it was shown on, so this waits for the profile.
      requestAnimationFrame(() => generationSession.activate(taskId, input));
      void showGenerationStartedLocalNotification({ taskId, templateTitle: template.title });
      goWhenFocused(() => openTab({ pathname: '/(tabs)/profile', params: { section: 'works' } }));
    }, presentFailure);
  };

  const isSignedIn = gate.status === 'authenticated';
  // Data from an earlier quote keeps this false, so a failed refetch leaves the known price on the
  // button. Signed out it is false as well, and the button stays pressable so that the gate can
  // step in.
  const isUnknown = isSignedIn && !quote.data;
  return {
    isUnavailable: gate.status === 'resolving' || (isSignedIn && !quote.data?.canAfford),
    bar: {
      isPending: latch.busy || isPending,
      quotePending: isUnknown && !quote.isError,
      quoteError: isUnknown && quote.isError,
      creditCost: quote.data?.cost,
      creditBalance: quote.data?.balance,
      canAfford: quote.data?.canAfford,
      onRetryQuote: () => void quote.refetch(),
      onPress: () => void gate.run(start),
    },
  };
}
