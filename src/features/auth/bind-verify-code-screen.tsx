import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';

import { refreshSession } from '@/data/session';
import { useRouteParams } from '@/navigation/route-params';

import { AuthScreenLayout } from './auth-screen-layout';
import { CodeStep } from './code-step';
import { useFinishAuthFlow } from './finish-auth-flow';
import { getAuthLoginHref } from './login-link';
import { sendBindOtp, verifyBindPhone } from './one-time-codes';

export function BindVerifyCodeScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { phone = '', redirect } = useRouteParams();
  const finish = useFinishAuthFlow();
  return (
    <AuthScreenLayout headerTitle={_('uMXkO-' /* Link phone number */)}>
      <CodeStep
        onRefused={({ code }) => {
          if (code !== 'UNAUTHORIZED') return false;
          void refreshSession();
          router.replace(getAuthLoginHref(redirect, 'expired'));
          return true;
        }}
        onVerified={() => finish(redirect)}
        phone={phone}
        send={() => sendBindOtp(phone)}
        submitLabel={_('qhdRno' /* Link number */)}
        verify={(code) => verifyBindPhone(phone, code)}
      />
    </AuthScreenLayout>
  );
}
