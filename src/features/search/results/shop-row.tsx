import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { Pressable, View } from 'react-native';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { SearchShop } from '../schema';

export function ShopRow({ shop }: { shop: SearchShop }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, username, displayUsername, name, avatarUrl, verified, profession } = shop;
  const { productCount, totalSales } = shop;
  return (
    <Pressable
      className="flex-row items-center gap-3 px-page-gutter py-3 active:opacity-pressed"
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
      testID={`search-shop-${id}`}
    >
      <RecycledUserAvatar
        className="size-12"
        fallbackVariant="person"
        imageDelivery="thumbnail"
        name={name}
        recyclingKey={`search-shop:${id}`}
        uri={avatarUrl}
      />
      <View className="flex-1">
        <View className="flex-row items-center gap-1">
          <Typography className="shrink text-base" numberOfLines={1} weight="bold">
            {name}
          </Typography>
          {verified && (
            <Icon as={ShieldCheckIcon} className="size-4 text-content-brand" weight="fill" />
          )}
        </View>
        <Typography className="text-sm text-muted-foreground" numberOfLines={1}>
          {profession ?? `@${displayUsername ?? username}`}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {_('995ll-' /* {productCount} products · sold {totalSales} */, {
            productCount,
            totalSales,
          })}
        </Typography>
      </View>
      <Icon as={CaretRightIcon} className="size-4 text-muted-foreground" />
    </Pressable>
  );
}
