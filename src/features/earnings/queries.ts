import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import type { z } from 'zod';

import { nextPageNumber } from '@/data/paging';
import { readData } from '@/data/read-data';
import { listOf, numberedPageOf } from '@/data/schema-parts';
import { tellLists } from '@/data/tell-lists';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import {
  balanceRecordSchema,
  earningSchema,
  kycStatusSchema,
  payoutAccountSchema,
  walletSchema,
  withdrawalSchema,
} from './schema';

type PageSize = { pageSize?: number };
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

const PAGE_SIZE = 20;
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
    queryFn: ({ signal }) => readData(kycStatusSchema, apiClient.get('/kyc/me', { signal })),
    refetchInterval: pollWhile(['PENDING'], REVIEW_POLL_MS),
    enabled,
  });

export const useWallet = (enabled = true) =>
  useQuery({
    queryKey: earningsKeys.wallet,
    queryFn: ({ signal }) => readData(walletSchema, apiClient.get('/wallet/me', { signal })),
    enabled,
  });

export const usePayoutAccounts = (enabled = true) =>
  useQuery({
    queryKey: earningsKeys.payoutAccounts,
    queryFn: ({ signal }) =>
      readData(listOf(payoutAccountSchema), apiClient.get('/payout-accounts', { signal })),
    enabled,
  });

export const useEarningDetail = (id = '') =>
  useQuery({
    queryKey: earningsKeys.earningDetail(id),
    queryFn: async ({ signal }) => {
      const answer = apiClient.get(apiPath`/earnings/${id}`, { signal });
      return tellLists(await readData(earningSchema, answer), 'items', earningsKeys.earningList());
    },
    refetchInterval: pollWhile(['PENDING_SETTLEMENT', 'FROZEN'], SETTLEMENT_POLL_MS),
    enabled: id !== '',
  });

export const useWithdrawalDetail = (id = '') =>
  useQuery({
    queryKey: earningsKeys.withdrawalDetail(id),
    queryFn: async ({ signal }) => {
      const answer = apiClient.get(apiPath`/withdrawals/${id}`, { signal });
      return tellLists(
        await readData(withdrawalSchema, answer),
        'items',
        earningsKeys.withdrawalList(),
      );
    },
    refetchInterval: pollWhile(['PENDING', 'APPROVED'], REVIEW_POLL_MS),
    enabled: id !== '',
  });

/** The newest first. A filter without a value is none. */
const numberedList = <Item extends z.ZodType, Key extends readonly unknown[]>(
  queryKey: Key,
  path: string,
  item: Item,
  { pageSize = PAGE_SIZE, ...filters }: PageSize & Record<string, string | number | undefined>,
) => ({
  queryKey,
  initialPageParam: 1,
  queryFn: ({ pageParam, signal }: { pageParam: number; signal: AbortSignal }) => {
    const given = Object.entries(filters).filter(([, value]) => value);
    const params = { page: pageParam, pageSize, ...Object.fromEntries(given) };
    const texts = Object.entries(params).map(([name, value]) => [name, String(value)]);
    const answer = apiClient.get(path, { params: Object.fromEntries(texts), signal });
    return readData(numberedPageOf(item), answer);
  },
  getNextPageParam: nextPageNumber,
});

export const useEarningList = (filter: StatusFilter = {}) =>
  useInfiniteQuery(
    numberedList(earningsKeys.earningList(filter), '/earnings', earningSchema, filter),
  );

export const useBalanceRecords = (filter: BalanceRecordFilter = {}) =>
  useInfiniteQuery(
    numberedList(
      earningsKeys.balanceRecordList(filter),
      '/balance-records',
      balanceRecordSchema,
      filter,
    ),
  );

export const useWithdrawalList = (filter: StatusFilter = {}) =>
  useInfiniteQuery(
    numberedList(earningsKeys.withdrawalList(filter), '/withdrawals', withdrawalSchema, filter),
  );
