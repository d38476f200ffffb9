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
