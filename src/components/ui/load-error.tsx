import { useLingui } from '@lingui/react';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { useState } from 'react';

import { EmptyState, type EmptyStateProps } from './empty-state';
import { PillAction } from './pill-action';

export type LoadErrorProps = Omit<EmptyStateProps, 'icon' | 'children'> & {
  icon?: EmptyStateProps['icon'];
  /** While a returned promise is open, the pill is busy. */
  onRetry: () => unknown;
  retryLabel?: string;
};

/** Stands where content could not be loaded: what failed, what to do, and another try. */
export function LoadError({ description, onRetry, retryLabel, ...props }: LoadErrorProps) {
  const { _ } = useLingui();
  const [isRetrying, setIsRetrying] = useState(false);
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
      description={description ?? _('Yfq9Ax' /* Check your connection, or try again later */)}
      icon={CloudSlashIcon}
      {...props}
    >
      <PillAction onPress={retry} pending={isRetrying}>
        {retryLabel ?? _('jKkiBC' /* Try again */)}
      </PillAction>
    </EmptyState>
  );
}
