import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { QrCodeIcon } from 'phosphor-react-native/src/icons/QrCode';
import { useState } from 'react';
import { View } from 'react-native';
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated';

import { Button, ButtonLabel } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Dialog, DialogContent, DialogDescription, DialogTitle } from '@/components/ui/dialog';
import { Gradient } from '@/components/ui/gradient';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAppItems } from '@/features/app-items/queries';
import { filterImageItems } from '@/features/app-items/schema';
import { saveQrAndOpenWeChat } from '@/features/sharing/save-qr';
import { useBusyRun } from '@/lib/one-run';
import { useIsMounted } from '@/lib/use-is-mounted';

import { DouyinIcon, XiaohongshuIcon } from './social-icons';
import { openParveloSocialProfile, type SocialPlatform } from './social-profiles';

const STEP_MOTION = { entering: FadeIn.duration(220), exiting: FadeOut.duration(160) };

type BetaInvitationPopupProps = { visible: boolean; onClose: () => void };

/** Invites to the group of early users: first what for, then the code of the group. */
export function BetaInvitationPopup({ visible, onClose }: BetaInvitationPopupProps) {
  const { _ } = useLingui();
  const [step, setStep] = useState<'intent' | 'qr'>('intent');
  // Reset while rendering, or the step with the code would flash up at the next opening.
  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) setStep('intent');
  }
  return (
    <Dialog onOpenChange={(isOpen) => !isOpen && onClose()} open={visible}>
      <DialogContent
        accessibilityLabel={_('On6etE' /* Join the Parvelo beta */)}
        className="max-w-dialog overflow-hidden border-0 p-0"
        portalHost="alerts"
      >
        <Animated.View key={step} className="items-center px-6 pt-8 pb-6" {...STEP_MOTION}>
          {step === 'intent' ? (
            <IntentStep onContinue={() => setStep('qr')} />
          ) : (
            <QrStep onCompleted={onClose} />
          )}
        </Animated.View>
      </DialogContent>
    </Dialog>
  );
}

function Heading({ title, description }: { title: string; description: string }) {
  return (
    <>
      <DialogTitle className="pr-0 text-center text-xl font-extrabold">{title}</DialogTitle>
      <DialogDescription className="mt-1.5 text-center">{description}</DialogDescription>
    </>
  );
}

function IntentStep({ onContinue }: { onContinue: () => void }) {
  const { _ } = useLingui();
  return (
    <>
      <Gradient
        className="mb-4 size-18 items-center justify-center rounded-card"
        colors={['#FFB45E', '#FF7A6B']}
        end={{ x: 1, y: 1 }}
        start={{ x: 0, y: 0 }}
      >
        <Typography aria-hidden className="text-4xl">
          🎁
        </Typography>
      </Gradient>
      <Heading
        description={_('Ji3HL-' /* Try new features first and tell us what you think */)}
        title={_('On6etE' /* Join the Parvelo beta */)}
      />
      <View className="my-5 w-full gap-3 rounded-card-compact bg-muted-surface p-panel-inset">
        <BenefitRow text={_('zpN9pz' /* Talk to the people who build it */)} />
        <BenefitRow text={_('FpJ7B2' /* Early access to new features */)} />
        <BenefitRow text={_('w2oNi-' /* Your feedback comes first */)} />
      </View>
      <Button className="w-full" onPress={onContinue}>
        <ButtonLabel className="font-bold">{_('WTG5M6' /* Count me in */)}</ButtonLabel>
      </Button>
    </>
  );
}

function BenefitRow({ text }: { text: string }) {
  return (
    <View className="flex-row items-center gap-2">
      <Icon as={CheckCircleIcon} className="text-primary" size={18} />
      <Typography className="flex-1 text-sm">{text}</Typography>
    </View>
  );
}

const GROUP = 'beta_test_group';

function QrStep({ onCompleted }: { onCompleted: () => void }) {
  const { _ } = useLingui();
  const { data: items = [] } = useAppItems(GROUP);
  const [shown, forPhotos = shown] = filterImageItems(items).flatMap(({ imageUrl }) =>
    imageUrl ? [imageUrl] : [],
  );
  const isMounted = useIsMounted();
  const [save, isSaving] = useBusyRun(async () => {
    const isSaved = forPhotos !== undefined && (await saveQrAndOpenWeChat(forPhotos));
    // By then the invitation may have been closed and opened again.
    if (isSaved && isMounted()) onCompleted();
  });
  return (
    <>
      <Heading
        description={_('fdV6yq' /* Save the group's QR code, then scan it in WeChat */)}
        title={_('dQ14r0' /* Join the testers' group */)}
      />
      <View className="mt-5 rounded-card-compact bg-white p-3">
        {shown ? (
          <Image
            accessibilityLabel={_('dQ14r0' /* Join the testers' group */)}
            className="size-44"
            contentFit="contain"
            imageDelivery="source"
            source={shown}
          />
        ) : (
          <View className="size-44 items-center justify-center rounded-media bg-muted-surface">
            <Icon as={QrCodeIcon} className="text-muted-foreground" size={56} />
          </View>
        )}
      </View>
      <Typography align="center" className="mt-2 text-xs text-muted-foreground">
        {_('y_daxt' /* Scan with WeChat to join */)}
      </Typography>
      <Button
        className={cn('mt-4 w-full bg-channel-wechat!', isSaving && 'opacity-60!')}
        disabled={isSaving || !forPhotos}
        onPress={save}
      >
        <Icon as={DownloadSimpleIcon} className="text-white" size={18} />
        <ButtonLabel className="text-white!">
          {isSaving ? _('aBwR6p' /* Saving… */) : _('BBB6Zn' /* Save & Open WeChat */)}
        </ButtonLabel>
      </Button>
      <Typography align="center" className="mt-5 mb-2 text-xs text-muted-foreground">
        {_('XxTPiN' /* You can also follow us here */)}
      </Typography>
      <View className="flex-row gap-6">
        <SocialButton
          className="bg-destructive"
          glyph={XiaohongshuIcon}
          glyphClassName="text-white"
          glyphSize={22}
          label={_('J5zuVn' /* Xiaohongshu */)}
          onClose={onCompleted}
          platform="xiaohongshu"
        />
        <SocialButton
          className="bg-black dark:bg-white"
          glyph={DouyinIcon}
          glyphClassName="text-white dark:text-black"
          glyphSize={18}
          label={_('n1czWN' /* Douyin */)}
          onClose={onCompleted}
          platform="douyin"
        />
      </View>
    </>
  );
}

type SocialButtonProps = {
  label: string;
  platform: SocialPlatform;
  /** The colour of the tile. */
  className: string;
  glyph: IconGlyph;
  glyphClassName: string;
  glyphSize: number;
  onClose: () => void;
};

function SocialButton({
  label,
  platform,
  className,
  glyph,
  glyphClassName,
  glyphSize,
  onClose,
}: SocialButtonProps) {
  const { _ } = useLingui();
  const open = async () => {
    if (await openParveloSocialProfile(platform)) {
      onClose();
      return;
    }
    const text = _('A9ovkv' /* {label} not detected, please install it first */, { label });
    showError(text);
  };
  return (
    <Button
      accessibilityLabel={label}
      className="h-auto min-w-16 flex-col gap-1.5 rounded-control px-2 py-1"
      onPress={open}
      variant="ghost"
    >
      <View className={cn('size-10 items-center justify-center rounded-full', className)}>
        <Icon as={glyph} className={glyphClassName} size={glyphSize} />
      </View>
      <Typography className="text-xs text-muted-foreground">{label}</Typography>
    </Button>
  );
}
