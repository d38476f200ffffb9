import '../global.css';

import * as SplashScreen from 'expo-splash-screen';
import { useEffect, useState } from 'react';
import { enableFreeze } from 'react-native-screens';
import { Uniwind } from 'uniwind';

import { AlertDialogHost } from '@/components/ui/alert-dialog';
import { PermissionNoticeHost } from '@/components/ui/permission-notice';
import { ToastHost } from '@/components/ui/toast';
import { AfterSalesSessionBoundary } from '@/features/after-sales/after-sales-session-boundary';
import { hydrateSessionFromCache } from '@/data/session';
import { CreationChooserHost } from '@/features/creation/creation-chooser-host';
import { UserAssetLibraryHost } from '@/features/creation/user-asset-library-host';
import { GallerySessionBoundary } from '@/features/generation/gallery-session-boundary';
import { GenerationCompletionNotificationHost } from '@/features/generation/generation-completion-notification-host';
import { configureGenerationLocalNotifications } from '@/features/generation/local-notifications';
import { prefetchHome } from '@/features/home/prefetch-home';
import { flushPendingNotificationRoute } from '@/features/notifications/notification-routes';
import { CreatorGrowthPopupHost } from '@/features/onboarding/campaigns/creator-growth-popup-host';
import { GuideOverlayHost } from '@/features/onboarding/guides/guide-overlay-host';
import {
  configureClientUpdateMetadata,
  setClientDeviceMetadataEnabled,
} from '@/lib/client-metadata';
import { UPDATE_SERVER_URL } from '@/lib/config';
import { initI18n } from '@/lib/i18n/i18n';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { useCompleteFirstPage } from '@/platform/complete-first-page';
import { updateClient } from '@/platform/update-client';

import { AppProviders } from './app-providers';
import { useClipboardDeferredLink, useWeChatLaunchHandler } from './launch-links';
import { PrivacyConsentModal } from './privacy-consent-modal';
import { RootStack } from './root-stack';
import { AppUpdateGate } from './updates/app-update-gate';
import { useOtaResumeReload } from './updates/ota-updates';

// What the first frame needs, once for each start and in this order.
enableFreeze(true);
initI18n();
// Screens and overlays choose their theme themselves; this is the one around all of them.
Uniwind.setTheme('dark');
void SplashScreen.preventAutoHideAsync();
updateClient.configure({ baseUrl: UPDATE_SERVER_URL });
configureClientUpdateMetadata(updateClient);
setClientDeviceMetadataEnabled(hasPrivacyConsent());
hydrateSessionFromCache();
prefetchHome();
// Without consent, the dialog that asks for it takes the splash screen away.
if (hasPrivacyConsent()) void SplashScreen.hideAsync();

export function RootLayout() {
  useCompleteFirstPage();
  useOtaResumeReload();
  useWeChatLaunchHandler();
  useClipboardDeferredLink();
  useEffect(() => {
    flushPendingNotificationRoute();
    return configureGenerationLocalNotifications();
  }, []);
  // Built once: what changes below renders by itself, without the declarations of all screens.
  const [tree] = useState(() => (
    <AppProviders>
      <RootStack />
      <GallerySessionBoundary />
      <AfterSalesSessionBoundary />
      <GenerationCompletionNotificationHost />
      <UserAssetLibraryHost />
      <CreationChooserHost />
      <CreatorGrowthPopupHost />
      <GuideOverlayHost />
      <AppUpdateGate />
      {!hasPrivacyConsent() && <PrivacyConsentModal />}
      <ToastHost />
      <AlertDialogHost />
      <PermissionNoticeHost />
    </AppProviders>
  ));
  return tree;
}
