import { getCoverImage } from '@/features/product/data/images';
import type { Product, ProductSku } from '@/features/product/data/schema';

import type { CheckoutItem } from './schema';

/** One line for the checkout, which asks the server for the price that counts. */
export function toCheckoutItem(product: Product, sku: ProductSku, quantity: number): CheckoutItem {
  return {
    skuId: sku.id,
    productId: product.id,
    productName: product.title,
    productImage: getCoverImage(product.images, { color: sku.color })?.url ?? '',
    creatorName: product.owner?.name ?? '',
    creatorImage: product.owner?.image ?? '',
    color: sku.color,
    size: sku.size,
    material: sku.skuMaterial,
    skuCategory: sku.skuType,
    price: sku.price,
    quantity,
  };
}
