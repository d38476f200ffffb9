/** A photo in another look, on a sheet that suits it. */
import { DARK_PALETTES, lightness, mix } from '../palette';
import type { PhotoLook } from '../photo-looks';
import type { Sheet } from '../sheet';
import { circle, clipped, curve, around, fill, leaf, line, place, rect, star, times } from '../svg';
import type { Order } from './order';
import { photoImage, type Photo } from './photo';

/**
 * The riso and sketch drawings lie on this paper instead of the sheet's own ground.
 */
const PAPER = '#FBF6EC';

/**
 * A promise, because the photo has to be redrawn in its look before there is markup to return.
 */
type Draw = (photo: Photo, sheet: Sheet) => Promise<string>;

/** The photo fills the sheet but for an edge. */
const framed =
  (look: PhotoLook, edge: number, round = 0): Draw =>
  async (photo, sheet) => {
    const { width, height } = sheet;
    // The edge is taken off on both sides, so the picture is redrawn at just the size of its
    // opening. An edge of 0 gives the whole sheet.
    const size = { width: width - 2 * edge, height: height - 2 * edge };
    return clipped(
      rect(edge, edge, size.width, size.height, 'black', { rx: round }),
      place({ x: edge, y: edge }, await photoImage(photo, look, sheet, size)),
    );
  };

/**
 * The keys are what `photoDrawing` looks up, and need not be names of a `PhotoLook`: riso asks for
 * 'dots' and sketch for 'pen'. Another entry here can be chosen without a change elsewhere.
 */
const DRAWINGS: Record<string, Draw> = {
  async riso(photo, sheet) {
    const { width, height, tones } = sheet;
    // A cross with a ring in each corner, its middle 30 from both edges: for x = -1, width / 2 -
    // (width / 2 - 30) = 30. The arms reach 16 further, to 46, and so stay clear of the photo,
    // which begins at 62.
    const marks = [-1, 1].flatMap((x) =>
      [-1, 1].map((y) =>
        place(
          { x: width / 2 + x * (width / 2 - 30), y: height / 2 + y * (height / 2 - 30) },
          line('M-16 0H16M0 -16V16', tones[0]!, 3),
          circle(0, 0, 9, 'none', { stroke: tones[0], strokeWidth: 3 }),
        ),
      ),
    );
    return (
      rect(0, 0, width, height, PAPER) + (await framed('dots', 62)(photo, sheet)) + marks.join('')
    );
  },

  /** In an arch, between rounded forms and leaves. */
  async midcentury(photo, sheet) {
    const { width, height, ground, ink, random, tones } = sheet;
    const [first, second, third] = random.mixed(tones);
    const short = Math.min(width, height);
    // Seven points at 0.8 to 1.15 of the radius, joined to a closed curve. It is drawn around the
    // origin, so the transform alone decides where it lies.
    const blob = (x: number, y: number, r: number, colour: string) =>
      fill(
        curve(
          around(7, () => r * random.between(0.8, 1.15)),
          true,
          0.2,
        ),
        colour,
        { transform: `translate(${x} ${y})` },
      );
    const wide = width - short * 0.24;
    const tall = height - short * 0.2;
    const [left, top] = [short * 0.12, short * 0.1];
    // The arc is `wide / 2` across and `round` high. A sheet of 1000 by 1500 has 760 by 1300 for
    // the arch and gets a true half circle of 380; one of 1500 by 1000 has 1260 by 800, and a
    // flatter arc of 630 by 400 that leaves straight sides below.
    const round = Math.min(wide, tall) / 2;
    const arch = `M${left} ${top + tall}V${top + round}A${wide / 2} ${round} 0 0 1 ${left + wide} ${top + round}V${top + tall}Z`;
    // Grows upwards from its foot, hence the negative heights. The eight leaves sit at 0.2 to 0.97
    // of the stem, turn left and right by turns, and change colour after every two.
    const sprig = (x: number, y: number, high: number, turn: number) =>
      place(
        { x, y, turn },
        line(`M0 0V${-high}`, ink, 7),
        times(8, (index) =>
          place(
            { y: -high * (0.2 + index * 0.11), turn: index % 2 ? 50 : -50 },
            fill(leaf(high * 0.3, high * 0.1), index % 4 < 2 ? ink : third, {
              stroke: ink,
              strokeWidth: 5,
            }),
          ),
        ),
      );
    // Later entries cover earlier ones: the forms lie behind the arch, and the sprigs come last to
    // overlap the photo.
    return [
      rect(0, 0, width, height, ground),
      blob(width * 0.12, height * 0.2, short * 0.26, first),
      blob(width * 0.9, height * 0.74, short * 0.28, second),
      circle(width * 0.9, height * 0.12, short * 0.075, third),
      clipped(
        fill(arch, 'black'),
        place(
          { x: left, y: top },
          await photoImage(photo, 'flat', sheet, { width: wide, height: tall }),
        ),
      ),
      sprig(short * 0.1, height * 0.985, short * 0.34, 6),
      sprig(width - short * 0.07, height * 0.985, short * 0.24, -8),
    ].join('');
  },

  async sketch(photo, sheet) {
    return rect(0, 0, sheet.width, sheet.height, PAPER) + (await framed('pen', 0)(photo, sheet));
  },

  async pixels(photo, sheet) {
    const { width, height, ground, tones } = sheet;
    // A light ground would make the dark line of the frame vanish, so the first dark palette
    // stands in for it.
    const dark = lightness(ground) < 0.45 ? ground : DARK_PALETTES[0]!.ground;
    const cell = Math.min(width, height) / 50;
    // Two crossing rectangles, each a cell short at two opposite ends, leave out one cell at every
    // corner. That gives the stepped corner of a pixel drawing.
    const frame = (edge: number, colour: string) =>
      rect(edge, edge + cell, width - 2 * edge, height - 2 * edge - 2 * cell, colour) +
      rect(edge + cell, edge, width - 2 * edge - 2 * cell, height - 2 * edge, colour);
    // The frames begin at 2 and 3 cells, so one cell of each colour shows before the photo covers
    // the rest.
    const photoEdge = cell * 4;
    return (
      rect(0, 0, width, height, mix(tones[0]!, dark, 0.1)) +
      frame(cell * 2, dark) +
      frame(cell * 3, '#FFF8EC') +
      (await framed('pixels', photoEdge)(photo, sheet))
    );
  },

  /** A window flower: the picture in the middle of a scalloped sheet. */
  async papercut(photo, sheet) {
    const { width, height } = sheet;
    const [red, cream] = ['#C8232C', '#FFF3E0'];
    // The scallops reach 1.085 times this radius, about 0.477 of the shorter side, so they stay on
    // the sheet.
    const radius = Math.min(width, height) * 0.44;
    const inner = radius * 0.8;
    const image = await photoImage(
      photo,
      'cut',
      { ...sheet, ink: red, ground: cream },
      { width: inner * 2, height: inner * 2 },
    );
    const count = 24;
    // The inner `place` lifts the piece to the rim and the outer one turns it around the middle.
    // With 24 pieces a step is 15 degrees, so a turn of 7.5 puts the leaves halfway between the
    // dots.
    const ring = (r: number, draw: string, turn = 0) =>
      times(count, (index) =>
        place({ turn: (index * 360) / count + turn }, place({ y: -r }, draw)),
      );
    // The last two circles hide the cut edge of the photo: cream covers the 10 outside `inner`,
    // and red the 16 inside it.
    return (
      rect(0, 0, width, height, cream) +
      place(
        { x: width / 2, y: height / 2 },
        circle(0, 0, radius, red),
        ring(radius, circle(0, 0, radius * 0.085, red)),
        ring(radius * 0.985, circle(0, 0, radius * 0.035, cream)),
        ring(radius * 0.87, fill(leaf(radius * 0.085, radius * 0.03), cream), 7.5),
        ring(radius * 0.895, fill(star(4, radius * 0.03, radius * 0.011), cream)),
        clipped(circle(0, 0, inner, 'black'), place({ x: -inner, y: -inner }, image)),
        circle(0, 0, inner + 5, 'none', { stroke: cream, strokeWidth: 10 }),
        circle(0, 0, inner - 8, 'none', { stroke: red, strokeWidth: 16 }),
      )
    );
  },
};

/** `look` is what was chosen; a style without a drawing of its own shows the photo in flat colours. */
export async function photoDrawing({ sheet, photos }: Order, look: string): Promise<string> {
  const [photo] = photos;
  // `hasOwn` keeps a look such as 'toString' from finding something that every object inherits.
  const draw = Object.hasOwn(DRAWINGS, look) ? DRAWINGS[look]! : DRAWINGS.midcentury!;
  return photo ? draw(photo, sheet) : '';
}
