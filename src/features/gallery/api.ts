import { z } from 'zod';

import { INVALID_RESPONSE, readData } from '@/data/read-data';
import { apiClient, ApiError } from '@/lib/api-client';
import { parseApiError } from '@/lib/api-errors';

/** A failure that the server reported. Failures of the network pass through as they are. */
export class GalleryApiError extends Error {
  override name = 'GalleryApiError';

  constructor(
    readonly code: string,
    message: string,
    /** Missing when the failure came inside a successful answer. */
    readonly status?: number,
    readonly retryAfterSeconds: number | null = null,
  ) {
    super(message);
  }
}

async function read(call: Promise<unknown>): Promise<unknown> {
  try {
    return await readData(z.unknown(), call);
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
    const { code, message } = parseApiError(error);
    const { status, retryAfterSeconds } = error;
    throw status === 200
      ? new GalleryApiError(code ?? INVALID_RESPONSE, message ?? '')
      : new GalleryApiError(code ?? `HTTP_${status}`, message ?? '', status, retryAfterSeconds);
  }
}

export const galleryGet = (path: string, params?: Record<string, string>) =>
  read(apiClient.get(path, { params }));
export const galleryPost = (path: string, body?: unknown) => read(apiClient.post(path, { body }));
export const galleryPut = (path: string, body?: unknown) => read(apiClient.put(path, { body }));
export const galleryPatch = (path: string, body?: unknown) => read(apiClient.patch(path, { body }));
export const galleryDelete = (path: string) => read(apiClient.delete(path));
export const galleryUpload = (path: string, fileUri: string, fields?: Record<string, string>) =>
  read(apiClient.upload(path, fileUri, 'file', fields));

export { useIsSignedIn as useAuthenticatedGalleryQueryEnabled } from '@/data/signed-in';
