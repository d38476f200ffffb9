/*
 * Shows creators their wallet, the ledger lines behind it and the earnings from their sales. The
 * shared stores count in fen, and the amounts become text with two decimals on their way out.
 * Seeded wallet and earning fields are kept in maps beside the stores and spread last into the
 * answers, so they change what is shown without touching the ledger. Booked seeds go into the
 * wallets store itself.
 */
import { z } from 'zod';

import { ok, readQuery, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { pageByNumber } from '../core/paging';
import { createIdentities } from './identity';
import { moneyText, timeText } from './money-text';
import { serveRecords } from './records';
import { createEarnings, type Earning } from './sales';
import { createWallets, type MoneyEvent } from './wallets';

/**
 * Any text is accepted here; a value that no line has gives an empty list rather than a refusal.
 */
const filterSchema = z.object({
  recordType: z.string().optional(),
  walletField: z.string().optional(),
});

type Seed = {
  /** Fields of the wallet's answer that differ from what the ledger says, by handles. */
  wallets?: Record<string, Record<string, unknown>>;
  /** More lines for the ledger, in fen, the oldest first. */
  booked?: Record<string, [event: MoneyEvent, amount: number, remark?: string][]>;
  /** Fields of the answer by the earning's id. */
  earnings?: Record<string, Record<string, unknown>>;
};

/** What creators see of their money. */
export const earnings: Feature<Seed> = (toolkit) => {
  const { api, people } = toolkit;
  const wallets = toolkit.shared(createWallets);
  const store = toolkit.shared(createEarnings);
  const identities = toolkit.shared(createIdentities);
  const otherWallets = new Map<string, Record<string, unknown>>();
  const otherEarnings = new Map<string, Record<string, unknown>>();

  // Amounts of 4000 fen go out as '40.00'. Since the seeded fields come last, they win over the
  // ones worked out here.
  const answer = (earning: Earning) => {
    // For an unknown creator both names are undefined. They are turned into null below, because
    // JSON would drop undefined fields from the answer.
    const { username, displayUsername } = people.byId(earning.creatorId) ?? {};
    return {
      id: earning.id,
      // Creators read both as they are, so they are what people call the order and the product.
      orderId: earning.orderNumber,
      betaProductId: earning.productName,
      status: earning.status,
      formulaVersion: 'SALE_MINUS_WHOLESALE',
      grossAmount: moneyText(earning.gross),
      wholesaleAmount: moneyText(earning.wholesale),
      costAmount: null,
      thirdPartyFee: null,
      netProfit: null,
      commissionRate: '1',
      commissionAmount: moneyText(earning.amount),
      createdAt: timeText(earning.receivedAt),
      receivedAt: timeText(earning.receivedAt),
      expectSettleAt: timeText(earning.settlesAt),
      settledAt: timeText(earning.settledAt),
      creator: { username: username ?? null, displayUsername: displayUsername ?? null },
      ...otherEarnings.get(earning.id),
    };
  };

  api.get('/wallet/me', (call) => {
    const { id, createdAt } = signedIn(call);
    // The first line of the ledger stands for the latest change. With an empty ledger, updatedAt
    // falls back to the time when the person was created.
    const [latest] = wallets.ledgerOf(id);
    return ok({
      withdrawableBalance: moneyText(wallets.figureOf(id, 'WITHDRAWABLE')),
      pendingSettlement: moneyText(wallets.figureOf(id, 'PENDING_SETTLEMENT')),
      frozenBalance: moneyText(wallets.figureOf(id, 'FROZEN')),
      totalEarnings: moneyText(wallets.figureOf(id, 'TOTAL_EARNINGS')),
      totalWithdrawn: moneyText(wallets.figureOf(id, 'TOTAL_WITHDRAWN')),
      updatedAt: timeText(latest?.createdAt ?? createdAt.getTime()),
      withdrawalRequiresKyc: identities.needsCheck(id),
      ...otherWallets.get(id),
    });
  });
  api.get('/balance-records', (call) => {
    const { recordType, walletField } = readQuery(call, filterSchema);
    // A missing or empty filter lets each line through, and when both are given a line has to
    // match both. This happens before paging, so that pages are cut from the matching lines.
    const lines = wallets
      .ledgerOf(signedIn(call).id)
      .filter(
        (line) =>
          (!recordType || line.recordType === recordType) &&
          (!walletField || line.figure === walletField),
      );
    const { items, ...page } = pageByNumber(call, lines);
    // Four fields are taken out to be renamed or turned into text, and the rest of the line goes
    // out as it is. A field added to ledger lines would therefore show up in this answer too.
    return ok({
      items: items.map(({ figure, change, after, createdAt, ...line }) => ({
        ...line,
        walletField: figure,
        changeAmount: moneyText(change),
        balanceAfter: moneyText(after),
        createdAt: timeText(createdAt),
      })),
      ...page,
    });
  });
  // The list is worked out anew for each call from the person who is signed in, so creators see
  // their own earnings and nobody else's.
  serveRecords(api, '/earnings', (call) => store.of(signedIn(call).id).map(answer));

  return {
    seed({ wallets: answers = {}, booked = {}, earnings: fields = {} }) {
      for (const [username, wallet] of Object.entries(answers)) {
        // A later seed for the same person replaces the earlier fields as a whole and does not
        // merge with them.
        otherWallets.set(people.named(username).id, wallet);
      }
      for (const [username, events] of Object.entries(booked)) {
        for (const event of events) wallets.book(people.named(username).id, ...event);
      }
      // The id is not looked up, so the fields can be seeded before the earning exists; they are
      // applied whenever it is answered.
      for (const [id, earning] of Object.entries(fields)) otherEarnings.set(id, earning);
    },
  };
};
