/*
 * Asks in a full-screen dialog whether to customize a product or design artwork, and starts the
 * creation that was picked. Whether it shows is kept in the creation session store, so any code
 * that opens the chooser there makes the host draw it into the "alerts" portal, in the dark theme.
 * A pressed card first closes the dialog and then hands its intent to beginCreation, which checks
 * the session and navigates. The backdrop, the round button and the overlay hooks all get the same
 * close action from the store.
 */
import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import type { RefObject } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  FadeIn,
  FadeInDown,
  FadeOut,
  FadeOutDown,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Svg, { Defs, LinearGradient, RadialGradient, Rect, Stop } from 'react-native-svg';
import { ScopedTheme, useCSSVariable } from 'uniwind';

import { BackdropBlur, useAppBackdropBlurTarget } from '@/components/ui/backdrop-blur';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useLeaveWithScreen } from '@/components/ui/leave-with-screen';
import { useOpenOverlay, useScreenReaderFocus } from '@/components/ui/open-overlays';
import { Portal } from '@/components/ui/portal';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';

import productPicture from '../../../assets/images/creation/customize-product-choice.webp';
import artworkPicture from '../../../assets/images/creation/design-artwork-choice.webp';
import { beginCreation } from './begin-creation';
import { useCreationChooserVisible, useCreationSessionStore } from './creation-session-store';

/**
 * Dividing by 0.75 makes the motion a third longer than the token: a token of 300 would give 400
 * ms. Backdrop and panel share the value, in both directions, so that they move as one.
 */
const MOTION_MS = Math.round(MOTION_TOKENS.transition / 0.75);

/** Asks what to make, above whatever screen is open. */
export function CreationChooserHost() {
  const { _ } = useLingui();
  const isVisible = useCreationChooserVisible();
  // Only the action is selected. The store's updates merge and keep its functions, so this line by
  // itself never causes a render.
  const close = useCreationSessionStore(({ closeChooser }) => closeChooser);
  // An overlay lies outside of what it blurs, and so outside of the target's context.
  const blurTarget = useAppBackdropBlurTarget();
  // The hooks stand above the early return because React needs the same hooks on each render; they
  // are told by isVisible whether they matter. The resulting ref must reach the dialog's panel.
  const overlay = useScreenReaderFocus(useOpenOverlay('alerts', isVisible, close));
  useLeaveWithScreen(close, isVisible);
  // Hiding means unmounting, which is also what sets off the exiting animations given below.
  if (!isVisible) return null;
  // Used twice in Chooser: as the heading on the screen and as the name of the dialog for screen
  // readers.
  const title = _('UhNMy_' /* What do you want to make? */);
  return (
    <Portal hostName="alerts">
      <ScopedTheme theme="dark">
        <View style={StyleSheet.absoluteFill}>
          <Animated.View
            entering={FadeIn.duration(MOTION_MS)}
            exiting={FadeOut.duration(MOTION_MS)}
            style={StyleSheet.absoluteFill}
          >
            <BackdropBlur intensity={30} target={blurTarget} />
            <View className="absolute inset-0 bg-overlay-scrim" />
          </Animated.View>
          <Chooser onClose={close} panel={overlay} title={title} />
        </View>
      </ScopedTheme>
    </Portal>
  );
}

/**
 * The ref in panel belongs on the sheet itself, not on the backdrop, because it comes from the
 * hook for screen reader focus.
 */
type ChooserProps = { title: string; panel: RefObject<View | null>; onClose: () => void };

/**
 * The backdrop and the sheet are siblings, and the sheet comes later, so it lies on top. A tap
 * between the cards therefore ends at the sheet and does not close the dialog.
 */
function Chooser({ title, panel, onClose }: ChooserProps) {
  const { _ } = useLingui();
  // The inset is added to a fixed 24, which keeps the round button clear of the system's bar: an
  // inset of 34 gives a padding of 58.
  const { bottom } = useSafeAreaInsets();
  // The intent "choose" is left out of the type, since beginCreation would answer it by opening
  // this dialog again.
  const choose = (intent: 'customize-product' | 'design-artwork') => {
    // Closing cannot be left to the store's start action. That runs only after the session was
    // read, and not at all when the user is sent to sign-in, so the dialog would stay on top
    // meanwhile.
    onClose();
    // Without a templateSlug or a source, a product begins as the default T-shirt and gets no
    // artwork from here.
    beginCreation({ intent });
  };
  return (
    <>
      <Pressable
        accessibilityLabel={_('V892cZ' /* Close */)}
        onPress={onClose}
        style={StyleSheet.absoluteFill}
        testID="creation-chooser-backdrop"
      />
      <Animated.View
        ref={panel}
        accessibilityLabel={title}
        aria-modal
        entering={FadeInDown.duration(MOTION_MS).easing(Easing.out(Easing.cubic))}
        exiting={FadeOutDown.duration(MOTION_MS).easing(Easing.in(Easing.cubic))}
        role="dialog"
        style={[styles.panel, { paddingBottom: bottom + 24 }]}
        testID="creation-chooser-sheet"
      >
        <Typography className="mb-1 text-xl text-media-foreground" role="heading" weight="bold">
          {title}
        </Typography>
        <ChoiceCard
          accessibilityLabel={_('O-P8hr' /* Customize a product with your art */)}
          background="diagonal"
          description={_('Wscwdo' /* Put your art on a T-shirt, a bag or a mug */)}
          onPress={() => choose('customize-product')}
          picture={productPicture}
          testID="creation-choice-customize-product"
          title={_('Ep_4dY' /* Customize Product */)}
        />
        <ChoiceCard
          accessibilityLabel={_('QMIgdE' /* Design artwork from your images */)}
          background="radial"
          description={_('OFTbnZ' /* Combine images, or let AI redraw them */)}
          onPress={() => choose('design-artwork')}
          picture={artworkPicture}
          testID="creation-choice-design-artwork"
          title={_('9RTUWL' /* Design Artwork */)}
        />
        <Pressable
          accessibilityLabel={_('V892cZ' /* Close */)}
          className="mt-2 size-12 items-center justify-center self-center rounded-full bg-card active:opacity-pressed"
          onPress={onClose}
          role="button"
        >
          <Icon as={XIcon} className="text-media-foreground" size={22} weight="bold" />
        </Pressable>
      </Animated.View>
    </>
  );
}

type ChoiceCardProps = {
  title: string;
  description: string;
  /**
   * Read out for the whole card, in place of the title and the description.
   */
  accessibilityLabel: string;
  /**
   * Metro turns an imported picture into a number that stands for the asset, hence no address
   * here.
   */
  picture: number;
  background: 'diagonal' | 'radial';
  onPress: () => void;
  testID: string;
};

/**
 * The background is the first child, so the picture and the texts are drawn over it. Its
 * rectangles have square corners; overflow-hidden on the card is what rounds them.
 */
function ChoiceCard({
  title,
  description,
  accessibilityLabel,
  picture,
  background,
  onPress,
  testID,
}: ChoiceCardProps) {
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      className="min-h-[92px] flex-row items-center gap-4 overflow-hidden rounded-card px-4 py-2 active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={testID}
    >
      <ChoiceCardBackground variant={background} />
      <Image
        contentFit="contain"
        imageDelivery="source"
        source={picture}
        style={styles.picture}
        transition={0}
      />
      <View className="flex-1 gap-1">
        <Typography className="text-media-foreground" weight="bold">
          {title}
        </Typography>
        <Typography className="text-art-on-dark-muted" numberOfLines={2} type="body-sm">
          {description}
        </Typography>
      </View>
    </Pressable>
  );
}

/** Neon light on a dark ground. It only decorates. */
function ChoiceCardBackground({ variant }: { variant: 'diagonal' | 'radial' }) {
  // The values come back in the order of the names, so a new variable must take the same place in
  // both lists.
  const [surface, cyan, blue, indigo, violet, outline] = useCSSVariable([
    '--color-art-neon-surface',
    '--color-art-neon-cyan',
    '--color-art-neon-blue',
    '--color-art-neon-indigo',
    '--color-art-neon-violet',
    '--color-media-foreground',
  ]).map(String);
  // Centres of light, in percent of the card. The one at 110% lies under the lower edge, so only
  // its upper part is seen. Each id serves as React key, as gradient id and in the fill that
  // refers to it, and must differ from "diagonal".
  const glows = [
    { id: 'left', colour: violet, cx: '12%', cy: '0%' },
    { id: 'right', colour: cyan, cx: '96%', cy: '16%' },
    { id: 'below', colour: indigo, cx: '60%', cy: '110%' },
  ];
  // Both variants define all gradients and differ only in what they paint. The opaque ground must
  // come first, because the gradients are translucent: a glow falls from 0.7 at its centre to 0 at
  // its rim.
  return (
    <View aria-hidden pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Svg height="100%" width="100%">
        <Defs>
          <LinearGradient id="diagonal" x1="0" x2="1" y1="0" y2="1">
            <Stop offset="0" stopColor={blue} stopOpacity={0.75} />
            <Stop offset="0.55" stopColor={indigo} stopOpacity={0.5} />
            <Stop offset="1" stopColor={cyan} stopOpacity={0.6} />
          </LinearGradient>
          {glows.map(({ id, colour, cx, cy }) => (
            <RadialGradient key={id} cx={cx} cy={cy} id={id} r="65%">
              <Stop offset="0" stopColor={colour} stopOpacity={0.7} />
              <Stop offset="1" stopColor={colour} stopOpacity={0} />
            </RadialGradient>
          ))}
        </Defs>
        <Rect fill={surface} height="100%" width="100%" />
        {variant === 'diagonal' ? (
          <Rect fill="url(#diagonal)" height="100%" width="100%" />
        ) : (
          glows.map(({ id }) => <Rect key={id} fill={`url(#${id})`} height="100%" width="100%" />)
        )}
      </Svg>
      <View
        className="absolute inset-0 rounded-card border opacity-15"
        style={{ borderColor: outline }}
      />
    </View>
  );
}

/**
 * The panel has no top, so its height follows its content. A picture of 72 with the card's padding
 * of 8 above and below takes 88, which stays within the card's minimum of 92.
 */
const styles = StyleSheet.create({
  panel: { position: 'absolute', left: 0, right: 0, bottom: 0, paddingHorizontal: 16, gap: 12 },
  picture: { width: 72, height: 72 },
});
