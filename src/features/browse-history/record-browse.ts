import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';

export const browseHistoryKeys = {
  all: ['browse-history'] as const,
  lists: () => ['browse-history', 'list'] as const,
};

const logger = getLogger('NETWORK');

/** Notes that the user looked at a product. It never bothers anybody when that fails. */
export const useRecordBrowse = () =>
  useWrite({
    send: (productId: string) => apiClient.post('/browse-history', { body: { productId } }),
    outdates: () => [browseHistoryKeys.lists()],
    onError: (error, productId) =>
      logger.warn('Record browse history failed', { productId, error: String(error) }),
  });
