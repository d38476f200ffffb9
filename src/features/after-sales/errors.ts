import { NoAnswerError } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';

/** The one kind of failure of everything here. */
export class AfterSalesError extends Error {
  override readonly name = 'AfterSalesError';

  constructor(
    /** The server's, or one of our own for what went wrong on the phone. */
    readonly code: string,
    /** 0 when no answer is behind it. */
    readonly status = 0,
    /** What the server says to the user. */
    readonly publicMessage = '',
    readonly retryAfterSeconds: number | null = null,
    options?: ErrorOptions,
  ) {
    super(`After-sales request failed (${status}/${code})`, options);
  }
}

const statusOf = (error: unknown) => (error instanceof AfterSalesError ? error.status : 0);

/** The server has refused what was sent, and will do so again. */
export function isDefinitiveRejection(error: unknown): boolean {
  const isInvalidState = error instanceof AfterSalesError && error.code === 'INVALID_STATE';
  const status = statusOf(error);
  return [400, 403, 404, 413, 422].includes(status) || (status === 409 && isInvalidState);
}

/** Somebody else is signed in, or nobody: trying again by itself would not help. */
export const needsIdentityRecovery = (error: unknown): boolean =>
  [401, 403, 404].includes(statusOf(error));

export function canRetryQuery(failures: number, error: unknown): boolean {
  const status = statusOf(error);
  // Whoever has waited until the time was up is told, and does not wait once more.
  const isOverdue = error instanceof AfterSalesError && error.cause instanceof NoAnswerError;
  return failures < 1 && !isOverdue && !(status >= 400 && status < 500);
}

const DEFAULT_COOLDOWN_SECONDS = 60;

/** When the next try may come, if the server said that there were too many; otherwise null. */
export function cooldownEndOf(error: unknown): number | null {
  if (!(error instanceof AfterSalesError) || error.status !== 429) return null;
  return Date.now() + (error.retryAfterSeconds ?? DEFAULT_COOLDOWN_SECONDS) * 1000;
}

export function afterSalesErrorMessage(error: unknown): string {
  const general = i18n._('uU3WZD' /* Something went wrong. … */);
  if (!(error instanceof AfterSalesError)) return general;
  const { code, status, publicMessage } = error;
  if (status === 401) return i18n._('cGXlki' /* Please sign in to continue */);
  if (code === 'COMMERCE_DISABLED')
    return i18n._('CRDnKx' /* This sign-in does not support transactions. … */);
  if (status === 403) return i18n._('54p3UO' /* You do not have access. … */);
  if (status === 404) return i18n._('xdr75D' /* We can't find this. … */);
  if (status === 413) return i18n._('bRr5yr' /* The image is too large. … */);
  if (status === 429) return i18n._('B8g1Eb' /* Too many requests. … */);
  if (code === 'STORAGE_UNAVAILABLE')
    return i18n._('PoSxwr' /* Your phone's storage isn't responding. … */);
  if (code === 'INVALID_RESPONSE') return i18n._('mmioQ1' /* We didn't get a complete answer. … */);
  if (code === 'INVALID_IMAGE') return i18n._('_vXi76' /* This image can't be read */);
  return publicMessage || general;
}
