import { change } from '@/data/edits';
import { queryScopes } from '@/data/query-scopes';
import { trackViewer } from '@/data/session';
import { type Outdated, refreshQueries, useWrite } from '@/data/write';
import { productKeys } from '@/features/product/data/queries';
import { mayHaveActed, stableSerialize } from '@/lib/idempotent-request';
import { queryClient } from '@/lib/query-client';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { resultWithin } from '@/lib/time-limit';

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
  // What was refused may have changed or gone on another device.
  onError: (error: unknown) => {
    if (!mayHaveActed(error)) void refreshQueries([cartKeys.detail(), ...OFFERS]);
  },
};

/** The cart's own screen says by itself when the session has ended. */
const cartEdit = { ...cartWrite, opensSignIn: false as const };

export const useAddToCart = () =>
  useWrite({
    ...cartWrite,
    failureLog: 'Add to cart failed',
    send: (line: SkuQuantity) =>
      addOnce(
        [line],
        () => addToCart(line),
        (cart) => cart,
      ),
    apply: answered,
  });

export const useBatchAddToCart = () =>
  useWrite({
    ...cartWrite,
    failureLog: 'Batch add to cart failed',
    send: async (lines: SkuQuantity[]) => {
      const answer = await addOnce<BatchAnswer>(
        lines,
        () => batchAddToCart(lines),
        (cart, added) => ({
          cart,
          added: added.length,
          skipped: lines.filter((line) => !added.includes(line)),
        }),
      );
      if (answer.skipped.length > 0) void refreshQueries(OFFERS);
      return answer;
    },
    apply: ({ cart }: BatchAnswer) => answered(cart),
  });

/**
 * After a lost answer, the cart tells which lines have come into it, and `answerWith` puts that into
 * the form of the answer. Pressed again, these would be in the cart twice.
 */
async function addOnce<Answer>(
  lines: SkuQuantity[],
  add: () => Promise<Answer>,
  answerWith: (cart: Cart, added: SkuQuantity[]) => Answer,
): Promise<Answer> {
  const goods = stableSerialize(lines);
  const beforeFirst = takeOpenAttempt(goods);
  const before =
    beforeFirst ?? queryClient.getQueryData(cartDetail.queryKey) ?? (await readQuickly());
  const findAdded = async () => {
    const cart = before && (await fetchCart().catch(() => null));
    if (!cart) return null;
    const added = lines.filter(
      ({ skuId, quantity }) => piecesOf(cart, skuId) >= piecesOf(before, skuId) + quantity,
    );
    return added.length > 0 ? answerWith(cart, added) : null;
  };
  const found = beforeFirst && (await findAdded());
  if (found) return found;
  try {
    return await add();
  } catch (error) {
    const answer = mayHaveActed(error) && (await findAdded());
    if (answer) return answer;
    if (before && mayHaveActed(error)) {
      openAttempt = { goods, before, failedAt: steadyNow(), isSameViewer: trackViewer() };
    }
    throw error;
  }
}

/** The last one of which the cart could not tell, either, whether the server has acted. */
let openAttempt:
  { goods: string; before: Cart; failedAt: number; isSameViewer: () => boolean } | undefined;

const RETRY_MS = 60_000;

/** Whoever soon adds the same goods again wants these, and not as many more. Gives the cart before. */
function takeOpenAttempt(goods: string): Cart | undefined {
  const attempt = openAttempt;
  openAttempt = undefined;
  const isRetry =
    attempt?.goods === goods && attempt.isSameViewer() && isWithin(attempt.failedAt, RETRY_MS);
  return isRetry ? attempt.before : undefined;
}

const LONGEST_READ_MS = 2000;

/** For a link that leads to goods before anything has read the cart. Nobody waits long for it. */
async function readQuickly(): Promise<Cart | undefined> {
  const cart = await resultWithin(
    LONGEST_READ_MS,
    fetchCart().catch(() => undefined),
  );
  return cart === 'late' ? undefined : cart;
}

const piecesOf = ({ items }: Cart, skuId: string): number =>
  items.reduce((sum, item) => (item.skuId === skuId ? sum + item.quantity : sum), 0);

export const useUpdateCartItem = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Update cart item failed',
    send: (fields: CartItemChange) => updateCartItem(fields),
    preview: ({ itemId, ...fields }) =>
      edited((items) => items.map((item) => (item.id === itemId ? { ...item, ...fields } : item))),
    apply: answered,
  });

export const useDeleteCartItem = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Delete cart item failed',
    send: (itemId: string) => deleteCartItem(itemId),
    preview: (itemId) => edited((items) => items.filter(({ id }) => id !== itemId)),
    apply: answered,
  });

export const useBatchDeleteCartItems = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Batch delete cart items failed',
    send: (itemIds: string[]) => batchDeleteCartItems(itemIds),
    preview: (itemIds) => edited((items) => items.filter(({ id }) => !itemIds.includes(id))),
    apply: answered,
  });

export const useChangeCartItemSku = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Change cart item SKU failed',
    send: changeCartItemSku,
    apply: answered,
  });

export const useClearCart = () =>
  useWrite({
    ...cartEdit,
    failureLog: 'Clear cart failed',
    send: (scope: ClearScope) => clearCart(scope),
    preview: (scope) => edited((items) => (scope === 'all' ? [] : items.filter(isBuyable))),
    apply: answered,
  });
