import { useQuery } from '@tanstack/react-query';
import type { z } from 'zod';

import { nextPageNumber, usePages } from '@/data/paging';
import { tellLists } from '@/data/tell-lists';

import {
  fetchEarning,
  fetchKycStatus,
  fetchPage,
  fetchPayoutAccounts,
  fetchWallet,
  fetchWithdrawal,
  type PageSize,
} from './api';
import { balanceRecordSchema, earningSchema, withdrawalSchema } from './schema';

export type StatusFilter = PageSize & { status?: string };
export type BalanceRecordFilter = PageSize & { recordType?: string; walletField?: string };

export const earningsKeys = {
  all: ['earnings'] as const,
  kyc: ['earnings', 'kyc'] as const,
  wallet: ['earnings', 'wallet'] as const,
  balanceRecords: ['earnings', 'balance-records'] as const,
  balanceRecordList: (filter: BalanceRecordFilter = {}) =>
    ['earnings', 'balance-records', 'list', filter] as const,
  earnings: ['earnings', 'earning-orders'] as const,
  earningList: (filter: StatusFilter = {}) =>
    ['earnings', 'earning-orders', 'list', filter] as const,
  earningDetails: ['earnings', 'earning-orders', 'detail'] as const,
  earningDetail: (id: string) => ['earnings', 'earning-orders', 'detail', id] as const,
  payoutAccounts: ['earnings', 'payout-accounts'] as const,
  withdrawals: ['earnings', 'withdrawals'] as const,
  withdrawalList: (filter: StatusFilter = {}) =>
    ['earnings', 'withdrawals', 'list', filter] as const,
  withdrawalDetails: ['earnings', 'withdrawals', 'detail'] as const,
  withdrawalDetail: (id: string) => ['earnings', 'withdrawals', 'detail', id] as const,
};

/** For what people or a bank decide within minutes. */
const REVIEW_POLL_MS = 15_000;
const SETTLEMENT_POLL_MS = 60_000;

/** Asks again while the record is in one of these states. A failed answer changes nothing about that. */
const pollWhile =
  (statuses: string[], interval: number) =>
  ({ state }: { state: { data?: { status: string } } }) =>
    statuses.includes(state.data?.status ?? '') && interval;

export const useKycStatus = (enabled = true) =>
  useQuery({
    queryKey: earningsKeys.kyc,
    queryFn: fetchKycStatus,
    refetchInterval: pollWhile(['PENDING'], REVIEW_POLL_MS),
    enabled,
  });

export const useWallet = (enabled = true) =>
  useQuery({
    queryKey: earningsKeys.wallet,
    queryFn: fetchWallet,
    enabled,
  });

export const payoutAccounts = {
  queryKey: earningsKeys.payoutAccounts,
  queryFn: () => fetchPayoutAccounts(),
};
export const usePayoutAccounts = (enabled = true) => useQuery({ ...payoutAccounts, enabled });

export const useEarningDetail = (id = '') =>
  useQuery({
    queryKey: earningsKeys.earningDetail(id),
    queryFn: async (options) =>
      tellLists(await fetchEarning(id, options), 'items', earningsKeys.earningList()),
    refetchInterval: pollWhile(['PENDING_SETTLEMENT', 'FROZEN'], SETTLEMENT_POLL_MS),
    enabled: id !== '',
  });

export const useWithdrawalDetail = (id = '') =>
  useQuery({
    queryKey: earningsKeys.withdrawalDetail(id),
    queryFn: async (options) =>
      tellLists(await fetchWithdrawal(id, options), 'items', earningsKeys.withdrawalList()),
    refetchInterval: pollWhile(['PENDING', 'APPROVED'], REVIEW_POLL_MS),
    enabled: id !== '',
  });

const numberedList = <Item extends z.ZodType, Key extends readonly unknown[]>(
  queryKey: Key,
  path: string,
  item: Item,
  filter: Parameters<typeof fetchPage>[2],
) => ({
  queryKey,
  initialPageParam: 1,
  queryFn: (options: { pageParam: number; signal: AbortSignal }) =>
    fetchPage(path, item, filter, options),
  getNextPageParam: nextPageNumber,
});

export const useEarningList = (filter: StatusFilter = {}) =>
  usePages(numberedList(earningsKeys.earningList(filter), '/earnings', earningSchema, filter));

export const useBalanceRecords = (filter: BalanceRecordFilter = {}) =>
  usePages(
    numberedList(
      earningsKeys.balanceRecordList(filter),
      '/balance-records',
      balanceRecordSchema,
      filter,
    ),
  );

/** The first page, in which a new one shows. */
export const newestWithdrawals = {
  queryKey: [...earningsKeys.withdrawals, 'newest'],
  queryFn: () => fetchPage('/withdrawals', withdrawalSchema),
};

export const useWithdrawalList = (filter: StatusFilter = {}) =>
  usePages(
    numberedList(earningsKeys.withdrawalList(filter), '/withdrawals', withdrawalSchema, filter),
  );
