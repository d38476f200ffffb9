import { createCanvas, GlobalFonts, Path2D } from '@napi-rs/canvas';

/** The drawing code is a browser's own, which also runs on the pages of the maker. */
Object.assign(globalThis, { Path2D });

const FONTS = {
  'Noto Sans SC Variable': '@expo-google-fonts/noto-sans-sc/900Black/NotoSansSC_900Black.ttf',
  Anton: '@fontsource/anton/files/anton-latin-400-normal.woff2',
  'ZCOOL KuaiLe': '@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff2',
};

let areFontsOpen = false;
function openFonts(): void {
  if (areFontsOpen) return;
  areFontsOpen = true;
  for (const [family, file] of Object.entries(FONTS))
    GlobalFonts.registerFromPath(`node_modules/${file}`, family);
}

/** Draws in units of which the picture is 1000 wide, and gives the PNG file. */
export async function drawPicture(
  width: number,
  height: number,
  draw: (context: CanvasRenderingContext2D) => void,
): Promise<Buffer> {
  openFonts();
  const canvas = createCanvas(width, height);
  const context = canvas.getContext('2d');
  context.scale(width / 1000, width / 1000);
  draw(context as unknown as CanvasRenderingContext2D);
  return canvas.encode('png');
}
