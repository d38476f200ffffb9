/** A postcard: pictures of the way on one part, and the message with its stamp on the other. */
import { artwork, isStyleName } from '../artwork';
import { motifOf } from '../motifs';
import { mix, visible } from '../palette';
import { circle, clipped, line, place, rect, times } from '../svg';
import { isChinese, paragraph } from '../type';
import type { Order } from './order';
import { photoImage, standing } from './photo';

/**
 * Also the ground that the accent and the sender are matched to, since they lie on the card and
 * not on the sheet.
 */
const PAPER = '#FFFBF2';
const INK = '#2B2430';

type Box = { x: number; y: number; width: number; height: number };

/** How one, two or three pictures share a place. */
function shares({ x, y, width, height }: Box, count: number, gap: number): Box[] {
  // Two pictures split the height evenly; three give the first 60 percent and set the others side
  // by side below. With a height of 510 and a gap of 10, the first is 250 high of two, or 300 of
  // three. Any count but 1 or 2 is laid out as three.
  if (count === 1) return [{ x, y, width, height }];
  const large = (height - gap) * (count === 2 ? 0.5 : 0.6);
  const rest = { y: y + large + gap, height: height - large - gap };
  const first = { x, y, width, height: large };
  if (count === 2) return [first, { x, width, ...rest }];
  const half = (width - gap) / 2;
  return [first, { x, width: half, ...rest }, { x: x + half + gap, width: half, ...rest }];
}

export async function postcard(
  { sheet, text, photos }: Order,
  stampStyle: string,
): Promise<string> {
  const { width, height, random, tones, ground } = sheet;
  const [accent] = random.mixed(visible(tones, PAPER, 0.3));
  // A sheet that is square or barely wider counts as upright, with the picture above the writing.
  const lies = width > height * 1.05;
  const edge = Math.min(width, height) * 0.05;
  const card = { x: edge, y: edge, width: width - 2 * edge, height: height - 2 * edge };
  const inset = edge * 0.62;
  const picture: Box = lies
    ? {
        x: card.x + inset,
        y: card.y + inset,
        width: card.width * 0.54,
        height: card.height - 2 * inset,
      }
    : {
        x: card.x + inset,
        y: card.y + inset,
        width: card.width - 2 * inset,
        height: card.height * 0.52,
      };
  // What the picture leaves free. On 1500 by 1000 the edge is 50 and the inset 31, so the picture
  // runs from 81 to 837, and the writing from about 877 to 1410, with the same margin of 1.3
  // insets on both sides.
  const writing: Box = lies
    ? {
        x: picture.x + picture.width + inset * 1.3,
        y: picture.y,
        width: card.x + card.width - inset * 1.3 - (picture.x + picture.width + inset * 1.3),
        height: picture.height,
      }
    : {
        x: picture.x,
        y: picture.y + picture.height + inset,
        width: picture.width,
        height: card.y + card.height - inset - (picture.y + picture.height + inset),
      };

  // `shares` knows places for three at most, so further photos are left out.
  const shown = photos.slice(0, 3);
  // A cut-out stands in the middle of its tinted place, its longer side at 0.9 of the place's
  // shorter one, so it fits whichever way it lies. A whole photo fills the place. Without photos a
  // drawn village takes the picture's part.
  const pictures = shown.length
    ? await Promise.all(
        shares(picture, shown.length, inset * 0.5).map(async (place0, index) =>
          clipped(
            rect(place0.x, place0.y, place0.width, place0.height, 'black', { rx: 14 }),
            rect(place0.x, place0.y, place0.width, place0.height, mix(accent, PAPER, 0.6)),
            shown[index]!.cutOut
              ? place(
                  { x: place0.x + place0.width / 2, y: place0.y + place0.height / 2 },
                  (
                    await standing(
                      shown[index]!,
                      'flat',
                      sheet,
                      Math.min(place0.width, place0.height) * 0.9,
                    )
                  ).markup,
                )
              : place(place0, await photoImage(shown[index]!, 'flat', sheet, place0)),
          ),
        ),
      )
    : [
        clipped(
          rect(picture.x, picture.y, picture.width, picture.height, 'black', { rx: 14 }),
          artwork({ style: 'village', seed: random.next() }, picture),
        ),
      ];

  // Bound by both sides of the writing, so that the stamp, 1.22 times as high as wide, takes no
  // more than about 0.39 of the height from the message.
  const stampWide = Math.min(writing.width * 0.42, writing.height * 0.32);
  const stamp = {
    x: writing.x + writing.width - stampWide,
    y: writing.y,
    width: stampWide,
    height: stampWide * 1.22,
  };
  // Dots in the colour of the paper bite into the edge of the stamp. The step of about 17 is
  // stretched until the dots land on both corners: a length of 200 gives 12 steps of 16.7 and 13
  // dots.
  const teeth = (length: number, at: (offset: number) => readonly [number, number]) => {
    const count = Math.round(length / 17);
    return times(count + 1, (index) => circle(...at((index * length) / count), 5, PAPER));
  };
  // A style that `artwork` does not know falls back to koi.
  const stampArt = isStyleName(stampStyle) ? stampStyle : 'koi';
  const sender = motifOf(text('subject'))?.({ ...sheet, ground: PAPER });
  // 0 without a motif for the subject, which also lets the lines at the foot start at the left
  // edge.
  const senderSize = sender ? Math.min(writing.width * 0.42, writing.height * 0.3) : 0;
  // Ends 0.7 insets above the sender or the lines, whichever is higher. The 90 is the height of
  // the topmost line above the foot: 6 + 2 * 42.
  const message = {
    x: writing.x,
    y: stamp.y + stamp.height + inset * 0.7,
    width: writing.width,
    height: writing.height - stamp.height - inset * 1.4 - Math.max(senderSize, 90),
  };
  const foot = writing.y + writing.height;
  // Left of the stamp by 0.2 of its width, while the outer ring has a radius of 0.34, so the mark
  // is partly on the stamp and partly on the card.
  const postmark = {
    x: stamp.x - stampWide * 0.2,
    y: stamp.y + stamp.height * 0.56,
  };
  // Painted from back to front: the teeth must follow the stamp that they bite into, and the
  // postmark must follow both.
  return [
    place(
      { y: 8 },
      rect(card.x, card.y, card.width, card.height, mix(ground, INK, 0.25), { rx: 26 }),
    ),
    rect(card.x, card.y, card.width, card.height, PAPER, { rx: 26 }),
    ...pictures,
    rect(stamp.x, stamp.y, stamp.width, stamp.height, mix(accent, '#FFFFFF', 0.72)),
    artwork(
      { style: stampArt, seed: random.next() },
      {
        x: stamp.x + 14,
        y: stamp.y + 14,
        width: stamp.width - 28,
        height: stamp.height - 28,
      },
    ),
    teeth(stamp.width, (offset) => [stamp.x + offset, stamp.y]),
    teeth(stamp.width, (offset) => [stamp.x + offset, stamp.y + stamp.height]),
    teeth(stamp.height, (offset) => [stamp.x, stamp.y + offset]),
    teeth(stamp.height, (offset) => [stamp.x + stamp.width, stamp.y + offset]),
    place(
      postmark,
      circle(0, 0, stampWide * 0.34, 'none', { stroke: INK, strokeWidth: 4, opacity: 0.55 }),
      circle(0, 0, stampWide * 0.25, 'none', { stroke: INK, strokeWidth: 3, opacity: 0.55 }),
      times(4, (index) => {
        // Taking off 1.5 spreads the four waves evenly above and below the middle of the mark.
        const y = (index - 1.5) * stampWide * 0.11;
        // Just outside the outer ring; from there each wave runs 132 to the left in three swings
        // of 44.
        const from = -stampWide * 0.36;
        return line(`M${from} ${y}q-22 -12 -44 0t-44 0t-44 0`, INK, 4, { opacity: 0.45 });
      }),
    ),
    paragraph(text('words'), message, {
      face: 'marker',
      colour: mix(accent, INK, 0.75),
      largest: Math.min(width, height) * (isChinese(text('words')) ? 0.125 : 0.12),
      align: 'start',
    }).markup,
    sender
      ? place(
          { x: writing.x + senderSize * 0.46, y: foot - senderSize / 2, scale: senderSize / 860 },
          sender,
        )
      : '',
    ...[0, 1, 2].map((index) =>
      line(
        `M${writing.x + (sender ? senderSize + 20 : 0)} ${foot - 6 - index * 42}H${writing.x + writing.width}`,
        mix(PAPER, INK, 0.35),
        4,
      ),
    ),
  ].join('');
}
