import { useEffect, useRef } from 'react';

import { showToast, type ToastOptions } from '@/components/ui/toast';

/** Tells the user how things went, as long as the screen that began them is open. */
export function useReport() {
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const tell = (toast: string | ToastOptions) => {
    if (isOpen.current) showToast(toast);
  };
  /** Waits for the end of some work, and gives whether it went well. */
  const report = async (
    work: Promise<unknown>,
    success: string,
    describe: (error: unknown) => string,
  ): Promise<boolean> => {
    try {
      await work;
    } catch (error) {
      tell({ text: describe(error), preset: 'error' });
      return false;
    }
    tell(success);
    return true;
  };
  return { tell, report };
}
