import type { Toolkit } from '../core/feature';
import { Refusal } from '../core/refusal';

export type Figure =
  'WITHDRAWABLE' | 'PENDING_SETTLEMENT' | 'FROZEN' | 'TOTAL_EARNINGS' | 'TOTAL_WITHDRAWN';

/** Whatever can happen to the money of a creator, and which figures it moves which way. */
const EVENTS = {
  INCOME: { PENDING_SETTLEMENT: 1, TOTAL_EARNINGS: 1 },
  SETTLEMENT: { PENDING_SETTLEMENT: -1, WITHDRAWABLE: 1 },
  WITHDRAWAL_FREEZE: { WITHDRAWABLE: -1, FROZEN: 1 },
  WITHDRAWAL_COMPLETE: { FROZEN: -1, TOTAL_WITHDRAWN: 1 },
  WITHDRAWAL_UNFREEZE: { FROZEN: -1, WITHDRAWABLE: 1 },
  /** Of what has been settled: the balance may fall below zero. */
  REVERSAL: { WITHDRAWABLE: -1, TOTAL_EARNINGS: -1 },
  EARLY_REVERSAL: { PENDING_SETTLEMENT: -1, TOTAL_EARNINGS: -1 },
  ADJUSTMENT: { WITHDRAWABLE: 1 },
  BONUS: { WITHDRAWABLE: 1, TOTAL_EARNINGS: 1 },
  PENALTY: { WITHDRAWABLE: -1 },
} satisfies Record<string, Partial<Record<Figure, 1 | -1>>>;
export type MoneyEvent = keyof typeof EVENTS;

/** Amounts are in fen. */
export type LedgerLine = {
  id: string;
  recordType: string;
  figure: Figure;
  change: number;
  after: number;
  remark: string | null;
  createdAt: number;
};

/**
 * The money of all creators, as `toolkit.shared(createWallets)`. A wallet is nothing but the sum of
 * its ledger, and `book` is the only way to change it.
 */
export function createWallets({ people }: Pick<Toolkit, 'people'>) {
  const ledgers = new Map<string, LedgerLine[]>();
  let count = 0;
  /** The newest first. */
  const ledgerOf = (personId: string): readonly LedgerLine[] => ledgers.get(personId) ?? [];
  const figureOf = (personId: string, figure: Figure): number =>
    ledgerOf(personId).find((line) => line.figure === figure)?.after ?? 0;

  return {
    ledgerOf,
    figureOf,
    book(personId: string, event: MoneyEvent, amount: number, remark: string | null = null): void {
      if (!people.byId(personId)) return;
      if (!Number.isSafeInteger(amount)) throw new Error(`${amount} is no amount in fen`);
      if (event === 'WITHDRAWAL_FREEZE' && amount > figureOf(personId, 'WITHDRAWABLE')) {
        throw new Refusal('INSUFFICIENT_BALANCE', { status: 400 });
      }
      for (const [figure, sign] of Object.entries(EVENTS[event]) as [Figure, 1 | -1][]) {
        const line: LedgerLine = {
          id: `balance-${(count += 1)}`,
          recordType: event === 'EARLY_REVERSAL' ? 'REVERSAL' : event,
          figure,
          change: sign * amount,
          after: figureOf(personId, figure) + sign * amount,
          remark,
          createdAt: Date.now(),
        };
        ledgers.set(personId, [line, ...ledgerOf(personId)]);
      }
    },
  };
}
