/*
 * Sends the cart's requests and checks the answers against a schema before anybody uses them.
 * Changes to single lines and clearing go through `readCart`, so callers get the new cart without
 * a second read; the two batch calls unwrap or extend that answer.
 */
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { type Cart, cartSchema } from './schema';

export type SkuQuantity = { skuId: string; quantity: number };
export type CartItemChange = { itemId: string; selected?: boolean; quantity?: number };

/** Every change answers with the whole cart. */
const readCart = (call: Promise<unknown>): Promise<Cart> => readData(cartSchema, call);

export const fetchCart = () => readCart(apiClient.get('/cart'));

export const addToCart = (line: SkuQuantity) =>
  readCart(apiClient.post('/cart/items', { body: line }));

/**
 * A malformed `skipped` becomes an empty list, but a bad `cart` or `added` fails the whole read.
 */
const batchAnswerSchema = z.looseObject({
  cart: cartSchema,
  /** How many lines came into the cart. */
  added: z.number(),
  skipped: z.array(z.unknown()).catch([]),
});
export type BatchAnswer = z.infer<typeof batchAnswerSchema>;

export const batchAddToCart = (items: SkuQuantity[]): Promise<BatchAnswer> =>
  readData(batchAnswerSchema, apiClient.post('/cart/items/batch', { body: { items } }));

/**
 * `itemId` goes into the path and is taken out of the body: { itemId: 'a', quantity: 3 } sends {
 * quantity: 3 }.
 */
export const updateCartItem = ({ itemId, ...fields }: CartItemChange) =>
  readCart(apiClient.patch(apiPath`/cart/items/${itemId}`, { body: fields }));

export const deleteCartItem = (itemId: string) =>
  readCart(apiClient.delete(apiPath`/cart/items/${itemId}`));

export async function batchDeleteCartItems(itemIds: string[]): Promise<Cart> {
  const answer = apiClient.delete('/cart/items/batch', { body: { itemIds } });
  // This answer wraps the cart in an object, so it is unwrapped to give callers the same type as
  // `deleteCartItem`.
  return (await readData(z.looseObject({ cart: cartSchema }), answer)).cart;
}

export const changeCartItemSku = ({ itemId, skuId }: { itemId: string; skuId: string }) =>
  readCart(apiClient.put(apiPath`/cart/items/${itemId}/sku`, { body: { skuId } }));

export type ClearScope = 'all' | 'invalid';
export const clearCart = (scope: ClearScope) =>
  readCart(apiClient.delete('/cart', { params: { scope } }));
