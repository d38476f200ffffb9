import { useLingui } from '@lingui/react';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { useState } from 'react';

import { isMissingError } from '@/lib/api-errors';

import { EmptyState, type EmptyStateProps } from './empty-state';
import { PillAction } from './pill-action';

export type LoadErrorProps = Omit<EmptyStateProps, 'icon' | 'children'> & {
  icon?: EmptyStateProps['icon'];
  /** Why it failed: the connection is not to blame for what does not exist. */
  error?: unknown;
  /** While a returned promise is open, the pill is busy. */
  onRetry: () => unknown;
  retryLabel?: string;
};

/** Stands where content could not be loaded: what failed, what to do, and another try. */
export function LoadError({ description, error, onRetry, retryLabel, ...props }: LoadErrorProps) {
  const { _ } = useLingui();
  const [isRetrying, setIsRetrying] = useState(false);
  const hint = isMissingError(error)
    ? undefined
    : _('Yfq9Ax' /* Check your connection, or try again later */);
  const retry = async () => {
    setIsRetrying(true);
    try {
      await onRetry();
    } catch {
      // The screen keeps showing what failed.
    }
    setIsRetrying(false);
  };
  return (
    <EmptyState
      aria-live="polite"
      description={description ?? hint}
      icon={CloudSlashIcon}
      {...props}
    >
      <PillAction onPress={retry} pending={isRetrying}>
        {retryLabel ?? _('jKkiBC' /* Try again */)}
      </PillAction>
    </EmptyState>
  );
}
