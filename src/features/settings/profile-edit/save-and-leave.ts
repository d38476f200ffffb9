import { showError, showToast } from '@/components/ui/toast';
import { trackViewer } from '@/data/session';
import { apiErrorMessage, contentModerationErrorMessage } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { useOneRun } from '@/lib/one-run';
import { useGoBackWhenFocused } from '@/navigation/go-back';

type Outcome = {
  success: string;
  /** What to show for a failure; null where the screen itself does. */
  explain: (error: unknown) => string | null;
};

/**
 * Saves, unless a save is under way: the keyboard's button works at any time. Tells how it has ended,
 * also when the screen is gone by then, and leaves after a success.
 */
export function useSaveAndLeave() {
  const goBack = useGoBackWhenFocused();
  return useOneRun(async (save: () => Promise<unknown>, { success, explain }: Outcome) => {
    const isSameViewer = trackViewer();
    try {
      await save();
      if (!isSameViewer()) return;
      showToast({ text: success, preset: 'success' });
      goBack();
    } catch (error) {
      const text = isSameViewer() && explain(error);
      if (text) showError(text);
    }
  });
}

/** What a review has against a text, then the server's own words, then ours. */
export const textFailure = (error: unknown): string =>
  contentModerationErrorMessage(error, {
    rejected: i18n._('9I04u9' /* Content didn't pass the safety review … */),
    unavailable: i18n._('ml3Ci8' /* Content review is unavailable. … */),
  }) ?? apiErrorMessage(error, i18n._('-T8gXn' /* Save failed */));

export const pictureFailure = (error: unknown, fallback: string): string =>
  contentModerationErrorMessage(error, {
    rejected: i18n._('0QKx_8' /* This image didn't pass review. … */),
    unavailable: i18n._('ml3Ci8' /* Content review is unavailable. … */),
  }) ?? apiErrorMessage(error, fallback);
