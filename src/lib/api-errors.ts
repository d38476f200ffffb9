/** The failure of every call that the server answered with a status outside 2xx. */
export class ApiError extends Error {
  override readonly name = 'ApiError';

  constructor(
    readonly status: number,
    /** The answer's body as it came: it may be empty, and need not be JSON. */
    readonly body: string,
    readonly retryAfterSeconds: number | null = null,
  ) {
    super(`API Error ${status}: ${body}`);
  }
}

/** The server has let the time limit of the call pass. It may have acted all the same. */
export class NoAnswerError extends Error {
  override readonly name = 'NoAnswerError';
}

export type ApiFailure = {
  code: string | null;
  /** A text of the server, fit to show. */
  message: string | null;
  status: number | null;
  retryAfterSeconds: number | null;
};

export const CONTENT_MODERATION_ERROR_CODES = [
  'CONTENT_REJECTED',
  'CONTENT_MODERATION_UNAVAILABLE',
] as const;

/** Code and message from the body of an `ApiError`, in the server's new or its older form. */
export function parseApiError(error: unknown): Pick<ApiFailure, 'code' | 'message'> {
  const body = error instanceof ApiError ? fieldsOf(parseJson(error.body)) : {};
  if (body.success === false && typeof body.error === 'object') {
    const { code, message } = fieldsOf(body.error);
    return { code: textOf(code), message: textOf(message) };
  }
  if (typeof body.error === 'string') {
    return { code: textOf(body.code), message: textOf(body.error) };
  }
  return { code: null, message: null };
}

/** Reads whatever was thrown, an `ApiError` or a feature's own error with a code. Never throws. */
export function readApiFailure(error: unknown): ApiFailure {
  const answered = parseApiError(error);
  const { code, message, status, retryAfterSeconds } = fieldsOf(error);
  const ownCode = textOf(code);
  // What an ApiError, a lost connection or a native module ("ERR_…") says is for the log.
  const isForPeople = !(error instanceof ApiError) && ownCode && !ownCode.startsWith('ERR_');
  const ownMessage = isForPeople ? textOf(message) : null;
  return {
    code: answered.code ?? ownCode,
    message: answered.message ?? ownMessage,
    status: isBetween(status, 100, 599) && Number.isInteger(status) ? status : null,
    retryAfterSeconds: isBetween(retryAfterSeconds, 0, Number.MAX_VALUE) ? retryAfterSeconds : null,
  };
}

export function apiErrorMessage(error: unknown, fallback: string): string {
  return readApiFailure(error).message ?? fallback;
}

/** The code in the body of an `ApiError`; the codes of a feature's own errors do not count. */
export function extractApiErrorCode(error: unknown): string | null {
  return parseApiError(error).code;
}

export function isApiErrorCode(error: unknown, code: string): boolean {
  return readApiFailure(error).code === code;
}

export function isUnauthorizedError(error: unknown): boolean {
  const { code, status } = readApiFailure(error);
  return code === 'UNAUTHORIZED' || status === 401;
}

/** The server says, by its code or by the status, that there is no such thing. */
export function isMissingError(error: unknown): boolean {
  const { code, status } = readApiFailure(error);
  return status === 404 || /(^|_)NOT_FOUND$/.test(code ?? '');
}

export function readContentModerationError(error: unknown): Omit<ApiFailure, 'status'> | null {
  const { code, message, retryAfterSeconds } = readApiFailure(error);
  const isModeration = CONTENT_MODERATION_ERROR_CODES.some((known) => known === code);
  return isModeration ? { code, message, retryAfterSeconds } : null;
}

/** What to show for a refusal by content moderation; null when the failure is another one. */
export function contentModerationErrorMessage(
  error: unknown,
  texts: { unavailable: string; rejected: string },
): string | null {
  const failure = readContentModerationError(error);
  if (!failure) return null;
  if (failure.message) return failure.message;
  return failure.code === 'CONTENT_REJECTED' ? texts.rejected : texts.unavailable;
}

/** Reads a Retry-After header, which holds seconds or a date. */
export function parseRetryAfterSeconds(
  value: string | null | undefined,
  now = Date.now(),
): number | null {
  const text = value?.trim();
  if (!text) return null;
  const seconds = Number(text);
  if (isBetween(seconds, 0, Number.MAX_VALUE)) return Math.ceil(seconds);
  const date = Date.parse(text);
  return Number.isNaN(date) ? null : Math.max(0, Math.ceil((date - now) / 1000));
}

/**
 * While content moderation is unavailable, the server names a time to wait. Until then, the same
 * call fails here with the same error and does not burden the server.
 */
export class ContentModerationRetryGate {
  private readonly entries = new Map<
    string,
    { status: number; body: string; since: number; retryAt: number }
  >();

  remember(key: string, error: ApiError, now = Date.now()): void {
    const { code, retryAfterSeconds } = readApiFailure(error);
    if (code !== 'CONTENT_MODERATION_UNAVAILABLE' || !retryAfterSeconds) return;
    const { status, body } = error;
    this.entries.set(key, { status, body, since: now, retryAt: now + retryAfterSeconds * 1000 });
  }

  getActiveError(key: string, now = Date.now()): ApiError | null {
    const entry = this.entries.get(key);
    if (!entry) return null;
    // Once the clock was set back, nobody can tell how much of the time is left.
    if (entry.retryAt <= now || now < entry.since) {
      this.entries.delete(key);
      return null;
    }
    return new ApiError(entry.status, entry.body, Math.ceil((entry.retryAt - now) / 1000));
  }
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {};
}

function textOf(value: unknown): string | null {
  return (typeof value === 'string' && value.trim()) || null;
}

function isBetween(value: unknown, lowest: number, highest: number): value is number {
  return typeof value === 'number' && value >= lowest && value <= highest;
}

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}
