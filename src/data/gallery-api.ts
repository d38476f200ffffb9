import type { z } from 'zod';

import { apiClient, ApiError, BASE_URL } from '@/lib/api-client';
import { parseApiError } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';

import { useSession } from './session';

const logger = getLogger('GALLERY');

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

/** What the server sent cannot be used; screens tell it apart from failures that it names itself. */
export const INVALID_RESPONSE = 'INVALID_RESPONSE';

// Callers write whole paths, and the API's base ends in "/api" already.
const withoutBase = (path: string) =>
  BASE_URL.endsWith('/api') && path.startsWith('/api/') ? path.slice(4) : path;

async function read(call: Promise<unknown>): Promise<unknown> {
  let body: unknown;
  try {
    body = await call;
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
    const { code, message } = parseApiError(error);
    const { status, retryAfterSeconds } = error;
    throw new GalleryApiError(code ?? `HTTP_${status}`, message ?? '', status, retryAfterSeconds);
  }
  return unwrap(body as Envelope | null);
}

type Envelope = { success?: boolean; data?: unknown; error?: unknown; code?: unknown };

function unwrap(body: Envelope | null): unknown {
  // The query cache takes an absent value for a failure.
  if (body?.success === true) return body.data ?? null;
  const error = body?.error;
  const { code, message } =
    typeof error === 'string'
      ? { code: body?.code, message: error }
      : ((error ?? {}) as Envelope & { message?: unknown });
  throw new GalleryApiError(
    typeof code === 'string' ? code : INVALID_RESPONSE,
    typeof message === 'string' ? message : '',
  );
}

export const galleryGet = (path: string, params?: Record<string, string>) =>
  read(apiClient.get(withoutBase(path), { params }));
export const galleryPost = (path: string, body?: unknown, headers?: Record<string, string>) =>
  read(apiClient.post(withoutBase(path), { body, headers }));
export const galleryPut = (path: string, body?: unknown) =>
  read(apiClient.put(withoutBase(path), { body }));
export const galleryPatch = (path: string, body?: unknown) =>
  read(apiClient.patch(withoutBase(path), { body }));
export const galleryDelete = (path: string) => read(apiClient.delete(withoutBase(path)));
export const galleryUpload = (
  path: string,
  fileUri: string,
  fields?: Record<string, string>,
  { timeoutMs }: { timeoutMs?: number } = {},
) => read(apiClient.upload(withoutBase(path), fileUri, 'file', fields, { timeoutMs }));

/** Takes over an answer in the form that the app relies on, or fails with a code of its own. */
export function readAnswer<Schema extends z.ZodType>(
  schema: Schema,
  answer: unknown,
): z.output<Schema> {
  const result = schema.safeParse(answer);
  if (result.success) return result.data;
  logger.warn('Unusable answer', { issues: result.error.issues });
  // The validator's own text is not for people.
  throw Object.assign(result.error, { code: INVALID_RESPONSE, message: '' });
}

/** Keeps queries that need a user from running for a guest, or while the session is being read. */
export function useAuthenticatedGalleryQueryEnabled(enabled = true): boolean {
  const { data, isPending } = useSession();
  return enabled && !isPending && Boolean(data?.user.id);
}
