// TEMPORARY until the product store is there
import type { Parts } from '../core/feature';
import { productPhoto } from '../quick-design/product-photos';

export type Sku = {
  id: string;
  productId: string;
  color: string;
  size: string;
  skuMaterial: string;
  skuType: string;
  price: number;
  isActive: boolean;
};
export type Product = {
  id: string;
  title: string;
  price: number;
  status: string;
  listedAt: string | null;
  userId: string;
  skus: Sku[];
  cover: string;
  creatorWholesaleMinQuantity: number;
  wholesalePrice?: number;
  isFlashEligible: boolean;
};
export type Goods = { product: Product; sku: Sku };

export function createShop({ people }: Parts) {
  const products: Product[] = [];
  const add = (
    id: string,
    owner: string,
    title: string,
    slug: string,
    type: string,
    price: number,
    colors: string[],
    more: Partial<Product> = {},
  ) => {
    products.push({
      id,
      title,
      price,
      status: 'LISTED',
      listedAt: '2026-01-01',
      userId: people.named(owner).id,
      cover: productPhoto(slug, 'front', colors[0]!),
      creatorWholesaleMinQuantity: 10,
      isFlashEligible: false,
      skus: colors.flatMap((color) =>
        ['S', 'M', 'L'].map((size) => ({
          id: `${id}-${color}-${size}`,
          productId: id,
          color,
          size,
          skuMaterial: 'DEFAULT',
          skuType: type,
          price,
          isActive: true,
        })),
      ),
      ...more,
    });
  };
  add(
    'tee-fern',
    'shuyao',
    '蕨影 · 重磅纯棉 T 恤',
    'tshirt',
    'T_SHIRT',
    99,
    ['white', 'black', 'navy'],
    { isFlashEligible: true },
  );
  add('bag-moon', 'laozhou', '月亮出来了 · 帆布包', 'canvasbag', 'CANVAS_BAG', 12.5, ['natural']);
  add('hoodie-fox', 'shuyao', '雪地里的狐狸 · 加绒连帽卫衣', 'hoodie', 'HOODIE', 169, ['black']);
  add('own-tee', 'linxi', '山里的早晨 · T 恤', 'tshirt', 'T_SHIRT', 89, ['white'], {
    wholesalePrice: 55,
  });
  add('gone', 'akin', '老照片 · T 恤', 'tshirt', 'T_SHIRT', 79, ['white'], { status: 'DELISTED' });
  return {
    products,
    find(skuId: string): Goods | undefined {
      for (const product of products) {
        const sku = product.skus.find(({ id }) => id === skuId);
        if (sku) return { product, sku };
      }
    },
  };
}
export const canBeBought = ({ product, sku }: Goods) =>
  sku.isActive && product.status !== 'DELISTED';
