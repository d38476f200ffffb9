import { makeSure } from '@/data/read-data';
import { refreshQueries, useWrite } from '@/data/write';
import { executeIdempotentRequest, readAttempt } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

import {
  addAlipayAccount,
  createWithdrawal,
  deletePayoutAccount,
  fetchPayoutAccounts,
  fetchWithdrawal,
  makeDefaultAccount,
  type NewWithdrawal,
} from './api';
import { earningsKeys } from './queries';
import type { PayoutAccount } from './schema';

const logTo = getLogger('EARNINGS').error;

/** What the server refuses was offered by a screen that is out of date, such as on a second phone. */
const readTermsAgain = () =>
  void refreshQueries([earningsKeys.wallet, earningsKeys.kyc, earningsKeys.payoutAccounts]);

/**
 * In the order of the taps, or the money goes to another account than the last one chosen. While
 * `useIsMutating` counts one of these keys, the screens let nobody press again.
 */
const accountWrite = {
  subject: () => 'payout accounts',
  outdates: () => [earningsKeys.payoutAccounts],
  onError: readTermsAgain,
  logTo,
};
export const ADD_ACCOUNT_KEY = [...earningsKeys.payoutAccounts, 'add'];

export const useAddAlipayAccount = () =>
  useWrite({
    ...accountWrite,
    mutationKey: ADD_ACCOUNT_KEY,
    repeatable: false,
    send: async (account: Parameters<typeof addAlipayAccount>[0]) => {
      const known = queryClient.getQueryData<PayoutAccount[]>(earningsKeys.payoutAccounts);
      await makeSure(addAlipayAccount(account), async () => {
        const accounts = await fetchPayoutAccounts();
        return known !== undefined && accounts.length > known.length;
      });
    },
    failureLog: 'Add alipay account failed',
  });

export const useDeletePayoutAccount = () =>
  useWrite({
    ...accountWrite,
    mutationKey: [...earningsKeys.payoutAccounts, 'delete'],
    repeatable: 'removal',
    send: deletePayoutAccount,
    failureLog: 'Delete payout account failed',
  });

export const useSetDefaultAccount = () =>
  useWrite({
    ...accountWrite,
    mutationKey: [...earningsKeys.payoutAccounts, 'default'],
    repeatable: 'change',
    send: makeDefaultAccount,
    failureLog: 'Set default account failed',
  });

export const SUBMIT_WITHDRAWAL_KEY = [...earningsKeys.withdrawals, 'submit'];

const CAME_BACK = ['REJECTED', 'FAILED'];

/**
 * Gives the id of the withdrawal. After a lost answer, the same one again gives the first. If that has
 * been paid out since (`hasArrived`), nothing new was made, and only the next submission makes another.
 */
export const useSubmitWithdrawal = () =>
  useWrite({
    mutationKey: SUBMIT_WITHDRAWAL_KEY,
    repeatable: 'change',
    send: async (withdrawal: NewWithdrawal) => {
      const { amount, payoutAccountId } = withdrawal;
      // Each account has its own, or a withdrawal of somebody else on this phone would end the attempt.
      const scope = `earnings.submit-withdrawal.${payoutAccountId}`;
      const submit = () =>
        executeIdempotentRequest(scope, { amount, payoutAccountId }, (key) =>
          createWithdrawal(withdrawal, key),
        );
      const mayBeRepeat = readAttempt(scope) !== null;
      const made = await submit();
      const found = mayBeRepeat ? await fetchWithdrawal(made.id).catch(() => null) : null;
      // Its money has come back since, and is what the creator wants to withdraw now.
      const { id } = found && CAME_BACK.includes(found.status) ? await submit() : made;
      return { id, hasArrived: found?.status === 'COMPLETED' };
    },
    outdates: () => [earningsKeys.wallet, earningsKeys.withdrawals, earningsKeys.balanceRecords],
    onError: readTermsAgain,
    failureLog: 'Submit withdrawal failed',
    logTo,
  });
