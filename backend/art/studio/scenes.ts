/*
 * Each scene is a list of pieces, described by white shapes and plain numbers in a drawing of 900
 * by 1200 units. The order matters: raise lays the first piece lowest and lets later ones follow
 * what is already there. Small helpers turn paths and points into the seams and folds of a piece.
 */
import { fill, line, rect, type Point } from '../svg';
import { crease } from './folds';
import type { Fold, Piece } from './relief';

const WHITE = 'white';
const shape = (d: string) => fill(d, WHITE);
/**
 * The depth is given as a positive number, and raise subtracts it, so a larger one sinks further.
 */
const stitch = (d: string, depth = 5, width = 3.5) => ({
  shape: line(d, WHITE, width),
  depth,
  soft: 1.6,
});
/**
 * With rise 14 and soft 9, raise adds the crease blurred by 9 at 14, then takes it away blurred by
 * 27 at 8.4, which makes the hollow beside it.
 */
const fold = (rise: number, soft: number, width: number, ...points: Point[]): Fold => ({
  shape: crease(points, width),
  rise,
  soft,
});
const cushion: Piece[] = [
  {
    shape: shape(
      'M150 318Q450 352 750 318Q772 312 766 336Q730 630 766 924Q772 948 748 942Q450 908 152 942Q128 948 134 924Q170 630 134 336Q128 312 150 318Z',
    ),
    lift: 4,
    swell: 92,
    edge: 150,
    waves: 16,
    folds: [
      fold(14, 9, 26, [160, 344], [214, 392], [290, 440]),
      fold(14, 9, 26, [742, 346], [690, 396], [620, 430]),
      fold(14, 9, 26, [164, 912], [220, 862], [286, 830]),
      fold(14, 9, 26, [740, 910], [684, 862], [612, 834]),
      fold(9, 8, 20, [176, 420], [216, 450], [262, 470]),
      fold(9, 8, 20, [720, 850], [680, 820], [640, 806]),
    ],
  },
];
/**
 * The spread keeps the front's outline and the very same folds array, so a change to those shows
 * on both sides.
 */
const cushionBack: Piece[] = cushion.map((piece) => ({
  ...piece,
  seams: [stitch('M168 800Q450 790 732 800', 12, 6), stitch('M168 812Q450 802 732 812', 3, 2.6)],
}));

const sticker: Piece[] = [
  {
    shape: rect(230, 400, 440, 440, WHITE, { rx: 110 }),
    lift: 2.2,
    swell: 1.4,
    edge: 8,
    waves: 1.4,
  },
  {
    shape: shape('M668 738Q640 800 570 838Q600 760 668 738Z'),
    lift: 7,
    swell: 5,
    edge: 22,
  },
];

/**
 * The last piece covers the lower part of the first, and its loose of 40 instead of the default 10
 * lets it bridge what lies below. Its five seams come from one formula: row 1 runs from 186 691 to
 * 714 691, row 5 from 146 767 to 754 767.
 */
const cap: Piece[] = [
  {
    shape: shape('M214 668C196 470 300 330 450 326C600 330 704 470 686 668Q450 600 214 668Z'),
    lift: 12,
    swell: 150,
    edge: 190,
    waves: 5,
    folds: [
      fold(8, 12, 30, [250, 600], [262, 500], [300, 420]),
      fold(8, 12, 30, [650, 600], [638, 500], [600, 420]),
    ],
    seams: [
      stitch('M450 330V616M444 330V616M456 330V616', 3, 2.4),
      stitch('M446 332C330 372 274 480 262 652M454 332C570 372 626 480 638 652', 6, 4),
      stitch('M352 430h1M548 430h1', 14, 11),
    ],
  },
  { shape: shape('M424 330Q450 306 476 330Q450 348 424 330Z'), lift: 6, swell: 14, edge: 14 },
  {
    shape: shape(
      'M204 662Q450 574 696 662C760 706 800 772 776 812C760 836 720 810 672 784Q450 700 228 784C180 810 140 836 124 812C100 772 140 706 204 662Z',
    ),
    lift: 16,
    swell: 40,
    edge: 60,
    loose: 40,
    waves: 4,
    seams: [1, 2, 3, 4, 5].map((row) =>
      stitch(
        `M${196 - row * 10} ${672 + row * 19}Q450 ${588 + row * 20} ${704 + row * 10} ${672 + row * 19}`,
        3,
        2.4,
      ),
    ),
  },
];

/** What is photographed, by the names of the pictures. */
export const SCENES: Record<string, Piece[]> = {
  'cushion.front': cushion,
  'cushion.back': cushionBack,
  'sticker.front': sticker,
  'cap.front': cap,
};
