import type { Random } from './random';

/** `ground` lies behind everything, `ink` draws lines on it, and `tones` are the colours between. */
export type Palette = {
  ground: string;
  ink: string;
  tones: readonly string[];
  /** The tones again: those for suns and roofs, and those for water and leaves. */
  warm: readonly string[];
  cool: readonly string[];
};

const LIGHT = [
  'F4E9D8 23262F E4572E F2A541 2E6F95 A9C5A0',
  'FBF3E4 2B2340 F26B5E F7B32B 5B8E7D 3D5A80',
  'F7D9C4 3B1F2B DB3A34 F4A259 5B8E7D 8CB369',
  'E8F0EA 16302B 2F7F6D F29E4C E5625E B8D8BA',
  'FFF1D0 12355B D72638 F46036 2E9CCA F5BB00',
  'FCE4E1 4A1942 C73E5A F49D6E 6D7FCC F6C667',
  'E4EEF6 1B2A49 3066BE F2B134 EC6A5C 9CC5E8',
  'F3E7F7 2D1E4F 8C5FD0 F58FB0 F9C74F 4FB0AE',
  'EFE6D5 2F2A26 B5482E D9A441 6B7F4C 4D6A78',
  'FFE3A3 2A2D43 EF5B5B 20A39E 3F6EBF FFF7E3',
  'DDEFE3 27312A F25F4C FF9F7A 3C8D66 F3D250',
  'F9F7F1 1F1F24 1F4FE0 FF5C39 FFC400 9FD8CB',
] as const;
const DARK = [
  '14213D F8F1E0 FCA311 E5533D 5AA9E6 F4D8AE',
  '1E1B2E FBEFDA F2668B F8B84E 7C6CF2 4CC9C0',
  '0F2E2B F4F0DC F3C14B E8674A 4FA58A BFE0C2',
  '2B1420 FFEBD6 FF6F59 F7B05B A94F84 F5D0A9',
  '101418 F5F7F2 00CAE0 FF6B4A F7D046 8F7CF8',
  '23395B F7F4E9 F9A26C F2D16B 8FC1D9 D95D67',
  '3A1C5A FFF3E2 FF8FA3 FFD166 5CD0D9 B78CF2',
  '8F1D21 FFF2DC F6BD4F F08A5D F9DDB1 3E1014',
] as const;

const channels = (colour: string) =>
  [1, 3, 5].map((start) => Number.parseInt(colour.slice(start, start + 2), 16));

function palette(ground: string, ink: string, tones: readonly string[]): Palette {
  const warmth = (colour: string) => channels(colour)[0]! - channels(colour)[2]!;
  const sorted = [...tones].sort((one, other) => warmth(other) - warmth(one));
  const half = Math.ceil(sorted.length / 2);
  return { ground, ink, tones, warm: sorted.slice(0, half), cool: sorted.slice(half) };
}

const parse = (text: string): Palette => {
  const [ground, ink, ...tones] = text.split(' ').map((colour) => `#${colour}`);
  return palette(ground!, ink!, tones);
};

export const LIGHT_PALETTES = LIGHT.map(parse);
export const DARK_PALETTES = DARK.map(parse);
export const PALETTES = [...LIGHT_PALETTES, ...DARK_PALETTES];

export function mix(from: string, to: string, share: number): string {
  const target = channels(to);
  return `#${channels(from)
    .map((value, index) => Math.round(value + (target[index]! - value) * share))
    .map((value) => value.toString(16).padStart(2, '0'))
    .join('')}`;
}

/** How light a colour looks, from 0 to 1. */
export function lightness(colour: string): number {
  const [red, green, blue] = channels(colour);
  return (0.299 * red! + 0.587 * green! + 0.114 * blue!) / 255;
}

export const distance = (one: string, other: string) =>
  Math.hypot(...channels(one).map((value, index) => value - channels(other)[index]!)) / 441;

/** The colours that stand out from the ground; all of them if none does. */
export function visible<Colour extends string>(
  colours: readonly Colour[],
  ground: string,
  least = 0.2,
) {
  const clear = colours.filter((colour) => distance(colour, ground) > least);
  return clear.length ? clear : colours;
}

/** A palette for printing on cloth: colours that would sink into the cloth are left out. */
export function onCloth(random: Random, cloth: string): Palette {
  const { ink, tones } = random.pick(lightness(cloth) > 0.55 ? LIGHT_PALETTES : DARK_PALETTES);
  const clear = visible(tones, cloth, 0.22);
  return palette(cloth, ink, clear.length > 2 ? clear : [...clear, ink, mix(ink, clear[0]!, 0.5)]);
}

const NAMED: [RegExp, string][] = [
  [/红色|紅色|\bred\b/i, '#D72638'],
  [/橙色|橘色|\borange (background|tones|colou?r)/i, '#F46036'],
  [/黄色|黃色|金色|yellow|\bgold/i, '#F7B32B'],
  [/绿色|綠色|\bgreen\b/i, '#3C8D66'],
  [/蓝色|藍色|\bblue\b/i, '#2E6F95'],
  [/紫色|purple|violet/i, '#8C5FD0'],
  [/粉色|粉红|粉紅|\bpink\b/i, '#F58FB0'],
  [/棕色|褐色|\bbrown\b/i, '#B5482E'],
  [/深色|黑色背景|dark (background|colou?rs)/i, '#14213D'],
  [/浅色|白色背景|light (background|colou?rs)/i, '#F9F7F1'],
];

/** The palettes that come closest to the colours that a text names; all of them if it names none. */
export function inColours(text: string, palettes: readonly Palette[]): readonly Palette[] {
  const wanted = NAMED.filter(([words]) => words.test(text)).map(([, colour]) => colour);
  if (!wanted.length) return palettes;
  const miss = ({ ground, tones }: Palette) =>
    wanted.reduce(
      (sum, colour) =>
        sum + Math.min(...[ground, ...tones.slice(0, 3)].map((tone) => distance(tone, colour))),
      0,
    );
  return [...palettes].sort((one, other) => miss(one) - miss(other)).slice(0, 2);
}
