import { PortalHost as KitPortalHost } from 'heroui-native/portal';
import { HeroUINativeProviderRaw } from 'heroui-native/provider-raw';
import { type ComponentType, Fragment, type PropsWithChildren, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { ScopedTheme } from 'uniwind';

import { AppBackdropBlurTarget } from './backdrop-blur';
import { PortalHost } from './portal';
import { useActiveTheme } from './screen-theme';

const KIT_CONFIG = { devInfo: { stylingPrinciples: false } };

/** What every component of this folder needs around it. */
export function DesignProviders({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView style={styles.fill}>
      <HeroUINativeProviderRaw config={KIT_CONFIG}>{children}</HeroUINativeProviderRaw>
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
        <AppBackdropBlurTarget>{children}</AppBackdropBlurTarget>
        <PortalHost name="bottom-sheets" />
        <PortalHost name="image-viewer" />
        <PortalHost name="guide-overlay" />
      </ScreensBoundary>
      <ScopedTheme theme={theme}>
        <KitPortalHost />
        <PortalHost name="creator-growth-popups" />
        <PortalHost name="in-app-notifications" />
        {/* The kit has portals of its own: these two hosts share a name and nothing else. */}
        <PortalHost name="alerts" />
        <KitPortalHost name="alerts" />
        <PortalHost name="toasts" />
      </ScopedTheme>
      <PortalHost name="permission-notices" />
    </>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
