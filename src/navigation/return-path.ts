import { apiPath } from '@/lib/api-path';

import { isSafeRelativePath } from './safe-path';

/**
 * Where to come back to after signing in: returnPath('/gallery/tag', name). It is no template tag,
 * because React Compiler leaves out every component that has one.
 */
export function returnPath(start: string, ...segments: string[]): string {
  try {
    return start + segments.map((segment) => apiPath`/${segment}`).join('');
  } catch {
    // A value that cannot stand in a path came from a broken link, and leads home.
    return '/';
  }
}

/** The same for a screen with parameters behind its path, of which some may be missing. */
export function returnPathWith(path: string, params: Record<string, string | undefined>): string {
  const given = Object.entries(params).filter(([, value]) => value !== undefined);
  if (given.length === 0) return path;
  return `${path}?${new URLSearchParams(Object.fromEntries(given) as Record<string, string>)}`;
}

/**
 * The path to open after signing in, or null when there is none worth following. Any app and any
 * page can open the sign-in route, so the path must stay inside the app.
 */
export function safeReturnPath(text: string | undefined): string | null {
  const path = text?.trim();
  if (!isSafeRelativePath(path)) return null;
  const segments = path.split(/[?#]/, 1)[0]?.split('/') ?? [];
  return segments.some((segment) => /^(\.|%2e){1,2}$/i.test(segment)) ? null : path;
}
