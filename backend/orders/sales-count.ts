import type { Toolkit } from '../core/feature';
import { createShop } from '../product/shop';
import { createOrderStore, isSold, type StoredOrder } from './store';

/** Products tell how many pieces were paid for, without those whose money went back. */
export function countSales({ shared }: Toolkit): void {
  const shop = shared(createShop);
  const counted = new Set<StoredOrder>();
  shared(createOrderStore).onMove((order) => {
    const wasSold = counted.has(order);
    if (isSold(order) === wasSold) return;
    if (wasSold) counted.delete(order);
    else counted.add(order);
    for (const { productId, quantity } of order.items) {
      const product = shop.findBought(productId);
      product.totalSales = (product.totalSales ?? 0) + (wasSold ? -quantity : quantity);
    }
  });
}
