/*
 * Picks one collection by the key in the route out of the home data and lays its cases out in the
 * shared grid. It sends no request for a single collection, so a retry fetches the home data
 * again. Interaction and series key are worked out per case, since a collection may mix series.
 */
import { useLingui } from '@lingui/react';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';

import { useRouteParams } from '@/navigation/route-params';

import { useMemeHome } from '../queries';
import { findHomeCollection, resolveCaseInteraction } from '../schema';
import { CaseCard } from './case-card';
import { MemeGrid } from './meme-grid';

/** All examples of one collection, which the hub has loaded already. */
export function CollectionScreen() {
  const { _ } = useLingui();
  const { key = '' } = useRouteParams();
  const { data: sections, isPending, refetch } = useMemeHome();
  // Undefined when nothing matches the key. The grid then gets undefined items and shows the
  // failure once loading is over, whereas a collection without cases shows the empty state.
  const collection = findHomeCollection(sections, key);
  return (
    <MemeGrid
      empty={{ icon: ImagesIcon, title: _('5AmSGl' /* New content coming soon */) }}
      failure={{
        title: _('Fwje-O' /* This collection isn't available right now */),
        description: '',
        retryLabel: _('YvXpzm' /* Try again */),
        onRetry: refetch,
      }}
      isPending={isPending}
      items={collection?.cases}
      renderItem={(example, width) => (
        <CaseCard
          interaction={resolveCaseInteraction(sections, example)}
          item={example}
          seriesKey={example.seriesKey}
          width={width}
        />
      )}
      subtitle={collection?.subtitle}
      testID="meme-collection-grid"
      title={collection?.title ?? ''}
    />
  );
}
