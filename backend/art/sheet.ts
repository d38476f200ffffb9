import type { Palette } from './palette';
import type { Random } from './random';
import { circle, place } from './svg';

/**
 * What a wish puts into a picture, in the place of what the style would draw there. It is drawn
 * around the origin within a circle; a photo fills that, and a drawing stands free in it.
 */
export type Guest = {
  /** `isFree` says that no disc lies behind, so that nothing may be cut off at its edge. */
  draw: (radius: number, isFree?: boolean) => string;
  isPhoto: boolean;
};

/** What an artwork is drawn on. The shorter side is always 1000. */
export type Sheet = Palette & {
  width: number;
  height: number;
  random: Random;
  /** For a style with lettering; without them it has words of its own. */
  words?: string;
  guest?: Guest;
  /** Which of the style's subjects it shows; empty if the style has none. */
  subject: string;
  /** Printed on something: a backdrop would look like a stain there. */
  isPrint?: boolean;
};

export type Style = {
  draw: (sheet: Sheet) => string;
  /** What its pictures can show, if that is not always the same. */
  subjects?: readonly string[];
  /** Fills the sheet to its edges; on cloth it therefore gets a shape of its own. */
  scene?: boolean;
  /** Limits the colours that suit the style. */
  palettes?: readonly Palette[];
};

type Disc = { x: number; y: number; radius: number; colour: string; rim?: string };

/** The guest on a disc, such as a sun or a plate. */
export const onDisc = (guest: Guest, { x, y, radius, colour, rim }: Disc): string =>
  place(
    { x, y },
    circle(0, 0, radius, colour),
    guest.draw(radius, colour === 'none'),
    rim ? circle(0, 0, radius, 'none', { stroke: rim, strokeWidth: radius * 0.055 }) : '',
  );
