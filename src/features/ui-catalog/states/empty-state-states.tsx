/*
 * Shows the placeholders for a list with nothing in it, on the page and on a card, and for a list
 * that failed to load.
 */
import { PackageIcon } from 'phosphor-react-native/src/icons/Package';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { PillAction } from '@/components/ui/pill-action';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Resolves after 1.5 seconds and never rejects. Its result changes nothing here, so the error
 * stays in place after a retry and can be tried again.
 */
const failSlowly = () => new Promise((resolve) => setTimeout(resolve, 1500));

export function EmptyStateStates() {
  return (
    <>
      <State name="Empty, with a next step">
        <EmptyState
          description="Designs that you save appear here"
          icon={PackageIcon}
          title="No drafts yet"
        >
          <PillAction variant="primary">Start a design</PillAction>
        </EmptyState>
      </State>
      <State name="On a card, long texts">
        <View className="rounded-card bg-card">
          <EmptyState description={LONG_CHINESE} icon={PackageIcon} isOnCard title={LONG_ENGLISH} />
        </View>
      </State>
      <State name="Failed">
        <LoadError onRetry={failSlowly} title="Drafts could not be loaded" />
      </State>
    </>
  );
}
