import { type Mutation, useMutationState, useQueryClient } from '@tanstack/react-query';

import { showError, showToast } from '@/components/ui/toast';
import { getViewerId, trackAccount, trackViewer } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import {
  imageSegmentKey,
  type ImageSegmentMode,
  type ImageSegmentRequest,
  useImageSegment,
} from '@/features/creation/image-segment';
import { apiErrorMessage, contentModerationErrorMessage } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

import type { FindTarget } from './picture-target';

const logger = getLogger('EDITOR');

const requestOf = ({ state }: Mutation) => state.variables as ImageSegmentRequest;

type Options = {
  documentId: string;
  findTarget: FindTarget;
  /** Where to come back to from sign-in. */
  returnTo: string;
};

/** Cuts out one picture of a document, and shows what came of it. It goes on without the screen. */
export function useCutOutRun(
  { documentId, findTarget, returnTo }: Options,
  logFailure: (details: object) => void,
) {
  const gate = useAuthActionGate(returnTo);
  const { mutateAsync: segment } = useImageSegment();
  return async (id: string, originUri: string, mode: ImageSegmentMode): Promise<void> => {
    const fileUri = findTarget(id, originUri)?.imageFor('cutout');
    if (!fileUri) return;
    const isGuest = !getViewerId();
    const isSameViewer = trackViewer();
    const isSameAccount = trackAccount();
    const findFor = (isStill: () => boolean) => (isStill() ? findTarget(id, originUri) : null);
    try {
      const result = await segment({ targetId: `${documentId}/${id}`, fileUri, mode });
      const target = findFor(isSameViewer);
      if (!target) return;
      target.addCutout({ mode, uri: result.fileUri, inputUri: fileUri });
      showToast(i18n._('18iyn4' /* Cutout complete */));
    } catch (error) {
      logFailure({ mode, error });
      // The app may know by now that the session has ended.
      if (!findFor(isSameAccount)) return;
      // A guest is told what signing in is for.
      if (isGuest || !gate.recoverAuthentication(error)) showError(failureText(error));
    }
  };
}

/** Cuts out pictures of a document, one at a time. The screen finds what runs when it comes back. */
export function useCutOut(options: Options) {
  const { documentId } = options;
  const queryClient = useQueryClient();
  const run = useCutOutRun(options, (details) =>
    logger.warn('Product image segmentation failed', details),
  );
  const running = {
    mutationKey: imageSegmentKey,
    status: 'pending' as const,
    predicate: (mutation: Mutation) => requestOf(mutation).targetId.startsWith(`${documentId}/`),
  };
  const [runningMode = null] = useMutationState({
    filters: running,
    select: (mutation) => requestOf(mutation as Mutation).mode,
  });
  const cutOut = async (id: string, originUri: string, mode: ImageSegmentMode) => {
    // Asked directly: a second tap can come before the next render.
    if (queryClient.isMutating(running) === 0) await run(id, originUri, mode);
  };
  return { cutOut, runningMode };
}

const failureText = (error: unknown) =>
  contentModerationErrorMessage(error, {
    rejected: i18n._('0QKx_8' /* This image didn't pass review. Replace it and try again. */),
    unavailable: i18n._('ml3Ci8' /* Content review is unavailable. Please try again later. */),
  }) ?? apiErrorMessage(error, i18n._('mtil4Y' /* The cutout failed. Please try again. */));
