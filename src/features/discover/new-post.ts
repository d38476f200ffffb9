import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

/** Opens the composer, in the community that is shown. It needs an account. */
export function useNewPost(communityId?: string): () => void {
  const navigation = useGuardedNavigation();
  const gate = useAuthActionGate('/(tabs)/discover');
  const params = communityId ? { communityId } : {};
  return () => gate.run(() => navigation.push({ pathname: '/gallery/post/new', params }));
}
