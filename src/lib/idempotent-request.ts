import { z } from 'zod';

import { randomUuid } from '@/platform/random-uuid';

import { readApiFailure } from './api-errors';
import { dropKept, keepIfPossible, readKept } from './storage';

export type Attempt = {
  /** What the request was about, as its caller described it. */
  identity: unknown;
  key: string;
  createdAt: number;
};

const storedAttempt = z.object({
  identity: z.string(),
  key: z.string(),
  createdAt: z.number(),
  /** Calls with the key that the server may have carried out, as far as anybody knows. */
  openCalls: z.number(),
});
type StoredAttempt = z.infer<typeof storedAttempt>;

type Options = {
  /** How long an open attempt is taken up again; null for ever. */
  maxAgeMs?: number | null;
};

export const ONE_DAY_MS = 86_400_000;

/**
 * Sends a write that must happen only once. The request puts the key into its Idempotency-Key
 * header. While the outcome is open, the next call for the same scope and identity sends the same
 * key, even after a restart, and the server recognises the repeat. That the repeat is refused says
 * nothing about the first call, so the key then stays as well.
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
    // The server knows it from something else, and takes it for nothing again.
    if (readApiFailure(error).code === 'IDEMPOTENCY_KEY_REUSED') clearIdempotencyKey(scope, key);
    else if (!mayHaveActed(error)) closeCall(scope, key, shouldRetainAfterError(error));
    throw error;
  }
}

/** The attempt of a scope whose outcome is still open, or null. */
export function readAttempt(
  scope: string,
  { maxAgeMs = ONE_DAY_MS }: Options = {},
): Attempt | null {
  const record = readRecord(scope, maxAgeMs);
  if (!record) return null;
  const { identity, key, createdAt } = record;
  return { identity: JSON.parse(identity), key, createdAt };
}

/**
 * Codes that do not tell what became of the write: the first call with this key still runs, its
 * answer could not be read, or this phone failed. With another key it could happen twice.
 */
const OPEN_OUTCOME = /^(IDEMPOTENCY_IN_PROGRESS|INVALID_RESPONSE|ERR_.*)$/;

/** False when the failure is the server's word that it did nothing. */
export function mayHaveActed(error: unknown): boolean {
  const { code, status } = readApiFailure(error);
  if (code !== null && OPEN_OUTCOME.test(code)) return true;
  // A refusal inside a successful answer has a code and no status.
  if (status === null) return code === null;
  return status >= 500 || status === 408;
}

/** True when the same question would get the same answer. A busy server only puts it off. */
export const isRefusal = (error: unknown): boolean =>
  !mayHaveActed(error) && readApiFailure(error).status !== 429;

/** True when the server may have acted, or may still accept the same request. */
export function shouldRetainAfterError(error: unknown): boolean {
  // Signed out, too early, too many: the same request is sent again a little later.
  return mayHaveActed(error) || [401, 425, 429].includes(readApiFailure(error).status ?? 0);
}

function acquireIdempotencyKey(scope: string, identity: string, maxAgeMs: number | null): string {
  const known = readRecord(scope, maxAgeMs);
  const record =
    known?.identity === identity
      ? known
      : { identity, key: randomUuid(), createdAt: Date.now(), openCalls: 0 };
  writeRecord(scope, { ...record, openCalls: record.openCalls + 1 });
  return record.key;
}

function clearIdempotencyKey(scope: string, key: string): void {
  changeAttempt(scope, key, () => null);
}

/** One call less is open; with the last of them the key goes, unless it is still of use. */
function closeCall(scope: string, key: string, isOfUse: boolean): void {
  changeAttempt(scope, key, (attempt) => {
    const openCalls = attempt.openCalls - 1;
    return openCalls > 0 || isOfUse ? { ...attempt, openCalls } : null;
  });
}

function changeAttempt(
  scope: string,
  key: string,
  change: (attempt: StoredAttempt) => StoredAttempt | null,
): void {
  try {
    const attempt = readRecord(scope, null);
    // Another call of the scope may have begun a new attempt meanwhile.
    if (attempt?.key !== key) return;
    const changed = change(attempt);
    if (changed) writeRecord(scope, changed);
    else dropKept(storageKey(scope));
  } catch {
    // The order exists or was refused; a full disk changes nothing about that.
  }
}

const storageKey = (scope: string) => `commerce.idempotency.${scope}`;

const writeRecord = (scope: string, record: StoredAttempt) =>
  keepIfPossible(storageKey(scope), JSON.stringify(record));

function readRecord(scope: string, maxAgeMs: number | null): StoredAttempt | null {
  const text = readKept(storageKey(scope));
  if (!text) return null;
  try {
    const record = storedAttempt.parse(JSON.parse(text));
    JSON.parse(record.identity);
    // The clock may have been set back since, which makes no attempt last longer.
    const age = Math.abs(Date.now() - record.createdAt);
    if (maxAgeMs === null || age <= maxAgeMs) return record;
  } catch {
    // A damaged one is of no use.
  }
  dropKept(storageKey(scope));
  return null;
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
