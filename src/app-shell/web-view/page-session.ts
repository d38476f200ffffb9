import { authClient } from '@/data/auth-client';
import { clearPageCookies } from '@/platform/web-view';

let given: string | null = null;

/**
 * The cookies that sign pages in as the user of the app; empty for a guest. Pages may have set
 * cookies of their own since, so after a change of user the old ones have to go first.
 */
export async function readPageSession(): Promise<string> {
  const cookieText = (await authClient.getCookie()) ?? '';
  if (cookieText !== given) await clearPageCookies();
  given = cookieText;
  return cookieText;
}
