import { z } from 'zod';

import { text } from '@/data/schema-parts';
import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

/** Amounts are texts, because a floating number would lose cents. One that comes as a number counts too. */
const amount = z.union([z.string(), z.number()]).transform(String);
const orNone = amount.nullish();

export const walletSchema = z.object({
  /** Below zero when refunds have taken back more than was there. */
  withdrawableBalance: amount,
  pendingSettlement: amount,
  frozenBalance: amount,
  totalEarnings: amount,
  totalWithdrawn: amount,
  updatedAt: text,
  /** Only a clear yes asks creators who they are. */
  withdrawalRequiresKyc: z.boolean().catch(false),
});
export type Wallet = z.infer<typeof walletSchema>;

export const kycStatusSchema = z.object({
  /** "NONE", "PENDING", "VERIFIED" or "FAILED". */
  status: z.string(),
  realNameMask: text,
  idNumberMask: text,
  failReason: text,
  verifiedAt: text,
});
export type KycStatus = z.infer<typeof kycStatusSchema>;

/** What a creator earns by one sold product. Lists may leave out what only its own page shows. */
export const earningSchema = z.object({
  id: z.string(),
  orderId: z.string(),
  betaProductId: text,
  status: z.string(),
  formulaVersion: z.string().catch(''),
  grossAmount: orNone,
  wholesaleAmount: orNone,
  costAmount: orNone,
  thirdPartyFee: orNone,
  netProfit: orNone,
  /** "0.3" is 30 %. */
  commissionRate: orNone,
  commissionAmount: amount,
  createdAt: text,
  receivedAt: text,
  expectSettleAt: text,
  settledAt: text,
  creator: z.object({ username: text, displayUsername: text }).nullish(),
});
export type EarningRecord = z.infer<typeof earningSchema>;

/** One line of the ledger. */
export const balanceRecordSchema = z.object({
  id: z.string(),
  recordType: z.string(),
  walletField: z.string(),
  changeAmount: amount,
  balanceAfter: amount,
  remark: text,
  createdAt: text,
});
export type BalanceRecord = z.infer<typeof balanceRecordSchema>;

const accountFields = {
  accountType: z.string(),
  holderNameMask: text,
  bankName: text,
  bankBranch: text,
  bankCardNoMask: text,
  isPublicAccount: z.boolean().catch(false),
};

export const payoutAccountSchema = z.object({
  id: z.string(),
  isDefault: z.boolean().catch(false),
  ...accountFields,
});
export type PayoutAccount = z.infer<typeof payoutAccountSchema>;

/** Whether a text that shows only its ends, such as "138****8000", can stand for this one. */
export function fitsMask(text: string, mask?: string | null): boolean {
  const [start = '', ...others] = (mask ?? '').split(/\*+/);
  return text.startsWith(start) && text.endsWith(others.at(-1) ?? '');
}

export const withdrawalSchema = z.object({
  id: z.string(),
  withdrawNo: z.string(),
  status: z.string(),
  amount,
  fee: amount,
  actualAmount: amount,
  channel: z.string(),
  /** The account as it was when the creator asked. */
  accountSnapshot: z.object(accountFields),
  kycSnapshot: z.object({ realNameMask: text, idNumberMask: text }).nullish(),
  remark: text,
  rejectReason: text,
  failReason: text,
  thirdPartyNo: text,
  createdAt: text,
  approvedAt: text,
  rejectedAt: text,
  completedAt: text,
  failedAt: text,
});
export type Withdrawal = z.infer<typeof withdrawalSchema>;

export const MAX_ALIPAY_ACCOUNTS = 3;
export const DEFAULT_MIN_WITHDRAWAL = '10.00';

/** What the form for an Alipay account takes. Its messages are in the language of the moment it is made. */
export const alipayAccountSchema = () =>
  z.object({
    alipayLogonId: z
      .string()
      .trim()
      .min(3, i18n._('wGPNG8' /* Use at least 3 characters for the account */))
      .refine(isUpTo(100), i18n._('_ED1NN' /* Use at most 100 characters for the account */)),
    holderName: z
      .string()
      .trim()
      .min(2, i18n._('MXbr_z' /* Use at least 2 characters */))
      .refine(isUpTo(30), i18n._('QRNpmC' /* Use at most 30 characters */)),
  });
