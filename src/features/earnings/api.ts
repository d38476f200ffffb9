import { z } from 'zod';

import { done, readData } from '@/data/read-data';
import { listOf, numberedPageOf } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import {
  earningSchema,
  kycStatusSchema,
  payoutAccountSchema,
  walletSchema,
  withdrawalSchema,
} from './schema';

type Options = { signal?: AbortSignal };

export const fetchKycStatus = ({ signal }: Options) =>
  readData(kycStatusSchema, apiClient.get('/kyc/me', { signal }));

export const fetchWallet = ({ signal }: Options) =>
  readData(walletSchema, apiClient.get('/wallet/me', { signal }));

export const fetchEarning = (id: string, { signal }: Options) =>
  readData(earningSchema, apiClient.get(apiPath`/earnings/${id}`, { signal }));

const PAGE_SIZE = 20;

export type PageSize = { pageSize?: number };
type Filter = PageSize & Record<string, string | number | undefined>;

/** One page of a list, which begins with the newest. A filter without a value is none. */
export function fetchPage<Item extends z.ZodType>(
  path: string,
  item: Item,
  { pageSize = PAGE_SIZE, ...filters }: Filter = {},
  { pageParam: page = 1, signal }: Options & { pageParam?: number } = {},
) {
  const given = Object.entries(filters).filter(([, value]) => value);
  const params = Object.entries({ page, pageSize, ...Object.fromEntries(given) });
  const texts = Object.fromEntries(params.map(([name, value]) => [name, String(value)]));
  return readData(numberedPageOf(item), apiClient.get(path, { params: texts, signal }));
}

export const fetchPayoutAccounts = () =>
  readData(listOf(payoutAccountSchema), apiClient.get('/payout-accounts'));

export const addAlipayAccount = (account: { alipayLogonId: string; holderName: string }) =>
  done(apiClient.post('/payout-accounts', { body: { accountType: 'ALIPAY', ...account } }));

export const deletePayoutAccount = (id: string) =>
  done(apiClient.delete(apiPath`/payout-accounts/${id}`));

export const makeDefaultAccount = (id: string) =>
  done(apiClient.patch(apiPath`/payout-accounts/${id}/default`));

export const fetchWithdrawal = (id: string, { signal }: Options = {}) =>
  readData(withdrawalSchema, apiClient.get(apiPath`/withdrawals/${id}`, { signal }));

export type NewWithdrawal = {
  /** With two decimals. */
  amount: string;
  payoutAccountId: string;
  remark?: string;
};

const withdrawalMade = z.object({ id: z.string().min(1) });

export const createWithdrawal = (withdrawal: NewWithdrawal) =>
  readData(withdrawalMade, apiClient.post('/withdrawals', { body: withdrawal }));
