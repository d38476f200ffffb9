import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { BagIcon } from 'phosphor-react-native/src/icons/Bag';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { ScrollView, View } from 'react-native';

import { AppBarAction } from '@/components/ui/app-bar';
import { UserAvatar } from '@/components/ui/avatar';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { Panel } from '@/components/ui/panel';
import { PillAction } from '@/components/ui/pill-action';
import { Separator } from '@/components/ui/separator';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';
import { useRouteParams } from '@/navigation/route-params';

import { isGone, type ShareCollectionDetail, useShareCollection } from './queries';
import { SharedItemRow } from './shared-item-row';
import { useAddShared } from './use-add-shared';

/** What somebody shared of their cart, ready to be put into one's own. */
export function ShareLandingScreen() {
  const { _ } = useLingui();
  const { id = '' } = useRouteParams();
  const router = useRouter();
  const navigation = useGuardedNavigation();
  const { data, error, isLoading, isError, refetch } = useShareCollection(id);
  const cart = useAddShared(id, data?.items ?? []);
  const openCart = () => cart.gate.run(() => navigation.push('/cart'));

  const content = () => {
    if (isLoading) return <LandingSkeleton />;
    if (id === '' || isGone(error)) {
      return (
        <EmptyState
          icon={BagIcon}
          title={_('9WSCVf' /* Collection not found or has been removed */)}
        >
          <PillAction onPress={() => router.replace('/')}>
            {_('eVFZ8M' /* Look around */)}
          </PillAction>
        </EmptyState>
      );
    }
    if (isError || !data) {
      return (
        <LoadError
          onRetry={refetch}
          retryLabel={_('YvXpzm' /* Try again */)}
          title={_('yGmBDl' /* Couldn't load the shared cart */)}
        />
      );
    }
    return (
      <>
        <Collection cart={cart} collection={data} />
        <LandingBar cart={cart} onOpenCart={openCart} />
      </>
    );
  };

  return (
    <Page
      title={_('jdH61u' /* Shared cart */)}
      trailing={
        <AppBarAction accessibilityLabel={_('ODM69W' /* Cart */)} onPress={openCart}>
          <Icon as={ShoppingCartIcon} size={24} />
        </AppBarAction>
      }
    >
      {content()}
    </Page>
  );
}

type Cart = ReturnType<typeof useAddShared>;

function Collection({ collection, cart }: { collection: ShareCollectionDetail; cart: Cart }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { title, owner, summary, items } = collection;
  const open = (id: string) => navigation.push({ pathname: '/product/[id]', params: { id } });
  return (
    <ScrollView contentContainerClassName="gap-row-gap p-page-gutter">
      <Panel className="gap-2">
        <Typography className="text-lg" numberOfLines={2} role="heading" weight="bold">
          {title}
        </Typography>
        <View className="flex-row items-center gap-2">
          <UserAvatar className="size-5" name={owner.name} uri={owner.image} />
          <Typography className="shrink" color="muted" numberOfLines={1} type="body-xs">
            {_('ZkjP7X' /* {0} shared {1} items */, { 0: owner.name, 1: summary.itemCount })}
          </Typography>
        </View>
      </Panel>
      <Panel className="p-0 px-3">
        {items.map((item, index) => (
          <View key={item.skuId}>
            {index > 0 && <Separator />}
            <SharedItemRow
              isAdding={cart.addingSku === item.skuId}
              item={item}
              justAdded={cart.addedSku === item.skuId}
              onAdd={cart.add}
              onPress={open}
            />
          </View>
        ))}
      </Panel>
    </ScrollView>
  );
}

function LandingBar({ cart, onOpenCart }: { cart: Cart; onOpenCart: () => void }) {
  const { _ } = useLingui();
  const { validCount, isAddingAll, hasAddedAll } = cart;
  return (
    <BottomBar>
      {hasAddedAll ? (
        <Button className="flex-1" onPress={onOpenCart} testID="landing-go-cart" variant="outline">
          <ButtonLabel>{_('lF7Wd3' /* Go to cart */)}</ButtonLabel>
        </Button>
      ) : (
        <Button
          className="flex-1"
          disabled={validCount === 0}
          onPress={cart.addAll}
          pending={isAddingAll}
          testID="landing-batch-add"
          variant={validCount > 0 ? 'primary' : 'secondary'}
        >
          {validCount > 0 && <Icon as={ShoppingCartIcon} />}
          <ButtonLabel>
            {validCount > 0
              ? _('H_2euK' /* Add all to cart ({0}) */, { 0: validCount })
              : _('Tiq0wz' /* Nothing here can be bought */)}
          </ButtonLabel>
        </Button>
      )}
    </BottomBar>
  );
}

const LandingSkeleton = () => (
  <SkeletonPulseGroup className="gap-row-gap p-page-gutter">
    <Panel className="gap-2">
      <Skeleton className="h-6 w-4/5" />
      <View className="flex-row items-center gap-2">
        <Skeleton className="size-5 rounded-full" />
        <Skeleton className="h-3 w-32" />
      </View>
    </Panel>
    <Panel className="p-0 px-3">
      {Array.from({ length: 4 }, (_item, index) => (
        <View className="flex-row gap-3 py-3" key={index}>
          <Skeleton className="size-28 rounded-card-tight" />
          <View className="flex-1 gap-2">
            <Skeleton className="h-4 w-4/5" />
            <Skeleton className="h-4 w-1/2" />
            <View className="mt-auto flex-row items-center justify-between">
              <Skeleton className="h-5 w-16" />
              <Skeleton className="size-9 rounded-full" />
            </View>
          </View>
        </View>
      ))}
    </Panel>
  </SkeletonPulseGroup>
);
