/*
 * Draws a small round picture for a community, or a globe for joining none. The picture comes from
 * the first source there is: the community's cover, then the thumbnail of its first work, then an
 * icon. The same icon is handed to the image as its fallback.
 */
import { GlobeIcon } from 'phosphor-react-native/src/icons/Globe';
import { UsersIcon } from 'phosphor-react-native/src/icons/Users';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import type { GalleryCommunity } from '@/features/gallery/feeds/schema';
import { getGalleryWorkImageUrl } from '@/features/gallery/works/work-image-url';

type CommunityAvatarProps = {
  /** Without one, the picture stands for joining none. */
  community?: GalleryCommunity;
  size?: 'default' | 'compact';
};

export function CommunityAvatar({ community, size = 'default' }: CommunityAvatarProps) {
  const isCompact = size === 'compact';
  const icon = (
    <View className="size-full items-center justify-center">
      <Icon
        as={community ? UsersIcon : GlobeIcon}
        className="text-muted-foreground"
        size={isCompact ? 16 : 20}
      />
    </View>
  );
  // A cover of blanks counts as missing: two spaces trim to an empty string, so cover is undefined
  // and the first work is tried.
  const cover = community?.coverUrl?.trim() ? community.coverUrl : undefined;
  const work = community?.works[0];
  // With neither a cover nor a work, source is undefined, which leads to the icon.
  const source = cover ?? (work && getGalleryWorkImageUrl(work.id, 'thumb'));
  return (
    <View
      className={cn(
        'shrink-0 overflow-hidden rounded-full bg-muted-surface',
        isCompact ? 'size-8' : 'size-10',
      )}
    >
      {community && source ? (
        <Image
          accessible={false}
          className="size-full"
          fallback={icon}
          imageDelivery={cover ? 'icon' : 'source'}
          recyclingKey={`publish-community:${community.id}:${cover ?? work?.id ?? 'fallback'}`}
          source={source}
        />
      ) : (
        icon
      )}
    </View>
  );
}
