import { useLingui } from '@lingui/react';

import { confirm } from '@/components/ui/alert-dialog';
import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';

import type { GalleryPost } from './schema';
import {
  useGallerySocialInteractionsEnabled,
  usePostInteractionFailurePresenter,
} from './social-failures';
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
  const like = useSetPostLike(id, author.username);
  const save = useSetPostSave(id);
  const reblog = useReblogPost(id);

  // What a promise reports arrives also after a card has gone on to another post.
  const sendReblog = async () => {
    try {
      await reblog.mutateAsync({});
      showToast(_('5Tx0AZ' /* Reposted */));
    } catch (error) {
      present('reblog', error);
    }
  };
  const confirmReblog = () =>
    confirm({
      title: _('ar2MHK' /* Reblog this post? */),
      message: _('yVYWSB' /* Everyone who follows you will see it */),
      label: _('XrWvpw' /* Reblog */),
      onConfirm: sendReblog,
    });
  return {
    likePending: like.isPending,
    savePending: save.isPending,
    reblogPending: reblog.isPending,
    onToggleLike: () =>
      run(() => {
        like.mutateAsync(!viewerLiked).catch((error) => present('like', error));
      }),
    onToggleSaved: () =>
      run(() => {
        save.mutateAsync(!viewerSaved).catch((error) => present('save', error));
      }),
    onReblog: () => run(confirmReblog),
  };
}
