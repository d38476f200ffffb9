import { onCloth, PALETTES, type Palette } from './palette';
import { seededRandom, type Random } from './random';
import type { Sheet, Style } from './sheet';
import { characters } from './styles/characters';
import { graphic } from './styles/graphic';
import { nature } from './styles/nature';
import { scenes } from './styles/scenes';
import { things } from './styles/things';
import { circle, clipped, el, fill, rect } from './svg';

const STYLES = { ...characters, ...graphic, ...nature, ...scenes, ...things } satisfies Record<
  string,
  Style
>;
export type StyleName = keyof typeof STYLES;
export const STYLE_NAMES = Object.keys(STYLES) as StyleName[];
export const isStyleName = (name: string): name is StyleName => Object.hasOwn(STYLES, name);

/**
 * Which artwork: a style and a seed. The same one always looks the same. A seed that begins with
 * one of the style's subjects shows that.
 */
export type Art = { style: StyleName; seed: string | number };
/** What somebody asked for: words for the styles that have any, and what the picture is about. */
export type Wish = Pick<Sheet, 'words' | 'guest'> & {
  palette?: Palette;
  /** Without a ground, for cloth. */
  isEmblem?: boolean;
};
/** The place of an artwork within a bigger drawing. */
export type Frame = { x: number; y: number; width: number; height: number };

/** The palettes that suit a style. */
export const palettesOf = (style: StyleName): readonly Palette[] =>
  (STYLES[style] as Style).palettes ?? PALETTES;

/** The choices that come first: the colours, and then what the picture shows. */
function begin({ style, seed }: Art, paletteFor: (random: Random) => Palette) {
  const random = seededRandom(`${style}-${seed}`);
  const palette = paletteFor(random);
  const { subjects = [] }: Style = STYLES[style];
  const named = subjects.find((one) => `${seed}`.startsWith(one));
  const subject = named ?? (subjects.length ? random.pick(subjects) : '');
  return { ...palette, random, subject };
}

export const subjectOf = (art: Art): string =>
  begin(art, (random) => random.pick(palettesOf(art.style))).subject;

/** An artwork on its own ground, filling the frame. */
export function artwork({ style, seed }: Art, frame: Frame, wish: Wish = {}): string {
  const { draw }: Style = STYLES[style];
  const begun = begin({ style, seed }, (random) => wish.palette ?? random.pick(palettesOf(style)));
  const scale = 1000 / Math.min(frame.width, frame.height);
  const size = { width: frame.width * scale, height: frame.height * scale };
  const { words, guest, isEmblem } = wish;
  const ground = isEmblem ? '' : rect(0, 0, size.width, size.height, begun.ground);
  return framed(frame, scale, ground, draw({ ...begun, ...size, words, guest }));
}

/** An artwork without a ground, in colours that show on the given one. Scenes are cut to a shape. */
export function print({ style, seed }: Art, frame: Frame, cloth: string): string {
  const { draw, scene }: Style = STYLES[style];
  const size = Math.min(frame.width, frame.height);
  if (!scene) {
    const scale = 1000 / size;
    return framed(
      frame,
      scale,
      draw({
        ...begin({ style, seed }, (random) => onCloth(random, cloth)),
        isPrint: true,
        width: frame.width * scale,
        height: frame.height * scale,
      }),
    );
  }
  const { x, y, width, height } = frame;
  const shape = seededRandom(`${style}-${seed}`).pick([
    () => rect(x, y, width, height, 'black', { rx: size * 0.05 }),
    () => circle(x + width / 2, y + size / 2, size / 2, 'black'),
    () =>
      fill(
        `M${x} ${y + height}V${y + width / 2}A${width / 2} ${width / 2} 0 0 1 ${x + width} ${y + width / 2}V${y + height}Z`,
        'black',
      ),
  ])();
  return clipped(shape, artwork({ style, seed }, frame));
}

const framed = ({ x, y, width, height }: Frame, scale: number, ...content: string[]) =>
  el('svg', { x, y, width, height, viewBox: `0 0 ${width * scale} ${height * scale}` }, ...content);
