import { readData, unlessRefused } from '@/data/read-data';
import { pageOf } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';

import { browseHistoryEntrySchema } from './schema';

const PAGE_SIZE = '20';

export const fetchHistoryPage = (from?: { cursor: string }) =>
  readData(
    pageOf(browseHistoryEntrySchema),
    apiClient.get('/browse-history', { params: { limit: PAGE_SIZE, ...from } }),
  );

export const recordView = (productId: string) =>
  unlessRefused(apiClient.post('/browse-history', { body: { productId } }));

export const deleteEntries = (ids: string[]) =>
  unlessRefused(apiClient.delete('/browse-history', { body: { ids } }));

export const clearHistory = () => unlessRefused(apiClient.delete('/browse-history/all'));
