import { act, waitFor } from '@testing-library/react-native';

import { queryClient } from '@/lib/query-client';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { deleteProduct } from './api';
import {
  managedProductQuery,
  productManageKeys,
  useManagedProduct,
  useCreatorProducts,
  useManageProducts,
} from './queries';
import type { ManagedProductStatus } from './schema';
import {
  useAppendImages,
  useChangeProductStatus,
  useDeleteImage,
  useDeleteProduct,
  useReorderImages,
  useSetMainImage,
  useToggleColorActive,
  useUpdateProductBase,
  useUpdateProductTitle,
} from './mutations';

const app = runGallery();
const ID = 'linxi-tee';

const useManaged = () => ({
  product: useManagedProduct(ID),
  list: useManageProducts('all'),
  save: useUpdateProductBase(ID).mutate,
  rename: useUpdateProductTitle().mutate,
  changeStatus: useChangeProductStatus(ID).mutateAsync,
  toggle: useToggleColorActive(ID).mutate,
  reorder: useReorderImages(ID).mutate,
  deleteImage: useDeleteImage(ID).mutateAsync,
  remove: useDeleteProduct().mutateAsync,
});

const cover = (name: string) => ({ id: name, url: `/${name}.jpg`, type: 'COVER' as const });

async function openProduct() {
  app.seed({
    products: {
      [ID]: { status: 'LISTED', title: 'Bouquet', images: ['a', 'b', 'c'].map(cover) },
    },
  });
  await app.signInAs('linxi');
  return app.mount(useManaged, ({ product, list }) => product.isSuccess && list.isSuccess);
}
const cached = () => queryClient.getQueryData(managedProductQuery(ID).queryKey)?.data;
const listed = () =>
  queryClient
    .getQueryData<ReturnType<typeof useManageProducts>['data']>(productManageKeys.list('all'))!
    .pages.flatMap(({ data }) => data);
const onServer = async () => {
  const { queryFn } = managedProductQuery(ID);
  return (await (queryFn as () => Promise<{ data: unknown }>)()).data;
};

const ROUTES = ['', '/status', '/images/order', '/colors/:colour/active'].map(
  (path) => `PATCH /beta-products/:id${path}`,
);

test('a picture that was not added is not taken for one that came from another phone', async () => {
  const { unmount } = await openProduct();
  const { result } = await app.mount(() => useAppendImages(ID));
  app.seed({ products: { [ID]: { images: ['a', 'b', 'c', 'd'].map(cover) } } });
  app.switches.arm('POST /beta-products/:id/images', { status: 500 });
  const picture = { assetId: 'e', imageType: 'COVER' };
  await act(() => expect(result.current.mutateAsync([picture])).rejects.toThrow());
  await unmount();
});

test.each(['one', 'two', 'three'])(
  'whatever becomes of a series of edits, screen and server end alike (%s)',
  async (seed) => {
    const { result, unmount } = await openProduct();
    await app.editAtRandom({ seed, steps: 30, routes: ROUTES }, (random, step) => {
      const { save, rename, changeStatus, toggle, reorder } = result.current;
      const { colors, images } = cached()!;
      const color = random.pick(colors);
      return [
        () => save({ title: `Title ${step}` }),
        () => save({ price: random.whole(60, 200) }),
        () => rename({ id: ID, title: `Shared ${step}` }),
        () => changeStatus(random.pick<ManagedProductStatus>(['LISTED', 'DELISTED'])),
        () =>
          colors.forEach(({ colorIdentifier, isActive }) => {
            toggle({ colorIdentifier, isActive: !isActive });
          }),
        () => toggle({ colorIdentifier: color.colorIdentifier, isActive: !color.isActive }),
        () =>
          reorder({
            imageType: 'COVER',
            items: random.shuffled(images).map(({ id }, sortOrder) => ({ imageId: id, sortOrder })),
          }),
      ];
    });
    expect(cached()).toEqual(await onServer());
    const { title, price, status } = cached()!;
    expect(listed().find(({ id }) => id === ID)).toMatchObject({ title, price, status });
    await unmount();
  },
  60_000,
);

test('a colour that the server refuses goes back, and takes nothing else with it', async () => {
  const { result, unmount } = await openProduct();
  const active = () => cached()!.colors.map(({ isActive }) => isActive);
  const [first, second] = active();
  const [one, other] = cached()!.colors.map(({ colorIdentifier }) => colorIdentifier);
  const release = app.hold('PATCH /beta-products/:id/colors/:colour/active', { status: 500 });
  await act(async () => result.current.toggle({ colorIdentifier: one!, isActive: !first }));
  await act(async () => result.current.toggle({ colorIdentifier: other!, isActive: !second }));
  expect(active()).toEqual([!first, !second]);
  await release();
  await app.settled();
  expect(active()).toEqual([first, !second]);
  await unmount();
});

test('what is refused inside an answer that looks successful has failed', async () => {
  app.seed({ products: { [ID]: { images: [{ ...cover('a'), isOwn: true }] } } });
  await app.signInAs('linxi');
  const useWrites = () => ({
    save: useUpdateProductBase(ID).mutateAsync,
    rename: useUpdateProductTitle().mutateAsync,
    changeStatus: useChangeProductStatus(ID).mutateAsync,
    toggle: useToggleColorActive(ID).mutateAsync,
    append: useAppendImages(ID).mutateAsync,
    reorder: useReorderImages(ID).mutateAsync,
    setMain: useSetMainImage(ID).mutateAsync,
    deleteImage: useDeleteImage(ID).mutateAsync,
    remove: useDeleteProduct().mutateAsync,
  });
  const { result, unmount } = await app.mount(useWrites, () => true);
  const writes = result.current;
  const refused = { status: 200, code: 'FORBIDDEN', times: 20 };
  for (const method of ['POST', 'PATCH', 'DELETE']) {
    app.switches.arm(`${method} /beta-products/*`, refused);
  }
  for (const write of [
    () => writes.save({ title: 'New' }),
    () => writes.rename({ id: ID, title: 'New' }),
    () => writes.changeStatus('DELISTED'),
    () => writes.toggle({ colorIdentifier: 'WHITE', isActive: false }),
    () => writes.append([{ assetId: 'a', imageType: 'COVER' }]),
    () => writes.reorder({ imageType: 'COVER', items: [{ imageId: 'a', sortOrder: 0 }] }),
    () => writes.setMain('a'),
    () => writes.deleteImage('a'),
    () => writes.remove(ID),
  ]) {
    await act(async () => expect(write()).rejects.toMatchObject({ status: 200 }));
  }
  await unmount();
});

test.each([
  ['the answer was lost', () => app.switches.arm(`${ROUTES[1]}`, { loseAnswer: true })],
  ['another phone was faster', () => app.seed({ products: { [ID]: { status: 'DELISTED' } } })],
])('a product that has its new status already was changed well: %s', async (_case, prepare) => {
  const { result, unmount } = await openProduct();
  prepare();
  const onSuccess = jest.fn();
  await act(async () => void result.current.changeStatus('DELISTED').then(onSuccess));
  await waitFor(() => expect(onSuccess).toHaveBeenCalled());
  await app.settled();
  expect(cached()!.status).toBe('DELISTED');
  await unmount();
});

test('a picture that is gone already counts as deleted', async () => {
  const { result, unmount } = await openProduct();
  const ids = () => cached()!.images.map(({ id }) => id);
  const [gone = '', ...others] = ids();
  // Another phone was faster.
  app.seed({ products: { [ID]: { images: others.map(cover) } } });
  await act(async () => result.current.deleteImage(gone));
  await app.settled();
  expect(ids()).toEqual(others);
  await unmount();
});

test('a deleted product stays on its page until that has closed, and is asked for no more', async () => {
  const { result, unmount } = await openProduct();
  app.seed({ products: { [ID]: { status: 'DELISTED' } } });
  const asked = app.calls('GET /beta-products/:id').length;
  app.switches.arm('DELETE /beta-products/:id', { loseAnswer: true });
  const onSuccess = jest.fn();
  await act(async () => result.current.remove(ID));
  await app.settled();
  // The answer was lost, so the user tries again.
  await act(async () => void result.current.remove(ID).then(onSuccess));
  await waitFor(() => expect(onSuccess).toHaveBeenCalled());
  await app.settled();
  expect(listed().map(({ id }) => id)).not.toContain(ID);
  expect(result.current.product.data?.id).toBe(ID);
  expect(app.calls('GET /beta-products/:id')).toHaveLength(asked);
  await unmount();
  expect(queryClient.getQueryState(productManageKeys.detail(ID))).toBeUndefined();
});

test('a product that is gone leaves both lists once a change is refused', async () => {
  const id = 'deleted-elsewhere';
  app.seed({ products: { [id]: { owner: 'linxi', status: 'DELISTED' } } });
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(
    () => ({
      list: useManageProducts('all'),
      own: useCreatorProducts(),
      save: useUpdateProductBase(id).mutate,
    }),
    ({ list, own }) => list.isSuccess && own.isSuccess,
  );
  await deleteProduct(id);
  await act(async () => result.current.save({ title: 'New' }));
  await app.settled();
  expect(listed().map((product) => product.id)).not.toContain(id);
  const own = result.current.own.data!.pages.flatMap(({ data }) => data);
  expect(own.map((product) => product.id)).not.toContain(id);
  await unmount();
});

test('lists of own products end with their last page', async () => {
  const own = Array.from({ length: 9 }, (_, index) => [`own-${index}`, { owner: 'linxi' }]);
  app.seed({ products: Object.fromEntries(own) });
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(
    () => ({ own: useCreatorProducts(), listed: useManageProducts('listed') }),
    ({ own: all, listed }) => all.isSuccess && listed.isSuccess,
  );
  expect(result.current.own.hasNextPage).toBe(true);
  await act(async () => result.current.own.fetchNextPage());
  await waitFor(() => expect(result.current.own.hasNextPage).toBe(false));
  const queries = app
    .calls('GET /creator/products')
    .map(({ path }) => new URL(path, 'http://host').search);
  expect(queries).toContain('?page=2&pageSize=10');
  expect(queries).toContain('?page=1&pageSize=10&status=LISTED');
  await unmount();
});
