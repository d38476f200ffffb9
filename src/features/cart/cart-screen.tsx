import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { showAlert } from '@/components/ui/alert-dialog';
import { showToast } from '@/components/ui/toast';
import { useSession } from '@/data/session';
import { useCheckoutStore } from '@/features/checkout/checkout-store';
import { CartShareSheet } from '@/features/sharing/cart-share-sheet';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { CartBottomBar, CartHeader } from './cart-bars';
import { CartList } from './cart-list';
import { CartEmpty, CartSkeleton } from './cart-placeholders';
import {
  useBatchDeleteCartItems,
  useClearCart,
  useDeleteCartItem,
  useUpdateCartItem,
} from './mutations';
import { useCart } from './queries';
import { type CartItem, isBuyable, isChosen, toCheckoutItem } from './schema';
import { useShareSelection } from './share-selection';

export function CartScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  const navigation = useGuardedNavigation();
  const { isPending: isSessionPending } = useSession();
  const { data: cart, isLoading, refetch } = useCart();
  const { mutate: updateItem } = useUpdateCartItem();
  const { mutate: deleteItem } = useDeleteCartItem();
  const { mutate: deleteItems, isPending: isDeleting } = useBatchDeleteCartItems();
  const { mutateAsync: clearCart } = useClearCart();
  const { share, isSharing, sheet } = useShareSelection();
  const [editing, setEditing] = useState(false);
  const [qtyEditingId, setQtyEditingId] = useState<string | null>(null);

  if (!cart && (isLoading || isSessionPending)) {
    return (
      <View className="flex-1 bg-background" style={{ paddingTop: top }}>
        <CartHeader onBack={goBack} />
        <CartSkeleton />
      </View>
    );
  }

  const items = cart?.items ?? [];
  const buyable = items.filter(isBuyable);
  const chosen = items.filter(isChosen);

  const select = (lines: CartItem[], selected: boolean) => {
    for (const line of lines) {
      if (line.selected !== selected) updateItem({ itemId: line.id, selected });
    }
  };
  const checkOut = () => {
    if (chosen.length === 0) return;
    useCheckoutStore.getState().setItems(chosen.map(toCheckoutItem));
    navigation.push({ pathname: '/checkout', params: { source: 'cart' } });
  };
  const confirmDeletion = () =>
    showAlert({
      title: _('LK0Nk3' /* Delete {count} selected items? */, { count: chosen.length }),
      actions: [
        { label: _('jxD-iQ' /* Cancel */), style: 'cancel' },
        {
          label: _('tGxdbR' /* Delete */),
          style: 'destructive',
          onPress: () => deleteItems(chosen.map(({ id }) => id)),
        },
      ],
    });
  const clearInvalid = async () => {
    await clearCart('invalid');
    showToast(_('1Qm5Hq' /* Invalid items cleared */));
  };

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
            actions={{
              onToggleSelect: (itemId, selected) => updateItem({ itemId, selected }),
              onQuantityChange: (itemId, quantity) => updateItem({ itemId, quantity }),
              onQuantityPress: setQtyEditingId,
              onSpecPress: () => setQtyEditingId(null),
              onPress: ({ product }) => {
                setQtyEditingId(null);
                navigation.push({ pathname: '/product/[id]', params: { id: product.id } });
              },
              onDelete: deleteItem,
            }}
            editing={editing}
            items={items}
            onClearInvalid={() => void clearInvalid().catch(() => {})}
            onRefresh={refetch}
            onScroll={() => setQtyEditingId(null)}
            onSelect={select}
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
      ) : (
        <CartEmpty />
      )}
      <CartShareSheet {...sheet} />
    </View>
  );
}
