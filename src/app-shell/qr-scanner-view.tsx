import { useLingui } from '@lingui/react';
import { useIsFocused, useNavigation } from 'expo-router/react-navigation';
import { BarcodeIcon } from 'phosphor-react-native/src/icons/Barcode';
import { ImageIcon as ImageIcon } from 'phosphor-react-native/src/icons/Image';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { AppState, Pressable, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useReducedMotion } from 'react-native-reanimated';
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { PillAction } from '@/components/ui/pill-action';
import { useSwing } from '@/components/ui/swing';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { ensureCameraPermission } from '@/features/pictures/media-permissions';
import { getLogger } from '@/lib/logger';
import { pickPicture } from '@/lib/pick-pictures';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { getCameraPermission } from '@/platform/camera-permission';
import { deleteFile } from '@/platform/files';
import { openAppSettings } from '@/platform/open-url';
import { QrCamera, readQrCodes } from '@/platform/qr-camera';

const SWEEP_MS = 2200;
const SWEEP_THICKNESS = 2;
/** Toasts have their place below the buttons, where the window is high enough. */
const TOAST_SPACE = 132;

const logger = getLogger('SCAN');

type QrScannerViewProps = {
  /** Gets the text of the first code that is found, and of no other. */
  onScan: (text: string) => void;
  onClose: () => void;
  /** Without it, there is no button for the user's own code. */
  onMyQrPress?: () => void;
  closeAccessibilityLabel?: string;
  showGallery?: boolean;
  title?: string;
  hint?: string;
};

/** Looks for one QR code, with the camera or in a picture. */
export function QrScannerView({
  onScan,
  onClose,
  onMyQrPress,
  closeAccessibilityLabel,
  showGallery = true,
  title,
  hint,
}: QrScannerViewProps) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const frame = useFrame();
  const camera = useCameraPermission();
  const isInFront = useIsFocused();
  const screen = useNavigation();

  const isScanned = useRef(false);
  function accept(text: string) {
    // A link may have covered the scanner, and nobody waits there for what it finds.
    if (isScanned.current || !text || !screen.isFocused()) return;
    isScanned.current = true;
    onScan(text);
  }

  async function scanPicture() {
    try {
      const picture = await pickPicture();
      if (!picture) return;
      const [text] = await readQrCodes(picture.uri).finally(() => deleteFile(picture.uri));
      if (text) accept(text);
      else showError(_('hwq762' /* No QR code in this image */));
    } catch (error) {
      logger.error('Decode QR from gallery image failed', error);
      showError(_('KWtGPM' /* Couldn't read this image */));
    }
  }

  return (
    <View className="flex-1 bg-black">
      {camera === 'granted' && isInFront && <QrCamera onCode={accept} />}
      <View className="bg-black/55" style={{ height: frame.top }} />
      <View className="flex-row" style={{ height: frame.size }}>
        <View className="flex-1 bg-black/55" />
        <ScanFrame size={frame.size}>{camera === 'refused' && <CameraRefused />}</ScanFrame>
        <View className="flex-1 bg-black/55" />
      </View>
      <View className="flex-1 bg-black/55">
        <Typography className="px-6 pt-5 pb-4 text-center text-sm text-white">
          {camera !== 'refused' && (hint ?? _('H9uwxp' /* Place the QR code inside the frame */))}
        </Typography>
        <View className="flex-1" />
        <View className="flex-row items-start justify-around">
          {onMyQrPress ? (
            <RoundAction
              icon={BarcodeIcon}
              label={_('AidrFh' /* My QR code */)}
              onPress={onMyQrPress}
            />
          ) : (
            <View className="w-16" />
          )}
          {showGallery ? (
            <RoundAction icon={ImageIcon} label={_('RHzF7A' /* Photos */)} onPress={scanPicture} />
          ) : (
            <View className="w-16" />
          )}
        </View>
        <View
          className="shrink"
          style={{ flexBasis: insets.bottom + TOAST_SPACE, minHeight: insets.bottom + 32 }}
        />
      </View>

      <View
        className="absolute inset-x-0 flex-row items-center px-4 py-2"
        style={{ top: insets.top }}
      >
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={closeAccessibilityLabel ?? _('9zTMoM' /* Close scanner */)}
          hitSlop={12}
          onPress={onClose}
          className="size-10 items-center justify-center active:opacity-pressed"
        >
          <Icon as={XIcon} size={26} className="text-white" />
        </Pressable>
        <Typography className="flex-1 text-center text-lg font-bold text-white">
          {title ?? _('Js3yRq' /* Scan */)}
        </Typography>
        <View className="w-10" />
      </View>
    </View>
  );
}

function CameraRefused() {
  const { _ } = useLingui();
  return (
    <View className="flex-1 items-center justify-center gap-4 p-6">
      <Typography className="text-center text-white" weight="semibold">
        {_('pOt67c' /* Camera access is off */)}
      </Typography>
      <PillAction onPress={() => void openAppSettings()}>
        {_('fFMNwb' /* Open settings */)}
      </PillAction>
    </View>
  );
}

/** "asking" until the user has answered. */
function useCameraPermission(): 'asking' | 'granted' | 'refused' {
  const [state, setState] = useState<'asking' | 'granted' | 'refused'>('asking');
  const hasConsent = usePrivacyConsent();
  useEffect(() => {
    // A link can open the scanner below the question for consent.
    if (!hasConsent) return;
    let isMounted = true;
    const follow = (answer: Promise<{ granted: boolean }>) =>
      answer.then(
        ({ granted }) => isMounted && setState(granted ? 'granted' : 'refused'),
        (error) => logger.error('Camera permission failed', error),
      );
    void follow(ensureCameraPermission());
    // After a refusal, the user may allow it in the system's settings and come back.
    const subscription = AppState.addEventListener('change', (appState) => {
      if (appState === 'active') void follow(getCameraPermission());
    });
    return () => {
      isMounted = false;
      subscription.remove();
    };
  }, [hasConsent]);
  return state;
}

/** A little above the middle of the screen, and never below the title. */
function useFrame(): { size: number; top: number } {
  const window = useSafeAreaFrame();
  const insets = useSafeAreaInsets();
  const size = Math.min(0.68 * window.width, 300);
  return { size, top: Math.max(insets.top + 120, (window.height - size) / 2 - 40) };
}

const CORNERS = [
  'top-0 left-0 border-t-[3px] border-l-[3px]',
  'top-0 right-0 border-t-[3px] border-r-[3px]',
  'bottom-0 left-0 border-b-[3px] border-l-[3px]',
  'right-0 bottom-0 border-r-[3px] border-b-[3px]',
];

/** The sweep shows that somebody looks; what stands in its place says why nobody does. */
function ScanFrame({ size, children }: { size: number; children: ReactNode }) {
  const isStill = useReducedMotion();
  const phase = useSwing(SWEEP_MS);
  const sweepStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: phase.get() * (size - SWEEP_THICKNESS) }],
  }));
  return (
    <View style={{ width: size, height: size }}>
      {CORNERS.map((corner) => (
        <View key={corner} className={`absolute size-[22px] border-white ${corner}`} />
      ))}
      {children || (!isStill && <Animated.View style={[styles.sweep, sweepStyle]} />)}
    </View>
  );
}

type RoundActionProps = { icon: IconGlyph; label: string; onPress: () => void };

function RoundAction({ icon, label, onPress }: RoundActionProps) {
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={8}
      onPress={onPress}
      className="min-w-16 items-center gap-2 active:opacity-pressed"
    >
      <View className="size-[52px] items-center justify-center rounded-full bg-white/20">
        <Icon as={icon} size={22} className="text-white" />
      </View>
      <Typography className="text-xs text-white">{label}</Typography>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  sweep: {
    width: '100%',
    height: SWEEP_THICKNESS,
    backgroundColor: 'white',
    boxShadow: '0 0 8px rgba(255, 255, 255, 0.8)',
  },
});
