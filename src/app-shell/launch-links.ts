import { extractExpoPathFromURL } from 'expo-router/build/fork/extractPathFromURL';
import { useEffect } from 'react';
import { z } from 'zod';

import { SITE_ORIGIN } from '@/lib/config';
import { getLogger } from '@/lib/logger';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { storage } from '@/lib/storage';
import { parseClipboardCommand, toRouterHref } from '@/navigation/app-links';
import { openChosenLink, openLink } from '@/navigation/open-link';
import { isSafeRelativePath } from '@/navigation/safe-path';
import { topScreen } from '@/navigation/top-screen';
import { onClipboardReadable, readClipboard, writeClipboard } from '@/platform/clipboard';
import { getLaunchUrl } from '@/platform/launch-url';
import { wechat } from '@/platform/wechat';

const navLogger = getLogger('NAV');
const weChatLogger = getLogger('WECHAT_LAUNCH');

/** Opens the page that WeChat passes along when it starts the app. */
export function useWeChatLaunchHandler(): void {
  useEffect(() => {
    const subscription = wechat.addListener('onLaunchFromWeChat', ({ extInfo }) => {
      weChatLogger.info('launched from WeChat', { extInfo });
      if (!extInfo) return;
      const href = readWeChatLaunchPath(extInfo);
      if (href) setTimeout(() => openLink(href), 0);
      else weChatLogger.warn('extinfo path missing or not allowed', { ext: extInfo });
    });
    return () => subscription.remove();
  }, []);
}

const launchSchema = z.object({ v: z.number(), path: z.string().regex(/^\/(product|shop)\//) });

/** The in-app path that a launch from WeChat asks for, or null unless it is a product or a shop. */
export function readWeChatLaunchPath(extInfo: string): string | null {
  try {
    const { path } = launchSchema.parse(JSON.parse(extInfo));
    // The router resolves ".." as well, so only the resolved path tells where it leads.
    const { pathname, search } = new URL(path, SITE_ORIGIN);
    if (!/^\/(product|shop)\//.test(pathname)) return null;
    return `${pathname}${search}${search ? '&' : '?'}_open=1`;
  } catch {
    return null;
  }
}

/**
 * Opens an app link that was copied before the app came up: at most one in the life of the process,
 * and none when a link started it. Nothing reads the clipboard before the user has agreed to it.
 */
export function useClipboardDeferredLink(): void {
  useEffect(() => {
    let isDone = false;
    let knowsLaunch = false;
    let waitsForConsent = false;

    async function takeLink() {
      const command = parseClipboardCommand(await readClipboard());
      // Another check may have taken the command while this one was reading.
      if (isDone || command.kind === 'none') return;
      isDone = true;
      await writeClipboard('');
      if (command.kind === 'unrecognized') {
        navLogger.warn('Clipboard command path unrecognized, cleared');
        return;
      }
      const { pathname, params } = toRouterHref(command.route);
      navLogger.info('Consumed clipboard deferred link', { pathname });
      openChosenLink({ pathname, params: { ...params, _open: '1' } });
    }

    function check() {
      if (isDone) return;
      if (!hasPrivacyConsent()) {
        waitsForConsent = true;
        return;
      }
      takeLink().catch((error: unknown) =>
        navLogger.warn('Clipboard deferred link check failed', error),
      );
    }

    void getLaunchUrl()
      .catch(() => null)
      .then((url) => {
        knowsLaunch = true;
        if (url) isDone = true;
        else setTimeout(check, 0);
      });
    const stopListening = onClipboardReadable(() => {
      if (knowsLaunch) check();
    });
    const settings = storage.addOnValueChangedListener(() => {
      if (!waitsForConsent || !hasPrivacyConsent()) return;
      waitsForConsent = false;
      setTimeout(check, 0);
    });
    return () => {
      isDone = true;
      stopListening();
      settings.remove();
    };
  }, []);
}

/**
 * Opens a link that the system hands to the running app as all others are opened. By itself, the
 * router would put other contents into the page in front, such as a checkout, and close what is
 * being written on the way to a tab. What this gives back, the router opens: the first page.
 */
export function openSystemLink(link: { path: string; initial: boolean }): string | null {
  const address = redirectSystemPath(link);
  if (link.initial || address === null || !topScreen()) return address;
  const path = `/${extractExpoPathFromURL([], address).replace(/^\/+/, '')}`;
  if (!isSafeRelativePath(path)) return address;
  openLink(path);
  return null;
}

/**
 * Decides which path opens when the system hands one to the app. Paths below /app/ are addresses by
 * which other apps return to ours, such as WeChat after signing in; none of them has a screen.
 */
export function redirectSystemPath(link: { path: string; initial: boolean }): string | null {
  if (!isReadable(link.path)) return link.initial ? '/' : null;
  const [address = ''] = link.path.split(/[?#]/, 1);
  const path = address.replace(/^[a-z][\w+.-]*:\/\/[^/]*/i, '');
  const isReturn = /^\/app\/./.test(path) || link.path.includes('://safepay');
  if (isReturn) return link.initial ? '/' : null;
  return link.path;
}

/**
 * The router throws at a web address that is none, and then starts on the wrong screen. What a link
 * of the development tools wraps can be such an address, so those links are refused whole.
 */
function isReadable(path: string): boolean {
  try {
    return new URL(path).hostname !== 'expo-development-client';
  } catch {
    // Also a plain path, which is no address by itself.
    return !/^https?:/.test(path);
  }
}
