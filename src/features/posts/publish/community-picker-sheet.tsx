/*
 * Shows a sheet in which one community, or none, is picked from a list given by the caller. The
 * typed search lives in the inner component and filters the list on each render; a press passes
 * the id, or nothing, to onSelect. Neither the choice nor the visibility is stored here: the
 * caller sends both back as selectedId and visible. While the list loads or has failed, a spinner
 * or an error takes its place, but the search field stays.
 */
import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { SearchField } from '@/components/ui/search-field';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import type { GalleryCommunity } from '@/features/gallery/feeds/schema';

import { CommunityAvatar } from './community-avatar';

/**
 * Cuts only what an option shows; the search goes through all tags of a community.
 */
const MOST_TAGS = 3;

type CommunityChoicesProps = {
  communities: readonly GalleryCommunity[];
  /** None while no community is to be joined. */
  selectedId?: string;
  /**
   * Checked before failed, so the spinner shows if both are set.
   */
  loading: boolean;
  failed: boolean;
  onRetry: () => unknown;
  /** Without an id, no community is to be joined. */
  onSelect: (communityId?: string) => void;
};

/**
 * The sheet keeps visible and onClose for itself and passes the rest on whole.
 */
type CommunityPickerSheetProps = CommunityChoicesProps & { visible: boolean; onClose: () => void };

/** Lets the user look for a community and pick one, or none. The caller closes it. */
export function CommunityPickerSheet({ visible, onClose, ...props }: CommunityPickerSheetProps) {
  const { _ } = useLingui();
  const title = _('zLNRcK' /* Choose a community */);
  return (
    <BottomSheet accessibilityLabel={title} onClose={onClose} snapPoint="78%" visible={visible}>
      <SheetHeader
        closeLabel={_('5o9KxO' /* Close community picker */)}
        description={_('bMkcVE' /* Your work will appear among its posts */)}
        onClose={onClose}
        title={title}
      />
      {/* Mounted anew for each opening, so that each begins with an empty search. */}
      <CommunityChoices {...props} />
    </BottomSheet>
  );
}

/**
 * Chooses what stands below the search field: spinner, error or the radio group. The option for
 * joining none is offered only while the search is empty, as it has no name or tags to match. A
 * selectedId that is not among the communities marks no option.
 */
function CommunityChoices({
  communities,
  selectedId,
  loading,
  failed,
  onRetry,
  onSelect,
}: CommunityChoicesProps) {
  const { _ } = useLingui();
  const [search, setSearch] = useState('');
  // Derived and not stored, so a list that arrives after the user has typed is filtered at once.
  const found = findCommunities(communities, search);
  return (
    <>
      <View className="flex-row px-panel-inset pb-3">
        <SearchField
          clearLabel={_('3O3VWr' /* Clear community search */)}
          inputAccessibilityLabel={_('RVCoRi' /* Search communities */)}
          onChangeText={setSearch}
          onClear={() => setSearch('')}
          placeholder={_('G1eQ6u' /* Name or tag */)}
          testID="community-picker-search"
          value={search}
        />
      </View>
      {loading ? (
        <View className="flex-1 items-center pt-16">
          <Spinner />
        </View>
      ) : failed ? (
        <LoadError isOnCard onRetry={onRetry} title={_('UA0VHS' /* Couldn't load communities */)} />
      ) : (
        <BottomSheetScrollView
          className="flex-1"
          contentContainerClassName="gap-3 px-panel-inset pb-6"
          role="radiogroup"
        >
          {search === '' && (
            <CommunityOption
              onPress={() => onSelect()}
              selected={!selectedId}
              subtitle={_('C_SU3R' /* Publish only to the Works feed */)}
              title={_('-9ggdu' /* Don't join a community */)}
            />
          )}
          {found.map((community) => (
            <CommunityOption
              key={community.id}
              community={community}
              onPress={() => onSelect(community.id)}
              selected={community.id === selectedId}
              subtitle={community.subtitle}
              title={community.title}
            />
          ))}
          {found.length === 0 && (
            <EmptyState
              className="py-10"
              icon={MagnifyingGlassIcon}
              isOnCard
              title={_('Yg0wgU' /* No matching communities */)}
            />
          )}
        </BottomSheetScrollView>
      )}
    </>
  );
}

/** By name, subtitle or tag, in the given order. */
function findCommunities(communities: readonly GalleryCommunity[], search: string) {
  // An empty query is part of every string, so it keeps the whole list. ' Stars ' becomes 'stars'
  // and finds a community with the tag 'Stars'. As the fields are joined by blanks, a query may
  // also run from one tag into the next, such as 'stars moon' for the tags 'stars' and 'moon'.
  const query = search.trim().toLocaleLowerCase();
  return communities.filter(({ title, subtitle, tags }) =>
    [title, subtitle ?? '', ...tags].join(' ').toLocaleLowerCase().includes(query),
  );
}

type CommunityOptionProps = {
  /**
   * Missing for the option of joining none, which then gets the globe and no line of tags.
   */
  community?: GalleryCommunity;
  title: string;
  subtitle?: string | null;
  /**
   * Drives the checked state for screen readers, the brand colours and the check mark together.
   */
  selected: boolean;
  onPress: () => void;
};

/**
 * One radio of the group, without state of its own: a press only calls onPress, and the mark moves
 * when the caller passes a new selectedId.
 */
function CommunityOption({ community, title, subtitle, selected, onPress }: CommunityOptionProps) {
  // Five tags show as the first three. Without a community the list is empty and its line is left
  // out.
  const tags = community?.tags.slice(0, MOST_TAGS) ?? [];
  return (
    <Pressable
      {...ariaState({ checked: selected })}
      accessibilityLabel={title}
      className={cn(
        'min-h-20 flex-row items-center gap-3 rounded-card-compact border border-border bg-card px-4 py-3 active:opacity-pressed',
        selected && 'border-stroke-selected-brand bg-surface-selected-brand',
      )}
      onPress={onPress}
      role="radio"
    >
      <CommunityAvatar community={community} />
      <View className="flex-1">
        <Typography className="text-base" numberOfLines={1} weight="semibold">
          {title}
        </Typography>
        {subtitle ? (
          <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
            {subtitle}
          </Typography>
        ) : null}
        {tags.length > 0 && (
          <Typography className="text-xs text-content-brand" numberOfLines={1}>
            {tags.map((tag) => `#${tag}`).join('  ')}
          </Typography>
        )}
      </View>
      <View
        className={cn(
          'size-6 items-center justify-center rounded-full',
          selected ? 'bg-control-brand' : 'border border-input',
        )}
      >
        {selected && (
          <Icon as={CheckIcon} className="text-control-on-brand" size={14} weight="bold" />
        )}
      </View>
    </Pressable>
  );
}
