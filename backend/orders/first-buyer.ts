import type { Parts } from '../core/feature';
import { createGallery } from '../gallery/store';
import { createShop, type ShopProduct } from '../product/shop';
import { createSamples } from './first-orders';
import { createOrderStore } from './store';

const COMES_AFTER = 2 * 60_000;

/** Somebody soon buys what has just been put on sale and was never sold. */
export function createFirstBuyer({ at, shared }: Parts) {
  const shop = shared(createShop);
  const orders = shared(createOrderStore);
  const add = shared(createSamples);
  const { crowd } = shared(createGallery);
  let count = 0;

  function buy(product: ShopProduct): void {
    const isStillThere = shop.all().includes(product) && product.status === 'LISTED';
    if (!isStillThere || product.totalSales) return;
    const buyer = crowd[count++ % crowd.length]!;
    const order = add(buyer.username, { lines: [{ productId: product.id }] });
    order.paidAt = Date.now();
    product.totalSales = 1;
    orders.move(order, 'PAID');
  }
  return (product: ShopProduct) => at(Date.now() + COMES_AFTER, () => buy(product));
}
