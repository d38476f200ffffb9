/** A card to wear at work, with a portrait, a name and a position. */
import { motifOf } from '../motifs';
import { mix, visible } from '../palette';
import { circle, clipped, fill, line, place, rect, soft, star, times } from '../svg';
import { isChinese, paragraph, row } from '../type';
import type { Order } from './order';
import { photoImage, standing } from './photo';

const INK = '#2B2430';
const CREAM = '#FFFBF2';
/**
 * The card has units of its own. What lies on it is placed in these, and scaled to the sheet once
 * at the end.
 */
const [WIDE, TALL] = [700, 1010];
const WINDOW = { x: 70, y: 196, width: 560, height: 500 };

/** "一只橘猫" is called 橘猫, and "A corgi" Corgi. */
export const nameIn = (subject: string) =>
  subject
    .replace(/^一?[只隻个個条條位头頭匹名]/u, '')
    .replace(/^(an?|the|my) /i, '')
    .replace(/^./, (letter) => letter.toUpperCase());

export async function staffCard({ sheet, text, photos, isEnglish }: Order): Promise<string> {
  const { width, height, random, ground, tones } = sheet;
  const [accent, back, third] = random.mixed(visible(tones, ground));
  const strap = mix(accent, INK, 0.12);
  const paper = mix(back, CREAM, 0.45);
  const [photo] = photos;
  const position = text('job');
  const subject = text('subject');
  // The first that is not empty wins. If only the position is left, it becomes the name, and the
  // pill that would repeat it is dropped below.
  const name = text('name') || nameIn(subject) || position;

  // A cut-out is 470 on its longer side around a middle at 466, so an upright one runs from 231 to
  // 701 and the window, which ends at 696, just cuts its foot. A whole photo fills the window.
  // With no photo, a motif is sought by subject and position together, and the window stays empty
  // if there is none.
  const portrait = photo?.cutOut
    ? place(
        { x: WIDE / 2, y: WINDOW.y + WINDOW.height * 0.54 },
        (await standing(photo, 'flat', sheet, WINDOW.height * 0.94)).markup,
      )
    : photo
      ? place(WINDOW, await photoImage(photo, 'flat', sheet, WINDOW))
      : // Near enough that the frame cuts it, as on a passport photo.
        place(
          { x: WIDE / 2, y: WINDOW.y + WINDOW.height * 0.62, scale: 0.98 },
          motifOf(`${subject} ${position}`)?.({ ...sheet, ground: paper }) ?? '',
        );
  // The tighter of the two limits counts: a sheet of 1000 by 1500 allows 1.143 by its width and
  // 1.233 by its height, so the card is scaled by 1.143.
  const size = Math.min((width * 0.8) / WIDE, (height * 0.83) / TALL);
  // The middle of the card lies at 0.56 of the height, a little low, to leave room for the strap.
  const top = height * 0.56 - (TALL * size) / 2;
  const card = (colour: string) => rect(0, 0, WIDE, TALL, colour, { rx: 56 });
  const head = row(isEnglish ? 'STAFF' : '工作证', isEnglish ? 'poster' : 'black', 0.35);
  const pill = row(position, isChinese(position) ? 'black' : 'poster', 0.14);
  // Long positions shrink until they take 380, and short ones stop at 46. The 1 avoids a division
  // by zero when the position is empty.
  const pillSize = Math.min(46, 380 / (pill.width || 1));
  const pillWide = pill.width * pillSize + 76;
  const middle = width / 2;
  // Bars start every 14 and are at most 11 wide, so at least 3 stays free between them and they
  // never run together.
  const bars = times(17, (index) => {
    const wide = [5, 9, 13][random.whole(0, 2)]!;
    return rect(WIDE - 300 + index * 14, TALL - 112, Math.min(wide, 11), 58, INK);
  });
  // The strap and its stars come before the card, so that the clip covers the point where the two
  // halves meet. The stars use the same line as the strap, from 150 beside the middle at -40 down
  // to the middle at `top + 20`.
  return [
    // The strap comes from above and meets in the clip.
    line(`M${middle - 150} -40L${middle} ${top + 20}L${middle + 150} -40`, strap, 58, {
      strokeLinecap: 'butt',
    }),
    ...[0.2, 0.5, 0.8].flatMap((share) =>
      [-1, 1].map((side) =>
        place(
          { x: middle + side * 150 * (1 - share), y: -40 + (top + 60) * share },
          fill(star(5, 17, 8), CREAM),
        ),
      ),
    ),
    place(
      { x: middle - (WIDE * size) / 2, y: top, scale: size },
      place({ x: 8, y: 22 }, soft(24, '#1B2330', 0.22, card('#1B2330'))),
      card(CREAM),
      clipped(card('black'), rect(0, 0, WIDE, 150, accent)),
      rect(WIDE / 2 - 74, 30, 148, 30, mix(accent, INK, 0.5), { rx: 15 }),
      rect(WIDE / 2 - 30, -44, 60, 92, '#C9CED6', { rx: 16, stroke: INK, strokeWidth: 7 }),
      head.draw(WIDE / 2, 108, 40, visible([CREAM, INK], accent, 0.4)[0]!),
      clipped(
        rect(WINDOW.x, WINDOW.y, WINDOW.width, WINDOW.height, 'black', { rx: 40 }),
        rect(WINDOW.x, WINDOW.y, WINDOW.width, WINDOW.height, paper),
        circle(WIDE / 2, WINDOW.y + WINDOW.height * 0.56, 235, mix(back, CREAM, 0.15)),
        portrait,
      ),
      rect(WINDOW.x, WINDOW.y, WINDOW.width, WINDOW.height, 'none', {
        rx: 40,
        stroke: INK,
        strokeWidth: 10,
      }),
      paragraph(
        name,
        { x: 70, y: 712, width: 560, height: 160 },
        { face: 'marker', colour: INK, largest: 124 },
      ).markup,
      name === position
        ? ''
        : rect(70, TALL - 116, pillWide, 66, third, { rx: 33, stroke: INK, strokeWidth: 7 }) +
            pill.draw(70 + pillWide / 2, TALL - 83, pillSize, INK),
      bars,
    ),
  ].join('');
}
