/*
 * Draws a cartoon animal from SVG paths, in coordinates whose origin is the tip of its nose. A
 * figure names its ears, its mood and its things, and each name picks an entry from a table here;
 * the pen moves, turns and scales the whole to its place. The layers go from back to front:
 * outlines, ears, body, face, then the things. Since every mark goes through the pen, the same
 * code also leaves the one-coloured silhouette of a sticker when the pen has an edge.
 */
import { box, circle, ellipse, INK, type Pen, type Place } from './pen';

/**
 * The names come from the keys of the tables below, so a new entry there is a valid name at once,
 * and removing one makes typed templates that use it fail to compile.
 */
export type Figure = Place & {
  ears: keyof typeof EARS;
  mood: keyof typeof MOODS;
  fur: string;
  /** Worn or held, in the order in which they are put on. */
  things?: Thing[];
  /** Stands behind the stage of the picture, and holds its edge. */
  isBehind?: boolean;
};
export type Thing = keyof typeof THINGS;

const WHITE = '#FFFFFF';
const PINK = '#FF9AA2';
const MOUTH = '#8E2A3A';
const TEARS = '#8AD4FF';

const BODY =
  'M-158 214C-196 140-206 70-194 8C-180-102-100-158 0-158C100-158 180-102 194 8C206 70 196 140 158 214C100 226-100 226-158 214Z';

/** The left one of each pair: its shape, and what is seen inside it. */
const EARS = {
  cat: [
    'M-178-40C-196-110-194-176-176-214C-134-206-88-172-52-132Z',
    'M-156-108C-164-142-164-164-158-180C-134-172-112-156-96-138Z',
  ],
  bear: [circle(-134, -122, 56), circle(-136, -126, 30)],
  rabbit: [
    'M-118-106C-150-190-150-290-112-316C-66-330-30-240-34-142Z',
    'M-100-160C-116-220-112-270-98-282C-76-282-62-220-64-164Z',
  ],
} as const;

/** Eyes are 72 from the middle, and the mouth is about 40 below them. */
const pair = (pen: Pen, draw: (side: 1 | -1) => void) => {
  // Paths are written for the side with negative x. The second call flips them, and gets -1 so
  // that a drawing can differ between the sides.
  draw(1);
  pen.at({ mirrored: true }, () => draw(-1));
};

const MOODS = {
  happy(pen: Pen) {
    pair(pen, () => pen.line('M-104 0Q-72-46-40 0'));
    pen.shape('M-40 26Q0 38 40 26Q36 90 0 90Q-36 90-40 26Z', MOUTH, 12);
    pen.fill('M-22 74Q0 54 22 74Q12 84 0 84Q-12 84-22 74Z', PINK);
  },
  smug(pen: Pen) {
    pair(pen, (side) => {
      pen.fill('M-108-22H-38Q-42 18-73 18Q-104 18-108-22Z', WHITE);
      // The pupils must not mirror, or the figure would squint. On the second side -90 is flipped
      // to 90, so both pupils, at -56 and 90, sit 17 to the right of their eyes' middles at -73
      // and 73.
      pen.fill(circle(side === 1 ? -56 : -90, -4, 15), INK);
      pen.line('M-112-22H-36');
    });
    // The brows differ, one arched and one flat, so they are drawn outside the pair.
    pen.line('M-116-66Q-80-88-44-74', 13);
    pen.line('M44-54H112', 13);
    pen.line('M-26 52Q18 66 50 28');
  },
  tired(pen: Pen) {
    pair(pen, () => {
      pen.fill('M-106-12H-40Q-46 14-73 14Q-100 14-106-12Z', WHITE);
      pen.fill(circle(-73, -2, 11), INK);
      pen.line('M-110-12H-36');
      pen.line('M-98 32Q-73 44-50 32', 7, '#8C7A8F');
      pen.line('M-112-52L-54-64', 10);
    });
    pen.line('M-28 64Q-14 50 0 62T28 62', 13);
  },
  crying(pen: Pen) {
    pair(pen, () => {
      // The tears come first, so that the eye covers their upper end: they start at 12, and the
      // eye reaches down to 27.
      pen.shape('M-94 12C-102 70-112 130-96 208H-48C-44 130-50 70-52 12Z', TEARS, 7);
      pen.fill(circle(-73, -6, 33), INK);
      pen.fill(circle(-84, -18, 12), WHITE);
      pen.fill(circle(-62, 8, 7), WHITE);
      pen.line('M-118-56L-56-84', 13);
    });
    pen.shape('M-32 84Q-28 42 0 42Q28 42 32 84Q0 70-32 84Z', MOUTH, 12);
  },
  angry(pen: Pen) {
    pair(pen, () => {
      pen.fill(circle(-70, -4, 18), INK);
      pen.line('M-122-72L-42-34', 19);
    });
    pen.shape(box(-52, 36, 104, 42, 18), WHITE, 12);
    pen.line('M-18 38V76M18 38V76M-50 57H50', 7);
    // This mark belongs to one temple only, so it is not part of the pair.
    pen.line(
      'M112-132Q126-112 108-100M128-142Q128-118 148-116M136-88Q134-104 152-100',
      10,
      '#F0424F',
    );
  },
  shocked(pen: Pen) {
    pair(pen, () => {
      pen.shape(circle(-74, -12, 40), WHITE, 12);
      pen.fill(circle(-70, -8, 9), INK);
      pen.line('M-112-82Q-80-98-50-88', 11);
    });
    pen.shape(ellipse(0, 72, 24, 34), MOUTH, 12);
    pen.shape('M150-66C170-30 172-12 154-8C134-6 132-32 150-66Z', TEARS, 7);
  },
  pleading(pen: Pen) {
    pair(pen, () => {
      pen.fill(circle(-74, -4, 42), INK);
      pen.fill(circle(-88, -20, 16), WHITE);
      pen.fill(circle(-60, 12, 9), WHITE);
      pen.line('M-104 26Q-74 44-44 26', 8, TEARS);
      pen.line('M-116-60L-64-80', 12);
    });
    pen.line('M-24 60Q-12 74 0 60Q12 74 24 60', 12);
  },
  sleeping(pen: Pen) {
    pair(pen, () => pen.line('M-106-8Q-73 18-40-8'));
    pen.shape(ellipse(4, 58, 15, 12), MOUTH, 10);
    // The bubble is drawn after the mouth and overlaps it: it starts at x 15, and the mouth ends
    // at 19.
    pen.shape(circle(44, 36, 29), '#CDEBFF', 7);
    pen.line('M30 26Q36 16 46 17', 6, WHITE);
  },
  cool(pen: Pen) {
    // Both lenses and the bridge are one path, so no seam shows between them.
    pen.fill('M-128-44H128L122-6Q112 32 72 32Q34 32 20-14H-20Q-34 32-72 32Q-112 32-122-6Z', INK);
    pen.line('M-128-40L-186-56M128-40L186-56', 13);
    pair(pen, () => pen.line('M-102-18L-82 10M-80-20L-62 6', 8, '#7D8BA1'));
    pen.line('M-26 66Q14 78 46 48');
  },
} satisfies Record<string, (pen: Pen) => void>;

/**
 * Things draw their hands last, over the object, which makes it look held. The fur colour is
 * passed in so that the hands match the body.
 */
const hand = (pen: Pen, x: number, y: number, fur: string) =>
  pen.shape(ellipse(x, y, 34, 27), fur, 13);

const THINGS = {
  laptop(pen: Pen, fur: string) {
    pen.shape('M-132 108Q-132 94-118 94H118Q132 94 132 108L146 226H-146Z', '#C9D2DC', 13);
    pen.fill(
      'M0 142C10 128 32 134 28 152C26 166 10 174 0 184C-10 174-26 166-28 152C-32 134-10 128 0 142Z',
      '#FF6B5E',
    );
    hand(pen, -150, 158, fur);
    hand(pen, 150, 158, fur);
  },
  cup(pen: Pen, fur: string) {
    // The handle goes before the cup, whose fill then hides the ends of the line.
    pen.line('M144 124Q182 122 178 152Q174 180 138 172', 13);
    pen.shape('M64 100H152L144 206Q142 214 134 214H82Q74 214 72 206Z', '#FFFDF6', 13);
    pen.line('M92 80Q82 66 94 52T92 26M124 80Q114 66 126 52T124 26', 7, '#B9A99A');
    hand(pen, 66, 160, fur);
  },
  phone(pen: Pen, fur: string) {
    // Inside this call the origin is the middle of the phone, so its parts turn together. The hand
    // below is back in the figure's own coordinates.
    pen.at({ x: 96, y: 128, turn: -14 }, () => {
      pen.shape(box(-36, -62, 72, 124, 14), '#3B3F52', 12);
      pen.fill(circle(-16, -42, 9), '#8FA3C8');
    });
    hand(pen, 120, 168, fur);
  },
  blanket(pen: Pen, fur: string) {
    pen.shape(
      'M-246 232C-236 130-190 98-120 104Q0 122 120 104C190 98 236 130 246 232Z',
      '#7EA8F8',
      13,
    );
    pen.line('M-176 138Q0 176 176 138', 9, '#C9DCFF');
    hand(pen, -88, 108, fur);
    hand(pen, 88, 108, fur);
  },
  tie(pen: Pen) {
    pen.shape('M-24 112H24L14 140L32 206L0 232L-32 206L-14 140Z', '#E5484D', 12);
  },
  crown(pen: Pen) {
    pen.shape('M-74-146L-92-232L-42-196L0-254L42-196L92-232L74-146Q0-164-74-146Z', '#FFC93C', 13);
    pen.fill(circle(0, -184, 12), '#FF6B5E');
  },
  partyHat(pen: Pen) {
    pen.shape('M-62-142L8-292L66-140Q0-164-62-142Z', '#FF6FA3', 13);
    pen.fill(circle(-6, -200, 11), '#FFE27A');
    pen.fill(circle(26, -178, 11), '#FFE27A');
    pen.shape(circle(8, -294, 20), '#FFE27A', 11);
  },
  bow(pen: Pen) {
    pen.at({ x: 110, y: -138, turn: 24 }, () => {
      pen.shape('M0 0L-56-34Q-70 0-56 34ZM0 0L56-34Q70 0 56 34Z', '#FF6FA3', 12);
      pen.shape(circle(0, 0, 15), '#FF6FA3', 11);
    });
  },
  glasses(pen: Pen) {
    // Only outlines, without a fill, so that the eyes of the mood stay visible through the
    // glasses.
    pair(pen, () => pen.line(circle(-74, -6, 50), 12));
    pen.line('M-24-10Q0-22 24-10M-124-14L-188-32M124-14L188-32', 11);
  },
  fists(pen: Pen, fur: string) {
    hand(pen, -186, 92, fur);
    hand(pen, 186, 92, fur);
  },
  /** Holds the upper edge of whatever stands before it. */
  paws(pen: Pen, fur: string) {
    hand(pen, -112, 150, fur);
    hand(pen, 112, 150, fur);
  },
  heart(pen: Pen, fur: string) {
    pen.shape(
      'M0 122C24 84 84 100 74 148C66 182 24 198 0 222C-24 198-66 182-74 148C-84 100-24 84 0 122Z',
      '#FF5C72',
      13,
    );
    hand(pen, -84, 168, fur);
    hand(pen, 84, 168, fur);
  },
} satisfies Record<string, (pen: Pen, fur: string) => void>;

/** What one of them, standing behind something, shows in front of it. */
export function drawPaws(pen: Pen, { fur, ...place }: Figure): void {
  // Uses the same place as the figure itself, so the paws meet the body that was drawn before the
  // stage. The other fields left in the place are ignored by the pen.
  pen.at(place, () => THINGS.paws(pen, fur));
}

/** One of the round little people, 400 wide around the tip of its nose. */
export function drawFigure(pen: Pen, { ears, mood, fur, things = [], ...place }: Figure): void {
  const [ear, inside] = EARS[ears];
  pen.at(place, () => {
    // All outlines come before all fills, or a line would cross the fur where the ears meet the
    // head. The fills cover the inner half of each line, so 15 of the 30 stay visible, as wide as
    // the pen's usual line.
    for (const mirrored of [false, true]) pen.at({ mirrored }, () => pen.line(ear, 30));
    pen.line(BODY, 30);
    for (const mirrored of [false, true]) {
      pen.at({ mirrored }, () => {
        pen.fill(ear, fur);
        pen.fill(inside, PINK);
      });
    }
    // Comes after the ears, to cover their lower ends and join them to the head.
    pen.fill(BODY, fur);
    // Translucent white gives a lighter belly on fur of any colour.
    pen.fill(
      'M-104 214C-116 150-70 116 0 116C70 116 116 150 104 214C60 220-60 220-104 214Z',
      '#FFFFFF66',
    );
    // The cheeks lie under the mood, so that tears and glasses can cover them.
    pair(pen, () => pen.fill(ellipse(-128, 38, 30, 19), '#FF8FA0AA'));
    MOODS[mood](pen);
    // Later things cover earlier ones, and all of them cover the face, so the order in the list
    // matters where they overlap.
    for (const thing of things) THINGS[thing](pen, fur);
  });
}
