import { randomUuid } from '@/platform/random-uuid';

import { readApiFailure } from './api-errors';
import { storage } from './storage';

export type Attempt = {
  /** What the request was about, as its caller described it. */
  identity: unknown;
  key: string;
  createdAt: number;
};

type Options = {
  /** How long an open attempt is taken up again; null for ever. */
  maxAgeMs?: number | null;
};

const ONE_DAY_MS = 86_400_000;

/**
 * Sends a write that must happen only once. The request puts the key into its Idempotency-Key
 * header. While the outcome is open, the next call for the same scope and identity sends the same
 * key, even after a restart, and the server recognises the repeat.
 */
export async function executeIdempotentRequest<Result>(
  scope: string,
  identity: unknown,
  request: (idempotencyKey: string) => Promise<Result>,
  { maxAgeMs = ONE_DAY_MS }: Options = {},
): Promise<Result> {
  const key = acquireIdempotencyKey(scope, stableSerialize(identity), maxAgeMs);
  try {
    const result = await request(key);
    clearIdempotencyKey(scope, key);
    return result;
  } catch (error) {
    if (!shouldRetainAfterError(error)) clearIdempotencyKey(scope, key);
    throw error;
  }
}

/** The attempt of a scope whose outcome is still open, or null. */
export function readAttempt(
  scope: string,
  { maxAgeMs = ONE_DAY_MS }: Options = {},
): Attempt | null {
  const record = readRecord(scope, maxAgeMs);
  return record && { ...record, identity: JSON.parse(record.identity) };
}

/**
 * Codes that do not tell what became of the write: the first call with this key still runs, its
 * answer could not be read, or this phone failed. With another key it could happen twice.
 */
const OPEN_OUTCOME = /^(IDEMPOTENCY_IN_PROGRESS|INVALID_RESPONSE|ERR_.*)$/;

/** True when the server may have acted, or may still accept the same request. */
export function shouldRetainAfterError(error: unknown): boolean {
  const { code, status } = readApiFailure(error);
  if (code !== null && OPEN_OUTCOME.test(code)) return true;
  // A refusal inside a successful answer has a code and no status.
  if (status === null) return code === null;
  return status >= 500 || [408, 425, 429].includes(status);
}

function acquireIdempotencyKey(scope: string, identity: string, maxAgeMs: number | null): string {
  const record = readRecord(scope, maxAgeMs);
  if (record?.identity === identity) return record.key;
  const key = randomUuid();
  storage.set(getStorageKey(scope), JSON.stringify({ identity, key, createdAt: Date.now() }));
  return key;
}

function clearIdempotencyKey(scope: string, key: string): void {
  try {
    // Another call of the scope may have begun a new attempt meanwhile.
    if (readRecord(scope, null)?.key === key) storage.remove(getStorageKey(scope));
  } catch {
    // The order exists or was refused; a full disk changes nothing about that.
  }
}

function readRecord(
  scope: string,
  maxAgeMs: number | null,
): (Attempt & { identity: string }) | null {
  const text = storage.getString(getStorageKey(scope));
  if (!text) return null;
  const record = parseRecord(text);
  // The clock may have been set back since, which makes no attempt last longer.
  const age = Math.abs(Date.now() - (record?.createdAt ?? 0));
  if (record && (maxAgeMs === null || age <= maxAgeMs)) return record;
  storage.remove(getStorageKey(scope));
  return null;
}

function parseRecord(text: string): (Attempt & { identity: string }) | null {
  try {
    const record = JSON.parse(text);
    const isValid =
      typeof record?.identity === 'string' &&
      JSON.parse(record.identity) !== undefined &&
      typeof record.key === 'string' &&
      typeof record.createdAt === 'number';
    return isValid ? record : null;
  } catch {
    return null;
  }
}

function getStorageKey(scope: string): string {
  return `commerce.idempotency.${scope}`;
}

/** JSON that is the same for equal data, in whatever order its fields were written. */
export function stableSerialize(value: unknown): string {
  if (Array.isArray(value)) {
    // Unlike map(), this visits holes too.
    return `[${Array.from(value, (element) => stableSerialize(element)).join()}]`;
  }
  if (typeof value === 'object' && value !== null) {
    const fields = Object.entries(value)
      .filter(([, field]) => field !== undefined)
      .sort(([a], [b]) => (a < b ? -1 : 1))
      .map(([name, field]) => `${JSON.stringify(name)}:${stableSerialize(field)}`);
    return `{${fields.join()}}`;
  }
  return JSON.stringify(value) ?? 'null';
}
