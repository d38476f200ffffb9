import { useLingui } from '@lingui/react';
import { UserCircleIcon } from 'phosphor-react-native/src/icons/UserCircle';

import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';

import { useAuthActionGate } from './auth-gate';

type SignInNoticeProps = {
  /** The refusal that the server gave. */
  error: unknown;
  /** The screen's own path, to come back to after signing in. */
  path: string;
};

/** In place of what belongs to an account, when there is none: trying again would not help. */
export function SignInNotice({ error, path }: SignInNoticeProps) {
  const { _ } = useLingui();
  const { run, recoverAuthentication } = useAuthActionGate(path);
  return (
    <EmptyState icon={UserCircleIcon} title={_('N_JwQN' /* Sign in first */)}>
      <PillAction onPress={() => run(() => recoverAuthentication(error))}>
        {_('Rp-1cL' /* Sign in */)}
      </PillAction>
    </EmptyState>
  );
}
