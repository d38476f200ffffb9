import { useEffect, useEffectEvent, useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';

type Native = typeof import('./web-view');

type NavigateEvent = Event & { destination: { url: string } };
type Page = Window & {
  eval: (script: string) => void;
  navigation: EventTarget;
  ReactNativeWebView?: { postMessage: (text: string) => void };
};

/**
 * A frame on the app's own origin. Nobody can run a script there before the page's own, so the
 * pages of the stand-in backend begin by telling their frame that a document starts.
 */
export const WebView: Native['WebView'] = ({ ref, url, language, style, ...props }) => {
  const frame = useRef<HTMLIFrameElement>(null);
  const page = () => frame.current?.contentWindow as Page;

  useImperativeHandle(ref, () => ({
    runScript: (script) => page().eval(script),
  }));

  const startDocument = useEffectEvent(() => {
    const { navigation, location } = page();
    page().ReactNativeWebView = {
      postMessage: (text) => props.onMessage?.({ text, origin: location.origin }),
    };
    navigation.addEventListener('navigate', (event) => {
      const target = (event as NavigateEvent).destination.url;
      if (props.allowedOrigins.includes(new URL(target).origin)) return;
      event.preventDefault();
      props.onForeignUrl?.(target);
    });
    navigation.addEventListener('currententrychange', () => props.onNavigate?.(location.href));
    props.onNavigate?.(location.href);
    if (props.startScript) page().eval(props.startScript);
  });

  useEffect(() => {
    // A real web view starts with an empty one; this frame shares the app's.
    const leftovers = Object.keys(sessionStorage).filter((key) => !key.startsWith('parvelo.'));
    for (const key of leftovers) sessionStorage.removeItem(key);

    const element = frame.current;
    element?.addEventListener('documentstart', startDocument);
    return () => element?.removeEventListener('documentstart', startDocument);
  }, []);

  // The browser's own error page belongs to nobody, and so cannot be read.
  const finishLoad = () => {
    if (!frame.current?.contentDocument) props.onLoadFailed?.();
  };
  return (
    <View style={[{ flex: 1 }, style]}>
      <iframe
        ref={frame}
        src={inLanguage(url, language)}
        onLoad={finishLoad}
        style={{ flex: 1, border: 0 }}
      />
    </View>
  );
};

/** A frame cannot be asked for with headers, so its address says it. */
function inLanguage(url: string, language?: string): string {
  const address = new URL(url);
  if (language) address.searchParams.set('language', language);
  return address.href;
}

/** The page's session is the app's own here. */
export const clearPageCookies: Native['clearPageCookies'] = async () => {};
