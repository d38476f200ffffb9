import {
  onlineManager,
  type UseInfiniteQueryResult,
  type UseQueryResult,
} from '@tanstack/react-query';

type AnyQuery = Pick<UseQueryResult | UseInfiniteQueryResult, 'data' | 'isError'>;

/**
 * What a screen has to show for a query. Data that was loaded once stays worth showing, whatever
 * fails later; a list without data is not an empty list.
 */
export function queryView(query: AnyQuery): 'ready' | 'failed' | 'offline' | 'loading' {
  if (query.data !== undefined) return 'ready';
  if (!onlineManager.isOnline()) return 'offline';
  return query.isError ? 'failed' : 'loading';
}
