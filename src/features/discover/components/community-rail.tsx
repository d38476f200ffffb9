/*
 * Draws a sideways rail of communities in a panel: a fixed first slot for subscribing, then
 * placeholders while loading or one item for each community. The rail holds no state: the caller
 * passes the selected id, and a press on an item sends that item's id back through `onSelect`.
 * Ring and caption take the same `selected` flag, so the line, the colour of the name and its
 * weight change together. The first slot borrows the ring for its size but is no choice, and
 * pressing it leaves the selection alone.
 */
import { useLingui } from '@lingui/react';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import type { NativeGesture } from 'react-native-gesture-handler';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { showComingSoon } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import type { GalleryCommunity } from '@/features/gallery/feeds/schema';
import { getGalleryWorkImageUrl } from '@/features/gallery/works/work-image-url';

import { SideScroller } from './side-scroller';

type CommunityRailProps = {
  communities: readonly GalleryCommunity[];
  /**
   * Undefined matches no community, so no ring is coloured and no name stands out.
   */
  selectedId?: string;
  isLoading: boolean;
  /**
   * Called at each press, also for the community already selected; the rail does not hold repeats
   * back.
   */
  onSelect: (communityId: string) => void;
  pagerNativeGesture: NativeGesture;
};

export function CommunityRail({
  communities,
  selectedId,
  isLoading,
  onSelect,
  pagerNativeGesture,
}: CommunityRailProps) {
  const { _ } = useLingui();
  // Used twice, as the accessibility label and as the visible caption, so the two cannot drift
  // apart.
  const subscribe = _('subCom' /* Subscribe to communities */);
  return (
    <Panel
      className="mx-page-gutter overflow-hidden p-0"
      testID="discover-community-rail-container"
    >
      <SideScroller
        contentContainerClassName="gap-3 px-page-gutter py-3"
        pagerNativeGesture={pagerNativeGesture}
        testID="discover-community-rail"
      >
        <Pressable
          accessibilityLabel={subscribe}
          className="max-w-24 min-w-14 items-center gap-1 active:opacity-pressed"
          onPress={showComingSoon}
          role="button"
          testID="discover-community-subscribe-slot"
        >
          <Ring>
            <View className="size-12 items-center justify-center rounded-full bg-muted-surface">
              <Icon
                as={PlusIcon}
                className="text-muted-foreground"
                testID="discover-community-subscribe-icon"
              />
            </View>
          </Ring>
          <Typography align="center" className="text-xs text-muted-foreground" numberOfLines={2}>
            {subscribe}
          </Typography>
        </Pressable>
        {isLoading ? (
          <RailSkeleton />
        ) : (
          communities.map((community) => (
            <CommunityRailItem
              key={community.id}
              community={community}
              onPress={() => onSelect(community.id)}
              selected={community.id === selectedId}
            />
          ))
        )}
      </SideScroller>
    </Panel>
  );
}

type CommunityRailItemProps = {
  community: GalleryCommunity;
  selected: boolean;
  /**
   * Already bound to the community's id by the rail, so the item reports a press without passing
   * anything.
   */
  onPress: () => void;
};

/**
 * The circle is the first work's picture, or else the accent colour, or else the muted surface.
 * The three have the same size, so the ring and the caption below stay where they are whichever
 * applies.
 */
function CommunityRailItem({ community, selected, onPress }: CommunityRailItemProps) {
  const { _ } = useLingui();
  const { id, title, accent, works } = community;
  // An empty list leaves `work` undefined, hence the `?.` below; later works are not looked at.
  // The work's image is part of the recycling key, so a new first picture is not taken for the old
  // one.
  const [work] = works;
  return (
    <Pressable
      {...ariaState({ selected })}
      accessibilityLabel={_('uMDvV4' /* Show only {0} */, { 0: title })}
      className="w-14 items-center gap-1 active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`discover-community-avatar-${id}`}
    >
      <Ring selected={selected}>
        {work?.image ? (
          <Image
            containerClassName="size-12 rounded-full"
            imageDelivery="source"
            recyclingKey={`discover-community:${id}:${work.image}`}
            source={getGalleryWorkImageUrl(work.id, 'thumb')}
          />
        ) : (
          <View
            className="size-12 rounded-full bg-muted-surface"
            style={accent ? { backgroundColor: accent } : undefined}
          />
        )}
      </Ring>
      <Caption selected={selected}>{title}</Caption>
    </Pressable>
  );
}

/** The line lies outside the picture, so that choosing moves nothing. */
const Ring = ({ selected = false, children }: { selected?: boolean; children: ReactNode }) => (
  <View
    className={cn(
      'size-14 items-center justify-center rounded-full border-2',
      selected ? 'border-foreground' : 'border-transparent',
    )}
  >
    {children}
  </View>
);

/** A little wider than the picture: most names have room, and neighbours do not touch. */
const Caption = ({ selected, children }: { selected: boolean; children: string }) => (
  <View className="-mx-1 self-stretch">
    <Typography
      align="center"
      className={cn('text-xs', selected ? 'text-content-brand' : 'text-muted-foreground')}
      numberOfLines={1}
      weight={selected ? 'semibold' : 'normal'}
    >
      {children}
    </Typography>
  </View>
);

/**
 * Measures match a real item, so little moves when the names arrive. A ring of 14 steps around a
 * picture of 12 leaves 1 above it, which is the `pt-1` here; then 1 + 12 + 2 puts the bar at 15,
 * just where 14 + 1 puts the caption.
 */
const RailSkeleton = () => (
  <SkeletonPulseGroup className="flex-row gap-3">
    {[0, 1, 2, 3].map((index) => (
      <View key={index} className="w-14 items-center gap-2 pt-1">
        <Skeleton className="size-12 rounded-full" />
        <Skeleton className="h-3 w-10" />
      </View>
    ))}
  </SkeletonPulseGroup>
);
