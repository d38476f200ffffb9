import type { Parts } from '../core/feature';
import { toYuan } from '../core/money';
import type { Shop, ShopProduct } from './shop';

/** Products as the app reads them. Amounts are in yuan. */
export function productAnswer({ people }: Parts, shop: Shop, product: ShopProduct) {
  const { id, price, listedAt, ownerId, wholesale } = product;
  const prices = product.skus.flatMap((sku) => (sku.isActive ? [sku.price] : []));
  const lowest = Math.min(...prices, price);
  return {
    id,
    title: product.title,
    price: toYuan(price),
    status: product.status,
    listedAt: listedAt && new Date(listedAt).toISOString(),
    userId: ownerId,
    // Some creators have left.
    owner: people.byId(ownerId) && { ...people.card(ownerId), totalSales: shop.salesOf(ownerId) },
    categorySlug: product.categorySlug,
    skus: product.skus.map((sku) => ({
      id: sku.id,
      productId: id,
      color: sku.colour,
      size: sku.size,
      skuMaterial: sku.material,
      skuType: product.categoryKey,
      skuCode: sku.id.toUpperCase(),
      price: toYuan(sku.price),
      isActive: sku.isActive,
    })),
    images: imagesAnswer(product),
    priceSummary: {
      version: 1,
      status: 'OK',
      display: { amount: toYuan(lowest), isFrom: prices.some((each) => each > lowest) },
      listPrice: { min: toYuan(lowest) },
      wholesaleOffer: { unitPrice: toYuan(wholesale.price) },
    },
    creatorWholesaleMinQuantity: wholesale.minimum,
    isFlashEligible: product.isFlashEligible,
    totalSales: product.totalSales ?? undefined,
    params: product.params ?? undefined,
  };
}

const imagesAnswer = ({ id, images }: ShopProduct) =>
  images.map(({ url, type, colour, side, isMain, width, height }, index) => ({
    id: `${id}-image-${index + 1}`,
    url,
    imageType: type,
    color_identifier: colour ?? null,
    side: side ?? null,
    isMain: isMain ?? false,
    sortOrder: index,
    width,
    height,
  }));

export const colourAnswers = ({ colours }: ShopProduct) =>
  colours.map(({ id, name, hex, isActive }, index) => ({
    colorIdentifier: id,
    displayName: name,
    hexValue: hex,
    sortOrder: index,
    isActive,
  }));

/** A product as its creator manages it. */
export function managedAnswer({ people }: Parts, product: ShopProduct) {
  const { price, status, wholesale, ownerId } = product;
  const { name, username } = people.card(ownerId);
  const isListed = status === 'LISTED';
  return {
    id: product.id,
    title: product.title,
    description: null,
    price: toYuan(price),
    status,
    skuCategory: product.categoryKey,
    userId: ownerId,
    ownerName: name,
    ownerUsername: username,
    createdAt: new Date(product.createdAt).toISOString(),
    updatedAt: new Date(product.createdAt).toISOString(),
    colors: colourAnswers(product).map((colour) => ({ ...colour, isDeleted: false })),
    images: imagesAnswer(product).map((image) => ({ ...image, isSystemSeeded: true })),
    permissions: {
      canChangeStatus: true,
      canEditPrice: isListed,
      canEditTitle: true,
      canEditDescription: true,
      canDeleteProduct: !isListed,
      canToggleColorActive: true,
      canAppendImages: true,
      canReorderImages: true,
      canSetMainCover: true,
      canDeleteImages: true,
      minPrice: toYuan(wholesale.price),
      maxPrice: 999,
      wholesalePrice: wholesale.isManaged === false ? null : toYuan(wholesale.price),
    },
  };
}
