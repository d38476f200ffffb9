import { loadAsync, unloadAsync } from 'expo-font';
import { useEffect, useState } from 'react';

import { STATIC_ASSET_ORIGIN } from '@/lib/config';

export const BRAND_FONT_FAMILY = 'AlimamaFangYuanTi-Regular';

const FONTS = { [BRAND_FONT_FAMILY]: `${STATIC_ASSET_ORIGIN}/app/font/${BRAND_FONT_FAMILY}.ttf` };
const STYLE = { fontFamily: BRAND_FONT_FAMILY };

let isLoaded = false;

async function load(): Promise<boolean> {
  try {
    await loadAsync(FONTS);
    isLoaded = true;
  } catch {
    // In the browser a font that failed counts as loaded until it is taken out again.
    await unloadAsync(BRAND_FONT_FAMILY).catch(() => {});
  }
  return isLoaded;
}

let loading: Promise<boolean> | undefined;
const loadOnce = () => (loading ??= load().finally(() => (loading = undefined)));

/** The brand font once it has been downloaded; until then texts stay in the system font. */
export function useBrandFontStyle() {
  const [isReady, setIsReady] = useState(isLoaded);
  useEffect(() => {
    void loadOnce().then(setIsReady);
  }, []);
  return isReady ? STYLE : undefined;
}
