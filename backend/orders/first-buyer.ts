import type { Toolkit } from '../core/feature';
import { createGallery } from '../gallery/store';
import { createShop, isOffered, type ShopProduct } from '../product/shop';
import { createSamples } from './first-orders';
import { createOrderStore, isSold } from './store';

const COMES_AFTER = 2 * 60_000;

/** Somebody soon buys what has just been put on sale, if only its maker has bought it so far. */
export function createFirstBuyer({ at, shared }: Toolkit) {
  const shop = shared(createShop);
  const orders = shared(createOrderStore);
  const add = shared(createSamples);
  const { crowd } = shared(createGallery);
  let count = 0;

  const boughtByMaker = ({ id, ownerId }: ShopProduct): number =>
    orders
      .of(ownerId)
      .filter(isSold)
      .flatMap(({ items }) => items.filter(({ productId }) => productId === id))
      .reduce((sum, { quantity }) => sum + quantity, 0);

  function buy(product: ShopProduct): void {
    const isStillThere = shop.all().includes(product) && product.status === 'LISTED';
    const sku = product.skus.find((each) => isOffered(product, each));
    if (!isStillThere || !sku || (product.totalSales ?? 0) > boughtByMaker(product)) return;
    const buyer = crowd[count++ % crowd.length]!;
    const order = add(buyer.username, { lines: [{ skuId: sku.id }] });
    order.paidAt = Date.now();
    orders.move(order, 'PAID');
  }
  return (product: ShopProduct) => at(Date.now() + COMES_AFTER, () => buy(product));
}
