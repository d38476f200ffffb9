import { PortalHost as KitPortalHost } from 'heroui-native/portal';
import { HeroUINativeProviderRaw } from 'heroui-native/provider-raw';
import { type ComponentType, Fragment, type PropsWithChildren, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ScopedTheme } from 'uniwind';

import { useFontScale } from '@/platform/font-scale';

import { AppBackdropBlurTarget } from './backdrop-blur';
import { resolveTypographyAccessibilityProps, SystemFontScaleContext } from './font-scale';
import { APP_LAYERS, type OverlayLayer, SCREEN_LAYERS, useHasOpenOverlay } from './open-overlays';
import { PortalHost } from './portal';
import { useActiveTheme } from './screen-theme';

/** What every component of this folder needs around it. */
export function DesignProviders({ children }: { children: ReactNode }) {
  const fontScale = useFontScale();
  const textProps = resolveTypographyAccessibilityProps(fontScale);
  const config = { textProps, textInputProps: textProps, devInfo: { stylingPrinciples: false } };
  return (
    <GestureHandlerRootView style={styles.fill}>
      <HeroUINativeProviderRaw config={config}>
        <SystemFontScaleContext value={fontScale}>{children}</SystemFontScaleContext>
      </HeroUINativeProviderRaw>
    </GestureHandlerRootView>
  );
}

type OverlayLayersProps = {
  children: ReactNode;
  /** Goes around all that a campaign pop-up hides from screen readers. */
  ScreensBoundary?: ComponentType<PropsWithChildren>;
};

/** The screens, and over them the hosts of everything that floats, from bottom to top. */
export function OverlayLayers({ children, ScreensBoundary = Fragment }: OverlayLayersProps) {
  const theme = useActiveTheme();
  return (
    <>
      <ScreensBoundary>
        <AppBackdropBlurTarget>
          <Screens>{children}</Screens>
        </AppBackdropBlurTarget>
        {SCREEN_LAYERS.map(drawLayer)}
      </ScreensBoundary>
      <ScopedTheme theme={theme}>{APP_LAYERS.map(drawLayer)}</ScopedTheme>
      <PortalHost name="permission-notices" />
    </>
  );
}

function drawLayer(layer: OverlayLayer): ReactNode {
  // The kit has portals of its own: its host "alerts" shares the name with one of ours and nothing else.
  if (layer === 'dialogs') return <KitLayer key={layer} />;
  if (layer === 'alert-dialogs') return <KitLayer key={layer} name="alerts" />;
  return <PortalHost key={layer} name={layer} />;
}

/** Dialogs have a stacking order, which here counts among them alone: toasts lie over alerts. */
function KitLayer({ name }: { name?: string }) {
  return (
    <View pointerEvents="box-none" style={styles.layer}>
      <KitPortalHost name={name} />
    </View>
  );
}

/**
 * Keeps the screen reader out of the screens while a sheet or dialog lies over them. Android has to
 * have this view at all other times, too, or all screens would move to another parent.
 */
function Screens({ children }: { children: ReactNode }) {
  const isCovered = useHasOpenOverlay();
  return (
    <View
      collapsable={false}
      style={styles.fill}
      importantForAccessibility={isCovered ? 'no-hide-descendants' : 'auto'}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  layer: { ...StyleSheet.absoluteFill, zIndex: 0 },
});
