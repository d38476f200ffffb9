import { el } from './svg';

export const INK = '#2B2430';
export const CREAM = '#FFF8EC';

export type Drawn = { markup: string; width: number; height: number };

/** The file for the renderer, at the width that is asked for: drawn small, small pictures are sharp. */
export function picture({ markup, width, height }: Drawn, asked: number): Buffer {
  const size = { width: asked, height: Math.round((asked * height) / width) };
  return Buffer.from(
    el(
      'svg',
      { xmlns: 'http://www.w3.org/2000/svg', ...size, viewBox: `0 0 ${width} ${height}` },
      markup,
    ),
  );
}
