import { pageOrigin } from '@/platform/page-origin';

/** What this build is for: "development", "test", "staging" or "production". */
export const STAGE = process.env.EXPO_PUBLIC_STAGE || 'development';

// The stand-in backend as the Android emulator sees it.
const DEVELOPMENT_ORIGIN = 'http://10.0.2.2:8787';

/**
 * In the browser, the app, its backend and its pictures share one origin: only then does the
 * browser keep the session cookie and let canvases read the pictures.
 */
function origin(name: string, setting: string | undefined): string {
  const value = (pageOrigin ?? (setting || DEVELOPMENT_ORIGIN)).replace(/\/+$/, '');
  if (STAGE === 'production' && !value.startsWith('https://')) {
    throw new Error(`${name} must be an https address in a production build`);
  }
  return value;
}

/** Further origins of the site; unlike the others they may be missing. */
function otherOrigin(name: string, setting: string | undefined): string {
  return setting ? origin(name, setting) : '';
}

export const SITE_ORIGIN = origin('EXPO_PUBLIC_SITE_ORIGIN', process.env.EXPO_PUBLIC_SITE_ORIGIN);
export const SITE_WWW_ORIGIN = otherOrigin(
  'EXPO_PUBLIC_SITE_WWW_ORIGIN',
  process.env.EXPO_PUBLIC_SITE_WWW_ORIGIN,
);
export const SITE_STAGING_ORIGIN = otherOrigin(
  'EXPO_PUBLIC_SITE_STAGING_ORIGIN',
  process.env.EXPO_PUBLIC_SITE_STAGING_ORIGIN,
);
export const API_ORIGIN = origin('EXPO_PUBLIC_API_ORIGIN', process.env.EXPO_PUBLIC_API_ORIGIN);
export const API_BASE_URL = `${API_ORIGIN}/api`;
/** Pictures that people upload or generate. */
export const ASSET_ORIGIN = origin(
  'EXPO_PUBLIC_ASSET_ORIGIN',
  process.env.EXPO_PUBLIC_ASSET_ORIGIN,
);
/** Fonts, lookup tables and pictures that belong to the app. */
export const STATIC_ASSET_ORIGIN = origin(
  'EXPO_PUBLIC_STATIC_ASSET_ORIGIN',
  process.env.EXPO_PUBLIC_STATIC_ASSET_ORIGIN,
);
export const UPDATE_SERVER_URL = `${origin('EXPO_PUBLIC_UPDATE_ORIGIN', process.env.EXPO_PUBLIC_UPDATE_ORIGIN)}/updates`;

export const WECHAT_APP_ID = process.env.EXPO_PUBLIC_WECHAT_APP_ID || '';
export const WECHAT_CORP_ID = process.env.EXPO_PUBLIC_WECHAT_CORP_ID || '';
/** Cards that we send in WeChat open in this mini-program. */
export const MINI_PROGRAM_ORIGINAL_ID = process.env.EXPO_PUBLIC_WECHAT_MINI_PROGRAM_ID || '';
export const WECHAT_LEGACY_SERVICE_URL = process.env.EXPO_PUBLIC_WECHAT_LEGACY_SERVICE_URL || '';
export const ALIPAY_APP_ID = process.env.EXPO_PUBLIC_ALIPAY_APP_ID || '';
export const PHONE_AUTH_SECRET = process.env.EXPO_PUBLIC_PHONE_AUTH_SECRET || '';
/** Our own accounts in other apps. */
export const XIAOHONGSHU_ACCOUNT_ID = process.env.EXPO_PUBLIC_XIAOHONGSHU_ACCOUNT_ID || '';
export const DOUYIN_ACCOUNT_ID = process.env.EXPO_PUBLIC_DOUYIN_ACCOUNT_ID || '';

/** The app's entry in the register of online services, which it has to show, and where to look it up. */
export const FILING_NUMBER = process.env.EXPO_PUBLIC_FILING_NUMBER || '沪ICP备00000000号-1A';
export const FILING_SITE = 'https://beian.miit.gov.cn/';

/** The language of a fresh installation; "device" takes the phone's own. */
export const DEFAULT_LOCALE = process.env.EXPO_PUBLIC_DEFAULT_LOCALE || 'zh-Hans';

/** Shows the catalogue of interface components, which is for developers only. */
export const SHOWS_UI_CATALOG = process.env.EXPO_PUBLIC_UI_CATALOG === '1';
