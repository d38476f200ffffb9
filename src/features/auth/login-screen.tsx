/*
 * Offers sign-in by phone and by WeChat and leads on from there. LoginScreen draws the buttons,
 * useOutsideSignIns finds out whether WeChat is shown, and useLoginFlows runs the attempts and
 * tells which one is busy. A phone attempt can fall back to the SMS screen, and a WeChat one can
 * first lead to the screen that binds a number; the redirect goes along to both as a route
 * parameter. Where no further screen is needed, `finish` closes sign-in.
 */
import { Trans, useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { DeviceMobileIcon } from 'phosphor-react-native/src/icons/DeviceMobile';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useEffect, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useBrandFontStyle } from '@/components/ui/brand-font';
import { Button, ButtonLabel } from '@/components/ui/button';
import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { WechatIcon } from '@/components/ui/wechat-icon';
import { authClient } from '@/data/auth-client';
import { getLogger } from '@/lib/logger';
import { useOneRun } from '@/lib/one-run';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { holdRestart } from '@/lib/restart-hold';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { useRouteParams } from '@/navigation/route-params';

import { AgreementSheet, ConsentRow, useAgreement, useLegalLinks } from './agreement';
import { useFinishAuthFlow } from './finish-auth-flow';
import { LoginBackdrop } from './login-backdrop';
import { checkPhoneAuthAvailable, performOneClickLogin, warmUpPhoneAuth } from './phone-auth';
import { checkWeChatAvailable, performWeChatLogin } from './wechat-login';

const logger = getLogger('AUTH');

/**
 * `busy` ties the two buttons together: while one attempt runs, its own button is pending and the
 * other is disabled. The WeChat attempt goes through runWithConsent, and the checkbox row and the
 * sheet get their props from the same agreement. Closing calls `finish` without a redirect.
 */
export function LoginScreen() {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  // Only "expired" changes the line below the title; any other value, or none, gives the usual
  // one.
  const { reason } = useRouteParams();
  const brandFont = useBrandFontStyle();
  const finish = useFinishAuthFlow();
  const agreement = useAgreement();
  const legalLinks = useLegalLinks('text-xs-prose text-media-foreground underline');
  // False until the check has answered, so the WeChat button is added late rather than taken away
  // again.
  const hasWeChat = useOutsideSignIns();
  const { busy, signInWithPhone, signInWithWeChat } = useLoginFlows();
  return (
    <View className="flex-1 bg-black">
      <LoginBackdrop />
      <Pressable
        accessibilityLabel={_('GS2Ofk' /* Close */)}
        className="absolute left-4 z-10 size-10 items-center justify-center rounded-full bg-media-scrim active:opacity-pressed"
        hitSlop={8}
        onPress={() => finish(undefined)}
        role="button"
        style={{ top: insets.top + 8 }}
      >
        <Icon as={XIcon} className="text-media-foreground" weight="bold" />
      </Pressable>
      {/* With a large font on a small phone, the rest is higher than the screen. */}
      <ScrollView
        contentContainerClassName="grow justify-end"
        contentContainerStyle={{ paddingTop: insets.top + 56 }}
        showsVerticalScrollIndicator={false}
      >
        <Gradient className="px-section-gap pt-24 pb-4" colors={['transparent', 'black']}>
          <Typography className="text-4xl text-media-foreground" style={brandFont} weight="bold">
            Parvelo
          </Typography>
          <Typography className="text-4xl text-media-foreground" style={brandFont} weight="bold">
            {_('jKnBZ-' /* Wear your ideas */)}
          </Typography>
          <Typography className="mt-2 text-base text-media-foreground/80">
            {reason === 'expired'
              ? _('2pqb1E' /* Session expired, please log in again */)
              : _('_ilKyT' /* Sign in to create, share and shop */)}
          </Typography>
        </Gradient>
        <View
          className="gap-3 bg-black px-section-gap pt-4"
          style={{ paddingBottom: Math.max(insets.bottom, 12) }}
        >
          <LoginButton
            disabled={busy === 'wechat'}
            icon={<Icon as={DeviceMobileIcon} size={24} />}
            isBusy={busy === 'phone'}
            label={_('xh_rGf' /* Sign in with phone */)}
            onPress={signInWithPhone}
          />
          {hasWeChat && (
            <LoginButton
              disabled={busy === 'phone'}
              icon={<Icon as={WechatIcon} className="text-channel-wechat" size={24} />}
              isBusy={busy === 'wechat'}
              label={_('FOxRRY' /* WeChat Login */)}
              onPress={() => agreement.runWithConsent(signInWithWeChat)}
            />
          )}
          <ConsentRow
            checkboxClassName="border-media-foreground!"
            className="justify-center"
            textClassName="text-media-foreground/70"
            {...agreement.checkbox}
          >
            <Trans id="-eVvMc" /* I have read and agree to the … */ components={legalLinks} />
          </ConsentRow>
        </View>
      </ScrollView>
      <AgreementSheet {...agreement.sheet} />
    </View>
  );
}

/** Prepares the ways to sign in that stand outside our app, and tells whether WeChat is one. */
function useOutsideSignIns(): boolean {
  // The effect depends on this and runs again once consent is given. Until then neither call below
  // is made, and WeChat stays hidden.
  const hasConsent = usePrivacyConsent();
  const [hasWeChat, setHasWeChat] = useState(false);
  useEffect(() => {
    // A link can open this screen below the question for consent.
    if (!hasConsent) return;
    // Not awaited, so the WeChat button does not have to wait for the phone service.
    void warmUpPhoneAuth();
    void checkWeChatAvailable().then(setHasWeChat);
  }, [hasConsent]);
  return hasWeChat;
}

function useLoginFlows() {
  const router = useRouter();
  // Without a redirect this is an empty string, which is passed on as it is to the next screen or
  // to `finish`.
  const { redirect = '' } = useRouteParams();
  const finish = useFinishAuthFlow();
  const whenFocused = useNavigateWhenFocused();
  const [busy, setBusy] = useState<'phone' | 'wechat' | null>(null);

  const openSmsLogin = () =>
    whenFocused(() => router.push({ pathname: '/(auth)/sms-login', params: { redirect } }));

  // Two results do not lead to the SMS screen: success ends sign-in, and "cancelled" leaves the
  // person on this screen. An unavailable service, any other type and a thrown error all open it,
  // so that a number can still be used.
  const doPhoneLogin = async () => {
    try {
      if (!(await checkPhoneAuthAvailable())) return openSmsLogin();
      const { type } = await performOneClickLogin();
      if (type === 'success') finish(redirect);
      else if (type !== 'cancelled') openSmsLogin();
    } catch (error) {
      logger.error('Phone login flow error', error);
      openSmsLogin();
    }
  };

  // An error result shows its message, and a result that is neither error nor success ends quietly
  // on this screen. Something thrown is logged without a message. Success alone goes on to the
  // question of the phone number.
  const doWeChatLogin = async () => {
    try {
      const result = await performWeChatLogin();
      // An attempt that was left can fail late, when another one may have succeeded.
      if (result.type === 'error') whenFocused(() => showError(result.message));
      if (result.type !== 'success') return;
      // An account without a verified number goes to binding first. That screen replaces this one
      // instead of lying above it, so "back" from there does not return to the sign-in buttons.
      if (await hasVerifiedPhone()) finish(redirect);
      else
        whenFocused(() => router.replace({ pathname: '/(auth)/bind-phone', params: { redirect } }));
    } catch (error) {
      logger.error('WeChat login flow error', error);
    }
  };

  const run = useOneRun(async (method: 'phone' | 'wechat') => {
    setBusy(method);
    // While somebody is in WeChat, the app would come back from there as a new one.
    const allowRestart = holdRestart();
    // Both flows catch their errors themselves, and the two lines below count on it: a rejection
    // here would skip them, leaving the restart held and the buttons busy.
    await (method === 'phone' ? doPhoneLogin() : doWeChatLogin());
    allowRestart();
    setBusy(null);
  });
  return {
    busy,
    signInWithPhone: () => run('phone'),
    signInWithWeChat: () => run('wechat'),
  };
}

/**
 * Only a flag that is exactly true counts as verified, so a missing session or flag leads to
 * binding. A call that throws counts as verified, and sign-in then ends without that step.
 */
async function hasVerifiedPhone(): Promise<boolean> {
  try {
    const { data } = await authClient.getSession();
    return data?.user.phoneNumberVerified === true;
  } catch (error) {
    // Nobody is asked for a number because of a bad connection.
    logger.warn('getSession failed after wechat login, treating as verified', error);
    return true;
  }
}

type LoginButtonProps = {
  icon: ReactNode;
  label: string;
  /**
   * The attempt of this button is running, while `disabled` says that the other one is.
   */
  isBusy: boolean;
  disabled: boolean;
  onPress: () => void;
};

/**
 * The icon is placed absolutely, so the label is centred in the whole button and not in the space
 * beside the icon. The wide side padding keeps a long label off it.
 */
function LoginButton({ icon, label, isBusy, disabled, onPress }: LoginButtonProps) {
  return (
    <Button
      className="w-full px-12"
      disabled={disabled}
      onPress={onPress}
      pending={isBusy}
      size="lg"
      variant="inverse"
    >
      <View className="absolute left-5">{icon}</View>
      <ButtonLabel>{label}</ButtonLabel>
    </Button>
  );
}
