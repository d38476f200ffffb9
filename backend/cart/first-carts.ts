import type { CartItem } from '../../src/features/cart/schema';
import { productPicture } from '../art/pictures';
import { bilingual } from '../core/wording';
import type { Shop } from '../product/shop';

/** What a line showed when it was last looked at. It outlives its product. */
export type Remembered = Pick<CartItem, 'product' | 'sku'>;

export type NewLine = {
  skuId: string;
  quantity?: number;
  selected?: boolean;
  /** For what the shop no longer has. */
  remembered?: Remembered;
};

const gone = (productId: string, title: string, color: string, size: string): Remembered => ({
  product: {
    id: productId,
    title,
    coverImage: productPicture({ product: 'tee', colour: 'white' }, { style: 'badge', seed: 7 })
      .url,
    creator: {
      id: 'person-gone',
      name: bilingual('旧街印社', 'Old Street Press'),
      image: null,
    },
  },
  sku: { price: 79, isAvailable: false, color, size, material: 'DEFAULT' },
});

/** The carts of people, by their handles. */
export const FIRST_CARTS: Record<string, (shop: Shop) => NewLine[]> = {
  // Two creators in turn, and each reason for which something can no longer be bought.
  linxi: (shop) => [
    { skuId: 'hills-hoodie-sand-cotton-l' },
    { skuId: 'koi-tee-white-m', quantity: 2 },
    { skuId: 'hills-hoodie-navy-fleece-m', selected: false },
    { skuId: 'delisted-tote-sand', selected: false },
    { skuId: 'koi-tee-black-xl', selected: false },
    {
      skuId: 'koi-tee-brick-2xl',
      selected: false,
      remembered: gone('koi-tee', shop.find('koi-tee').title, 'BRICK', '2XL'),
    },
    {
      skuId: 'street-tee-white-m',
      selected: false,
      remembered: gone('street-tee', bilingual('老街 T 恤', 'Old street tee'), 'WHITE', 'M'),
    },
  ],
  // One line more than a link can share.
  laozhou: (shop) =>
    shop
      .all()
      .filter(({ status }) => status === 'LISTED')
      .slice(-51)
      .map(({ skus }) => ({ skuId: skus[0]!.id })),
};
