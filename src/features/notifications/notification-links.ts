import { SITE_ORIGIN } from '@/lib/config';
import { isAppHost, type RouterDestination, toAppUrlHref } from '@/navigation/app-links';

const AFTER_SALES_ID = /^[a-zA-Z0-9_-]{1,191}$/;

/** A link of the server, as a path of the site or a whole address. Only our own hosts count. */
function parseNotificationLink(link: string | null | undefined): URL | null {
  if (!link) return null;
  try {
    const url = new URL(link, SITE_ORIGIN);
    const isWebPage = /^https?:$/.test(url.protocol) && !url.username && !url.password;
    return isWebPage && isAppHost(url) ? url : null;
  } catch {
    return null;
  }
}

function matchPathSegment(path: string, pattern: RegExp): string | null {
  const segment = pattern.exec(path)?.[1];
  if (!segment) return null;
  try {
    return decodeURIComponent(segment);
  } catch {
    return null;
  }
}

type Route = [pattern: RegExp, toDestination: (id: string, url: URL) => RouterDestination | null];

const screenOf =
  (pathname: string) =>
  (id: string): RouterDestination => ({ pathname, params: { id } });

const afterSales = screenOf('/after-sales/[id]');

/** The first that leads somewhere decides. */
const ROUTES: Route[] = [
  [/^(?:\/gallery)?\/post\/([^/]+)$/, screenOf('/gallery/post/[id]')],
  [/^(?:\/gallery)?\/work\/([^/]+)$/, screenOf('/gallery/work/[id]')],
  [
    /^\/u\/([^/]+)$/,
    (username) => ({ pathname: '/gallery/author/[username]', params: { username } }),
  ],
  [/^\/orders\/logistics\/([^/]+)$/, screenOf('/orders/logistics/[id]')],
  [
    /^\/orders\/([^/]+)$/,
    (id, { searchParams }) => {
      const [request = '', ...others] = searchParams.getAll('afterSaleId');
      const isOne = others.length === 0 && AFTER_SALES_ID.test(request);
      return isOne ? afterSales(request) : screenOf('/orders/[id]')(id);
    },
  ],
  [/^\/after-sales\/([^/]+)$/, (id) => (AFTER_SALES_ID.test(id) ? afterSales(id) : null)],
  [/^\/earnings\/withdrawals\/([^/]+)$/, screenOf('/earnings/withdrawals/[id]')],
];

const PAGES = new Map<string, RouterDestination>([
  ['/after-sales', { pathname: '/after-sales' }],
  ['/me/tasks', { pathname: '/(tabs)/profile', params: { section: 'works' } }],
  ['/me/edit', { pathname: '/settings/profile-edit' }],
  ['/creator-apply', { pathname: '/creator-apply' }],
  ['/earnings', { pathname: '/earnings' }],
  ['/', { pathname: '/(tabs)' }],
]);

/** The screen that stands for a page of the site, or null for a page without one. */
export function matchNotificationLinkRoute(
  link: string | null | undefined,
): RouterDestination | null {
  const url = parseNotificationLink(link);
  if (!url) return null;
  const path = url.pathname.replace(/\/+$/, '') || '/';
  for (const [pattern, toDestination] of ROUTES) {
    const segment = matchPathSegment(path, pattern);
    const destination = segment && toDestination(segment, url);
    if (destination) return destination;
  }
  return PAGES.get(path) ?? null;
}

/** The same; pages without a screen open as what they are. */
export function resolveInboxHref(link: string | null | undefined): RouterDestination | null {
  const url = parseNotificationLink(link);
  return url && (matchNotificationLinkRoute(link) ?? toAppUrlHref(url.href));
}
