import type { Parts } from '../core/feature';
import { CARRIERS } from './shipments';
import { createOrderStore, type StoredOrder } from './store';

const MINUTE = 60_000;
/** The factory is quick, so that whoever tries the app out sees a parcel come. */
const BEGINS_AFTER = 1 * MINUTE;
const SHIPS_AFTER = 3 * MINUTE;

/** Makes and ships what was paid since the start. Call the result before orders are shown. */
export function createProduction({ shared }: Parts) {
  const store = shared(createOrderStore);
  const startedAt = Date.now();

  function ship(order: StoredOrder, shippedAt: number): void {
    order.shipment = {
      number: `YQ${order.orderNumber.slice(-10)}`,
      carrier: CARRIERS[0]!,
      shippedAt,
      courier: '陈师傅',
      courierPhone: '13900139002',
    };
    store.move(order, 'SHIPPED');
  }

  return function work(): void {
    for (const order of store.all()) {
      const { status, paidAt } = order;
      if (!paidAt || paidAt < startedAt || !['PAID', 'PROCESSING'].includes(status)) continue;
      if (paidAt + SHIPS_AFTER <= Date.now()) ship(order, paidAt + SHIPS_AFTER);
      else if (status === 'PAID' && paidAt + BEGINS_AFTER <= Date.now()) {
        store.move(order, 'PROCESSING');
      }
    }
  };
}
