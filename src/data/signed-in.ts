import { useSession } from './session';

/**
 * For the `enabled` of a query that needs a user: false for a guest and while the session is still
 * being read.
 */
export function useIsSignedIn(enabled = true): boolean {
  const { data, isPending } = useSession();
  return enabled && !isPending && Boolean(data?.user.id);
}
