/*
 * Draws a row of family filters above a sideways strip of template cards. It holds no state of its
 * own: choices, selected family and the loading and failure flags come in as props, and taps and
 * scrolling go back out through the callbacks. The end of the strip shows how the latest load
 * stands, with a placeholder, a retry card or nothing.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { FlashList } from '@/components/ui/list';
import { Skeleton } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import type { ImageTemplateChoice } from '@/features/image-tools/template-choices';
import { RetryCard, StyleFamilies, TemplateCard } from '@/features/image-tools/tool-cards';

type ProductStylePanelProps = {
  choices: ImageTemplateChoice[];
  families: { key: string; name: string }[];
  /** Undefined for the styles of all families. */
  selectedFamily: string | undefined;
  disabled: boolean;
  loading: boolean;
  failed: boolean;
  onFamilyChange: (key: string | undefined) => void;
  onChoose: (choice: ImageTemplateChoice) => void;
  onRetry: () => void;
  /**
   * Handed to the list unfiltered, so it can also be called while `loading` or `failed` is set;
   * the owner decides what such a call does.
   */
  onLoadMore: () => unknown;
};

const Gap = () => <View className="w-2" />;

/** Styles that the selected picture can be redrawn in. */
export function ProductStylePanel({
  choices,
  families,
  selectedFamily,
  disabled,
  loading,
  failed,
  onFamilyChange,
  onChoose,
  onRetry,
  onLoadMore,
}: ProductStylePanelProps) {
  const { _ } = useLingui();
  // Loading wins over failure, so a retry under way shows the placeholder even if `failed` is
  // still true. It is called below and passes the list an element: given as a component, a new
  // function on each render would mount the footer afresh.
  const footer = () => {
    if (loading) {
      return (
        <View className="h-20">
          <Skeleton className="h-15 w-20 rounded-media" />
        </View>
      );
    }
    return failed ? <RetryCard label={_('bqCGZ9' /* Reload styles */)} onPress={onRetry} /> : null;
  };
  return (
    <View>
      <StyleFamilies
        compact
        families={families}
        onChange={onFamilyChange}
        selected={selectedFamily}
      />
      <View className="h-20">
        <FlashList
          // Another family begins at its first style.
          key={selectedFamily}
          contentContainerStyle={{ paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET }}
          data={choices}
          extraData={disabled}
          horizontal
          ItemSeparatorComponent={Gap}
          keyExtractor={({ id }) => id}
          ListFooterComponent={footer()}
          onEndReached={onLoadMore}
          onEndReachedThreshold={0.5}
          renderItem={({ item }) => (
            <TemplateCard
              choice={item}
              compact
              disabled={disabled}
              onPress={() => onChoose(item)}
            />
          )}
          showsHorizontalScrollIndicator={false}
        />
      </View>
    </View>
  );
}
