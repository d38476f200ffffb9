import { useLingui } from '@lingui/react';

import { useRouteParams } from '@/navigation/route-params';

import { AuthScreenLayout } from './auth-screen-layout';
import { CodeStep } from './code-step';
import { useFinishAuthFlow } from './finish-auth-flow';
import { sendOtp, verifyOtp } from './one-time-codes';

export function VerifyCodeScreen() {
  const { _ } = useLingui();
  const { phone = '', redirect } = useRouteParams();
  const finish = useFinishAuthFlow();
  return (
    <AuthScreenLayout>
      <CodeStep
        onVerified={() => finish(redirect)}
        phone={phone}
        send={() => sendOtp(phone)}
        submitLabel={_('yIs0M9' /* Sign in */)}
        verify={(code) => verifyOtp(phone, code)}
      />
    </AuthScreenLayout>
  );
}
