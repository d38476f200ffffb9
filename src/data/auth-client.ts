import type { BetterAuthClientPlugin } from 'better-auth/client';
import { phoneNumberClient, usernameClient } from 'better-auth/client/plugins';
import { createAuthClient } from 'better-auth/react';

import { withClientUserAgent } from '@/lib/client-metadata';
import { getLocale } from '@/lib/i18n/i18n';
import { SITE_ORIGIN } from '@/lib/config';
import { getLogger } from '@/lib/logger';
import { callInTime, readBody, setCookieReader } from '@/lib/request-policy';
import { sessionStore } from '@/platform/session-store';

const logger = getLogger('AUTH');

export type SignInAnswer = { success?: boolean; message?: string; user?: { id: string } };

/** Sign-in with the word of an outside service, which our server checks. */
function outsideSignIn<Name extends string, Proof extends object>(
  id: string,
  name: Name,
  path: string,
) {
  return {
    id,
    atomListeners: [{ matcher: (called) => called === path, signal: '$sessionSignal' }],
    getActions: ($fetch, $store) => {
      const signIn = async (proof: Proof) => {
        const answer = await $fetch<SignInAnswer>(path, { method: 'POST', body: proof });
        // The client raises this itself only for calls that it has named after their path.
        if (!answer.error) $store.notify('$sessionSignal');
        return answer;
      };
      return { signIn: { [name]: signIn } as Record<Name, typeof signIn> };
    },
  } satisfies BetterAuthClientPlugin;
}

/** The carrier's token for the number of the SIM card. */
const pnvsClient = () =>
  outsideSignIn<'pnvs', { accessToken: string }>('pnvs', 'pnvs', '/sign-in/pnvs');

/** The code with which WeChat vouches for its user. */
const wechatAppClient = () =>
  outsideSignIn<'wechatApp', { code: string }>('wechat-app', 'wechatApp', '/sign-in/wechat-app');

const TIMEOUT_MS = 20_000;

/** On a stalled network, people would otherwise wait for ever to learn whether they are signed in. */
async function fetchInTime(url: string | URL | Request, options?: RequestInit): Promise<Response> {
  try {
    return await callInTime(TIMEOUT_MS, options?.signal, async (signal) => {
      const response = await fetch(url, { ...options, signal });
      // The client reads the body later, and would take one that broke off for an answer.
      const text = await readBody(response, signal);
      // When a connection breaks, Android reports an empty answer, which would read as "signed out".
      if (response.ok && !text) throw new Error('The answer broke off');
      if (response.ok && response.url.includes('/get-session') && !isAboutSession(text)) {
        throw new Error('Somebody else answered');
      }
      return Object.assign(response, { text: async () => text });
    });
  } catch (error) {
    // Though the answer is lost, the server may have signed somebody in or out.
    if (options?.method === 'POST' && !options.signal?.aborted)
      authClient.$store.notify('$sessionSignal');
    throw error;
  }
}

/** A guest's answer is null or empty. What a proxy or a failing server makes up instead must sign nobody out. */
function isAboutSession(text: string): boolean {
  const fields = Object.keys(JSON.parse(text) ?? {});
  return fields.length === 0 || fields.includes('session');
}

/** The one authentication client. Its operations throw only when the server cannot be reached. */
export const authClient = createAuthClient({
  baseURL: SITE_ORIGIN,
  plugins: [sessionStore(), phoneNumberClient(), pnvsClient(), wechatAppClient(), usernameClient()],
  fetchOptions: {
    customFetchImpl: fetchInTime,
    // Android would take the cookie along to whatever host a redirect names.
    redirect: 'error',
    // The client's own parser turns dates into objects, and the stored session has texts.
    jsonParser: (text) => (text ? JSON.parse(text) : null),
    onRequest: (request) => {
      logger.debug('Request', { method: request.method, url: String(request.url) });
      if (new URL(request.url, SITE_ORIGIN).origin === SITE_ORIGIN) {
        request.headers = withClientUserAgent(request.headers);
        request.headers.set('Accept-Language', getLocale());
      }
    },
    onSuccess: ({ response }) =>
      logger.info('Response OK', { url: response.url, status: response.status }),
    onError: ({ error }) =>
      logger.error('Request failed', { message: error.message, status: error.status }),
  },
});

// Not in an effect: a tapped notification sends its first request before anything is rendered.
setCookieReader(() => authClient.getCookie());
