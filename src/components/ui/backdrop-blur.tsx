import { BlurTargetView, BlurView } from 'expo-blur';
import { type ReactNode, type RefObject, createContext, use, useRef } from 'react';
import { Platform, StyleSheet, type View } from 'react-native';

type BlurTarget = RefObject<View | null>;

const BlurTargetContext = createContext<BlurTarget | null>(null);

/** Marks what lies behind the overlays, so that their backdrops can blur it. */
export function AppBackdropBlurTarget({ children }: { children: ReactNode }) {
  const target = useRef<View>(null);
  return (
    <BlurTargetContext value={target}>
      <BlurTargetView ref={target} style={styles.target}>
        {children}
      </BlurTargetView>
    </BlurTargetContext>
  );
}

/** Read it outside the portal and hand it in: an overlay itself lies outside the target. */
export const useAppBackdropBlurTarget = (): BlurTarget | null => use(BlurTargetContext);

/**
 * Android blurs by itself from version 12 on. The package's method of this name has older phones blur,
 * too, once the target is there: slowly, and with views that are not drawn yet.
 */
const BLUR_METHOD = Number(Platform.Version) < 31 ? 'none' : 'dimezisBlurViewSdk31Plus';

type BackdropBlurProps = { target: BlurTarget | null; intensity: number };

/** Fills its parent with a blurred view of the app; Android before 12 only tints it. */
export function BackdropBlur({ target, intensity }: BackdropBlurProps) {
  return (
    <BlurView
      blurTarget={target ?? undefined}
      blurMethod={target ? BLUR_METHOD : 'none'}
      intensity={intensity}
      tint="dark"
      style={StyleSheet.absoluteFill}
    />
  );
}

const styles = StyleSheet.create({ target: { flex: 1 } });
