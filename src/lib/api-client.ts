/*
 * Sends JSON calls and file uploads to the backend and turns their answers into parsed bodies or
 * errors. Both kinds ask the shared retry gate first, get their headers from the request policy,
 * and run inside `callInTime`. A status outside 2xx goes through `refusal`, which logs it and
 * feeds the gate that later calls ask.
 */
import { postFile } from '@/platform/files';

import {
  ApiError,
  ContentModerationRetryGate,
  NoAnswerError,
  parseRetryAfterSeconds,
} from './api-errors';
import { API_BASE_URL } from './config';
import { getLogger } from './logger';
import { callInTime, readBody, requestHeaders, sendRequest } from './request-policy';

export { API_BASE_URL, API_BASE_URL as BASE_URL, ApiError };

const DEFAULT_TIMEOUT_MS = 20_000;

type CallOptions = {
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** Null or 0 for none. Without this option, uploads have none and all other calls 20 s. */
  timeoutMs?: number | null;
};

/**
 * Other `fetch` options are passed on as they are. The omitted ones are either redefined here or,
 * like method and credentials, not for the caller to set.
 */
export type RequestOptions = CallOptions & {
  params?: Record<string, string>;
  /** Sent as JSON. */
  body?: unknown;
} & Omit<RequestInit, 'body' | 'credentials' | 'headers' | 'method' | 'signal'>;

const logger = getLogger('NETWORK');
/**
 * One gate for the whole module, so a wait named to one caller holds for every other caller of the
 * same method and path.
 */
const gate = new ContentModerationRetryGate();

async function request(method: string, path: string, options: RequestOptions = {}) {
  // The default replaces undefined alone; null and 0 reach `callInTime` and mean no limit.
  const { params, body, headers, signal, timeoutMs = DEFAULT_TIMEOUT_MS, ...others } = options;
  // The query stays out of the gate's key and the log lines: different pages of one list share a
  // wait.
  const query = params ? `?${new URLSearchParams(params)}` : '';
  const sentHeaders = await requestHeaders({ 'Content-Type': 'application/json', ...headers });
  throwIfHeldBack(`${method}:${path}`);

  logger.debug(`${method} ${path}`);
  const startedAt = Date.now();
  // The body is read inside the timed step, so the limit also covers an answer that starts and
  // then stalls.
  const [response, text] = await callInTime(timeoutMs, signal, async (callSignal) => {
    // A falsy body, such as 0 or an empty string, is sent as no body at all.
    const answer = await sendRequest(`${API_BASE_URL}${path}${query}`, {
      ...others,
      method,
      headers: sentHeaders,
      signal: callSignal,
      body: body ? JSON.stringify(body) : undefined,
    });
    return [answer, await readBody(answer, callSignal)] as const;
  });
  const duration = `${Date.now() - startedAt}ms`;
  // Must come before parsing, since the body of a refusal need not be JSON.
  if (!response.ok) throw refusal(method, path, '', response, text, duration);
  logger.info(`${method} ${path}`, { status: response.status, duration });
  return JSON.parse(text) as unknown;
}

async function uploadRequest(
  path: string,
  fileUri: string,
  fieldName = 'file',
  fields: Record<string, string> = {},
  { headers, signal, timeoutMs }: CallOptions = {},
) {
  throwIfHeldBack(`POST:${path}`);
  // Unlike in `request`, no JSON content type is added, because the body is a form.
  const sentHeaders = await requestHeaders(headers);

  logger.debug(`POST ${path} (upload)`);
  const startedAt = Date.now();
  const duration = () => `${Date.now() - startedAt}ms`;
  const call = callInTime(timeoutMs, signal, async (callSignal) => {
    const url = `${API_BASE_URL}${path}`;
    const form = { fieldName, fields, headers: sentHeaders, signal: callSignal };
    const answer = await postFile(url, fileUri, form);
    return [answer, await readBody(answer, callSignal)] as const;
  });
  // Catches failures to send or to read the answer. A refusal is thrown further down, so it is
  // neither logged twice nor reworded.
  const [response, text] = await call.catch((error) => {
    logger.error(`POST ${path} (upload) network error`, {
      duration: duration(),
      error: String(error),
    });
    const reason = error instanceof Error ? error.message : String(error);
    // A timeout keeps its class, so callers can still tell it by `instanceof`. Anything else, an
    // abort included, becomes a plain Error with the original under `cause`.
    const Failure = error instanceof NoAnswerError ? NoAnswerError : Error;
    throw new Failure(`网络请求失败: ${reason}`, { cause: error });
  });
  if (!response.ok) throw refusal('POST', path, ' (upload)', response, text, duration());
  logger.info(`POST ${path} (upload)`, { status: response.status, duration: duration() });
  return JSON.parse(text) as unknown;
}

function throwIfHeldBack(key: string): void {
  const error = gate.getActiveError(key);
  if (error) throw error;
}

function refusal(
  method: string,
  path: string,
  kind: string,
  { status, headers }: Response,
  body: string,
  duration: string,
): ApiError {
  logger.error(`${method} ${path}${kind} failed`, { status, duration, body });
  const error = new ApiError(status, body, parseRetryAfterSeconds(headers.get('Retry-After')));
  // Any refusal may be handed over: the gate ignores those that are not about unavailable
  // moderation or name no wait.
  gate.remember(`${method}:${path}`, error);
  return error;
}

/**
 * The road to our backend. Each call gives the whole parsed body of the answer, envelope included,
 * and fails with an `ApiError` for any status outside 2xx.
 */
export const apiClient = {
  get: (path: string, options?: RequestOptions) => request('GET', path, options),
  post: (path: string, options?: RequestOptions) => request('POST', path, options),
  put: (path: string, options?: RequestOptions) => request('PUT', path, options),
  patch: (path: string, options?: RequestOptions) => request('PATCH', path, options),
  delete: (path: string, options?: RequestOptions) => request('DELETE', path, options),
  /**
   * As long as it takes, unless a limit is named: on a phone, the system ends an upload that has not
   * moved for a minute.
   */
  upload: uploadRequest,
};
