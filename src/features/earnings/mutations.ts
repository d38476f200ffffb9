import { makeOnce } from '@/data/make-once';
import { refreshQueries, useWrite } from '@/data/write';
import { ONE_DAY_MS } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';

import {
  addAlipayAccount,
  createWithdrawal,
  deletePayoutAccount,
  makeDefaultAccount,
  type NewWithdrawal,
} from './api';
import { compareMoney } from './money';
import { earningsKeys, newestWithdrawals, payoutAccounts } from './queries';
import { fitsMask } from './schema';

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
    send: (account: Parameters<typeof addAlipayAccount>[0]) =>
      makeOnce({
        subject: ['payout account', account],
        send: () => addAlipayAccount(account),
        place: payoutAccounts,
        alike: (accounts) =>
          accounts.filter(({ bankCardNoMask }) => fitsMask(account.alipayLogonId, bankCardNoMask)),
      }),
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

/** The money is there again, and is what the creator wants to withdraw now. */
const CAME_BACK = ['REJECTED', 'FAILED'];

/**
 * Gives the id of the withdrawal. After a lost answer, the same one again gives the first
 * (`isEarlier`), which may have been paid out since (`hasArrived`). Nothing new was made then, and only
 * the next submission makes another.
 */
export const useSubmitWithdrawal = () =>
  useWrite({
    mutationKey: SUBMIT_WITHDRAWAL_KEY,
    repeatable: false,
    send: (withdrawal: NewWithdrawal) =>
      makeOnce({
        // Another note or account changes nothing about the money that may have left already.
        subject: ['withdrawal', withdrawal.amount],
        isMoney: true,
        maxAgeMs: ONE_DAY_MS,
        send: async () => ({
          ...(await createWithdrawal(withdrawal)),
          isEarlier: false,
          hasArrived: false,
        }),
        place: newestWithdrawals,
        alike: ({ items }) =>
          items.filter(({ amount }) => compareMoney(amount, withdrawal.amount) === 0),
        answerWith: (made, _page, isEarlier) => {
          const found = made.find(({ status }) => !isEarlier || !CAME_BACK.includes(status));
          const hasArrived = isEarlier && found?.status === 'COMPLETED';
          return found && { id: found.id, isEarlier, hasArrived };
        },
      }),
    outdates: () => [earningsKeys.wallet, earningsKeys.withdrawals, earningsKeys.balanceRecords],
    onError: readTermsAgain,
    failureLog: 'Submit withdrawal failed',
    logTo,
  });
