import { runInNewContext } from 'node:vm';

import { act, screen } from '@testing-library/react-native';
import { type Ref, useEffect, useImperativeHandle } from 'react';
import { NativeModules } from 'react-native';
import type { WebViewProps } from 'react-native-webview';

import { SITE_ORIGIN } from '@/lib/config';
import { acceptPrivacyConsent } from '@/lib/privacy-consent';

import { renderScreen } from '../../../tests/support/render-screen';
import { WebviewScreen } from './webview-screen';

const ADDRESS = `${SITE_ORIGIN}/help`;

type Native = WebViewProps & { ref: Ref<{ injectJavaScript: (script: string) => void }> };

/** The web view that is drawn at the moment, and how many frames its page holds. */
let view: WebViewProps | null = null;
let frameCount = 0;

/** Android names the address of the whole page as the sender, if its web view is old. */
function post(data: string) {
  view?.onMessage?.({ nativeEvent: { data, url: ADDRESS } } as never);
}

function runScript(script: string) {
  const location = { href: ADDRESS, origin: SITE_ORIGIN };
  const window = { length: frameCount, location, ReactNativeWebView: { postMessage: post } };
  runInNewContext(script, { window });
}

function MockWebView({ ref, ...props }: Native) {
  useImperativeHandle(ref, () => ({ injectJavaScript: runScript }));
  useEffect(() => {
    view = props;
    return () => {
      view = null;
    };
  });
  return null;
}
jest.mock('react-native-webview', () => ({ WebView: MockWebView }));
NativeModules.Networking.clearCookies = (onDone: () => void) => onDone();

async function openPage({ frames = 0 } = {}) {
  frameCount = frames;
  acceptPrivacyConsent();
  await renderScreen(<WebviewScreen />, {
    route: 'webview',
    path: `/webview?url=${encodeURIComponent(ADDRESS)}`,
  });
  await screen.findByTestId('webview-loading-overlay');
  await act(async () => {});
}
const report = (title: string) =>
  JSON.stringify({ type: 'url', url: ADDRESS, title, reason: 'paint' });

test.each([
  ['is heard', 0, 'Help'],
  ['is not heard if a frame in it may have posted instead', 1, 'Web page'],
])('a page in an old web view %s', async (_case, frames, title) => {
  await openPage({ frames });
  await act(async () => post(report('Help')));
  expect(screen.getByText(title)).toBeOnTheScreen();
});

test('a page that uses up the memory does not start again for ever', async () => {
  await openPage();
  const end = () => act(async () => view?.onRenderProcessGone?.({} as never));
  await end();
  expect(view).not.toBeNull();
  await end();
  expect(view).toBeNull();
  expect(screen.getByText('Loading failed')).toBeOnTheScreen();
});
