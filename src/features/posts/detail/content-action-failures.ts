import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { getGalleryContentActionFailure } from '@/features/gallery/posts/social-failures';
import { disableGallerySocialInteractions } from '@/features/gallery/posts/social-interactions';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

const logger = getLogger('GALLERY');

type Operation = Parameters<typeof getGalleryContentActionFailure>[0];

/** Nothing is wrong with these: the user only has to do something else. */
const NOTICES = ['open-content', 'continue-draft', 'disable-social'];

type Options = {
  /** Where the user comes back to from sign-in. */
  returnTo: string;
  entityId: string;
  /** The content is public already, and worth opening. */
  onOpenContent?: () => unknown;
};

/** Tells the user why publishing or deleting has failed, and begins what mends it. */
export function useGalleryContentActionFailurePresenter({
  returnTo,
  entityId,
  onOpenContent,
}: Options): (operation: Operation, error: unknown) => void {
  const { recoverAuthentication } = useAuthActionGate(returnTo);
  return (operation, error) => {
    const { recognized, recovery, message, code, status } = getGalleryContentActionFailure(
      operation,
      error,
    );
    if (!recognized) {
      const details = { operation, entityId, code, status };
      logger.warn('Unknown gallery content action failure', details);
    }
    if (recovery === 'reauthenticate' && recoverAuthentication(error)) return;
    if (recovery === 'disable-social') disableGallerySocialInteractions();
    showToast({ text: i18n._(message), preset: NOTICES.includes(recovery) ? 'info' : 'error' });
    if (recovery === 'open-content') onOpenContent?.();
  };
}
