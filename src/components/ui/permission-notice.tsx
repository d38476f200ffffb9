import { useLingui } from '@lingui/react';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import Animated, { FadeInUp, FadeOutUp } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { nextFrame, pause } from '@/lib/pause';

import { BackdropBlur, useAppBackdropBlurTarget } from './backdrop-blur';
import { Portal } from './portal';
import { MOTION_TOKENS } from './tokens';
import { Typography } from './typography';

const NOTICES = {
  camera: ['8qrPVt' /* Camera permission */, 'pmVF1l'],
  location: ['V6f6rB' /* Location permission */, 'rXDFu_'],
  mediaLibraryWrite: ['f86xsb' /* Photo permission */, 'PjqbCx'],
  mediaLibraryRead: ['f86xsb' /* Photo permission */, 'v2IC7p'],
  notification: ['prDov5' /* Notification permission */, 'Xg8tSG'],
} as const;

export type PermissionNoticeKind = keyof typeof NOTICES;

let setInHost: ((kind: PermissionNoticeKind | null) => void) | undefined;

export const showPermissionNotice = (kind: PermissionNoticeKind) => setInHost?.(kind);
export const hidePermissionNotice = () => setInHost?.(null);

const ENTER_MS = 220;

/** Says what a permission is for while the system asks for it. */
export async function withPermissionNotice<Result>(
  kind: PermissionNoticeKind,
  request: () => Promise<Result>,
): Promise<Result> {
  showPermissionNotice(kind);
  try {
    // Behind the system's own question Android stops all animations, and the notice would stay as
    // faint as it had become by then.
    await nextFrame();
    await nextFrame();
    await pause(ENTER_MS);
    return await request();
  } finally {
    hidePermissionNotice();
  }
}

export function PermissionNoticeHost() {
  const { _ } = useLingui();
  const [kind, setKind] = useState<PermissionNoticeKind | null>(null);
  const insets = useSafeAreaInsets();
  const blurTarget = useAppBackdropBlurTarget();

  useEffect(() => {
    setInHost = setKind;
    return () => {
      if (setInHost === setKind) setInHost = undefined;
    };
  }, []);

  return (
    <Portal hostName="permission-notices">
      {kind && (
        <View
          pointerEvents="none"
          className="absolute inset-x-0 px-3"
          style={{ top: insets.top + 8 }}
        >
          <Animated.View
            entering={FadeInUp.duration(ENTER_MS)}
            exiting={FadeOutUp.duration(MOTION_TOKENS.transition)}
            accessibilityLiveRegion="polite"
            className="rounded-2xl"
            style={{ boxShadow: '0 4px 10px rgba(0, 0, 0, 0.25)' }}
          >
            <View className="overflow-hidden rounded-2xl border border-media-foreground/10 bg-[rgba(20,20,20,0.55)] px-4 py-3">
              <BackdropBlur target={blurTarget} intensity={80} />
              <Typography type="body" className="font-bold text-media-foreground">
                {_(NOTICES[kind][0])}
              </Typography>
              <Typography type="body-sm" className="mt-1 text-media-foreground/85">
                {_(NOTICES[kind][1])}
              </Typography>
            </View>
          </Animated.View>
        </View>
      )}
    </Portal>
  );
}
