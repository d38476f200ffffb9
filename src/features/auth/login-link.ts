import type { Href } from 'expo-router';

const LOGIN_ROUTE = '/(auth)/login';

/** Where sign-in begins; afterwards it opens `redirect`, or the screen that it was opened from. */
export function getAuthLoginHref(redirect?: string, reason?: 'expired'): Href {
  const path = redirect?.trim();
  if (!path && !reason) return LOGIN_ROUTE;
  return {
    pathname: LOGIN_ROUTE,
    params: { ...(reason && { reason }), ...(path && { redirect: path }) },
  };
}

/** A legal document that opens within the sign-in group, so that "back" leads to sign-in. */
export function getAuthLegalHref(slug: string): Href {
  return { pathname: '/(auth)/legal-doc/[slug]', params: { slug } };
}
