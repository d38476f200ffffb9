import { useFonts } from 'expo-font';

import { STATIC_ASSET_ORIGIN } from '@/lib/config';

export const BRAND_FONT_FAMILY = 'AlimamaFangYuanTi-Regular';

const FONTS = { [BRAND_FONT_FAMILY]: `${STATIC_ASSET_ORIGIN}/app/font/${BRAND_FONT_FAMILY}.ttf` };
const STYLE = { fontFamily: BRAND_FONT_FAMILY };

/** The brand font once it has been downloaded; until then texts stay in the system font. */
export function useBrandFontStyle() {
  const [loaded] = useFonts(FONTS);
  return loaded ? STYLE : undefined;
}
