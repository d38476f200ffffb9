import { act, waitFor } from '@testing-library/react-native';

import { queryClient } from '@/lib/query-client';

import { seededRandom } from '../../../backend/art/random';
import { runGallery } from '../../../tests/support/unit-gallery';
import { addToCart, fetchCart } from './api';
import {
  useAddToCart,
  useBatchAddToCart,
  useBatchDeleteCartItems,
  useChangeCartItemSku,
  useClearCart,
  useDeleteCartItem,
  useUpdateCartItem,
} from './mutations';
import { cartDetail, useCart } from './queries';

const app = runGallery();

const useWholeCart = () => ({
  cart: useCart(),
  add: useAddToCart().mutateAsync,
  addAll: useBatchAddToCart().mutateAsync,
  update: useUpdateCartItem().mutate,
  remove: useDeleteCartItem().mutate,
  removeAll: useBatchDeleteCartItems().mutate,
  swap: useChangeCartItemSku().mutate,
  clear: useClearCart().mutate,
});

const FIRST_LINES = [
  { skuId: 'hills-hoodie-sand-cotton-l' },
  { skuId: 'koi-tee-white-m', quantity: 2 },
  { skuId: 'delisted-tote-sand' },
  { skuId: 'koi-tee-black-xl', selected: false },
];

async function openCart(username: string) {
  // What an earlier test left is a matter of its timing.
  app.seed({ cart: { linxi: FIRST_LINES, shuyao: [] } });
  await app.signInAs(username);
  return app.mount(useWholeCart, ({ cart }) => cart.isSuccess);
}
/** The screen follows the cache a moment later, which a busy machine can make a long one. */
const cachedCart = () => queryClient.getQueryData(cartDetail.queryKey)!;

const SIZES = ['s', 'm', 'l', 'xl'];
const ROUTES = ['PATCH /cart/items/:id', 'DELETE /cart/items/:id', 'POST /cart/items'];

test.each(['one', 'two', 'three'])(
  'whatever becomes of a series of edits, screen and server end alike (%s)',
  async (seed) => {
    const { result } = await openCart('linxi');
    await app.editAtRandom({ seed, steps: 40, routes: ROUTES }, (random) => {
      const sku = () => `koi-tee-white-${random.pick(SIZES)}`;
      const { cart, add, update, remove, removeAll, swap, clear } = result.current;
      const { items } = cachedCart();
      const line = items.length > 0 ? random.pick(items) : undefined;
      const itemId = line?.id ?? 'gone';
      return [
        () => add({ skuId: sku(), quantity: random.whole(1, 3) }),
        () => add({ skuId: sku(), quantity: 1 }),
        () => update({ itemId, quantity: (line?.quantity ?? 0) + 1 }),
        () => update({ itemId, quantity: (line?.quantity ?? 0) + 1 }),
        () => items.forEach(({ id, selected }) => update({ itemId: id, selected: !selected })),
        () => remove(itemId),
        () => removeAll(items.slice(0, 2).map(({ id }) => id)),
        () => swap({ itemId, skuId: sku() }),
        () => clear('invalid'),
        () => cart.refetch(),
      ];
    });
    expect(cachedCart()).toEqual(await fetchCart());
  },
  60_000,
);

test('quick taps count one by one, however late the first is', async () => {
  const { result } = await openCart('linxi');
  const itemId = cachedCart().items[0]!.id;
  app.switches.arm('PATCH /cart/items/:id', { delay: 80 });
  for (let quantity = 2; quantity <= 7; quantity += 1) {
    await act(async () => result.current.update({ itemId, quantity }));
    expect(cachedCart().items[0]!.quantity).toBe(quantity);
  }
  await app.settled();
  expect((await fetchCart()).items[0]!.quantity).toBe(7);
});

test('a piece whose answer was lost is in the cart once, and nobody has to try again', async () => {
  const { result } = await openCart('shuyao');
  app.switches.arm('POST /cart/items', { loseAnswer: true });
  const line = { skuId: 'hills-hoodie-sand-cotton-m', quantity: 1 };
  const onSuccess = jest.fn();
  await act(async () => void result.current.add(line).then(onSuccess));
  await waitFor(() => expect(onSuccess).toHaveBeenCalled());
  await app.settled();
  expect(cachedCart().items).toMatchObject([line]);
});

test('so are many pieces, apart from those that are gone', async () => {
  const { result } = await openCart('shuyao');
  app.switches.arm('POST /cart/items/batch', { loseAnswer: true });
  const lines = ['koi-tee-white-m', 'delisted-tote-sand'].map((skuId) => ({
    skuId,
    quantity: 12,
  }));
  const onSuccess = jest.fn();
  await act(async () => void result.current.addAll(lines).then(onSuccess));
  await waitFor(() => expect(onSuccess).toHaveBeenCalled());
  await app.settled();
  expect(onSuccess.mock.calls[0]?.[0]).toMatchObject({ added: 1, skipped: [lines[1]] });
  expect(cachedCart().items).toContainEqual(expect.objectContaining(lines[0]));
});

test('so they are where nothing has read the cart before, as behind a link', async () => {
  app.seed({ cart: { shuyao: [] } });
  await app.signInAs('shuyao');
  const { result } = await app.mount(useBatchAddToCart);
  expect(cachedCart()).toBeUndefined();
  app.switches.arm('POST /cart/items/batch', { loseAnswer: true });
  const line = { skuId: 'koi-tee-white-m', quantity: 2 };
  await act(async () =>
    expect(await result.current.mutateAsync([line])).toMatchObject({ added: 1 }),
  );
  expect((await fetchCart()).items).toMatchObject([line]);
});

test('a piece that was refused is not taken for one that came from another phone', async () => {
  const { result } = await openCart('shuyao');
  const line = { skuId: 'koi-tee-white-m', quantity: 1 };
  const add = () => act(() => result.current.add(line).then(Boolean, () => false));
  app.switches.arm('POST /cart/items', { status: 500 });
  expect(await add()).toBe(false);
  await addToCart(line);
  expect(await add()).toBe(true);
  expect((await fetchCart()).items).toMatchObject([{ ...line, quantity: 2 }]);
});

test('nor is one that its user has added by hand', async () => {
  app.seed({ cart: { shuyao: [{ skuId: 'koi-tee-white-m' }] } });
  await app.signInAs('shuyao');
  const { result } = await app.mount(useWholeCart, ({ cart }) => cart.isSuccess);
  const line = { skuId: 'koi-tee-white-m', quantity: 1 };
  app.switches.arm('POST /cart/items', { status: 503 });
  await act(() => expect(result.current.add(line)).rejects.toThrow());
  await act(async () => result.current.update({ itemId: cachedCart().items[0]!.id, quantity: 2 }));
  await act(() => result.current.add(line));
  expect((await fetchCart()).items).toMatchObject([{ ...line, quantity: 3 }]);
});

test('of two tries whose answers are lost, each finds its own pieces', async () => {
  const { result } = await openCart('shuyao');
  const add = (quantity: number) =>
    act(() =>
      result.current.add({ skuId: 'koi-tee-white-m', quantity }).then(Boolean, () => false),
    );
  const ends = [];
  for (const quantity of [2, 1]) {
    app.switches.arm('POST /cart/items', { loseAnswer: true, hidesIn: 'GET /cart' });
    ends.push(await add(quantity));
  }
  ends.push(await add(2), await add(1));
  expect(ends).toEqual([false, false, true, true]);
  expect((await fetchCart()).items).toMatchObject([{ quantity: 3 }]);
});

test('however long the network is gone, what is pressed for again and again comes once', async () => {
  const { result } = await openCart('shuyao');
  const random = seededRandom('outages');
  const { now } = Date;
  let ahead = 0;
  jest.spyOn(Date, 'now').mockImplementation(() => now() + ahead);
  const press = () => {
    ahead += random.whole(1, 55) * 1000;
    const line = { skuId: 'koi-tee-white-m', quantity: 1 };
    return act(() => result.current.add(line).then(Boolean, () => false));
  };
  for (let quantity = 1; quantity <= 8; quantity += 1) {
    app.switches.arm('POST /cart/items', { loseAnswer: true });
    app.switches.arm('POST /cart/items', { status: 503, times: 99 });
    app.switches.arm('GET /cart', { loseAnswer: true, times: 99 });
    for (let presses = random.whole(2, 6); presses > 0; presses -= 1) {
      expect(await press()).toBe(false);
    }
    app.switches.disarm();
    expect(await press()).toBe(true);
    await app.settled();
    expect(cachedCart().items).toMatchObject([{ quantity }]);
    expect(cachedCart()).toEqual(await fetchCart());
  }
});

test('nobody waits for more than 30 seconds to hear that the server never answers', async () => {
  const { result } = await openCart('linxi');
  jest.useFakeTimers();
  // The engine's own time limits would not follow that clock.
  jest.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => {
    const limit = new AbortController();
    setTimeout(() => limit.abort(), ms);
    return limit.signal;
  });
  jest.spyOn(global, 'fetch').mockImplementation(
    (_url, options) =>
      new Promise((_resolve, reject) => {
        options?.signal?.addEventListener('abort', () => reject(new Error('Aborted')));
      }),
  );
  await jest.advanceTimersByTimeAsync(90_000);
  const onFailure = jest.fn();
  await act(async () => {
    void result.current.add({ skuId: 'koi-tee-white-m', quantity: 1 }).catch(onFailure);
    await jest.advanceTimersByTimeAsync(30_000);
  });
  jest.useRealTimers();
  expect(onFailure).toHaveBeenCalled();
});

test('an edit that ends after a change of account stays out of the other cart', async () => {
  const { result } = await openCart('linxi');
  const answer = app.hold('PATCH /cart/items/:id');
  const [line] = cachedCart().items;
  await act(async () => result.current.update({ itemId: line!.id, quantity: 9 }));
  expect(cachedCart().items[0]!.quantity).toBe(9);
  await act(async () => void (await app.signInAs('shuyao')));
  await answer();
  await app.settled();
  expect(cachedCart()).toEqual(await fetchCart());
});
