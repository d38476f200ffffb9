import type { z } from 'zod';

import { INVALID_RESPONSE, readData } from '@/data/read-data';
import { trackAccount, trackViewer } from '@/data/session';
import { apiClient } from '@/lib/api-client';
import { ApiError, readApiFailure } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { API_BASE_URL } from '@/lib/config';
import { readBody, requestHeaders, sendRequest } from '@/lib/request-policy';
import { fileSize, writeFile } from '@/platform/files';
import { createRequestSignal } from '@/platform/request-signal';
import { readBytes } from '@/platform/response-bytes';

import { AfterSalesError } from './errors';
import { evidenceDirectory } from './evidence-files';
import { assertAfterSalesUser } from './identity';
import {
  type AfterSaleGroup,
  type ApplicationBody,
  detailSchema,
  listSchema,
  optionsSchema,
  submissionSchema,
  uploadedImageSchema,
} from './schema';

const MAX_EVIDENCE_BYTES = 50 * 1024 * 1024;
const PAGE_SIZE = '20';

const UPLOAD_TIMEOUT_MS = 120_000;
const IMAGE_TIMEOUT_MS = 60_000;

const EXTENSIONS = new Map(
  Object.entries({
    'image/jpeg': 'jpg',
    'image/png': 'png',
    'image/webp': 'webp',
    'image/gif': 'gif',
    'image/avif': 'avif',
    'image/heif': 'heif',
    'image/heic': 'heic',
  }),
);

/** All requests that are on their way, and whose they are. */
const running = new Map<AbortController, string>();

/** Ends what the former user still had on its way, also what no screen waits for. */
export function abortAfterSalesRequests(userIdToKeep: string | null): void {
  for (const [controller, userId] of running) if (userId !== userIdToKeep) controller.abort();
}

/** The whole address of a path of our backend, and of nothing else. */
export function afterSalesApiUrl(path: string): string {
  const { origin } = new URL(API_BASE_URL);
  const url = new URL(path, origin);
  const isOurs = url.origin === origin && url.pathname.startsWith('/api/');
  if (!isOurs || url.username || url.password) throw new AfterSalesError('FORBIDDEN', 403);
  return url.href;
}

/** Ids come from links too, and some of them cannot stand in a path. */
function pathTo(...parts: Parameters<typeof apiPath>): string {
  try {
    return apiPath(...parts);
  } catch {
    throw new AfterSalesError('FORBIDDEN', 403);
  }
}

/**
 * Every call belongs to one user and one session. When either has changed by the time something
 * arrives, it fails, whatever the answer was: the next user must not even see how the former one was
 * refused.
 */
async function asUser<Result>(
  userId: string,
  callerSignal: AbortSignal | undefined,
  call: (signal: AbortSignal) => Promise<Result>,
): Promise<Result> {
  assertAfterSalesUser(userId);
  const isSameViewer = trackViewer();
  const isSameAccount = trackAccount();
  const controller = new AbortController();
  const signal = callerSignal
    ? AbortSignal.any([controller.signal, callerSignal])
    : controller.signal;
  const check = () => {
    if (!isSameViewer() || !isSameAccount()) throw new AfterSalesError('UNAUTHORIZED', 401);
    if (signal.aborted) throw new AfterSalesError('NETWORK_ERROR');
  };
  running.set(controller, userId);
  try {
    return await call(signal).finally(check);
  } catch (error) {
    throw asAfterSalesError(error);
  } finally {
    running.delete(controller);
  }
}

function asAfterSalesError(error: unknown): AfterSalesError {
  if (error instanceof AfterSalesError) return error;
  const { code, message, status, retryAfterSeconds } = readApiFailure(error);
  // Only a status can refuse an application; what a successful answer says against it is unclear.
  if (status === 200 || code === INVALID_RESPONSE) return new AfterSalesError('INVALID_RESPONSE');
  if (status === null) return new AfterSalesError('NETWORK_ERROR', 0, '', null, { cause: error });
  return new AfterSalesError(code ?? `HTTP_${status}`, status, message ?? '', retryAfterSeconds);
}

const JSON_ONLY = { Accept: 'application/json' };

/** Asks as one user, and reads the answer. */
const ask = <Schema extends z.ZodType>(
  userId: string,
  schema: Schema,
  signal: AbortSignal | undefined,
  call: (options: { signal: AbortSignal; headers: typeof JSON_ONLY }) => Promise<unknown>,
) =>
  asUser(userId, signal, async (own) =>
    readData(schema, call({ signal: own, headers: JSON_ONLY })),
  );

type ListFilter = { page?: number; orderId?: string; group?: AfterSaleGroup };

export const afterSalesApi = {
  options: (userId: string, orderId: string, signal?: AbortSignal) =>
    ask(userId, optionsSchema, signal, (options) =>
      apiClient.get(pathTo`/orders/${orderId}/after-sales/options`, options),
    ),

  list(userId: string, { page = 1, orderId, group }: ListFilter, signal?: AbortSignal) {
    const params = {
      page: String(page),
      pageSize: PAGE_SIZE,
      ...(orderId && { orderId }),
      ...(group && group !== 'all' && { group }),
    };
    return ask(userId, listSchema, signal, (options) =>
      apiClient.get('/after-sales', { params, ...options }),
    );
  },

  detail: (userId: string, id: string, signal?: AbortSignal) =>
    ask(userId, detailSchema, signal, (options) =>
      apiClient.get(pathTo`/after-sales/${id}`, options),
    ),

  /** With the same key, the server takes it for the same application. */
  submit(userId: string, orderId: string, body: ApplicationBody, idempotencyKey: string) {
    return ask(userId, submissionSchema, undefined, ({ signal, headers }) =>
      apiClient.post(pathTo`/orders/${orderId}/after-sales`, {
        body,
        headers: { ...headers, 'Idempotency-Key': idempotencyKey },
        signal,
      }),
    );
  },

  async upload(userId: string, orderId: string, fileUri: string, signal?: AbortSignal) {
    const bytes = fileSize(fileUri);
    // The system may empty the cache at any time.
    if (bytes === 0) throw new AfterSalesError('INVALID_IMAGE');
    if (bytes > MAX_EVIDENCE_BYTES) throw new AfterSalesError('PAYLOAD_TOO_LARGE', 413);
    return ask(userId, uploadedImageSchema, signal, (options) => {
      const path = pathTo`/orders/${orderId}/after-sales/images`;
      const limited = { timeoutMs: UPLOAD_TIMEOUT_MS, ...options };
      return apiClient.upload(path, fileUri, 'file', {}, limited);
    });
  },

  /** Gives a file with the picture, which the caller deletes. */
  async image(
    userId: string,
    afterSaleId: string,
    assetId: string,
    url: string,
    signal?: AbortSignal,
  ): Promise<string> {
    const path = pathTo`/api/after-sales/${afterSaleId}/images/${assetId}`;
    if (url !== path) throw new AfterSalesError('FORBIDDEN', 403);
    const { bytes, extension } = await asUser(userId, signal, (own) => downloadImage(path, own));
    // Nothing waits between here and the end, so that no file is left that nobody knows of.
    assertAfterSalesUser(userId);
    if (signal?.aborted) throw new AfterSalesError('INVALID_IMAGE');
    const uri = `${evidenceDirectory(userId)}${assetId}-${Date.now()}.${extension}`;
    try {
      writeFile(uri, bytes);
    } catch {
      throw new AfterSalesError('NETWORK_ERROR');
    }
    return uri;
  },
};

/** The API client reads texts only. */
async function downloadImage(path: string, callerSignal: AbortSignal) {
  const signal = createRequestSignal(callerSignal, IMAGE_TIMEOUT_MS);
  const headers = await requestHeaders({ Accept: 'image/*' });
  const response = await sendRequest(afterSalesApiUrl(path), { headers, signal });
  if (!response.ok) throw new ApiError(response.status, await readBody(response, signal));
  const type = response.headers.get('Content-Type')?.split(';')[0]?.trim().toLowerCase();
  const extension = EXTENSIONS.get(type ?? '');
  if (!extension) throw new AfterSalesError('INVALID_IMAGE');
  const bytes = await readBytes(response, signal);
  if (bytes.length === 0 || bytes.length > MAX_EVIDENCE_BYTES)
    throw new AfterSalesError('INVALID_IMAGE');
  return { bytes, extension };
}
