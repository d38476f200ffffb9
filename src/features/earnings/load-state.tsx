import { useLingui } from '@lingui/react';
import type { UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';

import { LoadError } from '@/components/ui/load-error';
import { SignInNotice } from '@/features/auth/sign-in-notice';
import { isUnauthorizedError, readApiFailure } from '@/lib/api-errors';

type Query = Pick<UseQueryResult, 'data' | 'error' | 'errorUpdateCount' | 'refetch'>;

/**
 * What a page of money shows of a query. An old amount behind a failure could be taken for the
 * present one, so it gives way. Another try leaves the failure in place until it has succeeded.
 */
export function moneyView(query: Query): 'loading' | 'failed' | 'ready' {
  if (query.error) return 'failed';
  return query.data === undefined ? emptyView(query) : 'ready';
}

/** Why there is nothing to show yet. */
export const emptyView = ({ error, errorUpdateCount }: Query): 'loading' | 'failed' =>
  error || errorUpdateCount > 0 ? 'failed' : 'loading';

type MoneyErrorProps = {
  query: Omit<Query, 'refetch'>;
  /** Reads again; the query alone if it is all that the page needs. */
  onRetry: () => unknown;
  /** The screen's own path, to come back to after signing in. */
  path: string;
};

export function MoneyError({ query: { error }, onRetry, path }: MoneyErrorProps) {
  const { _ } = useLingui();
  // During another try, the query has forgotten what failed before.
  const [lastError, setLastError] = useState(error);
  if (error && error !== lastError) setLastError(error);
  if (isUnauthorizedError(lastError)) return <SignInNotice error={lastError} path={path} />;
  return (
    <LoadError
      description={readApiFailure(lastError).message ?? undefined}
      onRetry={onRetry}
      title={_('ACUvQ3' /* Loading failed */)}
    />
  );
}
