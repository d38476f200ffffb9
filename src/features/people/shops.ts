import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { cursorPages, usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { pageOf, text } from '@/data/schema-parts';
import { useUntilAnswered } from '@/data/until-answered';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';
import { retryUnlessGone } from '@/lib/query-client';

export const shopKeys = {
  all: queryScopes.shops,
  detail: (username: string) => [...shopKeys.all, 'detail', username] as const,
  products: (username: string) => [...shopKeys.all, 'products', username] as const,
};

const shopOwnerSchema = z.object({
  /** That of the person, too. */
  id: z.string(),
  username: z.string(),
  name: text,
  image: text,
});

const length = z.number().nullish().catch(null);
const shopProductSchema = z.object({
  id: z.string(),
  title: z.string().catch(''),
  /** In yuan, shown as it comes. */
  price: z.union([z.number(), z.string()]),
  status: text,
  mainImageUrl: text,
  mainImageWidth: length,
  mainImageHeight: length,
});
export type ShopProduct = z.infer<typeof shopProductSchema>;

const PAGE_SIZE = '20';

const shopPath = (username: string) => apiPath`/shop/${username}`;

/** Fails for people without a shop. */
export const useShopOwner = (username: string) =>
  useUntilAnswered(
    useQuery({
      queryKey: shopKeys.detail(username),
      queryFn: () => readData(shopOwnerSchema, apiClient.get(shopPath(username))),
      retry: retryUnlessGone,
      enabled: username !== '',
    }),
  );

/** What a creator shows to everybody, page by page. */
export const useShopProducts = (username: string, enabled = true) =>
  useUntilAnswered(
    usePages({
      ...cursorPages({
        queryKey: shopKeys.products(username),
        fetchPage: (from) => {
          const params = { limit: PAGE_SIZE, ...from };
          const answer = apiClient.get(`${shopPath(username)}/products`, { params });
          return readData(pageOf(shopProductSchema), answer);
        },
        enabled: enabled && username !== '',
      }),
      retry: retryUnlessGone,
    }),
  );
