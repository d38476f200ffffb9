import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { CubeIcon } from 'phosphor-react-native/src/icons/Cube';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { LockIcon } from 'phosphor-react-native/src/icons/Lock';
import { UserMinusIcon } from 'phosphor-react-native/src/icons/UserMinus';
import { WalletIcon } from 'phosphor-react-native/src/icons/Wallet';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGoBack } from '@/navigation/go-back';

import { SettingsPage } from '../settings-page';
import { useSignOut } from '../use-sign-out';

const CARD = 'rounded-card border border-border bg-card';

/** Tells what it means to close an account. Customer service closes it; here one only signs out. */
export function AccountDeletionScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const goBack = useGoBack();
  const [signOut, isSigningOut] = useSignOut();
  const leave = () => {
    signOut();
    router.dismissTo('/');
  };
  const askToLeave = () =>
    confirm({
      title: _('IBml5E' /* Cancel your account? */),
      message: _('a4j98U' /* This only signs you out; … */),
      label: _('hCjNFN' /* Sign out now */),
      isDestructive: true,
      cancelLabel: _('RfbFUz' /* Go back */),
      onConfirm: leave,
    });
  return (
    <SettingsPage className="bg-muted-surface" title={_('n_VY8U' /* Cancel account */)}>
      <View className={cn(CARD, 'items-center px-6 py-6')}>
        <View className="size-14 items-center justify-center rounded-full bg-destructive/10">
          <Icon as={WarningCircleIcon} className="text-destructive" size={32} />
        </View>
        <Typography align="center" className="mt-3 text-lg" role="heading" weight="bold">
          {_('q6sHd8' /* Contact support to cancel your account */)}
        </Typography>
        <Typography align="center" className="mt-1" color="muted" type="body-sm">
          {_('5QpE8S' /* Account cancellation is irreversible. … */)}
        </Typography>
      </View>

      <Typography className="mt-section-gap mb-2 px-1" color="muted" type="body-xs">
        {_('gwhF3r' /* The button below only signs you out. … */)}
      </Typography>
      <View className={cn(CARD, 'px-4')}>
        <ConsequenceRow
          detail={_('S6T67h' /* You can no longer sign in to it … */)}
          icon={UserMinusIcon}
          title={_('fZ_NDN' /* Account */)}
        />
        <ConsequenceRow
          detail={_('0ikF8i' /* Your published designs, drafts, … */)}
          icon={ImagesIcon}
          title={_('ZxqCnb' /* Designs and favorites */)}
        />
        <ConsequenceRow
          detail={_('x1ks01' /* You can no longer see orders … */)}
          icon={CubeIcon}
          title={_('hqLlD9' /* Orders and refunds */)}
        />
        <ConsequenceRow
          detail={_('T53_h8' /* Earnings you haven't withdrawn … */)}
          icon={WalletIcon}
          title={_('mQVWm3' /* Balance and coupons */)}
        />
        <ConsequenceRow
          detail={_('Dh8BMp' /* To prevent abuse, … */)}
          icon={LockIcon}
          isLast
          title={_('z09R3y' /* Phone number */)}
        />
      </View>

      <Button
        className="mt-section-gap w-full"
        onPress={askToLeave}
        pending={isSigningOut}
        size="lg"
        variant="destructive"
      >
        {_('1Iz92H' /* Got it, continue cancellation */)}
      </Button>
      <Button className="mt-2 w-full" onPress={goBack} variant="ghost">
        {_('Es05P5' /* Cancel cancellation */)}
      </Button>
    </SettingsPage>
  );
}

type ConsequenceRowProps = { icon: IconGlyph; title: string; detail: string; isLast?: boolean };

const ConsequenceRow = ({ icon, title, detail, isLast = false }: ConsequenceRowProps) => (
  <View className={cn('py-3', !isLast && 'border-b border-border/40')}>
    <View className="flex-row items-center gap-2">
      <Icon as={icon} className="text-destructive" size={16} weight="regular" />
      <Typography className="flex-1" type="body-sm" weight="medium">
        {title}
      </Typography>
    </View>
    <Typography className="mt-1 pl-6" color="muted" type="body-xs">
      {detail}
    </Typography>
  </View>
);
