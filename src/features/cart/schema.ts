import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';
import type { CheckoutItem } from '@/features/checkout/schema';

const words = z.string().catch('');

const creatorSchema = z.looseObject({ id: z.string(), name: words, image: text });

const cartItemSchema = z.looseObject({
  id: z.string(),
  skuId: z.string(),
  quantity: z.int(),
  /** Kept by the server: checkout, sharing and deletion act on it. */
  selected: z.boolean(),
  /** Why it can no longer be bought. */
  invalidReason: text,
  product: z.looseObject({
    id: z.string(),
    title: words,
    coverImage: text,
    creator: creatorSchema,
  }),
  sku: z.looseObject({
    price: z.number(),
    isAvailable: z.boolean(),
    color: words,
    size: words,
    material: words,
  }),
});
export type CartItem = z.infer<typeof cartItemSchema>;

const summarySchema = z.looseObject({
  /** Lines, whether they can be bought or not. */
  totalCount: count,
  validCount: count,
  /** Lines that are selected and can be bought; the next two are about these. */
  selectedCount: count,
  selectedQuantity: count,
  selectedAmount: count,
});
export type CartSummary = z.infer<typeof summarySchema>;

export const cartSchema = z.looseObject({ items: listOf(cartItemSchema), summary: summarySchema });
export type Cart = z.infer<typeof cartSchema>;

export const isBuyable = ({ sku }: CartItem): boolean => sku.isAvailable;
export const isChosen = (item: CartItem): boolean => isBuyable(item) && item.selected;

export function recomputeSummary(items: CartItem[]): CartSummary {
  const chosen = items.filter(isChosen);
  return {
    totalCount: items.length,
    validCount: items.filter(isBuyable).length,
    selectedCount: chosen.length,
    selectedQuantity: chosen.reduce((sum, { quantity }) => sum + quantity, 0),
    selectedAmount: chosen.reduce((sum, { sku, quantity }) => sum + sku.price * quantity, 0),
  };
}

export const withItems = (cart: Cart, items: CartItem[]): Cart =>
  items === cart.items ? cart : { items, summary: recomputeSummary(items) };

/** The server's cart, with each line where the user already sees it. New ones come last. */
export function mergeCart(shown: Cart, answer: Cart): Cart {
  const answered = new Map(answer.items.map((item) => [item.id, item]));
  const kept = shown.items.flatMap(({ id }) => answered.get(id) ?? []);
  const known = new Set(kept);
  return { ...answer, items: [...kept, ...answer.items.filter((item) => !known.has(item))] };
}

export type CartGroup = { creator: CartItem['product']['creator']; items: CartItem[] };

/** In the order in which the creators first appear. */
export function groupByCreator(items: CartItem[]): CartGroup[] {
  const groups = new Map<string, CartGroup>();
  for (const item of items) {
    const { creator } = item.product;
    const group = groups.get(creator.id) ?? { creator, items: [] };
    group.items.push(item);
    groups.set(creator.id, group);
  }
  return [...groups.values()];
}

export const checkoutItemOf = ({ skuId, quantity, product, sku }: CartItem): CheckoutItem => ({
  skuId,
  productId: product.id,
  productName: product.title,
  productImage: product.coverImage ?? '',
  creatorName: product.creator.name,
  creatorImage: product.creator.image ?? '',
  color: sku.color,
  size: sku.size,
  material: sku.material,
  skuCategory: '',
  price: sku.price,
  quantity,
});
