import type { Toolkit } from '../core/feature';
import { createInbox } from '../notifications/inbox';
import { createOrderStore, type StoredOrder } from './store';

/** Tells the buyer where an order stands. */
export function createNotices({ shared }: Toolkit) {
  const inbox = shared(createInbox);
  return function tell({ id, buyerId, status, items, refundRequestId }: StoredOrder): void {
    const body = items[0]?.productName ?? '';
    const imageUrl = items[0]?.productImage || null;
    const about = { body, imageUrl, link: `/orders/${id}` };
    if (status === 'PAID') inbox.tell(buyerId, 'order.paid', about);
    if (status === 'REFUNDED') {
      const link = refundRequestId ? `/after-sales/${refundRequestId}` : about.link;
      inbox.tell(buyerId, 'order.refunded', { ...about, link });
    }
    if (status === 'SHIPPED') {
      inbox.tell(buyerId, 'logistics.shipped', { ...about, link: `/orders/logistics/${id}` });
    }
  };
}

export function tellOfOrders({ shared }: Toolkit): void {
  const tell = shared(createNotices);
  shared(createOrderStore).onMove((order, isNews) => {
    if (isNews) tell(order);
  });
}
