import { useLingui } from '@lingui/react';

import { useSession } from '@/data/session';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useActiveScreen, useAfterSaleOptions } from './queries';

type OrderAfterSales = {
  refetch: () => Promise<unknown>;
  /** What an order's page offers; null where nothing can be asked for. */
  action: { label: string; onPress: () => void } | null;
};

/** The way from an order's page to its request, or to the form for one. */
export function useOrderAfterSales(orderId: string, paid: boolean): OrderAfterSales {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const userId = useSession().data?.user.id ?? '';
  const isOpen = paid && userId !== '' && orderId !== '';
  const isAsking = useActiveScreen() && isOpen;
  const { data, isError, refetch } = useAfterSaleOptions(userId, orderId, isAsking);
  const options = isError ? undefined : data;
  const id = options?.existingAfterSaleId;

  const label = id
    ? _('8ePYdJ' /* View request progress */)
    : options?.eligible
      ? _('TkwGQM' /* Refund this order */)
      : _('jWajkJ' /* Refunds */);
  const onPress = () =>
    navigation.push(
      id
        ? { pathname: '/after-sales/[id]', params: { id } }
        : { pathname: '/after-sales/apply/[orderId]', params: { orderId } },
    );
  return {
    refetch: async () => (isAsking ? refetch() : undefined),
    action: isOpen ? { label, onPress } : null,
  };
}
