import { forgetTries } from '@/data/earlier-tries';
import { change } from '@/data/edits';
import { makeOnce } from '@/data/make-once';
import { queryScopes } from '@/data/query-scopes';
import { type Outdated, refreshQueries, useWrite } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { mayHaveActed } from '@/lib/idempotent-request';

import {
  addToCart,
  type BatchAnswer,
  batchAddToCart,
  batchDeleteCartItems,
  type CartItemChange,
  changeCartItemSku,
  clearCart,
  type ClearScope,
  deleteCartItem,
  fetchCart,
  type SkuQuantity,
  updateCartItem,
} from './api';
import { cartDetail, cartKeys } from './queries';
import { type Cart, type CartItem, isBuyable, mergeCart, withItems } from './schema';

const edited = (rule: (items: CartItem[]) => CartItem[]) => [
  change(cartDetail.queryKey, (cart) => withItems(cart, rule(cart.items))),
];
const answered = (answer: Cart) => [change(cartDetail.queryKey, (cart) => mergeCart(cart, answer))];

/** After a failed read there is nothing into which an answer could be merged. */
const unreadCart: Outdated = {
  queryKey: cartKeys.detail(),
  predicate: ({ state }) => state.data === undefined,
};

/** Screens that offer what the server refuses: it has been withdrawn since. */
const OFFERS = [productKeys.all, queryScopes.sharedCarts];

/** Each answer brings the whole cart, so the edits go out one after the other. */
const cartWrite = {
  mutationKey: cartKeys.all,
  repeatable: false as const,
  subject: () => 'cart',
  outdates: () => [unreadCart],
  lookUp: async () => answered(await fetchCart()),
  // What was refused may have changed or gone on another device, and `lookUp` may have been too slow.
  onError: (error: unknown) =>
    void refreshQueries([cartKeys.detail(), ...(mayHaveActed(error) ? [] : OFFERS)]),
};

/** The cart's own screen says by itself when the session has ended. */
const cartEdit = { ...cartWrite, opensSignIn: false as const };

export const useAddToCart = () =>
  useWrite({
    ...cartWrite,
    failureLog: 'Add to cart failed',
    send: async (line: SkuQuantity) => {
      const send = async () => ({ cart: await addToCart(line), added: 1, skipped: [] });
      return (await addOnce([line], send)).cart;
    },
    apply: answered,
  });

export const useBatchAddToCart = () =>
  useWrite({
    ...cartWrite,
    failureLog: 'Batch add to cart failed',
    send: async (lines: SkuQuantity[]) => {
      const answer = await addOnce(lines, () => batchAddToCart(lines));
      if (answer.skipped.length > 0) void refreshQueries(OFFERS);
      return answer;
    },
    apply: ({ cart }: BatchAnswer) => answered(cart),
  });

/** Whoever adds the same goods again later wants as many more. */
const RETRY_MS = 60_000;

/** After a lost answer, the cart tells which lines have come into it. */
const addOnce = (lines: SkuQuantity[], send: () => Promise<BatchAnswer>): Promise<BatchAnswer> =>
  makeOnce({
    subject: 'cart',
    content: lines,
    maxAgeMs: RETRY_MS,
    send,
    place: { queryKey: cartKeys.detail(), queryFn: fetchCart },
    alike: piecesIn,
    answerWith: (pieces, cart) => {
      const added = lines.filter((line) => idsOfLine(line, pieces).length >= line.quantity);
      const skipped = lines.filter((line) => !added.includes(line));
      // The oldest: another try may have made the newer ones.
      const ids = added.flatMap((line) => idsOfLine(line, pieces).slice(0, line.quantity));
      return added.length > 0 ? { cart, added: added.length, skipped, ids } : undefined;
    },
    idsOf: ({ cart, ids }) =>
      (ids as string[] | undefined) ??
      lines.flatMap((line) => idsOfLine(line, piecesIn(cart)).slice(-line.quantity)),
  });

/** A line grows by what is added to it, so each of its pieces has a name of its own. */
const piecesIn = ({ items }: Cart) =>
  items.flatMap(({ skuId, quantity }) =>
    Array.from({ length: quantity }, (_piece, index) => ({ id: `${skuId} ${index}`, skuId })),
  );

const idsOfLine = (line: SkuQuantity, pieces: ReturnType<typeof piecesIn>) =>
  pieces.filter(({ skuId }) => skuId === line.skuId).map(({ id }) => id);

/** From then on, what is in the cart tells nothing of earlier tries to add something. */
function byHand(answer: Promise<Cart>): Promise<Cart> {
  forgetTries('cart');
  return answer;
}

export const useUpdateCartItem = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Update cart item failed',
    send: (fields: CartItemChange) => byHand(updateCartItem(fields)),
    preview: ({ itemId, ...fields }) =>
      edited((items) => items.map((item) => (item.id === itemId ? { ...item, ...fields } : item))),
    apply: answered,
  });

export const useDeleteCartItem = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Delete cart item failed',
    send: (itemId: string) => byHand(deleteCartItem(itemId)),
    preview: (itemId) => edited((items) => items.filter(({ id }) => id !== itemId)),
    apply: answered,
  });

export const useBatchDeleteCartItems = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Batch delete cart items failed',
    send: (itemIds: string[]) => byHand(batchDeleteCartItems(itemIds)),
    preview: (itemIds) => edited((items) => items.filter(({ id }) => !itemIds.includes(id))),
    apply: answered,
  });

export const useChangeCartItemSku = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Change cart item SKU failed',
    send: (swap: Parameters<typeof changeCartItemSku>[0]) => byHand(changeCartItemSku(swap)),
    apply: answered,
  });

export const useClearCart = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Clear cart failed',
    send: (scope: ClearScope) => byHand(clearCart(scope)),
    preview: (scope) => edited((items) => (scope === 'all' ? [] : items.filter(isBuyable))),
    apply: answered,
  });
