import { z } from 'zod';

import { type Call, ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createInbox } from '../notifications/inbox';
import { createIdentities, maskName } from './identity';
import { moneyText, timeText } from './money-text';
import { type AccountSnapshot, createPayoutAccounts, snapshotOf } from './payout-accounts';
import { serveRecords } from './records';
import { createWallets } from './wallets';

/** Quick, so that whoever tries the app out sees the money arrive. */
const REVIEWED_AFTER = 60_000;
const PAID_AFTER = 60_000;
const LEAST_FEN = 1000;
const DAY = 24 * 3_600_000;

const TOO_LOW = bilingual('最少提现 10 元', 'Withdraw at least ¥10');
const NOT_ENOUGH = bilingual('余额不足', 'Your balance is too low');
const UNCLEAR = bilingual(
  '近期订单异常，请联系客服',
  'Recent orders look unusual. Contact support.',
);
const UNREACHABLE = bilingual('收款账户无法收款', "The account can't receive money");

type Outcome = 'COMPLETED' | 'REJECTED' | 'FAILED';

/** Amounts are in fen, and times in milliseconds. */
type Withdrawal = {
  id: string;
  ownerId: string;
  status: 'PENDING' | 'APPROVED' | Outcome;
  amount: number;
  account: AccountSnapshot;
  realName: string | null;
  remark: string | null;
  createdAt: number;
  reviewedAt: number | null;
  endedAt: number | null;
};

type Seed = {
  /** How the next ones end; after these, they are paid again. */
  next?: Outcome[];
  /** Records without money behind them: fields of the answer, the newest first. */
  records?: Record<string, Record<string, unknown>[]>;
};

const SAMPLE: Omit<Withdrawal, 'ownerId'> = {
  id: 'sample-1',
  status: 'COMPLETED',
  amount: 12_300,
  account: {
    accountType: 'ALIPAY',
    holderNameMask: '*溪',
    bankName: null,
    bankBranch: null,
    bankCardNoMask: '138****8000',
    isPublicAccount: false,
  },
  realName: '林溪',
  remark: null,
  createdAt: Date.now() - 5 * DAY,
  reviewedAt: Date.now() - 4 * DAY,
  endedAt: Date.now() - 3 * DAY,
};

const newWithdrawalSchema = z.object({
  amount: z.string().regex(/^\d{1,12}\.\d\d$/),
  payoutAccountId: z.string(),
  remark: z.string().max(200).optional(),
});

/** What creators take out of their wallets. A review comes first, and then a bank. */
export const withdrawals: Feature<Seed> = (toolkit) => {
  const { api, people, at } = toolkit;
  const wallets = toolkit.shared(createWallets);
  const accounts = toolkit.shared(createPayoutAccounts);
  const identities = toolkit.shared(createIdentities);
  const inbox = toolkit.shared(createInbox);
  const all: Withdrawal[] = [];
  const records = new Map<string, Record<string, unknown>[]>();
  let outcomes: Outcome[] = [];

  function submit(ownerId: string, amount: number, account: AccountSnapshot, remark?: string) {
    wallets.book(ownerId, 'WITHDRAWAL_FREEZE', amount);
    const withdrawal: Withdrawal = {
      id: `withdrawal-${all.length + 1}`,
      ownerId,
      status: 'PENDING',
      amount,
      account,
      realName: identities.of(ownerId).realName,
      remark: remark || null,
      createdAt: Date.now(),
      reviewedAt: null,
      endedAt: null,
    };
    all.push(withdrawal);
    const outcome = outcomes.shift() ?? 'COMPLETED';
    at(Date.now() + REVIEWED_AFTER, () => {
      withdrawal.reviewedAt = Date.now();
      if (outcome === 'REJECTED') return end(withdrawal, outcome);
      withdrawal.status = 'APPROVED';
      at(Date.now() + PAID_AFTER, () => end(withdrawal, outcome));
    });
    return withdrawal;
  }
  function end(withdrawal: Withdrawal, outcome: Outcome): void {
    const { id, ownerId, amount } = withdrawal;
    Object.assign(withdrawal, { status: outcome, endedAt: Date.now() });
    const isPaid = outcome === 'COMPLETED';
    wallets.book(ownerId, isPaid ? 'WITHDRAWAL_COMPLETE' : 'WITHDRAWAL_UNFREEZE', amount);
    const kinds = { COMPLETED: 'paid', REJECTED: 'rejected', FAILED: 'failed' } as const;
    inbox.tell(ownerId, `withdrawal.${kinds[outcome]}`, {
      body: `¥${moneyText(amount)}`,
      link: `/earnings/withdrawals/${id}`,
    });
  }

  const linxi = people.byUsername('linxi');
  if (linxi) {
    const withdraw = (daysAgo: number, amount: () => number) =>
      at(Date.now() - daysAgo * DAY, () => {
        const [account] = accounts.of(linxi.id);
        if (account) submit(linxi.id, amount(), snapshotOf(account));
      });
    withdraw(39, () => wallets.figureOf(linxi.id, 'WITHDRAWABLE'));
    withdraw(2, () => 100_00);
  }

  function answer(withdrawal: Withdrawal) {
    const { id, status, amount, account, realName, remark, createdAt } = withdrawal;
    const { reviewedAt, endedAt } = withdrawal;
    const day = new Date(createdAt).toISOString().slice(0, 10).replaceAll('-', '');
    const number = id.split('-')[1]!.padStart(6, '0');
    const endedAs = (outcome: Outcome) => timeText(status === outcome ? endedAt : null);
    return {
      id,
      withdrawNo: `TX${day}${number}`,
      status,
      amount: moneyText(amount),
      fee: '0.00',
      actualAmount: moneyText(status === 'REJECTED' || status === 'FAILED' ? 0 : amount),
      channel: account.accountType,
      accountSnapshot: account,
      kycSnapshot: {
        realNameMask: realName && maskName(realName),
        idNumberMask: realName && '3301**********0027',
      },
      remark,
      rejectReason: status === 'REJECTED' ? UNCLEAR : null,
      failReason: status === 'FAILED' ? UNREACHABLE : null,
      thirdPartyNo: status === 'COMPLETED' ? `${day}2200146${number}` : null,
      createdAt: timeText(createdAt),
      approvedAt: timeText(status === 'REJECTED' ? null : reviewedAt),
      rejectedAt: endedAs('REJECTED'),
      completedAt: endedAs('COMPLETED'),
      failedAt: endedAs('FAILED'),
    };
  }
  function mine(call: Call): Record<string, unknown>[] {
    const { id } = signedIn(call);
    const own = all.filter(({ ownerId }) => ownerId === id).map(answer);
    return [...own.toReversed(), ...(records.get(id) ?? [])];
  }

  serveRecords(api, '/withdrawals', mine);
  api.post('/withdrawals', async (call) => {
    const { id } = signedIn(call);
    const { amount, payoutAccountId, remark } = await readBody(call, newWithdrawalSchema);
    identities.demand(id);
    const account = accounts.find(id, payoutAccountId);
    const fen = Number(amount.replace('.', ''));
    if (fen < LEAST_FEN) throw new Refusal('AMOUNT_TOO_LOW', { status: 400, message: TOO_LOW });
    if (fen > wallets.figureOf(id, 'WITHDRAWABLE')) {
      throw new Refusal('INSUFFICIENT_BALANCE', { status: 400, message: NOT_ENOUGH });
    }
    return ok({ id: submit(id, fen, snapshotOf(account), remark).id });
  });

  return {
    seed({ next = [], records: added = {} }) {
      outcomes = next;
      for (const [username, fields] of Object.entries(added)) {
        const sample = { ...SAMPLE, ownerId: people.named(username).id };
        records.set(
          sample.ownerId,
          fields.map((record, index) => ({
            ...answer(sample),
            id: `sample-${index + 1}`,
            ...record,
          })),
        );
      }
    },
  };
};
