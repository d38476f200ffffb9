import { bilingual } from '../core/wording';
import type { Shop, ShopProduct, ShopSku } from './shop';

export type BoughtLine = { skuId: string; quantity: number };
type Priced = BoughtLine & {
  product: ShopProduct;
  sku: ShopSku;
  flashQuantity: number;
  /** What all its pieces cost together, after the discounts. */
  cost: number;
  /** The flash sale that the product is in. */
  campaign: string | null;
};
/** Amounts are in fen. */
export type Discount = {
  type: string;
  label: string;
  amount: number;
  flashSaleOwnerId?: string;
  flashCampaignId?: string;
  endsAt?: string;
  stockLeft?: number;
};

/** What is left of the price from so many pieces of a category on. */
export const QUANTITY_TIERS = [
  { minQuantity: 10, discountPercentage: 0.95, isEnabled: true },
  { minQuantity: 20, discountPercentage: 0.9, isEnabled: true },
  { minQuantity: 50, discountPercentage: 0.8, isEnabled: false },
];

const LABELS = {
  flash: bilingual('限时抢购', 'Flash sale'),
  creator_wholesale: bilingual('创作者拿货价', 'Creator wholesale'),
  quantity: bilingual('多件优惠', 'Quantity discount'),
  launch: bilingual('新品立减', 'Launch discount'),
};
export const DELISTED = bilingual(
  '商品已下架，不能购买',
  'This product is delisted and cannot be bought',
);

/**
 * What lines cost for somebody before coupons and delivery, which come on top. Null is a guest. An
 * unknown SKU is refused.
 */
export function priceLines(shop: Shop, viewerId: string | null, lines: BoughtLine[]) {
  const stock = new Map<ShopProduct, number>();
  const priced = lines.map(({ skuId, quantity }): Priced => {
    const { product, sku } = shop.findSku(skuId);
    const sale = ownsIt(product, viewerId) ? null : runningSale(product);
    const left = stock.get(product) ?? sale?.stockLeft ?? 0;
    const flashQuantity = Math.min(left, quantity);
    stock.set(product, left - flashQuantity);
    const cost = sku.price * quantity;
    return { skuId, quantity, product, sku, flashQuantity, cost, campaign: sale?.id ?? null };
  });
  const products = [...new Set(priced.map(({ product }) => product))];
  const discounts: Discount[] = [];
  const warnings: { code: string; message: string }[] = [];
  const sum = (of: Priced[], amount: (line: Priced) => number) =>
    of.reduce((total, line) => total + amount(line), 0);
  const give = (
    type: keyof typeof LABELS,
    to: Priced[],
    off: (line: Priced) => number,
    more: Partial<Discount> = {},
  ) => {
    discounts.push({ type, label: LABELS[type], amount: sum(to, off), ...more });
    for (const line of to) line.cost -= off(line);
  };

  for (const product of products) {
    const ofProduct = priced.filter((line) => line.product === product);
    const quantity = sum(ofProduct, (line) => line.quantity);
    if (!isForSale(product)) warnings.push({ code: 'PRODUCT_DELISTED', message: DELISTED });
    if (ownsIt(product, viewerId)) {
      const { price, minimum } = product.wholesale;
      if (quantity < minimum) warnings.push(tooFew(minimum));
      else {
        give(
          'creator_wholesale',
          ofProduct,
          ({ sku, quantity: pieces }) => Math.max(0, sku.price - price) * pieces,
        );
      }
      continue;
    }
    const sale = runningSale(product);
    if (sale) {
      give('flash', ofProduct, ({ sku, flashQuantity }) => saleOff(sku, sale) * flashQuantity, {
        flashSaleOwnerId: product.ownerId,
        flashCampaignId: sale.id,
        endsAt: new Date(sale.endsAt).toISOString(),
        stockLeft: sale.stockLeft,
      });
    }
    if (product.reduction) {
      give('launch', ofProduct, ({ quantity: pieces }) => product.reduction * pieces);
    }
  }

  // Pieces at the flash price count towards a tier, and have no second discount.
  const retail = priced.filter(({ product }) => !ownsIt(product, viewerId));
  for (const key of new Set(retail.map(({ product }) => product.categoryKey))) {
    const ofCategory = retail.filter(({ product }) => product.categoryKey === key);
    const share = tierFor(sum(ofCategory, ({ quantity }) => quantity));
    const regular = ({ sku, quantity, flashQuantity }: Priced) =>
      sku.price * (quantity - flashQuantity);
    if (share < 1 && sum(ofCategory, regular) > 0) {
      give('quantity', ofCategory, (line) => regular(line) - Math.round(regular(line) * share));
    }
  }

  return {
    lines: priced,
    subtotal: sum(priced, ({ sku, quantity }) => sku.price * quantity),
    discounts,
    warnings,
  };
}

/** In whole yuan. */
const saleOff = ({ price }: ShopSku, { percentOff }: { percentOff: number }) =>
  Math.round((price * percentOff) / 100_00) * 100;

const ownsIt = (product: ShopProduct, viewerId: string | null) =>
  product.status === 'LISTED' && product.ownerId === viewerId;

export const isForSale = ({ status, listedAt }: ShopProduct): boolean =>
  status === 'LISTED' || (status === 'UNLISTED' && listedAt === null);

/** A sale that ends some time after the first look begins now. */
export function runningSale({ flashSale }: ShopProduct) {
  if (!flashSale) return null;
  const endsAt = (flashSale.endsAt ??= Date.now() + (flashSale.lasts ?? 0));
  return endsAt > Date.now() ? { ...flashSale, endsAt } : null;
}

const tierFor = (quantity: number): number =>
  Math.min(
    1,
    ...QUANTITY_TIERS.filter((tier) => tier.isEnabled && tier.minQuantity <= quantity).map(
      ({ discountPercentage }) => discountPercentage,
    ),
  );

const tooFew = (minimum: number) => ({
  code: 'CREATOR_WHOLESALE_MIN_QTY',
  message: bilingual(
    `拿货 ${minimum} 件起，再加几件吧`,
    `Wholesale starts at ${minimum} items. Add a few more.`,
  ),
});

/** Takes a purchase out of the flash sales. The result puts it back, for an order that ends unpaid. */
export function takeFlashPieces(lines: Pick<Priced, 'product' | 'flashQuantity'>[]) {
  const take = (sign: 1 | -1) => {
    for (const { product, flashQuantity } of lines) {
      if (product.flashSale) product.flashSale.stockLeft -= sign * flashQuantity;
    }
  };
  take(1);
  return () => take(-1);
}
