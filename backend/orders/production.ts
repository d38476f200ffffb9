import type { Toolkit } from '../core/feature';
import { CARRIERS } from './shipments';
import { createOrderStore, type StoredOrder } from './store';

const MINUTE = 60_000;
/** All are quick, so that whoever tries the app out sees a parcel come. */
const BEGINS_AFTER = 1 * MINUTE;
const SHIPS_AFTER = 3 * MINUTE;
/** People in the app have time to confirm by themselves. */
const ARRIVES_AFTER = { atOthers: 2 * MINUTE, atPeopleOfTheApp: 20 * MINUTE };

/** Makes, ships and delivers what is paid from now on. */
export function startProduction({ shared, at, people }: Toolkit): void {
  const store = shared(createOrderStore);
  const startedAt = Date.now();
  const planned = new Set<StoredOrder>();

  function ship(order: StoredOrder): void {
    order.shipment = {
      number: `YQ${order.orderNumber.slice(-10)}`,
      carrier: CARRIERS[0]!,
      shippedAt: Date.now(),
      courier: '陈师傅',
      courierPhone: '13900139002',
    };
    store.move(order, 'SHIPPED');
    const way = ARRIVES_AFTER[people.canSignIn(order.buyerId) ? 'atPeopleOfTheApp' : 'atOthers'];
    at(Date.now() + way, () => {
      if (order.status === 'SHIPPED') store.receive(order);
    });
  }

  store.onMove((order) => {
    const { status, paidAt } = order;
    if (!['PAID', 'PROCESSING'].includes(status) || planned.has(order)) return;
    if (!paidAt || paidAt < startedAt) return;
    planned.add(order);
    at(paidAt + BEGINS_AFTER, () => {
      if (order.status === 'PAID' && !order.awaitsRefund) store.move(order, 'PROCESSING');
    });
    at(paidAt + SHIPS_AFTER, () => {
      if (['PAID', 'PROCESSING'].includes(order.status) && !order.awaitsRefund) ship(order);
    });
  });
}
