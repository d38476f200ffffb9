import type { UploadResult } from './bridge-messages';

export const APP_WEBVIEW_BRIDGE_VERSION = 1;

/** What pages can rely on in this version of the app; they hide what is missing. */
export const APP_WEBVIEW_CAPABILITIES = [
  'pick-image',
  'navigate-back',
  'open-native',
  'profile-products',
  'request-login',
  'app-resume',
  'save-qr-and-open-wechat',
  'open-social-profile',
];

type PageAccess = {
  /** The only origins whose pages the scripts do anything on. */
  origins: string[];
  /** The session as "name=value" pairs, separated by "; ". */
  cookieText: string;
};

/** Runs at the start of every document, before the page's own scripts if the system allows it. */
export function buildBridgeJS({
  origins,
  cookieText,
  launchBackground,
}: PageAccess & { launchBackground?: string }): string {
  return onOwnPages(
    origins,
    `${SET_BRIDGE_INFO}
    ${launchBackground ? paintBackground(launchBackground) : ''}
    if (window.__parveloAppBridge) return;
    window.__parveloAppBridge = true;
    ${writeCookies(cookieText)}
    ${REPORT_PAGE}
    ${READ_AGAIN_IF_LATE}`,
  );
}

/** Brings the session of a page up to date after the user has been elsewhere in the app. */
export function buildAppResumeJS({ origins, cookieText }: PageAccess): string {
  return onOwnPages(
    origins,
    `try {
      ${writeCookies(cookieText)}
      ${SET_BRIDGE_INFO}
      ${LET_PAGE_READ_AGAIN}
    } catch (error) {}`,
  );
}

export function buildUploadResultJS(origins: string[], result: UploadResult): string {
  return onOwnPages(
    origins,
    `try { window.__pvUploadResult(${JSON.stringify(result)}); } catch (error) {}`,
  );
}

export const PAGE_BACK_JS = 'window.history.back(); true;';

/**
 * A script may reach a foreign page, even after that page's own scripts have changed every built-in
 * function. So the check before the first statement calls none of them: no page can replace
 * `location`, and no page can read the source of a strict function that calls into it.
 */
function onOwnPages(origins: string[], body: string): string {
  return `(function () {
    'use strict';
    var origins = ${JSON.stringify(origins)};
    var isOwnPage = false;
    for (var i = 0; i < origins.length; i += 1) {
      if (origins[i] === window.location.origin) isOwnPage = true;
    }
    if (!isOwnPage) return;
    ${body}
  })();
  true;`;
}

const SET_BRIDGE_INFO = `window.__pvBridgeInfo = ${JSON.stringify({
  version: APP_WEBVIEW_BRIDGE_VERSION,
  capabilities: APP_WEBVIEW_CAPABILITIES,
})};`;

const LET_PAGE_READ_AGAIN = `window.dispatchEvent(new CustomEvent('parvelo:app-resume', {
        detail: { version: ${APP_WEBVIEW_BRIDGE_VERSION} },
      }));`;

/**
 * Android runs the script only once the document exists. The page's own scripts may have read by
 * then who the user is and what the app can do, and found nobody and nothing.
 */
const READ_AGAIN_IF_LATE = `
    var letPageReadAgain = function () {
      ${LET_PAGE_READ_AGAIN}
    };
    if (document.readyState !== 'loading') letPageReadAgain();
    else if (document.scripts.length > 0) {
      document.addEventListener('DOMContentLoaded', letPageReadAgain);
    }`;

function writeCookies(cookieText: string): string {
  const cookies = cookieText.split('; ').filter(Boolean);
  return `${JSON.stringify(cookies)}.forEach(function (cookie) {
      var secure = window.location.protocol === 'https:' ? '; Secure' : '';
      try { document.cookie = cookie + '; path=/; SameSite=Lax' + secure; } catch (error) {}
    });`;
}

/** Until the page's own styles arrive, a dark page would flash white. */
function paintBackground(colour: string): string {
  return `var paintBackground = function () {
      [document.documentElement, document.body].forEach(function (element) {
        if (element) element.style.setProperty('background-color', ${JSON.stringify(colour)}, 'important');
      });
      if (document.documentElement) document.documentElement.style.colorScheme = 'dark';
    };
    paintBackground();
    document.addEventListener('readystatechange', paintBackground);`;
}

/**
 * Tells the app where the page is, also when it moves without loading, and whether it can go back.
 * For that every history entry carries its depth below the first page of this web view.
 */
const REPORT_PAGE = `
    var DEPTH_KEY = '__parveloAppWebViewDepth';
    var history = window.history;
    var reported = '';

    function post(message) {
      try { window.ReactNativeWebView.postMessage(JSON.stringify(message)); } catch (error) {}
    }
    function currentPage() {
      return window.location.href + ' ' + document.title;
    }
    function report(reason) {
      reported = currentPage();
      post({
        type: 'url',
        url: window.location.href,
        title: document.title || '',
        reason: reason,
        canGoBack: depth > 0,
      });
    }

    function isDepth(value) {
      return typeof value === 'number' && value >= 0 && value % 1 === 0;
    }
    function depthOf(state) {
      return state && isDepth(state[DEPTH_KEY]) ? state[DEPTH_KEY] : null;
    }
    function withDepth(state, depth) {
      var copy = Object.assign({}, typeof state === 'object' ? state : null);
      copy[DEPTH_KEY] = depth;
      return copy;
    }
    function storedDepth() {
      try {
        var stored = window.sessionStorage.getItem(DEPTH_KEY);
        return /^[0-9]+$/.test(stored) ? Number(stored) : null;
      } catch (error) {
        return null;
      }
    }
    function moveTo(newDepth, reason) {
      depth = newDepth;
      try { window.sessionStorage.setItem(DEPTH_KEY, String(depth)); } catch (error) {}
      if (reason) report(reason);
    }

    var pushState = history.pushState;
    var replaceState = history.replaceState;
    var depth = depthOf(history.state);
    if (depth === null) {
      var previous = storedDepth();
      depth = previous === null ? 0 : previous + 1;
      try { replaceState.call(history, withDepth(history.state, depth), ''); } catch (error) {}
    }
    moveTo(depth);

    history.pushState = function (state) {
      var args = Array.prototype.slice.call(arguments);
      args[0] = withDepth(state, depth + 1);
      var result = pushState.apply(history, args);
      moveTo(depth + 1, 'pushState');
      return result;
    };
    history.replaceState = function (state) {
      var args = Array.prototype.slice.call(arguments);
      args[0] = withDepth(state, depth);
      var result = replaceState.apply(history, args);
      moveTo(depth, 'replaceState');
      return result;
    };
    window.addEventListener('popstate', function (event) {
      var known = depthOf(event.state);
      moveTo(known === null ? Math.max(depth - 1, 0) : known, 'popstate');
    });
    // A page that the browser kept whole comes back without a new document.
    window.addEventListener('pageshow', function (event) {
      if (event.persisted) moveTo(depth, 'popstate');
    });

    document.addEventListener('click', function (event) {
      // Only what the user taps counts as a choice.
      if (!event.isTrusted) return;
      for (var element = event.target; element && element !== document; element = element.parentNode) {
        if (element.tagName === 'A' && element.getAttribute('href')) {
          post({ type: 'link-click', url: element.href });
          return;
        }
      }
    }, true);

    report('bridge-ready');

    function afterTwoFrames(callback) {
      var next = window.requestAnimationFrame || function (step) { window.setTimeout(step, 0); };
      next(function () { next(callback); });
    }
    function reportPaint() {
      afterTwoFrames(function () { report('paint'); });
    }
    if (document.readyState === 'complete') reportPaint();
    else window.addEventListener('load', reportPaint);

    // Pages move in other ways too, and many change their title only after they have moved.
    window.setInterval(function () {
      if (currentPage() !== reported) report('poll');
    }, 250);`;
