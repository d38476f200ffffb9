/*
 * Deletes one entry or the whole of the search history, and names the history query as outdated by
 * it.
 */
import { done } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';

import { searchKeys } from './queries';

export const useDeleteSearchHistory = () =>
  useWrite({
    mutationKey: [...searchKeys.history(), 'delete'],
    repeatable: 'removal',
    opensSignIn: false,
    // An empty body does not type-check, so clearing everything has to be asked for with `all`.
    send: (body: { all: true } | { id: string }) =>
      done(apiClient.delete('/search/history', { body })),
    outdates: () => [searchKeys.history()],
  });
