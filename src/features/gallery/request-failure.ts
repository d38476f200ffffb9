import { readApiFailure } from '@/lib/api-errors';

import { GalleryApiError } from './api';

/** A text that is resolved when it is shown, in the language of that moment. */
export type MessageDescriptor = {
  id: string;
  values?: Record<string, unknown>;
  /** What to show when no catalogue has the id. */
  message?: string;
};

export type RequestFailure<Operation, Recovery> = {
  operation: Operation;
  code: string | null;
  message: MessageDescriptor;
  recovery: Recovery;
  status: number | null;
  retryAfterSeconds: number | null;
  /** False when no table knows the failure. */
  recognized: boolean;
};

/**
 * What to do about a code, and the text for it; null stands for the operation's own fallback. The
 * last text is for when the server said how many seconds to wait.
 */
type Entry<Recovery> = readonly [Recovery, message: string | null, withSeconds?: string];
export type FailureTable<Recovery> = Readonly<Record<string, Entry<Recovery>>>;

export const TOO_MANY_REQUESTS = [
  'retry-later',
  '57HP7u' /* Too many requests. Please try again later. */,
  'B7rIAg' /* Too many requests. Try again in {retryAfterSeconds} seconds. */,
] as const;
export const MODERATION_UNAVAILABLE = [
  'retry-later',
  'ml3Ci8' /* Content review is unavailable. Please try again later. */,
  'UpRBD4' /* Content review is unavailable. Try again in {retryAfterSeconds} seconds. */,
] as const;
export const SIGNED_OUT = ['reauthenticate', 'S0Bhkf' /* Sign in again to continue */] as const;

/** Reads whatever was thrown by the first table that has its code. */
export function describeFailure<Operation, Recovery>(
  operation: Operation,
  error: unknown,
  tables: FailureTable<Recovery | 'reauthenticate' | 'retry'>[],
  fallback: string,
): RequestFailure<Operation, Recovery | 'reauthenticate' | 'retry'> {
  const { code, status, retryAfterSeconds } = readApiFailure(error);
  const table = code === null ? undefined : tables.find((known) => Object.hasOwn(known, code));
  const entry = table?.[code!] ?? (status === 401 ? SIGNED_OUT : undefined);
  const [recovery, id, withSeconds] = entry ?? ['retry', null];
  const failure = { operation, code, recovery, status, retryAfterSeconds };
  if (!entry && error instanceof GalleryApiError && error.message.trim()) {
    const { message } = error;
    return { ...failure, message: { id: message, message }, recognized: false };
  }
  const message =
    withSeconds && retryAfterSeconds
      ? { id: withSeconds, values: { retryAfterSeconds } }
      : { id: id ?? fallback };
  return { ...failure, message, recognized: Boolean(entry) };
}
