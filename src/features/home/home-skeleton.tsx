/*
 * Draws pulsing placeholders for two topics, each a heading bar above three tiles, while Home has
 * no rows to show.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';

/**
 * The tile size, gaps and margins repeat the classes in FeatureSection. Change them together, or
 * the page jumps when the topics take the place of the placeholders.
 */
export function GalleryHomeSkeleton() {
  const { _ } = useLingui();
  return (
    <SkeletonPulseGroup
      accessibilityLabel={_('Lcmr1O' /* Loading Home */)}
      active
      className="pt-0.5"
      testID="gallery-home-skeleton"
    >
      {[0, 1].map((section) => (
        <View className="mb-3.5" key={section}>
          <View className="mb-2 h-8 justify-center">
            <Skeleton className="h-4 w-28 rounded-sm" />
          </View>
          <View className="-mx-3 flex-row gap-1 overflow-hidden px-3">
            {[0, 1, 2].map((tile) => (
              <Skeleton
                className="aspect-card h-42 rounded-media"
                key={tile}
                testID={`gallery-home-skeleton-card-${section}-${tile}`}
              />
            ))}
          </View>
        </View>
      ))}
    </SkeletonPulseGroup>
  );
}
