import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { Button } from '@/components/ui/button';
import { hasOpenOverlay } from '@/components/ui/open-overlays';
import { useRouteParams } from '@/navigation/route-params';
import { topScreen } from '@/navigation/top-screen';
import { useBackButton } from '@/platform/back-button';

import { AuthScreenLayout } from './auth-screen-layout';
import { useFinishAuthFlow } from './finish-auth-flow';
import { sendBindOtp } from './one-time-codes';
import { PhoneStep } from './phone-step';
import { useCodeRequest } from './use-code-request';

/** Offers a user who came through WeChat a number to sign in with. */
export function BindPhoneScreen() {
  const { _ } = useLingui();
  const { redirect = '' } = useRouteParams();
  const finish = useFinishAuthFlow();
  const [phone, setPhone] = useState('');
  const { isSending, requestCode } = useCodeRequest(sendBindOtp, ({ push }, sentTo) =>
    push({ pathname: '/(auth)/bind-verify-code', params: { phone: sentTo, redirect } }),
  );
  const skip = () => finish(redirect);
  // The user is signed in already. This also holds while the code screen lies above this one, but
  // not where a link has led since.
  useBackButton(() => topScreen()?.name === '(auth)' && !hasOpenOverlay() && skip());
  return (
    <AuthScreenLayout headerTitle={_('uMXkO-' /* Link phone number */)}>
      <PhoneStep
        description={_('2qG317' /* Use it to sign in next time */)}
        isSending={isSending}
        onChangePhone={setPhone}
        onSubmit={requestCode}
        phone={phone}
        title={_('SFUWAX' /* Link your phone number */)}
      />
      <Button className="mt-2 w-full" onPress={skip} variant="ghost">
        {_('3sMUfJ' /* Skip */)}
      </Button>
    </AuthScreenLayout>
  );
}
