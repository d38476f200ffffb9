import { SITE_ORIGIN, SITE_STAGING_ORIGIN, SITE_WWW_ORIGIN } from '@/lib/config';

/** Which web addresses belong to the app, and which screen each of them opens. */
type NativeRoute =
  | { type: 'betaInvitation' }
  | { type: 'shop'; username: string }
  | { type: 'product'; id: string }
  | { type: 'cartShare'; id: string }
  | { type: 'invite'; code: string };

export type RouterDestination = { pathname: string; params?: Record<string, string> };

type ScannedUrl =
  | { kind: 'invalid' }
  | { kind: 'native'; route: NativeRoute; url: URL }
  | { kind: 'webview'; url: URL };

type ClipboardCommand =
  { kind: 'none' } | { kind: 'route'; route: NativeRoute } | { kind: 'unrecognized' };

export const BETA_INVITATION_PATH = '/app/beta-invitation';
export const INVITE_CODE_PATH = '/settings/invite-code';
export const BETA_INVITATION_MODAL_PARAM = 'beta-invitation';

/** Pages of the site that the app links to itself. */
export const APP_ACTIVITY_PATHS = {
  firstCreation: '/activity/first-creation',
  creatorIncentive: '/activity/creator-incentive',
} as const;

const APP_SCHEME = /^parvelo:\/{2,}/i;

/** The configured origins by their host, which includes a port that the origin names. */
const appOrigins = new Map(
  [SITE_STAGING_ORIGIN, SITE_WWW_ORIGIN, SITE_ORIGIN].flatMap((origin) => {
    const url = parseUrl(origin);
    return url ? [[url.host, url.origin] as const] : [];
  }),
);

export function isAppHost(url: URL): boolean {
  return appOrigins.has(url.host);
}

/** Stricter than the hosts: the scheme counts too, so plain http is not https. */
export const APP_ORIGINS = [...appOrigins.values()];

/**
 * The address to load for a page on an app host. Links may say http, but the session travels with
 * the page, so only the configured scheme is used.
 */
export function toAppOrigin(url: URL): URL {
  const origin = appOrigins.get(url.host);
  return origin ? new URL(`${origin}${url.pathname}${url.search}${url.hash}`) : url;
}

/** Looks at the path only (and the code of an invitation); callers check scheme and host. */
export function matchNativeRoute(url: URL): NativeRoute | null {
  const { pathname } = url;
  if (pathname.replace(/\/$/, '') === BETA_INVITATION_PATH) return { type: 'betaInvitation' };

  const username = segmentAfter('/shop/', pathname);
  if (username) return { type: 'shop', username };
  const productId = segmentAfter('/product/', pathname);
  if (productId) return { type: 'product', id: productId };
  const cartId = segmentAfter('/share/cart/', pathname);
  if (cartId) return { type: 'cartShare', id: cartId };

  const code = /^\/app\/?$/.test(pathname) ? url.searchParams.get('c')?.trim() : undefined;
  return code ? { type: 'invite', code } : null;
}

function segmentAfter(prefix: string, pathname: string): string | null {
  if (!pathname.startsWith(prefix)) return null;
  try {
    return decodeURIComponent(pathname.slice(prefix.length).split('/', 1)[0] ?? '');
  } catch {
    return null;
  }
}

export function toRouterHref(route: NativeRoute): RouterDestination {
  switch (route.type) {
    case 'betaInvitation':
      return { pathname: '/(tabs)', params: { modal: BETA_INVITATION_MODAL_PARAM } };
    case 'product':
      return { pathname: '/product/[id]', params: { id: route.id } };
    case 'shop':
      return {
        pathname: '/gallery/author/[username]',
        params: { username: route.username, section: 'products' },
      };
    case 'cartShare':
      return { pathname: '/share/cart/[id]', params: { id: route.id } };
    case 'invite':
      return { pathname: INVITE_CODE_PATH, params: { code: route.code } };
  }
}

export function parseScannedUrl(text: string): ScannedUrl {
  const url = parseUrl(text.trim());
  if (!url || !/^https?:$/.test(url.protocol) || !isAppHost(url)) return { kind: 'invalid' };
  const route = matchNativeRoute(url);
  return route ? { kind: 'native', route, url } : { kind: 'webview', url };
}

/** Where a text that may be an app link leads; callers do nothing when it leads nowhere. */
export function toAppUrlHref(text: string): RouterDestination | null {
  const scanned = parseScannedUrl(text);
  if (scanned.kind === 'invalid') return null;
  return scanned.kind === 'native' ? toRouterHref(scanned.route) : toWebviewHref(scanned.url);
}

function toWebviewHref(url: URL): RouterDestination {
  return { pathname: '/webview', params: { url: url.href } };
}

/** A command names the same path as the site address does: parvelo://product/42. */
export function parseClipboardCommand(text: string): ClipboardCommand {
  const command = text.trim();
  if (!APP_SCHEME.test(command)) return { kind: 'none' };
  const url = parseUrl(command.replace(APP_SCHEME, `${SITE_ORIGIN}/`));
  const route = url && matchNativeRoute(url);
  return route ? { kind: 'route', route } : { kind: 'unrecognized' };
}

export function toActivityWebviewHref(activity: keyof typeof APP_ACTIVITY_PATHS) {
  return toWebviewHref(new URL(APP_ACTIVITY_PATHS[activity], SITE_ORIGIN));
}

export function toProfileProductsHref(): RouterDestination {
  return { pathname: '/(tabs)/profile', params: { section: 'products' } };
}

function parseUrl(text: string): URL | null {
  try {
    return new URL(text);
  } catch {
    return null;
  }
}
