import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';

import { confirm } from '@/components/ui/alert-dialog';
import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import { useGalleryContentActionFailurePresenter } from './content-action-failures';

type Deletion = {
  operation: 'delete-post' | 'delete-work';
  id: string;
  /** Where the user comes back to from sign-in. */
  returnTo: string;
  send: () => Promise<unknown>;
  question: { title: string; message: string };
  /** Said once it is gone. */
  report: string;
};

/** Deletes what a page shows, if the user confirms it, and then leaves the page. */
export function useContentDeletion({ operation, id, returnTo, send, question, report }: Deletion) {
  const { _ } = useLingui();
  const router = useRouter();
  const gate = useAuthActionGate(returnTo);
  const present = useGalleryContentActionFailurePresenter({ returnTo, entityId: id });
  const navigateWhenFocused = useNavigateWhenFocused();

  const remove = async () => {
    try {
      await send();
    } catch (error) {
      present(operation, error);
      return;
    }
    showToast(report);
    navigateWhenFocused(() => router.back());
  };
  return () =>
    gate.run(() =>
      confirm({
        ...question,
        label: _('tGxdbR' /* Delete */),
        isDestructive: true,
        onConfirm: remove,
      }),
    );
}
