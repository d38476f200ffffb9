import { BlurTargetView, BlurView } from 'expo-blur';
import { type ReactNode, type RefObject, createContext, use, useRef } from 'react';
import { StyleSheet, type View } from 'react-native';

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

type BackdropBlurProps = { target: BlurTarget | null; intensity: number };

/** Fills its parent with a blurred view of the app; Android before 12 only tints it. */
export function BackdropBlur({ target, intensity }: BackdropBlurProps) {
  return (
    <BlurView
      blurTarget={target ?? undefined}
      blurMethod={target ? 'dimezisBlurViewSdk31Plus' : 'none'}
      intensity={intensity}
      tint="dark"
      style={StyleSheet.absoluteFill}
    />
  );
}

const styles = StyleSheet.create({ target: { flex: 1 } });
