import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { FlashList } from '@/components/ui/list';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { ImageTemplateChoice } from '@/features/image-tools/template-choices';
import { RetryTile, StyleFamilies, TemplateCard } from '@/features/image-tools/tool-cards';
import type { useStyleChoices } from '@/features/image-tools/use-template-choices';

type ArtworkStylePanelProps = {
  styles: ReturnType<typeof useStyleChoices>;
  disabled: boolean;
  onChoose: (choice: ImageTemplateChoice) => void;
};

const Gap = () => <View className="w-2" />;

/** Styles that the selected layer can be redrawn in. */
export function ArtworkStylePanel({ styles, disabled, onChoose }: ArtworkStylePanelProps) {
  const { _ } = useLingui();
  const { choices, families, family, isLoading, isLoadingMore, hasFailed } = styles;
  const footer = () => {
    if (isLoading) return <ArtworkStyleTemplateSkeletons />;
    if (isLoadingMore) return <ArtworkStyleTemplateSkeletons count={1} />;
    if (!hasFailed) return null;
    return (
      <RetryTile className="w-20" label={_('bqCGZ9' /* Reload styles */)} onPress={styles.retry} />
    );
  };
  return (
    <View className="flex-1">
      <StyleFamilies families={families} onChange={styles.setFamily} selected={family} />
      {choices.length === 0 && !isLoading && !hasFailed ? (
        <View className="flex-1 justify-center px-page-gutter">
          <Typography color="muted" type="body-sm">
            {_('zRPYLQ' /* No styles here yet */)}
          </Typography>
        </View>
      ) : (
        <View className="flex-1">
          <FlashList
            // Another family begins at its first style.
            key={family}
            contentContainerStyle={{
              paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET,
              paddingTop: 12,
            }}
            data={choices}
            extraData={disabled}
            horizontal
            ItemSeparatorComponent={Gap}
            keyExtractor={({ id }) => id}
            ListFooterComponent={footer()}
            ListFooterComponentStyle={{ marginLeft: choices.length > 0 ? 8 : 0 }}
            onEndReached={styles.loadMore}
            onEndReachedThreshold={0.5}
            renderItem={({ item }) => (
              <TemplateCard
                choice={item}
                disabled={disabled}
                onPress={() => onChoose(item)}
                testID={`artwork-style-confirmation-trigger-${item.id}`}
              />
            )}
            showsHorizontalScrollIndicator={false}
          />
        </View>
      )}
    </View>
  );
}

function ArtworkStyleTemplateSkeletons({ count = 3 }: { count?: number }) {
  const { _ } = useLingui();
  return (
    <SkeletonPulseGroup
      accessibilityLabel={_('FW8i_g' /* Loading styles */)}
      accessible
      className="flex-row gap-2"
      role="progressbar"
      testID="artwork-style-template-skeletons"
    >
      {Array.from({ length: count }, (_item, index) => (
        <View key={index} className="w-24 gap-1">
          <Skeleton className="h-20 rounded-media" />
          <View className="h-4 justify-center">
            <Skeleton className="h-3 w-14 rounded-full" />
          </View>
        </View>
      ))}
    </SkeletonPulseGroup>
  );
}
