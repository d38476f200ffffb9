/*
 * Searches works by text and shows the matches in a masonry list, with popular tags on offer while
 * there is no query. Two states drive it: text follows the input, while query changes on submit
 * and is emptied as soon as the text departs from it. The query feeds the search hook, whose pages
 * are joined, filtered and laid out, and it also names the stream for the masonry hook. An empty
 * query turns off results, paging and pull to refresh together.
 */
import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Chip, ChipLabel } from '@/components/ui/chip';
import { EmptyState } from '@/components/ui/empty-state';
import { LiveRegion } from '@/components/ui/live-region';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SearchAppBar } from '@/components/ui/search-app-bar';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useEmptyList } from '@/data/paging';
import { useUntilAnswered } from '@/data/until-answered';
import { useGalleryWorkSearch, useHotGalleryTags } from '@/features/gallery/feeds/queries';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_CONTAINER_INSET,
  resolveGalleryGridColumnCount,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import {
  GalleryMasonryWorkCard,
  galleryRatioToAspectRatio,
} from '@/features/gallery/masonry/gallery-masonry-work-card';
import {
  hasNonEmptyMediaUri,
  hasPositiveAspectRatio,
} from '@/features/gallery/masonry/media-guards';
import type { GalleryWorkSummary } from '@/features/gallery/works/schema';
import { joinPages } from '@/lib/joined-pages';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

/**
 * Keeps works that have an image and a ratio above zero, since a card cannot be laid out without
 * them. renderWork depends on this filter when it treats image as present.
 */
const isVisible = ({ image, ratio }: GalleryWorkSummary) =>
  hasNonEmptyMediaUri(image) && hasPositiveAspectRatio(ratio);

export function GallerySearchScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { top, bottom } = useSafeAreaInsets();
  const input = useRef<TextInput>(null);
  // Fills both states below, so a screen opened with a q parameter searches at once, without a
  // submit.
  const initialQuery = useRouteParams().q?.trim() ?? '';
  const [text, setText] = useState(initialQuery);
  /** What was searched for last. Typing alone never searches. */
  const [query, setQuery] = useState(initialQuery);

  // Searches for the trimmed text and writes it back into the field: '  cat ' becomes 'cat' in
  // both. A blank submit empties the query and leaves the keyboard up for another try.
  const submit = (submitted: string) => {
    const next = submitted.trim();
    setText(next);
    setQuery(next);
    if (next) Keyboard.dismiss();
  };
  // Results stay only as long as the text still means the same search. After a search for 'cat',
  // typing 'cat ' keeps them, while 'cats' empties the query and brings back the prompt. Deleting
  // the s again does not restore them; that takes a new submit.
  const edit = (next: string) => {
    setText(next);
    if (next.trim() !== query) setQuery('');
  };
  // Goes through edit so that the query is emptied along with the text, then returns the focus for
  // the next input.
  const clear = () => {
    edit('');
    input.current?.focus();
  };

  const results = useGalleryWorkSearch(query);
  // Without a query any pages the hook may still hold are ignored, so old matches do not stand
  // under an empty field.
  const pages = query ? results.data?.pages : undefined;
  const items = joinPages(pages, ({ works }) => works).filter(isVisible);
  // Counts the works left after the filter, so a search whose matches cannot be drawn ends in the
  // empty state.
  const { state, retry } = useEmptyList(items.length, results, query !== '');
  const { data, listKey, listProps } = useCardMasonryList({
    items,
    numColumns: resolveGalleryGridColumnCount(useWindowDimensions().width),
    getItemKey: ({ id }) => id,
    streamKey: query,
    pagination: { ...results, enabled: query !== '' },
  });

  // The bottom inset is added to a fixed 24: with an inset of 34, the content ends 58 above the
  // screen's edge. Taps are passed on to cards and tags while the keyboard is open, so the first
  // tap is not spent on closing it.
  return (
    <View
      className="flex-1 bg-background"
      style={{ paddingTop: top }}
      testID="gallery-search-screen"
    >
      <SearchAppBar
        ref={input}
        onBack={router.back}
        onChangeText={edit}
        onClear={clear}
        onSubmit={submit}
        placeholder={_('0-XuZh' /* Search works */)}
        testID="gallery-search"
        value={text}
      />
      <FlashList
        key={`gallery-search-results-${listKey}`}
        {...listProps}
        ListEmptyComponent={
          <GallerySearchEmptyState
            error={state === 'failed'}
            onRetry={retry}
            pending={state === 'loading'}
            query={query}
          />
        }
        ListFooterComponent={<ListFooter isEmpty={data.length === 0} query={results} />}
        alwaysBounceVertical
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        data={data}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        refreshControl={query ? <AsyncRefreshControl onRefresh={results.refetch} /> : undefined}
        renderItem={renderWork}
        testID="gallery-search-results"
      />
    </View>
  );
}

/**
 * The non-null mark on image holds because isVisible has already removed works without one. The
 * ratio is converted here, as the card takes an aspect ratio.
 */
function renderWork({ item }: { item: GalleryWorkSummary }) {
  const { id, image, title, authorName, authorAvatar, likes, ratio } = item;
  const aspectRatio = galleryRatioToAspectRatio(ratio);
  return (
    <View style={styles.cell}>
      <GalleryMasonryWorkCard
        work={{ id, image: image!, title, authorName, authorAvatar, likes, aspectRatio }}
      />
    </View>
  );
}

type GallerySearchEmptyStateProps = {
  query: string;
  pending: boolean;
  error: boolean;
  onRetry: () => unknown;
};

/**
 * The missing query is checked first, because pending and error say nothing useful before a
 * search. After that come loading, failure and, last, a search that found nothing.
 */
function GallerySearchEmptyState({ query, pending, error, onRetry }: GallerySearchEmptyStateProps) {
  const { _ } = useLingui();
  if (!query) {
    return (
      <EmptyState
        description={_('xdfN1S' /* Try a style, a theme or a title */)}
        icon={MagnifyingGlassIcon}
        title={_('L1oDTG' /* What are you looking for? */)}
      >
        <HotTags />
      </EmptyState>
    );
  }
  // Placed in a live region so that a screen reader can announce the wait without moving the
  // focus.
  if (pending) {
    return (
      <LiveRegion className="items-center gap-3 py-24">
        <Spinner />
        <Typography className="text-sm text-muted-foreground">
          {_('EFX1ON' /* Searching works */)}
        </Typography>
      </LiveRegion>
    );
  }
  if (error) return <LoadError onRetry={onRetry} title={_('MDh0b3' /* Search failed */)} />;
  return (
    <EmptyState
      description={_('OxzOUF' /* Try a different keyword */)}
      icon={MagnifyingGlassIcon}
      title={_('9QvzJ2' /* No matching works found */)}
    />
  );
}

/**
 * Has no loading or error view of its own: without data the row is simply empty and the prompt
 * above it stands alone. Tag names serve as keys, so they must be unique within the answer.
 */
function HotTags() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const tags = useUntilAnswered(useHotGalleryTags()).data ?? [];
  return (
    <View className="max-w-dialog flex-row flex-wrap justify-center gap-x-2 gap-y-3">
      {tags.map(({ name }) => (
        <Chip
          key={name}
          accessibilityLabel={_('ymx1NM' /* View tag {0} */, { 0: name })}
          className="min-h-9 rounded-full px-3.5"
          onPress={() => navigation.push({ pathname: '/gallery/tag/[name]', params: { name } })}
          variant="secondary"
        >
          <ChipLabel>#{name}</ChipLabel>
        </Chip>
      ))}
    </View>
  );
}

/**
 * The container and cell insets add up at the outer edges, while between two columns the insets of
 * both cells form the gap.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET, paddingTop: 8 },
  cell: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingBottom: 22 },
});
