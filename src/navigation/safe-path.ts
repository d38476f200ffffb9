const PLACEHOLDER_ORIGIN = 'https://placeholder.invalid';

/**
 * Whether a path from outside stays on our own origin, wherever it is resolved. Backslashes count
 * as slashes in browsers, and some readers decode a path before they use it.
 */
export function isSafeRelativePath(path: unknown): path is string {
  if (typeof path !== 'string' || !/^\/(?!\/)/.test(path)) return false;
  if (/[\\\u0000-\u001f\u007f]/.test(path)) return false;
  try {
    const decoded = decodeURIComponent(path);
    if (decoded.startsWith('//') || decoded.includes('\\')) return false;
    return new URL(path, PLACEHOLDER_ORIGIN).origin === PLACEHOLDER_ORIGIN;
  } catch {
    return false;
  }
}

/**
 * The same path without the parameter that binds an invite code at once. Only a code that the user
 * scanned or copied may do that; any page on the web can open a path of the app.
 */
export function withoutAutobind(path: string): string {
  const [, before = '', query, hash = ''] = /^([^?#]*)(?:\?([^#]*))?(.*)$/s.exec(path) ?? [];
  const kept = query?.split('&').filter((pair) => parameterName(pair) !== 'autobind');
  return before + (kept?.length ? `?${kept.join('&')}` : '') + hash;
}

function parameterName(pair: string): string {
  return [...new URLSearchParams(pair).keys()][0] ?? '';
}
