import { createRequestSignal } from '@/platform/request-signal';
import { cookieHeader, SESSION_CREDENTIALS } from '@/platform/session-transport';

import { NoAnswerError } from './api-errors';
import { withClientUserAgent } from './client-metadata';
import { getLocale } from './i18n/i18n';
import { hasRestedSince, steadyNow } from './steady-clock';

type CookieReader = () => Promise<string | null | undefined>;

let readCookie: CookieReader = async () => null;

/** Sign-in fills this in when its module loads; until then every request is a guest's. */
export function setCookieReader(reader: CookieReader): void {
  readCookie = reader;
}

/** The headers of every request to our backend. The caller's own ones win, except for the name of the app. */
export async function requestHeaders(
  headers?: Record<string, string>,
): Promise<Record<string, string>> {
  // Read anew each time: a cookie that we kept would keep a user signed in.
  const cookie = await readCookie();
  return withClientUserAgent({
    // The next user of the phone must never get this one's answers.
    'Cache-Control': 'no-store',
    // The server's own words, such as the reason of a refusal, are shown as they come.
    'Accept-Language': getLocale(),
    ...cookieHeader(cookie),
    ...headers,
  });
}

export function sendRequest(url: string, options: RequestInit): Promise<Response> {
  return fetch(url, {
    cache: 'no-store',
    // Android would take the session's cookie along to whatever host a redirect names.
    redirect: 'error',
    ...options,
    credentials: SESSION_CREDENTIALS,
  });
}

/** Reads the whole body, and fails when the request was ended meanwhile. */
export async function readBody(response: Response, signal: AbortSignal): Promise<string> {
  const text = await response.text();
  // Android then hands over the part that had arrived, as if it were all.
  if (signal.aborted) throw signal.reason ?? new Error('The request was aborted');
  return text;
}

/**
 * Makes a call that ends when its caller gives up or its time is over; null or 0 sets no limit. While
 * another app is in front, a phone's timers rest, and on the return all that have run out fire at
 * once. What ends then has lost its connection, and may be tried again; the server did not keep
 * anybody waiting.
 */
export async function callInTime<Answer>(
  timeoutMs: number | null | undefined,
  callerSignal: AbortSignal | null | undefined,
  call: (signal: AbortSignal) => Promise<Answer>,
): Promise<Answer> {
  const startedAt = steadyNow();
  const signal = createRequestSignal(callerSignal, timeoutMs);
  try {
    return await call(signal);
  } catch (error) {
    const isOverdue = signal.aborted && !callerSignal?.aborted;
    if (!isOverdue) throw error;
    throw hasRestedSince(startedAt, timeoutMs ?? 0)
      ? new Error('The connection broke while the app rested', { cause: error })
      : new NoAnswerError('No answer in time', { cause: error });
  }
}
