import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent, useState } from 'react';

import { showToast } from '@/components/ui/toast';
import { useSecondsUntil } from '@/lib/countdown';
import { useOneRun } from '@/lib/one-run';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import { AfterSalesError, cooldownEndOf } from '../errors';
import { currentAfterSalesUser } from '../identity';
import { useSubmitAfterSale } from '../mutations';
import type { AfterSaleSubmission, ApplicationBody } from '../schema';

type Refreshes = {
  refreshJournal: () => Promise<unknown>;
  refreshOptions: () => Promise<unknown>;
};

/** Sends the application of the form, and leads to it once the server has it. */
export function useSubmission(
  userId: string,
  orderId: string,
  { refreshJournal, refreshOptions }: Refreshes,
) {
  const { _ } = useLingui();
  const { mutateAsync, isPending, data: accepted } = useSubmitAfterSale(userId, orderId);
  const [error, setError] = useState<unknown>(null);
  const [isSettling, setSettling] = useState(false);
  const [cooldownEnd, setCooldownEnd] = useState<number | null>(null);
  const cooldown = useSecondsUntil(cooldownEnd);
  const navigateWhenFocused = useNavigateWhenFocused();

  const submit = useOneRun(async (body?: ApplicationBody) => {
    setError(null);
    try {
      await mutateAsync(body);
    } catch (failure) {
      setError(failure);
      setCooldownEnd(cooldownEndOf(failure));
      const { status, code } = failure instanceof AfterSalesError ? failure : {};
      setSettling(true);
      // The order may have got a request from another phone.
      if (status === 409 && code === 'INVALID_STATE') await refreshOptions();
    }
    setSettling(true);
    await refreshJournal();
    setSettling(false);
  });

  const showAccepted = useEffectEvent(({ id, existing }: AfterSaleSubmission) => {
    if (currentAfterSalesUser() !== userId) return;
    showToast(
      existing
        ? _('-geabr' /* You've already sent this request. It wasn't changed. */)
        : _('JiScRS' /* Request submitted */),
    );
    navigateWhenFocused(({ replace }) =>
      replace({ pathname: '/after-sales/[id]', params: { id } }),
    );
  });
  // In an effect, because the guard against leaving the form is lifted only by the next render.
  useEffect(() => {
    if (accepted) showAccepted(accepted);
  }, [accepted]);

  return {
    submit,
    error,
    forgetError: () => setError(null),
    cooldown,
    isSending: isPending,
    isAccepted: accepted !== undefined,
    isBusy: isPending || isSettling || accepted !== undefined,
  };
}
