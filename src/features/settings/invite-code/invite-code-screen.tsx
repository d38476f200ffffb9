import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useController, useFormState } from 'react-hook-form';
import { Keyboard, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Input } from '@/components/ui/input';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { getViewerId } from '@/data/session';
import { apiErrorMessage, isApiErrorCode, isUnauthorizedError } from '@/lib/api-errors';
import { useOneRun } from '@/lib/one-run';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useGoBack, useGoBackWhenFocused } from '@/navigation/go-back';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { mayBindByItself } from '@/navigation/open-link';
import { useRouteParams } from '@/navigation/route-params';

import { SETTINGS_CARD, SettingsPage } from '../settings-page';
import { CouponClaimedDialog } from './coupon-claimed-dialog';
import { useBindInviteCode } from './mutations';
import { type Coupon, createInviteCodeSchema, LONGEST_CODE } from './schema';

type Gift = { coupon: Coupon; partnerName?: string | null };

export function InviteCodeScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const goBack = useGoBack();
  const goBackWhenFocused = useGoBackWhenFocused();
  const whenFocused = useNavigateWhenFocused();
  const { code: givenCode = '' } = useRouteParams();
  const [gift, setGift] = useState<Gift | null>(null);

  const { control, handleSubmit, setError, trigger } = useCheckedForm(createInviteCodeSchema, {
    mode: 'onChange',
    defaultValues: { code: givenCode },
  });
  const { isValid } = useFormState({ control });
  const { field, fieldState } = useController({ control, name: 'code' });

  const { mutateAsync, isPending } = useBindInviteCode();
  const explain = (error: unknown) => {
    if (isUnauthorizedError(error)) {
      showError(_('N_JwQN' /* Sign in first */));
    } else if (isApiErrorCode(error, 'ALREADY_BOUND')) {
      showToast({
        text: _('5gACgO' /* You've already entered an invite code */),
        preset: 'info',
      });
      goBackWhenFocused();
    } else if (isApiErrorCode(error, 'INVALID_CODE') || isApiErrorCode(error, 'INVALID_PARAMS')) {
      setError('code', { message: _('kK4Kds' /* This code isn't valid. … */) });
    } else if (isApiErrorCode(error, 'RATE_LIMITED')) {
      showError(_('oy84wS' /* Too many attempts. … */));
    } else {
      showError(apiErrorMessage(error, _('tj222C' /* Couldn't add the code. … */)));
    }
  };
  const bind = useOneRun(async (code: string) => {
    Keyboard.dismiss();
    const viewerId = getViewerId();
    // An invitation that was copied begins before it is known who is signed in.
    const isSameViewer = () => !viewerId || getViewerId() === viewerId;
    const send = async () => {
      const { couponIssued, coupon, partnerName } = await mutateAsync({ code });
      if (!isSameViewer()) return;
      if (couponIssued && coupon) {
        // Above another screen, nobody would know what it belongs to.
        whenFocused(() => setGift({ coupon, partnerName }));
        return;
      }
      showToast({ text: _('PRNZDM' /* Invite code added */), preset: 'success' });
      goBackWhenFocused();
    };
    await send().catch((error: unknown) => {
      if (isSameViewer()) explain(error);
    });
  });
  const submit = handleSubmit(({ code }) => bind(code));

  const hasAsked = useRef(false);
  const bindChosenCode = useEffectEvent(() => {
    if (hasAsked.current) return;
    hasAsked.current = true;
    // A link can bring what nobody could type here.
    if (givenCode) void trigger();
    if (mayBindByItself(givenCode)) void bind(givenCode);
  });
  useEffect(() => bindChosenCode(), []);

  return (
    <SettingsPage title={_('bXbtse' /* Invite code */)}>
      <View className={cn(SETTINGS_CARD, 'gap-4 p-4')}>
        <Typography color="muted" type="body-sm">
          {_('KDTA9x' /* A partner's invite code may bring you a coupon. … */)}
        </Typography>
        <View className="gap-2">
          <Input
            accessibilityLabel={_('aj1z2j' /* Enter the invite code */)}
            autoCapitalize="none"
            autoCorrect={false}
            autoFocus
            className="h-12!"
            isInvalid={fieldState.invalid}
            maxLength={LONGEST_CODE}
            onBlur={field.onBlur}
            onChangeText={field.onChange}
            onSubmitEditing={() => void submit()}
            placeholder={_('aj1z2j' /* Enter the invite code */)}
            returnKeyType="done"
            value={field.value}
          />
          {fieldState.error && (
            <Typography aria-live="polite" className="text-destructive" type="body-xs">
              {fieldState.error.message}
            </Typography>
          )}
        </View>
        <Button disabled={!isValid} onPress={() => void submit()} pending={isPending}>
          {_('oUf7sF' /* Add code */)}
        </Button>
      </View>
      <CouponClaimedDialog
        coupon={gift?.coupon ?? null}
        onClose={() => {
          setGift(null);
          goBack();
        }}
        onUse={() => {
          setGift(null);
          router.dismissTo('/');
        }}
        partnerName={gift?.partnerName}
        visible={gift !== null}
      />
    </SettingsPage>
  );
}
