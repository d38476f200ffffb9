import type { Figure } from './figure';

/** What a template looks like, on a square of 1000 units. It is plain data, so a page can hold it. */
export type Look = {
  /** Without one, the picture is a sticker: transparent, with an edge around everything. */
  ground?: Ground;
  /** Lies between the ground and the figures. */
  stage?: Stage;
  figures: Figure[];
  words: Words[];
};

export type Ground = {
  pattern: 'plain' | 'rays' | 'dots' | 'stripes' | 'stars' | 'squares';
  colours: [ground: string, pattern: string];
};
export type Stage =
  'rows' | 'bubble' | 'dialog' | 'certificate' | 'chat' | 'sign' | 'progress' | 'poster';

export type Words = {
  /** The slot whose text stands here. */
  slot: string;
  box: [x: number, y: number, width: number, height: number];
  /** Size of the letters of a short text. */
  largest: number;
  ink: string;
  /** The outline around the letters. */
  halo?: string;
  face?: 'heavy' | 'comic';
  align?: 'left' | 'center';
  turn?: number;
};

export type SlotValues = Record<string, string | undefined>;
