import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { confirm } from '@/components/ui/alert-dialog';
import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';

import type { GalleryPost } from './schema';
import { usePostInteractionFailurePresenter } from './social-failures';
import { useGallerySocialInteractionsEnabled } from './social-interactions';
import { useReblogPost, useSetPostLike, useSetPostSave } from './social-mutations';

/**
 * Runs what people do to each other's posts: while that is switched on, and for people with an
 * account. A guest comes back to `returnTo` from sign-in.
 */
export function useSocialActionGate(returnTo: string): (action: () => void) => void {
  const { _ } = useLingui();
  const isEnabled = useGallerySocialInteractionsEnabled();
  const gate = useAuthActionGate(returnTo);
  return (action) => {
    if (isEnabled) gate.run(action);
    else showToast({ text: _('jGVmP0' /* Interactions are off for now */), preset: 'info' });
  };
}

/** The buttons below a post, as `PostEngagementRow` takes them. */
export function usePostActions(
  { id, author, viewerLiked, viewerSaved }: GalleryPost,
  returnTo: string,
) {
  const { _ } = useLingui();
  const run = useSocialActionGate(returnTo);
  const present = usePostInteractionFailurePresenter({ returnTo, postId: id });
  // For another post, a list's reused card gets new results of these, but the same functions: the
  // buttons are not rendered once more.
  const { mutateAsync: sendLike, isPending: likePending } = useSetPostLike(id, author.username);
  const { mutateAsync: sendSave, isPending: savePending } = useSetPostSave(id);

  // The function sends what its hook names last, and a list can reuse this card for another post while
  // the question is open. So the hook keeps to the post of the question.
  const [askedId, setAskedId] = useState<string>();
  const { mutateAsync: sendReblog, isPending: isReblogging } = useReblogPost(
    askedId ?? id,
    askedId !== undefined,
  );

  // The callbacks of `mutate` would be dropped with the reuse; a promise still ends.
  const reblog = async () => {
    try {
      await sendReblog({});
      showToast(_('5Tx0AZ' /* Reposted */));
    } catch (error) {
      present('reblog', error);
    }
  };
  const confirmReblog = () => {
    setAskedId(id);
    confirm({
      title: _('ar2MHK' /* Repost this? */),
      message: _('yVYWSB' /* Everyone who follows you will see it */),
      label: _('XrWvpw' /* Repost */),
      onConfirm: reblog,
    });
  };
  return {
    likePending,
    savePending,
    reblogPending: isReblogging && askedId === id,
    onToggleLike: () =>
      run(() => {
        sendLike(!viewerLiked).catch((error) => present('like', error));
      }),
    onToggleSaved: () =>
      run(() => {
        sendSave(!viewerSaved).catch((error) => present('save', error));
      }),
    onReblog: () => run(confirmReblog),
  };
}
