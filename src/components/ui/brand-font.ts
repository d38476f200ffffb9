import { loadAsync, unloadAsync } from 'expo-font';
import { useEffect, useState } from 'react';

import { STATIC_ASSET_ORIGIN } from '@/lib/config';
import { cacheFolder, deleteFile, displayUri, downloadFile, fileExists } from '@/platform/files';

export const BRAND_FONT_FAMILY = 'AlimamaFangYuanTi-Regular';

const NAME = `${BRAND_FONT_FAMILY}.ttf`;
const FILE = `${cacheFolder}fonts/${NAME}`;
// It has one weight. In another, Android would take the system's font.
const STYLE = { fontFamily: BRAND_FONT_FAMILY, fontWeight: 'normal' } as const;

let isLoaded = false;

async function load(): Promise<boolean> {
  try {
    // The font package could download it, but would keep half a file for ever.
    if (!fileExists(FILE)) await downloadFile(`${STATIC_ASSET_ORIGIN}/app/font/${NAME}`, FILE);
    await loadAsync({ [BRAND_FONT_FAMILY]: displayUri(FILE) });
    isLoaded = true;
  } catch {
    deleteFile(FILE);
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
