import { I18nProvider } from '@lingui/react';
import { QueryClientProvider } from '@tanstack/react-query';
import { ThemeProvider } from 'expo-router';
import { type ReactNode, useEffect } from 'react';

import { DesignProviders, OverlayLayers } from '@/components/ui/design-providers';
import { useActiveTheme } from '@/components/ui/screen-theme';
import { prefetchAllDistricts } from '@/features/address/region/district-tree';
import { useBlockedUsersSync } from '@/features/moderation/queries';
import { useDrainPendingReports } from '@/features/moderation/pending-reports';
import { CreatorGrowthAccessibilityBoundary } from '@/features/onboarding/campaigns/creator-growth-accessibility-boundary';
import { prefetchCatalogMetadata } from '@/features/product/catalog-metadata';
import { i18n } from '@/lib/i18n/i18n';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { queryClient } from '@/lib/query-client';
import { SystemBars } from '@/platform/system-bars';

import { ActiveThemeSync, NAV_THEME, NavigationThemeUnderlay } from './route-themes';
import { bootstrapSdks } from './sdk-bootstrap';
import { SessionGuard } from './session-guard';
import { setupFocusManager, setupOnlineManager } from './startup-services';

function ModerationBootstrap() {
  useBlockedUsersSync();
  useDrainPendingReports();
  return null;
}

/** Everything that screens and hosts take for granted. */
export function AppProviders({ children }: { children: ReactNode }) {
  useEffect(() => {
    if (hasPrivacyConsent()) bootstrapSdks();
    void setupOnlineManager();
    setupFocusManager();
    void prefetchAllDistricts();
    void prefetchCatalogMetadata();
  }, []);
  return (
    <QueryClientProvider client={queryClient}>
      <ModerationBootstrap />
      <ActiveThemeSync />
      <I18nProvider i18n={i18n}>
        <NavigationChrome>
          <DesignProviders>
            <NavigationThemeUnderlay>
              <OverlayLayers ScreensBoundary={CreatorGrowthAccessibilityBoundary}>
                <SessionGuard>{children}</SessionGuard>
              </OverlayLayers>
            </NavigationThemeUnderlay>
          </DesignProviders>
        </NavigationChrome>
      </I18nProvider>
    </QueryClientProvider>
  );
}

/** The parts of the system and the router that follow the theme of the screen in front. */
function NavigationChrome({ children }: { children: ReactNode }) {
  const theme = useActiveTheme();
  return (
    <ThemeProvider value={NAV_THEME[theme]}>
      <SystemBars icons={theme === 'dark' ? 'light' : 'dark'} />
      {children}
    </ThemeProvider>
  );
}
