import { priceLines, takeFlashPieces } from './discounts';
import { createShop, type ShopProduct } from './shop';

function openShop(fields: Partial<ShopProduct> = {}) {
  const shop = createShop();
  const skus = ['m', 'l'].map((size) => ({
    id: size,
    colour: 'WHITE',
    size,
    material: 'DEFAULT',
    price: 99_00,
    isActive: true,
  }));
  shop.add({ id: 'tee', title: 'Tee', ownerId: 'aju', price: 99_00, skus, ...fields });
  const price = (viewerId: string | null, ...quantities: [string, number][]) => {
    const lines = quantities.map(([skuId, quantity]) => ({ skuId, quantity }));
    const priced = priceLines(shop, viewerId, lines);
    return {
      lines: priced.lines,
      off: Object.fromEntries(priced.discounts.map(({ type, amount }) => [type, amount])),
      warnings: priced.warnings.map(({ code }) => code),
    };
  };
  return price;
}

test('the pieces of a flash sale are shared by the lines, and taken by a purchase', () => {
  const flashSale = { id: 'may', percentOff: 20, stockLeft: 3, endsAt: Date.now() + 60_000 };
  const price = openShop({ flashSale });
  const first = price('mika', ['m', 2], ['l', 2]);
  expect(first.off).toEqual({ flash: 60_00 });
  expect(first.lines.map(({ flashQuantity }) => flashQuantity)).toEqual([2, 1]);
  const takeBack = takeFlashPieces(first.lines);
  expect(price(null, ['m', 1]).off).toEqual({ flash: 0 });
  takeBack();
  expect(price(null, ['m', 1]).off).toEqual({ flash: 20_00 });
});

test('creators pay their own price from their minimum on, counted over all sizes', () => {
  const price = openShop({ wholesale: { price: 59_00, minimum: 10 } });
  expect(price('aju', ['m', 9])).toMatchObject({
    off: {},
    warnings: ['CREATOR_WHOLESALE_MIN_QTY'],
  });
  expect(price('aju', ['m', 6], ['l', 4])).toMatchObject({
    off: { creator_wholesale: 400_00 },
    warnings: [],
  });
  expect(price('mika', ['m', 6], ['l', 4]).off).toEqual({ quantity: 49_50 });
});
