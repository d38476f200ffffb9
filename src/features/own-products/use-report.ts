import { showError, showToast } from '@/components/ui/toast';
import { trackViewer } from '@/data/session';
import { useIsMounted } from '@/lib/use-is-mounted';

/**
 * Tells the user how a change went. A success only matters on the screen that made the change. A
 * failure is told wherever the user is by then, who would otherwise rely on the change.
 */
export function useReport() {
  const isMounted = useIsMounted();

  /**
   * Waits for the end of the change, and gives whether it went well. `describe` gives null where
   * something else than a notice follows from the failure.
   */
  return async (
    change: Promise<unknown>,
    success: string,
    describe: (error: unknown) => string | null,
  ): Promise<boolean> => {
    const isSameViewer = trackViewer();
    try {
      await change;
    } catch (error) {
      const text = isSameViewer() ? describe(error) : null;
      if (text) showError(text);
      return false;
    }
    if (isMounted()) showToast(success);
    return true;
  };
}
