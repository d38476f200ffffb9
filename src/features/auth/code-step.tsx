import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { LiveRegion } from '@/components/ui/live-region';
import { OtpCodeInput } from '@/components/ui/otp-code-input';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useCountdown } from '@/lib/countdown';
import { useBusyRun } from '@/lib/one-run';
import { formatPhoneWithCode, readPhoneDigits } from '@/lib/phone-number';
import { useRestartHold } from '@/lib/restart-hold';
import { useIsMounted } from '@/lib/use-is-mounted';

import { AuthHeading } from './auth-heading';
import type { CodeFailure, CodeResult } from './one-time-codes';
import { forgetOtp, getOtpRemainingSeconds, markOtpSent } from './resend-memory';

const CODE_LENGTH = 6;

type CodeStepProps = {
  /** Where the code went, written exactly as in `markOtpSent`, which finds it by its text. */
  phone: string;
  submitLabel: string;
  send: () => Promise<CodeResult>;
  verify: (code: string) => Promise<CodeResult>;
  onVerified: () => void;
  /** Returns true when it has dealt with the failure, and there is nothing to show. */
  onRefused?: (failure: CodeFailure) => boolean;
  /**
   * For a user who is signed in already: what ends after they have left the step changes nothing,
   * and after a code that was sent again they may ask for another at once.
   */
  isInSettings?: boolean;
};

/** Takes the code that was sent to a phone, and sends another on request. */
export function CodeStep({
  phone,
  submitLabel,
  send,
  verify,
  onVerified,
  onRefused,
  isInSettings = false,
}: CodeStepProps) {
  const { _ } = useLingui();
  const [code, setCode] = useState('');
  const [error, setError] = useState('');
  const countdown = useCountdown(() => getOtpRemainingSeconds(phone));
  // The code may be waiting in another app.
  useRestartHold(true);

  const isMounted = useIsMounted();

  const [submit, isVerifying] = useBusyRun(async (entered: string) => {
    if (!phone) return;
    setError('');
    const refuse = (text: string) => {
      setError(text);
      setCode('');
    };
    const check = async () => {
      const result = await verify(entered);
      if (result.success) forgetOtp();
      if (isInSettings && !isMounted()) return;
      // Also after the user has gone back: the server has signed them in.
      if (result.success) onVerified();
      else if (isMounted() && !onRefused?.(result))
        refuse(result.error || _('m5lOU3' /* Couldn't verify the code. Please try again. */));
    };
    await check().catch(() =>
      refuse(_('8iX3IM' /* Network error. Please check your connection. */)),
    );
  });

  const sendAnother = async () => {
    const result = await send();
    if (isInSettings && !isMounted()) return;
    markOtpSent(phone);
    if (!isMounted()) return;
    if (result.success) {
      if (!isInSettings) countdown.start(getOtpRemainingSeconds(phone));
      showToast({ text: _('G0NvN5' /* Code sent */), preset: 'success' });
    } else {
      showError(result.error || _('BiwxYY' /* Failed to send */));
      if (result.retryAfter) countdown.start(result.retryAfter);
    }
  };
  const [resend, isResending] = useBusyRun(async () => {
    if (!phone || countdown.seconds > 0) return;
    setError('');
    await sendAnother().catch(() => {
      if (isMounted()) showError(_('8iX3IM' /* Network error. Please check your connection. */));
    });
  });

  return (
    <View>
      <AuthHeading title={_('nQwQNK' /* Enter the code */)} />
      <Typography className="mt-2 text-sm text-muted-foreground">
        {/* Shown even when sending has failed: a toast tells that, and the code can be sent again. */}
        {_('x4tReE' /* We sent the code to */)}{' '}
        <Typography className="text-sm text-foreground" weight="semibold">
          {formatPhoneWithCode(readPhoneDigits(phone))}
        </Typography>
      </Typography>
      <View className="mt-3">
        {/* The line is kept free, so that the cells stay where they are. */}
        <LiveRegion className="min-h-8 justify-center pb-2">
          {error ? <Typography className="text-sm text-destructive">{error}</Typography> : null}
        </LiveRegion>
        <OtpCodeInput
          isDisabled={isVerifying}
          isInvalid={error !== ''}
          length={CODE_LENGTH}
          onChangeText={(next) => {
            setCode(next);
            setError('');
          }}
          onComplete={submit}
          value={code}
        />
      </View>
      <View className="mt-6">
        <Button
          className="w-full"
          disabled={code.length < CODE_LENGTH}
          pending={isVerifying}
          onPress={() => submit(code)}
        >
          {submitLabel}
        </Button>
      </View>
      <View className="mt-2 min-h-12 items-center justify-center">
        {countdown.seconds > 0 ? (
          <Typography className="text-sm text-muted-foreground">
            {_('97pEyW' /* Resend in {countdown}s */, { countdown: countdown.seconds })}
          </Typography>
        ) : (
          <Pressable
            className="min-h-12 justify-center px-4 active:opacity-pressed disabled:opacity-disabled"
            disabled={isResending}
            onPress={resend}
            role="button"
          >
            <Typography className="text-sm text-link" weight="semibold">
              {_('r5j9jb' /* Resend code */)}
            </Typography>
          </Pressable>
        )}
      </View>
    </View>
  );
}
