/*
 * Runs the catalog hook and the prefetch against a server started for the test. It covers the time
 * before the words arrive, the names afterwards, what unknown keys give, and a prefetch that
 * fails.
 */
import { configure, renderHook, waitFor } from '@testing-library/react-native';

import { queryClient } from '@/lib/query-client';

import { productCatalog } from '../../../backend/product/product-catalog';
import { DataProviders } from '../../../tests/support/data-providers';
import { startStandIn } from '../../../tests/support/unit-stand-in';
import { prefetchCatalogMetadata, useCatalog } from './catalog-metadata';

// A busy machine is no reason to fail.
configure({ asyncUtilTimeout: 15_000 });

const open = () => renderHook(() => useCatalog(), { wrapper: DataProviders });

test('products name their category and material as soon as the words are there', async () => {
  const standIn = await startStandIn({ productCatalog });
  const { result, unmount } = await open();
  // No answer has come yet, so a key gives the loading mark, while an empty key gives an empty
  // string at once.
  expect(result.current.resolveMaterial('COTTON')).toBe('···');
  expect(result.current.resolveMaterial('')).toBe('');
  await waitFor(() => expect(result.current.resolveMaterial('COTTON')).toBe('纯棉'));
  const { resolveCategory, resolveCategorySlug, resolveMaterialDesc, sizeOrder } = result.current;
  // HAT is not among the categories: its label falls back to the key itself, but its slug to an
  // empty string.
  expect([resolveCategory('T_SHIRT'), resolveCategory('HAT')]).toEqual(['T 恤', 'HAT']);
  expect([resolveCategorySlug('T_SHIRT'), resolveCategorySlug('HAT')]).toEqual(['tshirt', '']);
  expect([resolveMaterialDesc('LINEN'), resolveMaterialDesc('DEFAULT')]).toEqual([null, null]);
  expect(sizeOrder[0]).toBe('S');

  await prefetchCatalogMetadata();
  // The hook has just fetched the words and they are still fresh, so the prefetch is answered from
  // the cache and the count stays at one.
  expect(standIn.log.calls).toHaveLength(1);
  await unmount();
  standIn.stop();
});

test('a failed prefetch is told and nothing more', async () => {
  const standIn = await startStandIn({});
  // Words left in the cache by the test before would still be fresh, and the prefetch would
  // succeed without asking the server.
  queryClient.clear();
  queryClient.setDefaultOptions({ queries: { retry: false } });
  expect(await prefetchCatalogMetadata()).toBeInstanceOf(Error);
  standIn.stop();
});
