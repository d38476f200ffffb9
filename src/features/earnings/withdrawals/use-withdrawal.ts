import { useLingui } from '@lingui/react';

import { confirm, showAlert } from '@/components/ui/alert-dialog';
import { showError, showToast } from '@/components/ui/toast';
import { useReadBefore } from '@/data/make-once';
import { trackViewer } from '@/data/session';
import { apiErrorMessage, NoAnswerError, readApiFailure } from '@/lib/api-errors';
import { queryClient } from '@/lib/query-client';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import type { NewWithdrawal } from '../api';
import { SUBMIT_WITHDRAWAL_KEY, useSubmitWithdrawal } from '../mutations';
import { newestWithdrawals } from '../queries';

/**
 * Sends a withdrawal. Its page then takes the place of the form, unless it turns out to be an earlier
 * one that has arrived already.
 */
export function useWithdrawal() {
  const { _ } = useLingui();
  const navigateWhenFocused = useNavigateWhenFocused();
  useReadBefore(newestWithdrawals);
  const { mutateAsync, data: made } = useSubmitWithdrawal();

  const tell = (title: string, message: string) =>
    showAlert({ title, message, actions: [{ label: _('-8VOYT' /* Got it */), style: 'cancel' }] });

  const explain = (error: unknown) => {
    if (error instanceof NoAnswerError) {
      return tell(
        _('nDZUin' /* Your withdrawal may still be on its way */),
        _('dnDsji' /* We haven't heard back yet. Check your withdrawals first. If … */),
      );
    }
    switch (readApiFailure(error).code) {
      case 'KYC_REQUIRED':
        return navigateWhenFocused(({ push }) =>
          confirm({
            title: _('huwsuz' /* Identity verification needed */),
            label: _('r1pkA_' /* Verify now */),
            cancelLabel: _('-8VOYT' /* Got it */),
            onConfirm: () => push('/earnings/kyc'),
          }),
        );
      case 'INSUFFICIENT_BALANCE':
        return showError(_('8qykVJ' /* Insufficient balance */));
      case 'AMOUNT_TOO_LOW':
        return showError(apiErrorMessage(error, _('dVxQYJ' /* Below the minimum withdrawal */)));
      case 'NOTHING_SENT':
        return showError(_('Q5rNWM' /* Network problem. Please try again. */));
      default:
        showError(apiErrorMessage(error, _('0YaFcY' /* Submit failed */)));
    }
  };

  const tellArrival = (amount: string) =>
    tell(
      _('IhcVRH' /* Your last withdrawal has arrived */),
      _('eo0uOZ' /* ¥{0} was paid out, so nothing new was submitted. … */, { 0: amount }),
    );

  const submit = (withdrawal: NewWithdrawal) => {
    // The alert closes before it calls, and another withdrawal may have begun in that time.
    if (queryClient.isMutating({ mutationKey: SUBMIT_WITHDRAWAL_KEY }) > 0) return;
    const isSameViewer = trackViewer();
    void mutateAsync(withdrawal).then(
      ({ id, isEarlier, hasArrived }) => {
        if (!isSameViewer()) return;
        if (hasArrived) return navigateWhenFocused(() => tellArrival(withdrawal.amount));
        showToast(
          isEarlier
            ? _('bmaEAn' /* Your last request went through, so no new one was made */)
            : _('ReSFzg' /* Withdrawal submitted */),
        );
        navigateWhenFocused(({ replace }) =>
          replace({ pathname: '/earnings/withdrawals/[id]', params: { id } }),
        );
      },
      (error) => isSameViewer() && explain(error),
    );
  };
  return { submit, isDone: made !== undefined && !made.hasArrived };
}
