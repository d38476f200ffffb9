/** The origin that serves the app itself; only a browser has one. */
export const pageOrigin: string | null = null;
