import type { QueryKey } from '@tanstack/react-query';

import { change } from '@/data/edits';
import { makeOnce } from '@/data/make-once';
import { PLACES_OF_PRODUCTS, queryScopes } from '@/data/query-scopes';
import { refreshQueries, useWrite } from '@/data/write';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

import { productKeys } from '../data/queries';
import {
  appendImages,
  deleteImage,
  deleteProduct,
  saveBase,
  saveColorActive,
  saveImageOrder,
  saveMainImage,
  saveStatus,
} from './api';
import { managedImages, managedProductQuery, productManageKeys } from './queries';
import type {
  BaseFields,
  ImageOrder,
  ManagedProduct,
  ManagedProductStatus,
  NewImage,
} from './schema';

const logTo = getLogger('PRODUCT_MANAGE').error;

const edited = (id: string, edit: (product: ManagedProduct) => ManagedProduct) =>
  change(managedProductQuery(id).queryKey, ({ data }) => ({ data: edit(data) }));

/** Everybody else who shows the product, with its price and whether it is for sale. */
const COPIES = [productKeys.all, ...PLACES_OF_PRODUCTS];
const outdated = (id: string) => () => [
  productManageKeys.detail(id),
  productManageKeys.lists(),
  ...COPIES,
];

/** What the server refuses was offered by a page that is out of date, and so may be the lists. */
async function readIfRefused(error: unknown, id: string): Promise<void> {
  if (mayHaveActed(error)) return;
  void refreshQueries([productManageKeys.lists(), queryScopes.creatorProducts]);
  await refreshQueries([productManageKeys.detail(id)]);
}

const productWrite = (id: string) => ({
  outdates: outdated(id),
  onError: (error: unknown) => readIfRefused(error, id),
  logTo,
});

/** Saves of the same field go out one after the other, so the newest wins. */
const baseSubject = (id: string, fields: BaseFields) =>
  `product ${id} ${Object.keys(fields).join()}`;

export const useUpdateProductBase = (id: string) =>
  useWrite({
    ...productWrite(id),
    subject: (fields: BaseFields) => baseSubject(id, fields),
    repeatable: 'change',
    send: (fields) => saveBase(id, fields),
    apply: (_answer, fields) => [edited(id, (product) => ({ ...product, ...fields }))],
    failureLog: 'Update product base failed',
  });

type NewTitle = { id: string; title: string };

/** For those who share a product. */
export const useUpdateProductTitle = () =>
  useWrite({
    subject: ({ id, title }: NewTitle) => baseSubject(id, { title }),
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: ({ id, title }) => saveBase(id, { title }),
    outdates: ({ id }) => outdated(id)(),
    failureLog: 'Update product title failed',
    logTo: getLogger('PRODUCT').error,
  });

export const useChangeProductStatus = (id: string) =>
  useWrite({
    ...productWrite(id),
    subject: () => `product ${id} status`,
    repeatable: 'change',
    send: (status: ManagedProductStatus) => saveStatus(id, status),
    apply: (_answer, status) => [edited(id, (product) => ({ ...product, status }))],
    failureLog: 'Change product status failed',
  });

export const useDeleteProduct = () =>
  useWrite({
    repeatable: 'removal',
    send: async (id: string) => {
      await deleteProduct(id);
      forgetOnceClosed(productManageKeys.detail(id));
    },
    outdates: () => [productManageKeys.lists(), ...COPIES],
    onError: readIfRefused,
    failureLog: 'Delete product failed',
    logTo,
  });

/**
 * Drops a record that the server no longer has. A page that is still closing would ask for it again,
 * so it keeps the record until it is gone.
 */
function forgetOnceClosed(queryKey: QueryKey): void {
  const cache = queryClient.getQueryCache();
  const query = cache.find({ queryKey });
  if (!query) return;
  if (query.getObserversCount() === 0) {
    cache.remove(query);
    return;
  }
  const unsubscribe = cache.subscribe((event) => {
    if (event.query !== query || query.getObserversCount() > 0) return;
    unsubscribe();
    if (event.type !== 'removed') cache.remove(query);
  });
}

export const useAppendImages = (id: string) =>
  useWrite({
    ...productWrite(id),
    repeatable: false,
    opensSignIn: 'and goes on',
    send: (items: NewImage[]) =>
      makeOnce({
        subject: ['picture', id, items[0]?.imageType],
        content: items.map(({ assetId, photoMd5 = assetId }) => photoMd5),
        send: () => appendImages(id, items),
        place: managedImages(id),
        alike: (images) => images.filter(({ imageType }) => imageType === items[0]?.imageType),
        // They come together or not at all.
        answerWith: (added) => added.length >= items.length || undefined,
      }),
    failureLog: 'Append images failed',
  });

export const useReorderImages = (id: string) =>
  useWrite({
    subject: ({ imageType }: ImageOrder) => `product ${id} order ${imageType}`,
    repeatable: 'change',
    send: (order) => saveImageOrder(id, order),
    preview: ({ items }) => {
      const places = new Map(items.map(({ imageId, sortOrder }) => [imageId, sortOrder]));
      return [
        edited(id, (product) => ({
          ...product,
          images: product.images.map((image) => ({
            ...image,
            sortOrder: places.get(image.id) ?? image.sortOrder,
          })),
        })),
      ];
    },
    outdates: outdated(id),
    failureLog: 'Reorder images failed',
    logTo,
  });

export const useSetMainImage = (id: string) =>
  useWrite({
    ...productWrite(id),
    subject: () => `product ${id} main image`,
    repeatable: 'change',
    send: (imageId: string) => saveMainImage(id, imageId),
    failureLog: 'Set main image failed',
  });

export const useDeleteImage = (id: string) =>
  useWrite({
    ...productWrite(id),
    repeatable: 'removal',
    send: (imageId: string) => deleteImage(id, imageId),
    apply: (_answer, imageId) => [
      edited(id, (product) => ({
        ...product,
        images: product.images.filter((image) => image.id !== imageId),
      })),
    ],
    failureLog: 'Delete image failed',
  });

type ColorSwitch = { colorIdentifier: string; isActive: boolean };

/** Shows at once; a colour that the server refuses goes back by itself. */
export const useToggleColorActive = (id: string) =>
  useWrite({
    subject: ({ colorIdentifier }: ColorSwitch) => `product ${id} color ${colorIdentifier}`,
    repeatable: 'change',
    send: ({ colorIdentifier, isActive }) => saveColorActive(id, colorIdentifier, isActive),
    preview: ({ colorIdentifier, isActive }) => [
      edited(id, (product) => ({
        ...product,
        colors: product.colors.map((color) =>
          color.colorIdentifier === colorIdentifier ? { ...color, isActive } : color,
        ),
      })),
    ],
    outdates: outdated(id),
    failureLog: 'Toggle color active failed',
    logTo,
  });
