/*
 * Shows a product's creator with avatar, name and two counts, and makes the whole card one button
 * to the creator's gallery page. Name, picture and sales come with the product, whereas the
 * follower count is queried separately by the owner's id.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGalleryFollowCounts } from '@/features/gallery/posts/queries';
import type { ProductOwner } from '@/features/product/data/schema';
import { formatCount } from '@/lib/format-count';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

/** Below it, a count is told to the last piece. */
const ABBREVIATED_FROM = 10_000;

/** Who made the product, and the way to everything else of theirs. */
export function CreatorCard({ owner }: { owner: ProductOwner }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  // Until the query has data, and also if it fails without any, the card shows 0 followers and
  // does not wait.
  const followers = useGalleryFollowCounts(owner.id).data?.followers ?? 0;
  const { name, username, image, totalSales } = owner;
  // The order matters: these two texts are matched by index with the labels further down,
  // followers first and sales second. A count added here needs its label at the same place there.
  // Formatting runs inside useInLanguage because the text of a shortened count depends on the
  // language.
  const counts = useInLanguage(() =>
    [followers, totalSales].map((count) => formatCount(count, { from: ABBREVIATED_FROM })),
  );
  // The "Visit" pill is a plain view and has no press handler of its own; a press on it counts as
  // one on the card. The route is built from the username, not from the id that the query uses.
  return (
    <Pressable
      className="flex-row items-center gap-3 p-4 active:opacity-pressed"
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
      testID="product-creator"
    >
      <UserAvatar
        className="size-12"
        fallbackVariant="person"
        imageDelivery="thumbnail"
        name={name}
        uri={image}
      />
      <View className="flex-1 gap-1">
        <Typography numberOfLines={1} weight="bold">
          {name}
        </Typography>
        <View className="flex-row flex-wrap gap-x-3">
          {[_('yWV9xq' /* Followers */), _('vbexD_' /* Sales */)].map((label, index) => (
            <Typography className="text-xs text-muted-foreground" key={label}>
              {label} {counts[index]}
            </Typography>
          ))}
        </View>
      </View>
      <View className="flex-row items-center gap-0.5 rounded-full bg-primary py-1.5 pr-2 pl-3">
        <Typography className="text-xs text-primary-foreground" weight="bold">
          {_('qbow8i' /* Visit */)}
        </Typography>
        <Icon as={CaretRightIcon} className="text-primary-foreground" size={14} />
      </View>
    </Pressable>
  );
}
