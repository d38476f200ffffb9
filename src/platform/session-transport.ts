/** The app sends the session's cookie by hand, so the system's own cookies stay out of it. */
export const SESSION_CREDENTIALS: RequestCredentials = 'omit';

export function cookieHeader(cookie: string | null | undefined): Record<string, string> {
  return cookie ? { Cookie: cookie } : {};
}
