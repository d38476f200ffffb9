import type { Toolkit } from '../core/feature';
import { toYuan } from '../core/money';
import { createCreators } from '../creator/creators';
import { isOffered, type Shop, type ShopImage, type ShopProduct } from './shop';

/** In fen. */
export const HIGHEST_PRICE = 999_00;
/** A tenth above what the creator pays, so that each sale earns something; in whole yuan. */
export const lowestPrice = ({ wholesale }: ShopProduct): number =>
  Math.ceil((wholesale.price * 11) / 10_00) * 100;

/** Products as the app reads them. Amounts are in yuan. */
export function productAnswer({ people }: Toolkit, shop: Shop, product: ShopProduct) {
  const { id, price, listedAt, ownerId, wholesale } = product;
  const prices = product.skus.flatMap((sku) => (isOffered(product, sku) ? [sku.price] : []));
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
      isActive: isOffered(product, sku),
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
    ...product.asStored,
  };
}

/** Each picture keeps its id when others move or go. */
export function picturesOf({ id, images }: ShopProduct): (ShopImage & { id: string })[] {
  const taken = new Set(images.map((image) => image.id));
  let number = 1;
  return images.map((image) => {
    while (!image.id) {
      const free = `${id}-image-${number++}`;
      if (!taken.has(free)) image.id = free;
    }
    return image as ShopImage & { id: string };
  });
}

const imagesAnswer = (product: ShopProduct) =>
  picturesOf(product).map(({ id, url, type, colour, side, isMain, width, height }, index) => ({
    id,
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

export const mainImageOf = ({ images }: ShopProduct): ShopImage | undefined =>
  images.find(({ isMain }) => isMain) ?? images[0];

/** A product on a tile of the shop or of search results. */
export function shopCardAnswer({ people, shared }: Toolkit, product: ShopProduct) {
  const image = mainImageOf(product);
  const creator = people.byId(product.ownerId);
  return {
    id: product.id,
    status: product.status,
    title: product.title,
    price: String(toYuan(product.price)),
    salesCount: product.totalSales ?? 0,
    mainImageUrl: image?.url ?? null,
    mainImageWidth: image?.width ?? null,
    mainImageHeight: image?.height ?? null,
    creator: creator && {
      username: creator.username,
      displayUsername: creator.displayUsername,
      name: creator.name,
      verified: shared(createCreators).isVerified(creator.id),
    },
  };
}

/** A row in the creator's own list. */
export function ownProductAnswer(toolkit: Toolkit, shop: Shop, product: ShopProduct) {
  return {
    ...productAnswer(toolkit, shop, product),
    salesCount: product.totalSales ?? undefined,
    color: product.colours.map(({ name }) => name).join(','),
    ...product.asStored,
  };
}

/** A product as its creator manages it. */
export function managedAnswer({ people }: Toolkit, product: ShopProduct) {
  const { price, status, wholesale, ownerId } = product;
  const { name, username } = people.card(ownerId);
  const isListed = status === 'LISTED';
  return {
    id: product.id,
    title: product.title,
    description: product.description ?? null,
    price: toYuan(price),
    status,
    skuCategory: product.categoryKey,
    userId: ownerId,
    ownerName: name,
    ownerUsername: username,
    createdAt: new Date(product.createdAt).toISOString(),
    updatedAt: new Date(product.updatedAt ?? product.createdAt).toISOString(),
    colors: colourAnswers(product).map((colour, index) => ({
      ...colour,
      isDeleted: product.colours[index]?.isDeleted ?? false,
    })),
    images: imagesAnswer(product).map((image, index) => ({
      ...image,
      isSystemSeeded: !product.images[index]?.isOwn,
    })),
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
      minPrice: toYuan(lowestPrice(product)),
      maxPrice: toYuan(HIGHEST_PRICE),
      wholesalePrice: wholesale.isManaged === false ? null : toYuan(wholesale.price),
    },
    ...product.asStored,
  };
}
