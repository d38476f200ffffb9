import { useLingui } from '@lingui/react';
import { router, usePathname } from 'expo-router';
import * as SplashScreen from 'expo-splash-screen';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useCSSVariable } from 'uniwind';

import { Button } from '@/components/ui/button';
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogTitle,
} from '@/components/ui/dialog';
import { Gradient } from '@/components/ui/gradient';
import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';
import { Typography } from '@/components/ui/typography';
import { acceptPrivacyConsent } from '@/lib/privacy-consent';
import { tryLockNavigation } from '@/navigation/navigation-lock';
import { exitApp } from '@/platform/exit-app';

import { bootstrapSdks } from './sdk-bootstrap';

/** Long enough for the first screen to stand behind the dialog. */
const OPENING_DELAY_MS = 300;

type PrivacyConsentModalProps = {
  /** Shows what was agreed to; neither answer changes anything. */
  preview?: boolean;
  onPreviewClose?: () => void;
};

/** Asks for consent on the first start. The app cannot be used behind it. */
export function PrivacyConsentModal({ preview = false, onPreviewClose }: PrivacyConsentModalProps) {
  const { _ } = useLingui();
  const [stage, setStage] = useState<'waiting' | 'asking' | 'reading' | 'agreed' | 'closed'>(
    'waiting',
  );
  const pathname = usePathname();
  const previousPathname = useRef(pathname);

  useEffect(() => {
    const timer = setTimeout(() => {
      void SplashScreen.hideAsync();
      setStage('asking');
    }, OPENING_DELAY_MS);
    return () => clearTimeout(timer);
  }, []);

  useEffect(() => {
    const hasLeftLegal =
      previousPathname.current.startsWith('/legal') && !pathname.startsWith('/legal');
    previousPathname.current = pathname;
    if (hasLeftLegal) setStage((current) => (current === 'reading' ? 'asking' : current));
  }, [pathname]);

  useEffect(() => {
    if (stage !== 'agreed') return;
    // It takes the second tap of a double tap, which would open something below it.
    const timer = setTimeout(() => setStage('closed'), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [stage]);

  const read = (slug: string) => {
    // Dropped as a repeat, the push would leave the app open with no dialog in front.
    if (!tryLockNavigation()) return;
    setStage('reading');
    router.push({ pathname: '/legal/[slug]', params: { slug } });
  };
  const agree = () => {
    if (stage !== 'asking') return;
    setStage('agreed');
    acceptPrivacyConsent();
    bootstrapSdks();
  };
  const closePreview = () => {
    setStage('closed');
    onPreviewClose?.();
  };

  const title = _('pyFPFs' /* Your privacy */);
  return (
    <Dialog open={stage === 'asking' || stage === 'agreed'}>
      <DialogContent
        accessibilityLabel={title}
        closeOnOverlayPress={false}
        hideClose
        portalHost="alerts"
        className="max-w-dialog"
      >
        <DialogTitle>{title}</DialogTitle>
        <DialogDescription className="sr-only">{title}</DialogDescription>
        <FadedScroll>
          <Paragraph>
            {_('gSXq_r' /* Welcome to Parvelo. Before you start, please read our */)}
            <LegalLink
              label={_('nUPQ76' /* Terms of Service */)}
              text={_('nh_wDM' /* Terms of Service */)}
              onPress={() => read('user-agreement')}
            />
            {_('HR9H3x' /* , */)}
            <LegalLink
              label={_('7nIkSW' /* Privacy Policy */)}
              text={_('3HnkYe' /* Privacy Policy */)}
              onPress={() => read('privacy-policy')}
            />
            {_('j0gwAE' /* and */)}
            <LegalLink
              label={_('dP-DhV' /* Rules for Protecting Minors */)}
              text={_('dP-DhV' /* Rules for Protecting Minors */)}
              onPress={() => read('minors-protection')}
            />
            {_('pG1UMO' /* . They explain how we handle your information. */)}
          </Paragraph>
          <Paragraph>
            {_('b-4XFp' /* Only after you agree do we read device information and … */)}
          </Paragraph>
          <Paragraph>
            {_('t6246_' /* We ask for the camera, photos, … only when you need them. … */)}
          </Paragraph>
          <Paragraph>
            {_('GPgrXh' /* You can turn off any permission later in your system settings. */)}
          </Paragraph>
          <Paragraph>{_('kRe2Tt' /* By tapping Agree, you accept the above. … */)}</Paragraph>
        </FadedScroll>
        <DialogFooter className="flex-col sm:flex-col">
          <Button className="h-12" onPress={preview ? closePreview : agree}>
            {_('WkVqlU' /* Agree */)}
          </Button>
          <Button variant="ghost" onPress={preview ? closePreview : exitApp}>
            {_('qEa6dS' /* Disagree */)}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}

function Paragraph({ children }: { children: ReactNode }) {
  return <Typography className="text-sm-prose text-muted-foreground">{children}</Typography>;
}

type LegalLinkProps = { text: string; label: string; onPress: () => void };

function LegalLink({ text, label, onPress }: LegalLinkProps) {
  return (
    <Typography
      aria-label={label}
      className="text-sm-prose text-link underline"
      role="link"
      onPress={onPress}
    >
      {text}
    </Typography>
  );
}

/** Long enough to need scrolling; the text fades where it goes on. */
function FadedScroll({ children }: { children: ReactNode }) {
  const card = String(useCSSVariable('--color-card'));
  const edges = [card, `${card}00`] as const;
  return (
    <View className="-my-2">
      <ScrollView
        bounces={false}
        nestedScrollEnabled
        className="max-h-80"
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        contentContainerClassName="gap-3 py-5"
      >
        {children}
      </ScrollView>
      <Gradient className="absolute inset-x-0 top-0 h-5" colors={edges} pointerEvents="none" />
      <Gradient
        className="absolute inset-x-0 bottom-0 h-5"
        colors={[edges[1], edges[0]]}
        pointerEvents="none"
      />
    </View>
  );
}
