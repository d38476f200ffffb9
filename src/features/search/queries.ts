/*
 * Runs the requests of the search: results page by page, the user's history, hot keywords and
 * suggestions. Typed text is trimmed before it enters a key, so ' mug ' and 'mug' share one cache
 * entry, and a blank text fetches nothing by itself. Each answer goes through `readData` with its
 * own schema.
 */
import { useQuery } from '@tanstack/react-query';

import { usePages } from '@/data/paging';
import { queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { useIsSignedIn } from '@/data/signed-in';
import { apiClient } from '@/lib/api-client';
import { cutText } from '@/lib/text-length';

import {
  historySchema,
  hotKeywordsSchema,
  nextOffset,
  resultsSchema,
  type SearchResultsPage,
  type SearchResultType,
  type SearchSort,
  suggestionsSchema,
} from './schema';

type Search = { q: string; type: SearchResultType; sort: SearchSort };

export const searchKeys = {
  all: ['search'],
  results: () => queryScopes.searchResults,
  // The scope of the results is defined in `queryScopes`, so look there before relying on `all` to
  // reach them.
  result: (search: Search) => [...queryScopes.searchResults, search],
  history: () => ['search', 'history'],
  hot: () => ['search', 'hot'],
  suggest: (q: string) => ['search', 'suggest', q],
} as const;

const PAGE_SIZE = '20';
const LONGEST_SUGGEST_QUERY = 30;

export function useSearchInfinite({
  q,
  type,
  sort = 'relevance',
  enabled = true,
}: Omit<Search, 'sort'> & { sort?: SearchSort; enabled?: boolean }) {
  // One object serves as both key and request parameters, so a new text, type or sort starts
  // another list at offset 0 and cannot mix with the old pages.
  const search = { q: q.trim(), type, sort };
  return usePages({
    queryKey: searchKeys.result(search),
    queryFn: async ({ pageParam: offset, signal }): Promise<SearchResultsPage> => {
      const params = { ...search, limit: PAGE_SIZE, offset: String(offset) };
      const page = await readData(resultsSchema, apiClient.get('/search', { params, signal }));
      // `nextOffset` gets only the page and the type, so the page has to carry the offset it was
      // asked with. Written last, it wins over a field of that name in the answer.
      return { ...page, offset };
    },
    initialPageParam: 0,
    getNextPageParam: (page) => nextOffset(page, type),
    staleTime: 30_000,
    enabled: enabled && search.q !== '',
  });
}

export const useSearchHistory = (enabled = true) =>
  useQuery({
    queryKey: searchKeys.history(),
    queryFn: ({ signal }) => readData(historySchema, apiClient.get('/search/history', { signal })),
    enabled: useIsSignedIn(enabled),
  });

export const useHotKeywords = () =>
  useQuery({
    queryKey: searchKeys.hot(),
    queryFn: ({ signal }) => readData(hotKeywordsSchema, apiClient.get('/search/hot', { signal })),
    staleTime: 300_000,
  });

export function useSearchSuggest(input: string) {
  // Cut before the key is built, so typing on past the limit changes neither the key nor the
  // request.
  const q = cutText(input.trim(), LONGEST_SUGGEST_QUERY);
  return useQuery({
    queryKey: searchKeys.suggest(q),
    queryFn: ({ signal }) => {
      const params = { q, limit: '10' };
      return readData(suggestionsSchema, apiClient.get('/search/suggest', { params, signal }));
    },
    staleTime: 30_000,
    enabled: q !== '',
  });
}
