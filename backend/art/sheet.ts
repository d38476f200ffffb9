import type { Palette } from './palette';
import type { Random } from './random';

/** What an artwork is drawn on. The shorter side is always 1000. */
export type Sheet = Palette & {
  width: number;
  height: number;
  random: Random;
  /** For a style with lettering; without them it has words of its own. */
  words?: string;
};

export type Style = {
  draw: (sheet: Sheet) => string;
  /** Fills the sheet to its edges; on cloth it therefore gets a shape of its own. */
  scene?: boolean;
  /** Limits the colours that suit the style. */
  palettes?: readonly Palette[];
};
