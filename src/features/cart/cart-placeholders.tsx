/*
 * Draws what stands in for the cart when there are no lines to list: a notice for an empty cart,
 * and grey shapes while it is loading. The shapes repeat the layout of the real cards, so that
 * little moves when the lines arrive.
 */
import { useLingui } from '@lingui/react';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { Panel } from '@/components/ui/panel';
import { Separator } from '@/components/ui/separator';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';

export function CartEmpty() {
  const { _ } = useLingui();
  return (
    <EmptyState
      description={_('b54oFO' /* Add what you like, and check out together */)}
      icon={ShoppingCartIcon}
      title={_('W4VSmQ' /* No products here */)}
    />
  );
}

/**
 * Draws one card with two lines and one with a single line. The components it uses are defined
 * further down, which works because they are not needed until it renders.
 */
export const CartSkeleton = () => (
  <SkeletonPulseGroup className="gap-row-gap px-page-gutter pt-row-gap">
    <CreatorCardSkeleton />
    <CreatorCardSkeleton itemCount={1} />
  </SkeletonPulseGroup>
);

/**
 * The index can serve as key, since these rows never change places.
 */
const CreatorCardSkeleton = ({ itemCount = 2 }: { itemCount?: number }) => (
  <Panel compact className="p-0 px-3">
    <View className="h-14 flex-row items-center gap-3">
      <Skeleton className="size-5 rounded-full" />
      <Skeleton className="size-8 rounded-full" />
      <Skeleton className="h-4 w-24" />
    </View>
    {Array.from({ length: itemCount }, (_item, index) => (
      <View key={index}>
        <Separator />
        <ItemRowSkeleton />
      </View>
    ))}
  </Panel>
);

/**
 * The text column is as high as the picture, so `mt-auto` can push the price and quantity down to
 * its lower edge.
 */
const ItemRowSkeleton = () => (
  <View className="flex-row items-center gap-3 py-3">
    <Skeleton className="size-5 rounded-full" />
    <Skeleton className="size-24 rounded-card-tight" />
    <View className="h-24 flex-1">
      <Skeleton className="h-4 w-4/5" />
      <Skeleton className="mt-2 h-6 w-24 rounded-badge" />
      <View className="mt-auto flex-row items-center justify-between">
        <Skeleton className="h-5 w-16" />
        <Skeleton className="h-7 w-11 rounded-full" />
      </View>
    </View>
  </View>
);
