import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import {
  type StyleProp,
  StyleSheet,
  type TurboModule,
  TurboModuleRegistry,
  type ViewStyle,
} from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';

import { createUnnamedSenders } from './unnamed-senders';

export type WebViewMessage = {
  text: string;
  /**
   * Whose page posted it, which may also be a frame inside the page. Old systems do not tell, so
   * there it is empty if the page holds frames.
   */
  origin: string;
};

export type WebViewHandle = {
  /** Does nothing while a page of another origin is shown. */
  runScript: (script: string) => void;
};

export type WebViewProps = {
  ref?: Ref<WebViewHandle>;
  url: string;
  /** In which the page is asked for; otherwise it is the system's. */
  language?: string;
  /** The only origins whose pages may open in it. */
  allowedOrigins: readonly string[];
  /** Runs at the start of every document, and sometimes again later in the same one. */
  startScript?: string;
  scrollEnabled?: boolean;
  style?: StyleProp<ViewStyle>;
  onMessage?: (message: WebViewMessage) => void;
  /** The page moved, within its document or to another one. */
  onNavigate?: (url: string) => void;
  /** A link or redirect led to another origin and was not followed. */
  onForeignUrl?: (url: string) => void;
  /** The page has loaded, on an old system that does not tell whose messages arrive. */
  onMuteLoad?: () => void;
  onLoadFailed?: () => void;
  /** The system ended the page to free memory. It needs a new web view. */
  onKilled?: () => void;
};

/** Shows pages of known origins, and lets them talk to the app. */
export function WebView({
  ref,
  url,
  language,
  allowedOrigins,
  startScript = '',
  scrollEnabled = true,
  style,
  onMessage,
  onNavigate,
  onForeignUrl,
  onMuteLoad,
  onLoadFailed,
  onKilled,
}: WebViewProps) {
  const view = useRef<NativeWebView>(null);
  const isOnOwnPage = useRef(false);
  const isMute = useRef(false);
  const [receiveUnnamed] = useState(createUnnamedSenders);
  const isAllowed = (address: string) => allowedOrigins.includes(originOf(address));

  useImperativeHandle(ref, () => ({
    runScript: (script) => {
      if (isOnOwnPage.current) view.current?.injectJavaScript(script);
    },
  }));

  function mayOpen(address: string): boolean {
    if (isAllowed(address) || address === 'about:blank') return true;
    onForeignUrl?.(address);
    return false;
  }

  return (
    <NativeWebView
      ref={view}
      source={{ uri: url, headers: language ? { 'Accept-Language': language } : {} }}
      style={[styles.view, style]}
      scrollEnabled={scrollEnabled}
      overScrollMode={scrollEnabled ? 'always' : 'never'}
      showsVerticalScrollIndicator={scrollEnabled}
      showsHorizontalScrollIndicator={scrollEnabled}
      injectedJavaScriptBeforeContentLoaded={startScript}
      // Everything goes through our own check; the library would open the rest by itself.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={(request) => mayOpen(request.url)}
      onOpenWindow={({ nativeEvent: { targetUrl } }) => {
        if (!mayOpen(targetUrl)) return;
        view.current?.injectJavaScript(`location.assign(${JSON.stringify(targetUrl)}); true;`);
      }}
      onLoadStart={({ nativeEvent }) => {
        isOnOwnPage.current = isAllowed(nativeEvent.url);
        if (isOnOwnPage.current) {
          // After a link, the library runs its script before the new document has replaced the old.
          if (startScript) view.current?.injectJavaScript(startScript);
          onNavigate?.(nativeEvent.url);
        } else if (nativeEvent.url !== 'about:blank') {
          // A form is sent without asking, and so is anything while the script thread is busy.
          if (nativeEvent.canGoBack) view.current?.goBack();
          else view.current?.injectJavaScript("location.replace('about:blank'); true;");
        }
      }}
      onMessage={({ nativeEvent: { data, url } }) => {
        // This is the sender's origin, except on old systems: there it is the address of the whole
        // page, whichever frame in it has posted.
        isMute.current = url !== originOf(url);
        if (!isMute.current) return onMessage?.({ text: data, origin: url });
        receiveUnnamed({
          text: data,
          address: url,
          runScript: (script) => view.current?.injectJavaScript(script),
          deliver: (origin) => onMessage?.({ text: data, origin }),
        });
      }}
      onLoad={() => {
        if (isMute.current) onMuteLoad?.();
      }}
      onError={(event) => {
        // The library would draw its own page for it.
        event.preventDefault();
        onLoadFailed?.();
      }}
      onRenderProcessGone={onKilled}
    />
  );
}

type Networking = TurboModule & { clearCookies: (onDone: () => void) => void };

/** Forgets who is signed in on the pages of all web views; no script can remove every cookie. */
export function clearPageCookies(): Promise<void> {
  return new Promise((resolve) => {
    TurboModuleRegistry.getEnforcing<Networking>('Networking').clearCookies(resolve);
  });
}

function originOf(address: string): string {
  try {
    return new URL(address).origin;
  } catch {
    return '';
  }
}

const styles = StyleSheet.create({ view: { flex: 1, backgroundColor: 'transparent' } });
