import { queryScopes } from '@/data/query-scopes';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';

export const browseHistoryKeys = {
  all: queryScopes.browseHistory,
  lists: () => ['browse-history', 'list'] as const,
};

/** Notes that the user looked at a product. It never bothers anybody when that fails. */
export const useRecordBrowse = () =>
  useWrite({
    send: (productId: string) => apiClient.post('/browse-history', { body: { productId } }),
    outdates: () => [browseHistoryKeys.lists()],
    failureLog: 'Record browse history failed',
    logDetails: (productId) => ({ productId }),
    logTo: getLogger('NETWORK').warn,
  });
