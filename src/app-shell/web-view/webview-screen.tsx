import { useLingui } from '@lingui/react';
import { useFocusEffect, useNavigation, useRouter } from 'expo-router';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { LoadError } from '@/components/ui/load-error';
import { ScreenTheme } from '@/components/ui/screen-theme';
import { TitleBar } from '@/components/ui/title-bar';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { DARK_CREATE_COLORS, LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';
import { CreatorUpgradeConfirmationDialog } from '@/features/creator/creator-upgrade-confirmation-dialog';
import { getLogger } from '@/lib/logger';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { APP_ORIGINS, parseScannedUrl, toAppOrigin, toRouterHref } from '@/navigation/app-links';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';
import { openChosenLink, openLink } from '@/navigation/open-link';
import { useRouteParams } from '@/navigation/route-params';
import { openUrl } from '@/platform/open-url';
import { WebView, type WebViewHandle, type WebViewMessage } from '@/platform/web-view';

import { type AppWebViewBridgeMessage, parseAppWebViewBridgeMessage } from './bridge-messages';
import {
  buildAppResumeJS,
  buildBridgeJS,
  buildUploadResultJS,
  PAGE_BACK_JS,
} from './bridge-scripts';
import { usePageRequests } from './page-requests';
import { readPageSession } from './page-session';

type PageReport = Extract<AppWebViewBridgeMessage, { type: 'url' | 'link-click' }>;

/** A page that the system ends again so soon needs more memory than there is. */
const SOON_ENDED_AGAIN_MS = 10_000;

const logger = getLogger('WEBVIEW');

/** Shows a page of our own site, signed in as the user of the app. */
export function WebviewScreen() {
  const { url = '', title = '', bare } = useRouteParams();
  const link = parseScannedUrl(url);
  if (link.kind === 'invalid') return <RefusedLink />;
  const address = toAppOrigin(link.url);
  const isFullBleed = bare === '1' || address.pathname.startsWith('/activity/');
  return (
    <ScreenTheme theme={isFullBleed ? 'dark' : 'light'} syncChrome>
      <SitePage address={address.href} firstTitle={title} isFullBleed={isFullBleed} />
    </ScreenTheme>
  );
}

function RefusedLink() {
  const { _ } = useLingui();
  const router = useRouter();
  const refuse = useEffectEvent(() => {
    showError(_('Pt_xyd' /* Can't open this link */));
    router.back();
  });
  useEffect(() => {
    // When a link started the app, neither toasts nor the router are ready in the first moment.
    const timer = setTimeout(refuse, 0);
    return () => clearTimeout(timer);
  }, []);
  return null;
}

type SitePageProps = { address: string; firstTitle: string; isFullBleed: boolean };

function SitePage({ address, firstTitle, isFullBleed }: SitePageProps) {
  const { _, i18n } = useLingui();
  const router = useRouter();
  const screen = useNavigation();
  const insets = useSafeAreaInsets();
  const hasConsent = usePrivacyConsent();
  const whenFocused = useNavigateWhenFocused();
  const view = useRef<WebViewHandle>(null);
  const background = isFullBleed ? DARK_CREATE_COLORS.background : LIGHT_COMMERCE_COLORS.surface;

  const [title, setTitle] = useState(firstTitle);
  const [state, setState] = useState<'loading' | 'shown' | 'failed' | 'ended'>('loading');
  const hasFailed = state === 'failed' || state === 'ended';
  const [isApplying, setApplying] = useState(false);
  /** The cookies of the user, which every new document gets; unknown at first. */
  const [cookieText, setCookieText] = useState<string>();
  const [start, setStart] = useState({ address, number: 0 });
  const currentAddress = useRef(address);

  const hasPage = useRef(false);
  const hasLeft = useRef(false);
  const canPageGoBack = useRef(false);
  const isBackPending = useRef(false);
  const lastEnd = useRef<number | null>(null);

  const resumePage = useCallback(async () => {
    const session = await readSession(
      view.current
        ? 'Failed to refresh cookie before notifying WebView'
        : 'Failed to read cookie before mounting WebView',
    );
    setCookieText(session);
    view.current?.runScript(buildAppResumeJS({ origins: APP_ORIGINS, cookieText: session }));
  }, []);
  useFocusEffect(
    useCallback(() => {
      void resumePage();
    }, [resumePage]),
  );

  function goBack() {
    if (isBackPending.current) return;
    if (!canPageGoBack.current) return whenFocused(() => router.back());
    isBackPending.current = true;
    view.current?.runScript(PAGE_BACK_JS);
  }

  const handleRequest = usePageRequests({
    goBack,
    applyAsCreator: () => setApplying(true),
    sendUploadResult: (result) => view.current?.runScript(buildUploadResultJS(APP_ORIGINS, result)),
  });

  function handleReport(report: PageReport) {
    hasPage.current = true;
    if (report.type === 'url') {
      if (report.canGoBack !== undefined) {
        canPageGoBack.current = report.canGoBack;
        isBackPending.current = false;
      }
      if (report.title) setTitle(report.title);
      if (report.reason === 'paint') setState('shown');
    }
    const link = parseScannedUrl(report.url);
    if (link.kind !== 'native' || hasLeft.current) return;
    hasLeft.current = true;
    logger.info('Hop from webview to native route', link.route);
    // A page that sends its visitors on by itself has not asked them.
    const open = report.type === 'link-click' ? openChosenLink : openLink;
    whenFocused(() => open(toRouterHref(link.route), 'replace'));
  }

  function handleMessage({ text, origin }: WebViewMessage) {
    // Frames of other hosts inside a page can post as well.
    const message = APP_ORIGINS.includes(origin) ? parseAppWebViewBridgeMessage(text) : null;
    if (!message) logger.warn('Ignored invalid webview bridge payload');
    else if (message.type === 'url' || message.type === 'link-click') handleReport(message);
    else handleRequest(message);
  }

  function openOutside(url: string) {
    // A page goes on running below other screens, where nobody has asked for another app.
    if (screen.isFocused() && /^(https?|mailto|tel):/i.test(url)) {
      openUrl(url).catch((error) => logger.warn('No app opens the link of a page', error));
    }
    // The address only redirected to another site, so there is no page here to come back to.
    if (!hasPage.current) whenFocused(() => router.back());
  }

  function restart() {
    setState('loading');
    setStart(({ number }) => ({ address: currentAddress.current, number: number + 1 }));
  }

  function handleEnd() {
    // What comes next has a history of its own.
    canPageGoBack.current = false;
    isBackPending.current = false;
    if (isWithin(lastEnd.current, SOON_ENDED_AGAIN_MS)) setState('ended');
    else restart();
    lastEnd.current = steadyNow();
  }

  return (
    <KeyboardAvoidingView
      testID="webview-screen"
      className="flex-1"
      style={{ backgroundColor: background }}
    >
      {(!isFullBleed || hasFailed) && (
        <View style={{ paddingTop: insets.top }}>
          <TitleBar title={title || _('m3FmB_' /* Web page */)} onBack={goBack} />
        </View>
      )}
      <View className="flex-1">
        {/* A link can open this screen below the question for consent. */}
        {hasConsent && cookieText !== undefined && state !== 'ended' && (
          <WebView
            key={start.number}
            ref={view}
            url={start.address}
            language={i18n.locale}
            allowedOrigins={APP_ORIGINS}
            startScript={buildBridgeJS({
              origins: APP_ORIGINS,
              cookieText,
              launchBackground: isFullBleed ? background : undefined,
            })}
            onMessage={handleMessage}
            onNavigate={(url) => {
              currentAddress.current = url;
              // Some pages never report, such as one that the browser kept whole.
              isBackPending.current = false;
            }}
            onForeignUrl={openOutside}
            onMuteLoad={() => {
              hasPage.current = true;
              setState('shown');
            }}
            onLoadFailed={() => setState('failed')}
            onKilled={handleEnd}
          />
        )}
        {state === 'loading' && (
          <View
            testID="webview-loading-overlay"
            pointerEvents="none"
            className="items-center justify-center"
            style={[StyleSheet.absoluteFill, { backgroundColor: background }]}
          >
            <Spinner />
          </View>
        )}
        {hasFailed && (
          <View
            className="justify-center"
            style={[StyleSheet.absoluteFill, { backgroundColor: background }]}
          >
            <LoadError
              title={_('ZD0kav' /* Loading failed */)}
              isOnCard={!isFullBleed}
              onRetry={restart}
            />
          </View>
        )}
      </View>
      {isApplying && (
        <CreatorUpgradeConfirmationDialog
          onDismiss={() => setApplying(false)}
          onUpgraded={async () => {
            await resumePage();
            setApplying(false);
          }}
        />
      )}
    </KeyboardAvoidingView>
  );
}

/** Without a session, the page still opens, as for a guest. */
async function readSession(failure: string): Promise<string> {
  try {
    return await readPageSession();
  } catch (error) {
    logger.warn(failure, { error });
    return '';
  }
}
