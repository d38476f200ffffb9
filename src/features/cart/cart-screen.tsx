/*
 * Runs the cart screen: it reads the cart, chooses what to show for its state, and turns presses
 * into writes, dialogs and navigation. The cart itself lives in the query cache, while the screen
 * keeps just what belongs to the view, such as the edit mode, the open stepper and the option
 * picker. Handlers for rows read the newest lines from the cache; checkout, sharing and deletion
 * work on the lines chosen at the last render.
 */
import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { confirm } from '@/components/ui/alert-dialog';
import { LoadError } from '@/components/ui/load-error';
import { showToast } from '@/components/ui/toast';
import { useSession, useViewerId } from '@/data/session';
import { SignInNotice } from '@/features/auth/sign-in-notice';
import { useCheckoutStore } from '@/features/checkout/checkout-store';
import { CartShareSheet } from '@/features/sharing/collection/cart-share-sheet';
import { isRefusal } from '@/lib/idempotent-request';
import { useOneRun } from '@/lib/one-run';
import { queryClient } from '@/lib/query-client';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';

import { CartBottomBar, CartHeader } from './cart-bars';
import { CartList } from './cart-list';
import { CartEmpty, CartSkeleton } from './cart-placeholders';
import { CartSpecPicker } from './cart-spec-picker';
import {
  useBatchDeleteCartItems,
  useChangeCartItemSku,
  useClearCart,
  useDeleteCartItem,
  useUpdateCartItem,
} from './mutations';
import { cartDetail, cartKeys, useCart } from './queries';
import { type CartItem, checkoutItemOf, isBuyable, isChosen } from './schema';
import { useShareSelection } from './share-selection';

export function CartScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  const navigation = useGuardedNavigation();
  const { isPending: isSessionPending } = useSession();
  const viewerId = useViewerId();
  const { data: cart, isLoading, error, errorUpdateCount, refetch } = useCart();
  useRefreshOnFocus(cartKeys.all);
  const { mutate: updateItem } = useUpdateCartItem();
  const { mutate: deleteItem } = useDeleteCartItem();
  const { mutate: deleteItems, isPending: isDeleting } = useBatchDeleteCartItems();
  const { mutate: changeSku } = useChangeCartItemSku();
  const { mutateAsync: clearCart } = useClearCart();
  const { share, isSharing, sheet } = useShareSelection();
  const [editing, setEditing] = useState(false);
  // Holds one id at most, so opening the stepper on a line closes it on the other. Scrolling,
  // opening a product or opening the options also closes it.
  const [qtyEditingId, setQtyEditingId] = useState<string | null>(null);
  // Kept apart from `isSpecOpen` and not cleared on closing, so the picker still has its item to
  // draw while it slides away.
  const [specItem, setSpecItem] = useState<CartItem | null>(null);
  const [isSpecOpen, setIsSpecOpen] = useState(false);
  // A guest has no products here; somebody whose session has ended still has theirs.
  const [wasSignedIn, setWasSignedIn] = useState(false);
  // Set during the render, not in an effect, so no frame is drawn with the old value. The check on
  // `wasSignedIn` makes it happen once; without it the render would repeat without end.
  if (viewerId && !wasSignedIn) setWasSignedIn(true);

  // The message comes after the awaited call, so a failure skips it. The rejection is swallowed
  // where the list calls this.
  const clearInvalid = useOneRun(async () => {
    await clearCart('invalid');
    showToast(_('1Qm5Hq' /* Invalid items cleared */));
  });

  const select = (lines: CartItem[], selected: boolean) => {
    for (const line of lines) {
      // Sends one update per line, and none for lines that already stand right: with five lines of
      // which three are selected, "Select all" sends two.
      if (line.selected !== selected) updateItem({ itemId: line.id, selected });
    }
  };
  // Reads the newest lines when it is called, so that it stays the same object and rows need not
  // render again.
  const actions = {
    onToggleSelect: (itemId: string, selected: boolean) => updateItem({ itemId, selected }),
    onQuantityChange({ id, quantity: shown }: CartItem, wanted: number) {
      // At a second quick tap, the row may still show the number from before the first.
      const newest = newestItems().find((item) => item.id === id);
      // Applies the step, not the number shown. If the row still shows 2 and asks for 3 while the
      // cache already holds 3, this gives 3 + 3 - 2 = 4. The result never goes below 1; removing a
      // line is left to deletion.
      const quantity = Math.max(1, (newest?.quantity ?? shown) + wanted - shown);
      updateItem({ itemId: id, quantity });
    },
    onQuantityPress: setQtyEditingId,
    onSpecPress(item: CartItem) {
      setQtyEditingId(null);
      setSpecItem(item);
      setIsSpecOpen(true);
    },
    onPress({ product }: CartItem) {
      setQtyEditingId(null);
      navigation.push({ pathname: '/product/[id]', params: { id: product.id } });
    },
    onDelete: deleteItem,
    // The creator's lines that cannot be bought are left out, just as their card has no select
    // box.
    onSelectCreator(creatorId: string, selected: boolean) {
      const ofCreator = newestItems().filter(({ product }) => product.creator.id === creatorId);
      select(ofCreator.filter(isBuyable), selected);
    },
  };

  // While it is read again by itself, the failure stays with its button.
  const hasFailed = errorUpdateCount > 0;
  const items = cart?.items ?? [];
  // "Select all" looks at these alone, so a line that cannot be bought does not keep the box from
  // being checked.
  const buyable = items.filter(isBuyable);
  const chosen = items.filter(isChosen);

  const checkOut = () => {
    if (chosen.length === 0) return;
    // The items must be in the store before the checkout opens, because the route carries only
    // where they came from, not the lines.
    useCheckoutStore.getState().setItems(chosen.map(checkoutItemOf));
    navigation.push({ pathname: '/checkout', params: { source: 'cart' } });
  };
  const confirmDeletion = () =>
    confirm({
      title: _('LK0Nk3' /* Delete {count} selected items? */, { count: chosen.length }),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      // Uses the lines from the render in which the question was asked, so what gets deleted
      // matches the count in the title, even if the selection changes meanwhile.
      onConfirm: () => deleteItems(chosen.map(({ id }) => id)),
    });
  // The order of the branches matters. A cart that has been read wins over a later failure, since
  // skeleton and load error both need `cart` to be missing. A refusal gets no retry button and
  // falls through: to the sign-in notice if somebody was signed in here before, otherwise to the
  // empty cart, which is also what a guest sees.
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <CartHeader
        editing={editing}
        onBack={goBack}
        onToggleEditing={() => setEditing(!editing)}
        showManage={items.length > 0}
        totalCount={cart?.summary.totalCount}
      />
      {cart && items.length > 0 ? (
        <>
          <CartList
            actions={actions}
            editing={editing}
            items={items}
            onClearInvalid={() => void clearInvalid().catch(() => {})}
            onRefresh={refetch}
            onScroll={() => setQtyEditingId(null)}
            qtyEditingId={qtyEditingId}
          />
          <CartBottomBar
            allSelected={buyable.length > 0 && buyable.every(({ selected }) => selected)}
            editing={editing}
            isDeleting={isDeleting}
            isSharing={isSharing}
            onCheckout={checkOut}
            onDeleteSelected={confirmDeletion}
            onShareSelected={() => share(chosen)}
            onToggleAll={(selected) => select(buyable, selected)}
            summary={cart.summary}
          />
        </>
      ) : !cart && (isSessionPending || (isLoading && !hasFailed)) ? (
        <CartSkeleton />
      ) : !cart && hasFailed && !isRefusal(error) ? (
        <LoadError onRetry={refetch} title={_('ACUvQ3' /* Loading failed */)} />
      ) : viewerId === null && wasSignedIn ? (
        <SignInNotice error={error} path="/cart" />
      ) : (
        <CartEmpty />
      )}
      <CartSpecPicker
        item={specItem}
        onClose={() => setIsSpecOpen(false)}
        onConfirm={(itemId, skuId) => {
          // While the sheet slides away, it can be pressed again.
          if (isSpecOpen) changeSku({ itemId, skuId });
        }}
        visible={isSpecOpen}
      />
      <CartShareSheet {...sheet} />
    </View>
  );
}

/**
 * Reads the cache without subscribing to it, so it suits handlers and not rendering. Before a cart
 * has been read it gives an empty list, and the handlers then fall back to what the row showed or
 * do nothing.
 */
const newestItems = () => queryClient.getQueryData(cartDetail.queryKey)?.items ?? [];
