import { z } from 'zod';

import { trackViewer } from '@/data/session';
import { NoAnswerError, parseRetryAfterSeconds } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { API_BASE_URL } from '@/lib/config';
import { readBody, requestHeaders, sendRequest } from '@/lib/request-policy';
import { fileSize, postFile, writeFile } from '@/platform/files';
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

type Request<Result> = {
  userId: string;
  path: string;
  read: (response: Response, signal: AbortSignal) => Promise<Result>;
  body?: string;
  /** Sent as a form, in place of a body. */
  fileUri?: string;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  timeoutMs?: number;
};

/**
 * Every call belongs to one user and one session. When either has changed by the time something
 * arrives, it fails, whatever the answer was.
 */
async function request<Result>({
  userId,
  path,
  read,
  body,
  fileUri,
  headers,
  signal: callerSignal,
  timeoutMs = 20_000,
}: Request<Result>): Promise<Result> {
  assertAfterSalesUser(userId);
  const isSameSession = trackViewer();
  const controller = new AbortController();
  const signal = createRequestSignal(
    callerSignal ? AbortSignal.any([controller.signal, callerSignal]) : controller.signal,
    timeoutMs,
  );
  const check = () => {
    if (!isSameSession()) throw new AfterSalesError('UNAUTHORIZED', 401);
    if (signal.aborted) throw new AfterSalesError('NETWORK_ERROR');
  };

  running.set(controller, userId);
  try {
    const url = afterSalesApiUrl(path);
    const sentHeaders = await requestHeaders({ Accept: 'application/json', ...headers });
    check();
    const response = await (fileUri
      ? postFile(url, fileUri, { fieldName: 'file', fields: {}, headers: sentHeaders, signal })
      : sendRequest(url, { method: body ? 'POST' : 'GET', headers: sentHeaders, body, signal }));
    // Before anything else: the next user must not even see how the former one was refused.
    check();
    if (!response.ok) throw await refusalOf(response, signal);
    const result = await read(response, signal);
    check();
    return result;
  } catch (error) {
    if (error instanceof AfterSalesError) throw error;
    const isOverdue = signal.aborted && !controller.signal.aborted && !callerSignal?.aborted;
    const cause = isOverdue ? new NoAnswerError('No answer in time') : error;
    throw new AfterSalesError('NETWORK_ERROR', 0, '', null, { cause });
  } finally {
    running.delete(controller);
  }
}

const refusalSchema = z.object({
  error: z.object({ code: z.string().optional().catch(undefined), message: z.string().catch('') }),
});

async function refusalOf(response: Response, signal: AbortSignal): Promise<AfterSalesError> {
  const { status, headers } = response;
  let said: z.infer<typeof refusalSchema>['error'] | undefined;
  try {
    said = refusalSchema.parse(JSON.parse(await readBody(response, signal))).error;
  } catch {
    // A gateway answers with a page of its own.
  }
  return new AfterSalesError(
    said?.code ?? `HTTP_${status}`,
    status,
    said?.message,
    parseRetryAfterSeconds(headers.get('Retry-After')),
  );
}

const envelopeSchema = z.object({ success: z.literal(true), data: z.unknown() });

const dataOf =
  <Schema extends z.ZodType>(schema: Schema) =>
  async (response: Response, signal: AbortSignal): Promise<z.infer<Schema>> => {
    const envelope = envelopeSchema.safeParse(JSON.parse(await readBody(response, signal)));
    const result = schema.safeParse(envelope.data?.data);
    if (!result.success) throw new AfterSalesError('INVALID_RESPONSE');
    return result.data;
  };

type ListFilter = { page?: number; orderId?: string; group?: AfterSaleGroup };

export const afterSalesApi = {
  options: async (userId: string, orderId: string, signal?: AbortSignal) =>
    request({
      userId,
      path: pathTo`/api/orders/${orderId}/after-sales/options`,
      read: dataOf(optionsSchema),
      signal,
    }),

  async list(userId: string, { page = 1, orderId, group }: ListFilter, signal?: AbortSignal) {
    const query = new URLSearchParams({
      page: String(page),
      pageSize: PAGE_SIZE,
      ...(orderId && { orderId }),
      ...(group && group !== 'all' && { group }),
    });
    return request({
      userId,
      path: `/api/after-sales?${query}`,
      read: dataOf(listSchema),
      signal,
    });
  },

  detail: async (userId: string, id: string, signal?: AbortSignal) =>
    request({ userId, path: pathTo`/api/after-sales/${id}`, read: dataOf(detailSchema), signal }),

  /** With the same key, the server takes it for the same application. */
  submit: async (userId: string, orderId: string, body: ApplicationBody, idempotencyKey: string) =>
    request({
      userId,
      path: pathTo`/api/orders/${orderId}/after-sales`,
      read: dataOf(submissionSchema),
      body: JSON.stringify(body),
      headers: { 'Content-Type': 'application/json', 'Idempotency-Key': idempotencyKey },
    }),

  async upload(userId: string, orderId: string, fileUri: string, signal?: AbortSignal) {
    const bytes = fileSize(fileUri);
    // The system may empty the cache at any time.
    if (bytes === 0) throw new AfterSalesError('INVALID_IMAGE');
    if (bytes > MAX_EVIDENCE_BYTES) throw new AfterSalesError('PAYLOAD_TOO_LARGE', 413);
    return request({
      userId,
      path: pathTo`/api/orders/${orderId}/after-sales/images`,
      read: dataOf(uploadedImageSchema),
      fileUri,
      signal,
      timeoutMs: UPLOAD_TIMEOUT_MS,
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
    const { bytes, extension } = await request({
      userId,
      path,
      read: readImage,
      headers: { Accept: 'image/*' },
      signal,
      timeoutMs: IMAGE_TIMEOUT_MS,
    });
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

async function readImage(response: Response, signal: AbortSignal) {
  const type = response.headers.get('Content-Type')?.split(';')[0]?.trim().toLowerCase();
  const extension = EXTENSIONS.get(type ?? '');
  if (!extension) throw new AfterSalesError('INVALID_IMAGE');
  const bytes = await readBytes(response, signal);
  if (bytes.length === 0 || bytes.length > MAX_EVIDENCE_BYTES)
    throw new AfterSalesError('INVALID_IMAGE');
  return { bytes, extension };
}
