import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { useNavigation } from 'expo-router/react-navigation';

import { showToast } from '@/components/ui/toast';

import type { CreatedOrder } from './api';
import { getCreatedOrderRouteParams } from './mutations';

/**
 * Goes on to a new order. It takes the place of the screen that made it, unless the buyer has left
 * that one meanwhile: an order that waits for payment must not go unnoticed.
 */
export function useOpenCreatedOrder() {
  const { _ } = useLingui();
  const router = useRouter();
  const screen = useNavigation();
  return (order: CreatedOrder) => {
    if (order.nextAction === 'ORDER_CONFIRMED') showToast(_('3t928p' /* Order confirmed */));
    const params = getCreatedOrderRouteParams(order);
    // Not through the guard, which could ignore it.
    const open = screen.isFocused() ? router.replace : router.push;
    open({ pathname: '/orders/[id]', params });
  };
}
