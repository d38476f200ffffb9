import { checkData, readData, unlessRefused } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { isApiErrorCode, isMissingError } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';

import {
  type BaseFields,
  type ImageOrder,
  managedProductSchema,
  type ManagedProductStatus,
  type NewImage,
  ownProductPageSchema,
} from './schema';

export const PAGE_SIZE = 10;

/** Page by page, and of one status if there is one. */
export async function fetchOwnProducts(page: number, status?: ManagedProductStatus) {
  const place = { page: String(page), pageSize: String(PAGE_SIZE) };
  const params = status ? { ...place, status } : place;
  return checkData(ownProductPageSchema, await apiClient.get('/creator/products', { params }));
}

export const fetchManagedProduct = (id: string) =>
  readData(managedProductSchema, apiClient.get(apiPath`/beta-products/${id}`));

export const saveBase = (id: string, fields: BaseFields) =>
  unlessRefused(apiClient.patch(apiPath`/beta-products/${id}`, { body: fields }));

/**
 * Succeeds for a product that has the status already, which the server refuses to set again: the
 * first answer was lost, or another phone was faster.
 */
export async function saveStatus(id: string, status: ManagedProductStatus): Promise<void> {
  try {
    await unlessRefused(
      apiClient.patch(apiPath`/beta-products/${id}/status`, { body: { status } }),
    );
  } catch (error) {
    if (!isApiErrorCode(error, 'INVALID_TRANSITION')) throw error;
    const product = await fetchManagedProduct(id).catch(() => null);
    if (product?.status !== status) throw error;
  }
}

/** Succeeds for what is gone already: the first answer was lost, or another phone was faster. */
async function remove(path: string): Promise<void> {
  try {
    await unlessRefused(apiClient.delete(path));
  } catch (error) {
    if (!isMissingError(error)) throw error;
  }
}

export const deleteProduct = (id: string) => remove(apiPath`/beta-products/${id}`);

export const deleteImage = (id: string, imageId: string) =>
  remove(apiPath`/beta-products/${id}/images/${imageId}`);

export function appendImages(id: string, images: NewImage[]) {
  const items = images.map(({ assetId, imageType }) => ({ assetId, imageType }));
  return unlessRefused(apiClient.post(apiPath`/beta-products/${id}/images`, { body: { items } }));
}

export const saveImageOrder = (id: string, order: ImageOrder) =>
  unlessRefused(apiClient.patch(apiPath`/beta-products/${id}/images/order`, { body: order }));

export const saveMainImage = (id: string, imageId: string) =>
  unlessRefused(apiClient.patch(apiPath`/beta-products/${id}/images/${imageId}/main`));

export const saveColorActive = (id: string, colorIdentifier: string, isActive: boolean) =>
  unlessRefused(
    apiClient.patch(apiPath`/beta-products/${id}/colors/${colorIdentifier}/active`, {
      body: { isActive },
    }),
  );
