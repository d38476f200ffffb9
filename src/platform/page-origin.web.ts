/**
 * Read once on import, from the address the page was loaded from.
 */
export const pageOrigin: typeof import('./page-origin').pageOrigin = globalThis.location.origin;
