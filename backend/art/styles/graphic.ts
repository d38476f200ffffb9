/** Shape, colour and words. */
import { lettering } from '../lettering';
import { distance, LIGHT_PALETTES, lightness, mix, visible } from '../palette';
import { onDisc, type Sheet, type Style } from '../sheet';
import { arc, arcAngle, halves, isChinese, lockup, row } from '../type';
import {
  around,
  circle,
  clipped,
  curve,
  defined,
  el,
  ellipse,
  fill,
  gradient,
  leaf,
  line,
  place,
  polygon,
  rect,
  star,
  times,
  type Point,
} from '../svg';

/**
 * Cuts the page into square tiles, paints each with one of the shapes in two or three colours, and
 * with a guest lays a plain square and a disc over the middle. The shapes are drawn on a 100 by
 * 100 field and scaled to the tile, so a new one only has to fill that field.
 */
function bauhaus({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  const columns = guest ? 4 : random.pick([3, 4, 5]);
  const size = width / columns;
  // Rounded up, so the last row may run past the bottom edge instead of leaving a bare strip.
  const rows = Math.ceil(height / size);
  const shapes: ((colour: string, second: string) => string)[] = [
    (colour) => fill('M0 0H100A100 100 0 0 1 0 100Z', colour),
    (colour, second) =>
      fill('M0 0H100A100 100 0 0 1 0 100Z', colour) + fill('M0 0H50A50 50 0 0 1 0 50Z', second),
    (colour) => fill('M0 0A50 50 0 0 0 100 0ZM0 50A50 50 0 0 0 100 50Z', colour),
    (colour, second) => circle(50, 50, 50, colour) + circle(50, 50, 22, second),
    (colour) => fill('M0 0L100 100H0Z', colour),
    (colour, second) =>
      times(5, (index) => rect(0, index * 20, 100, 10, index === 2 ? second : colour)),
    (colour, second) => rect(0, 0, 50, 100, colour) + fill('M50 0A50 50 0 0 1 50 100Z', second),
    (colour) =>
      fill(
        'M0 0Q0 50 50 50Q0 50 0 100M50 50Q100 50 100 0Q50 0 50 50Q50 100 100 100Q100 50 50 50M0 0Q50 0 50 50Q50 100 0 100Q0 50 50 50Q0 50 0 0',
        colour,
      ),
  ];
  const tiles = times(columns * rows, (index) => {
    // The ground stands twice in the pool, which makes it the likeliest backing. The front colours
    // are then filtered against that backing, since a shape in nearly the same colour would
    // vanish; where only one colour passes, the second falls back to the backing and reads as a
    // cut-out.
    const [back, front, second] = random.mixed([ground, ground, ink, ...tones]);
    const clear = visible([front, second, ink, ground], back, 0.25);
    const turn = random.pick([0, 90, 180, 270]);
    const x = (index % columns) * size;
    const y = Math.floor(index / columns) * size;
    // The extra unit in width and height lets each backing run under the next tile, which hides
    // hairline seams. The inner shift by -50 puts the shape's middle at the origin, so the quarter
    // turn keeps it inside its own tile.
    return (
      rect(x, y, size + 1, size + 1, back) +
      place(
        { x: x + size / 2, y: y + size / 2, turn, scale: size / 100 },
        place({ x: -50, y: -50 }, random.pick(shapes)(clear[0]!, clear[1] ?? back)),
      )
    );
  });
  if (!guest) return tiles;
  const [plate, back] = random.mixed(visible(tones, ink));
  // The guest takes the middle of the grid, as large as the tiles are.
  const radius = size * (height > width * 1.2 ? 1.5 : 1);
  // On tall pages the centre sits on a half row so that the square's top and bottom meet row
  // edges. For 1000 by 1500, size is 250, rows is 6, radius is 375 and y is 625: the square runs
  // from 250 to 1000, exactly three rows.
  const y = height > width * 1.2 ? size * (Math.floor(rows / 2) - 0.5) : height / 2;
  return (
    tiles +
    rect(width / 2 - radius, y - radius, radius * 2, radius * 2, back) +
    onDisc(guest, { x: width / 2, y, radius, colour: mix(plate, '#FFF8EC', 0.5) })
  );
}

/**
 * The poster sets the first entry large and the second at its foot; riso and aura take only the
 * second, as a small caption.
 */
const PHRASES: [chinese: string, latin: string][] = [
  ['好运', 'GOOD LUCK'],
  ['自由', 'FREE'],
  ['山海', 'HILLS & SEA'],
  ['开心', 'HAPPY'],
  ['大吉', 'ALL IS WELL'],
  ['平安', 'PEACE'],
  ['加油', 'KEEP GOING'],
  ['生活', 'LIVING'],
  ['春天', 'SPRING'],
  ['夏日', 'SUMMER'],
  ['秋风', 'AUTUMN'],
  ['冬天', 'WINTER'],
  ['干饭', 'LET US EAT'],
  ['不上班', 'DAY OFF'],
  ['打工人', 'HARD WORKER'],
  ['发财', 'GET RICH'],
  ['半日闲', 'HALF A DAY'],
  ['光', 'LIGHT'],
  ['喜', 'JOY'],
  ['福', 'BLESSING'],
  ['茶', 'TEA TIME'],
  ['月光', 'MOONLIGHT'],
];

/**
 * Fits the words into a box first, then places the shape behind them by the size they came out at,
 * so the lockup has to be made before the backdrop. A guest takes the upper part of the page and
 * pushes that box down.
 */
function poster({ width, height, random, ground, ink, tones, words, guest }: Sheet): string {
  // Given words or a guest rule out a stock phrase. A guest without words leaves the phrase empty,
  // and the code further down tests for that to centre things on the page instead.
  const [phrase, latin] = words || guest ? [words ?? '', ''] : random.pick(PHRASES);
  const clear = visible(tones, ground);
  // The letters reach beyond the shape behind them, so the ink has to show on both colours.
  const [first] = random.mixed(
    [...clear].sort((one, other) => distance(other, ink) - distance(one, ink)).slice(0, 2),
  );
  const second = random.pick(visible(clear, first));
  const short = Math.min(width, height);
  // The foot is reserved only when there is a Latin line to stand in it.
  const [edge, foot] = [short * 0.085, latin ? short * 0.14 : 0];
  // Height kept free for the guest. With words on a page 1000 by 1000, edge is 85 and the words
  // start at 645; the disc has its centre at 345 and a radius of 260, so it ends at 605, 40 clear
  // of them. Change this share together with the disc's 0.26.
  const above = !guest ? 0 : words ? height * 0.56 : height * 0.8;
  const set = lockup(
    phrase,
    {
      x: edge,
      y: edge + above,
      width: width - 2 * edge,
      height: height - 2 * edge - foot - above,
    },
    'poster',
  );
  const middle = { x: width / 2, y: phrase ? set.top + set.height / 2 : height / 2 };
  const reach = phrase ? set.height * 0.5 + 90 : short;
  // Each backdrop is a function and only the picked one is called, so the others neither build
  // markup nor draw numbers from random. The 24 rays stand 15 degrees apart, which closes the full
  // turn.
  const behind = random.pick([
    () => circle(middle.x, middle.y, Math.min(width * 0.46, reach), first),
    () =>
      times(24, (index) =>
        place({ ...middle, turn: index * 15 }, fill(`M0 0L-90 -1700H90Z`, mix(ground, first, 0.4))),
      ),
    () =>
      rect(edge * 0.5, edge * 0.5, width - edge, height - edge, 'none', {
        stroke: first,
        strokeWidth: short * 0.022,
      }),
    () =>
      times(9, (index) =>
        rect(0, (index * height) / 9, width, height / 18, mix(ground, first, 0.3)),
      ),
    () =>
      fill(
        curve(
          around(9, () => short * random.between(0.38, 0.52)).map(
            ([x, y]) => [x + middle.x, y * Math.min(1.4, height / width) + middle.y] as Point,
          ),
          true,
        ),
        first,
      ),
  ])();
  const aside = short * 0.014;
  const below = row(latin, 'poster', 0.22);
  // Paint order matters here: backdrop, guest, the words in the second colour with a slight
  // offset, then the same words in ink on top, which leaves the first pass showing as a shadow. An
  // empty Latin line may have no width, hence the 1 in the divisor.
  return (
    behind +
    (guest
      ? onDisc(guest, {
          x: width / 2,
          y: words ? edge + height * 0.26 : height / 2,
          radius: words ? Math.min(width * 0.4, height * 0.26) : short * 0.42,
          colour: mix(second, '#FFF8EC', 0.5),
        })
      : '') +
    set.draw(second, { aside }) +
    set.draw(ink) +
    below.draw(
      width / 2,
      height - edge - foot * 0.25,
      Math.min(short * 0.06, (width * 0.8) / (below.width || 1)),
      ink,
    )
  );
}

/** Checks and stripes that swim, as on record sleeves of the seventies. */
function groovy({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  // The code below reads colours up to index 3, so a palette needs at least four tones.
  const colours = random.mixed(tones);
  const swing = random.between(60, 130);
  const short = Math.min(width, height);
  // Stays undefined without a guest, which both patterns below use to choose their own
  // centrepiece. The eight petals are laid twice, first in ink and 26 larger, then in cream; the
  // cream covers the ink where petals overlap, so only the outline of the whole flower remains.
  const inFlower =
    guest &&
    place(
      { x: width / 2, y: height / 2 },
      ...[
        [ink, 26],
        ['#FFF8EC', 0],
      ].map(([colour, rim]) =>
        times(8, (index) =>
          place(
            { turn: index * 45 },
            circle(0, -short * 0.31, short * 0.135 + Number(rim), String(colour)),
          ),
        ),
      ),
    ) +
      onDisc(guest, {
        x: width / 2,
        y: height / 2,
        radius: short * 0.31,
        colour: mix(colours[1], '#FFF8EC', 0.3),
        rim: ink,
      });
  if (random.chance(0.5)) {
    const bands = 9;
    // The edges sway by up to swing to either side, so the bands are spread over the page plus
    // that sway. With width 1000 and swing 100 a band is about 133 wide; the outermost edges, -1
    // and 10, stay beyond -133 and 1133, so no bare margin appears.
    const wide = (width + swing * 2) / bands;
    const at = (index: number): Point[] =>
      Array.from({ length: 7 }, (_, step) => [
        index * wide - swing + Math.sin(step * 1.15) * swing,
        (step / 6) * height,
      ]);
    // One edge is followed down and the next one back up; slice(1) drops the second curve's
    // opening command so that both form a single outline. Neighbouring bands compute their common
    // edge with the same index, so they meet without a gap.
    const stripes = times(bands + 2, (index) => {
      const left = at(index - 1);
      const right = at(index).reverse();
      return fill(`${curve(left)}L${curve(right).slice(1)}Z`, [ground, ...colours][index % 5]!);
    });
    return (
      stripes +
      (inFlower ??
        place(
          { x: width / 2, y: height / 2 },
          fill(
            star(
              random.pick([5, 8, 12]),
              Math.min(width, height) * 0.3,
              Math.min(width, height) * 0.17,
            ),
            ink,
            { stroke: ground, strokeWidth: 26, strokeLinejoin: 'round' },
          ),
        ))
    );
  }
  const columns = 8;
  const rows = Math.round((columns * height) / width);
  // A corner depends on its column and row alone, so the cells around it agree on where it lies
  // and the bent grid stays closed.
  const knot = (column: number, row: number): Point => [
    (column * width) / columns + Math.sin(row * 0.9 + column * 0.4) * swing * 0.5,
    (row * height) / rows + Math.cos(column * 0.9) * swing * 0.5,
  ];
  let checks = '';
  // Starts two cells outside the page and ends beyond the far side, because corners move by up to
  // half the swing and would otherwise pull the pattern off the edges. The remainder can be -1 out
  // there, which still counts as true, so the alternation holds for negative indices.
  for (let row = -2; row <= rows + 1; row += 1) {
    for (let column = -2; column <= columns + 1; column += 1) {
      if ((row + column) % 2) continue;
      checks += fill(
        polygon([
          knot(column, row),
          knot(column + 1, row),
          knot(column + 1, row + 1),
          knot(column, row + 1),
        ]),
        colours[0],
      );
    }
  }
  // The petals go down twice: first in ink with a stroke of 22, half of which lies outside the
  // shape, then in plain colour. The second pass hides the inner lines and leaves an 11 wide
  // contour around the flower.
  const flower = (x: number, y: number, r: number, colour: string) =>
    place(
      { x, y, turn: random.between(0, 70) },
      ...[11, 0].map((edge) =>
        times(6, (index) =>
          place(
            { turn: index * 60 },
            circle(
              0,
              -r * 0.6,
              r * 0.4,
              edge ? ink : colour,
              edge ? { stroke: ink, strokeWidth: edge * 2 } : undefined,
            ),
          ),
        ),
      ),
      circle(0, 0, r * 0.3, colours[2], { stroke: ink, strokeWidth: 11 }),
    );
  const size = Math.min(width, height);
  if (inFlower) return checks + inFlower;
  return (
    checks +
    flower(width * 0.34, height * 0.32, size * 0.24, '#FFF8EC') +
    flower(width * 0.7, height * 0.64, size * 0.28, colours[1]) +
    flower(width * 0.22, height * 0.78, size * 0.15, colours[3])
  );
}

/** Two or three inks over each other, with coarse dots, as from a stencil printer. */
function riso({ width, height, random, ground, tones, guest }: Sheet): string {
  const paper = mix(ground, '#FBF6EC', 0.75);
  // Light tones are left out because they would hardly show when multiplied onto the paper. The
  // page without a guest uses three inks, so that many tones must stay below 0.72.
  const inks = random.mixed(tones.filter((tone) => lightness(tone) < 0.72));
  const size = Math.min(width, height);
  // Returns a pattern as two parts: the markup has to be put on the page, and the ref then serves
  // as a fill colour. A dot of radius 6.5 in a step of 22 covers about 27 percent of the paper,
  // and one of 5 in 16 about 31 percent.
  const dots = (colour: string, step: number, r: number) =>
    defined(
      'pattern',
      { width: step, height: step, patternUnits: 'userSpaceOnUse', patternTransform: 'rotate(30)' },
      circle(step / 2, step / 2, r, colour),
    );
  // The index sets the height, at 30, 50 or 70 percent of the page, while place and form are drawn
  // anew on every call. It uses hillside, declared after it, so it must not be called before that
  // line has run.
  const shape = (colour: string, index: number) => {
    const x = width * random.between(0.32, 0.68);
    const y = height * (0.3 + index * 0.2);
    const r = size * random.between(0.22, 0.32);
    return random.pick([
      () => circle(x, y, r, colour),
      () => fill(curve(hillside(x, y, r), true), colour),
      () =>
        place(
          { x, y, turn: random.pick([0, 45, 90]) },
          fill(`M${-r} 0A${r} ${r} 0 0 1 ${r} 0Z`, colour),
        ),
      () =>
        place(
          { x, y, turn: random.between(-30, 30) },
          ...[-2, -1, 0, 1, 2].map((step) => rect(-r, step * r * 0.42, r * 2, r * 0.2, colour)),
        ),
      () => place({ x, y: y + r }, fill(leaf(r * 2.1, r * 0.9), colour)),
    ])();
  };
  const hillside = (x: number, y: number, r: number): Point[] =>
    around(7, () => r * random.between(0.7, 1.2)).map(([px, py]) => [x + px, y + py]);
  const coarse = dots(inks[1], 22, 6.5);
  const fine = dots(inks[0], 16, 5);
  // Multiplying lets overlaps darken as inks do, and the result does not hinge on which ink comes
  // first. The paper has to lie beneath, as it gives the inks something to multiply with.
  const multiply = { style: 'mix-blend-mode:multiply' };
  if (guest)
    return (
      rect(0, 0, width, height, paper) +
      coarse.markup +
      el('g', multiply, circle(width * 0.64, height * 0.38, size * 0.3, inks[1])) +
      el('g', multiply, circle(width * 0.28, height * 0.72, size * 0.24, coarse.ref)) +
      onDisc(guest, { x: width / 2, y: height / 2, radius: size * 0.4, colour: 'none' }) +
      el('g', multiply, rect(width * 0.08, height * 0.9, width * 0.84, 16, inks[0]))
    );
  // The dotted layers reuse indices 0 and 2, so they land at the same height as two of the solid
  // shapes and often cross them, but with a form and position of their own.
  return (
    rect(0, 0, width, height, paper) +
    coarse.markup +
    fine.markup +
    el('g', multiply, shape(inks[0], 0)) +
    el('g', multiply, shape(inks[1], 1)) +
    el('g', multiply, shape(inks[2], 2)) +
    el('g', multiply, shape(coarse.ref, 0)) +
    el('g', multiply, shape(fine.ref, 2)) +
    lettering(random.pick(PHRASES)[1], width * 0.07, height * 0.94, {
      size: 25,
      spacing: 0.3,
      anchor: 'start',
      colour: inks[0],
    })
  );
}

const BADGES = [
  ['GO OUTSIDE', 'SINCE 1998'],
  ['MOUNTAIN CLUB', 'WEEKENDS ONLY'],
  ['STAY WILD', 'NORTH LAKE'],
  ['SLOW CAMP', 'FRESH AIR'],
  ['SUNDAY HIKERS', 'NO HURRY'],
  ['HELLO OCEAN', 'SALT & SUN'],
] as const;

/** Words around a badge: above its middle as long as they fit there, then below it as well. */
function ring(words: string, below: string, colour: string, accent: string): string {
  // Halfway between the inner disc at 298 and the thin circle at 444 that the badge draws, so a
  // change to either of those has to move this too.
  const RADIUS = 371;
  const face = isChinese(words) ? 'black' : 'poster';
  const spacing = isChinese(words) ? 0.16 : 0.12;
  const angle = (text: string, size: number) =>
    arcAngle(text, { radius: RADIUS, size, face, spacing });
  // Measures the text at size 100 and scales from there, taking the angle to grow in step with the
  // size. Text that spans 200 degrees at 100 and may take 160 gets size 80; short text stops at
  // 98.
  const sizeFor = (text: string, most: number) => Math.min(98, (100 * most) / angle(text, 100));
  const set = (text: string, size: number, isBelow: boolean) =>
    arc(text, { radius: RADIUS, size, face, spacing, colour, below: isBelow });
  const stars = (from: number) =>
    [-1, 1]
      .map((side) =>
        place({ turn: side * from }, place({ y: -RADIUS }, fill(star(5, 27, 12), accent))),
      )
      .join('');
  if (!words)
    return times(24, (index) =>
      place(
        { turn: index * 15 },
        place({ y: -RADIUS }, index % 2 ? circle(0, 0, 12, colour) : fill(star(5, 30, 13), accent)),
      ),
    );
  // Both texts share the smaller of their two sizes so that they look alike. The stars go midway
  // between the text ends: if the words take 160 degrees and the lower text 120, the ends lie at
  // 80 and 120 from the top and the stars at 100.
  if (below) {
    const size = Math.min(sizeFor(words, 160), sizeFor(below, 130), 78);
    const [above, under] = [angle(words, size) / 2, 180 - angle(below, size) / 2];
    return set(words, size, false) + set(below, size, true) + stars((above + under) / 2);
  }
  // One line may take up to 236 degrees. If that forces the size under 62, the words are split in
  // two instead of shrinking further.
  const single = sizeFor(words, 236);
  if (single >= 62) {
    const half = angle(words, single) / 2;
    // What the words leave free is divided evenly.
    const gap = 360 - 2 * half;
    const marks = gap > 150 ? [-2, -1, 0, 1, 2] : [-1, 0, 1];
    // Marks are centred on the bottom, with a star in the middle and dots beside it. Words of 236
    // degrees leave 124, which gives three marks; 124 / 4 is 31, held to 24, so they sit at 156,
    // 180 and 204.
    const step = Math.min(24, gap / (marks.length + 1));
    return (
      set(words, single, false) +
      marks
        .map((mark) =>
          place(
            { turn: 180 + mark * step },
            place({ y: -RADIUS }, mark ? circle(0, 0, 11, colour) : fill(star(5, 34, 15), accent)),
          ),
        )
        .join('')
    );
  }
  const [top = '', bottom = ''] = halves(words);
  // The floor of 30 wins over the fit, so very long words stay legible even if they take more than
  // 158 degrees. At 158 each half ends 11 degrees short of the stars at the sides.
  const size = Math.max(30, Math.min(sizeFor(top, 158), sizeFor(bottom, 158), 90));
  return set(top, size, false) + set(bottom, size, true) + stars(90);
}

/**
 * Builds the emblem around the origin in fixed units and scales it to the page as the last step.
 * From back to front come the dark seal, the clipped picture, its rim and the lettering from ring.
 */
function badge({ width, height, random, ground, ink, warm, cool, words, guest }: Sheet): string {
  const [sun, second] = random.mixed(visible(warm, ground));
  const land = random.mixed(visible(cool, ground));
  // The lettering is in the pale paper colour and needs a dark seal under it. On a dark ground the
  // seal is therefore a deeper shade of that ground, not the ink.
  const dark = lightness(ground) < 0.45 ? mix(ground, '#000000', 0.45) : ink;
  const paper = mix(ground, '#FFF8EC', 0.94);
  const [top, bottom] = words || guest ? [words ?? '', ''] : random.pick(BADGES);
  // The scenes are wider than the disc, reaching 330 where the clip ends at 298, so their straight
  // outer edges stay hidden.
  const inner = random.pick([
    // A tent under peaks
    () =>
      fill('M-330 120L-130 -170L-30 -30L90 -220L330 120Z', land[0]) +
      fill('M-130 -170L-176 -104L-120 -84L-84 -108ZM90 -220L44 -146L100 -110L136 -156Z', paper) +
      fill('M-330 110H330V330H-330Z', land[1]) +
      fill('M-130 210L0 40L130 210Z', sun, {
        stroke: dark,
        strokeWidth: 12,
        strokeLinejoin: 'round',
      }) +
      fill('M-34 210L0 90L34 210Z', dark),
    // Waves
    () =>
      times(4, (row) =>
        times(6, (index) =>
          circle(
            -300 + index * 124 + (row % 2) * 62,
            90 + row * 62,
            74,
            row % 2 ? land[0] : land[1],
            { stroke: paper, strokeWidth: 9 },
          ),
        ),
      ),
    // Pines and a lake
    () =>
      [-250, -170, -70, 60, 170, 250]
        .map((x, index) =>
          [0, 1, 2]
            .map((row) =>
              fill(
                `M${x} ${-170 + row * 66 + (index % 2) * 44}L${x + 44 + row * 20} ${-64 + row * 66 + (index % 2) * 44}H${x - 44 - row * 20}Z`,
                mix(land[index % 2]!, dark, row * 0.12),
              ),
            )
            .join(''),
        )
        .join('') +
      fill('M-330 110H330V330H-330Z', mix(land[0], paper, 0.35)) +
      line('M-150 160H60M-40 200H170M-120 244H20', paper, 10),
  ])();
  // The seal reaches at most 486 from the centre, and 1020 units span the shorter side, so at
  // least 24 units of margin remain.
  return place(
    { x: width / 2, y: height / 2, scale: Math.min(width, height) / 1020 },
    fill(
      random.pick([
        star(36, 480, 452),
        star(18, 486, 462),
        curve(
          around(20, () => 474),
          true,
        ),
      ]),
      dark,
    ),
    circle(0, 0, 444, 'none', { stroke: paper, strokeWidth: 7 }),
    clipped(
      circle(0, 0, 298, 'black'),
      rect(-330, -330, 660, 660, mix(second, paper, 0.55)),
      ...(guest
        ? [guest.isPhoto ? '' : circle(0, 0, 250, mix(second, paper, 0.25)), guest.draw(298)]
        : [circle(random.between(-110, 110), -110, 105, sun), inner]),
    ),
    circle(0, 0, 298, 'none', { stroke: paper, strokeWidth: 11 }),
    ring(isChinese(top) ? top : top.toUpperCase(), bottom, paper, sun),
  );
}

/** Rounded forms and fine lines in balance, as in furniture shops of the fifties. */
function midcentury({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  // Used up to index 3, so four tones have to pass this check against the ground; the low limit of
  // 0.14 keeps most of a soft palette in.
  const colours = random.mixed(visible(tones, ground, 0.14));
  const size = Math.min(width, height);
  const blob = (x: number, y: number, r: number, colour: string) =>
    fill(
      curve(
        around(6, () => r * random.between(0.75, 1.2)).map(([px, py]) => [px + x, py + y] as Point),
        true,
        0.2,
      ),
      colour,
    );
  // Four nested arches around one centre, each 0.22 r narrower per side than the last. With
  // strokes of 0.13 r a gap of 0.09 r stays between them, and the innermost has a radius of 0.34
  // r.
  const arch = (x: number, y: number, r: number) =>
    times(4, (index) =>
      line(
        `M${x - r + index * r * 0.22} ${y + r * 0.9}V${y}A${r - index * r * 0.22} ${r - index * r * 0.22} 0 0 1 ${x + r - index * r * 0.22} ${y}V${y + r * 0.9}`,
        colours[index % 4]!,
        r * 0.13,
        { strokeLinecap: 'butt' },
      ),
    );
  // The origin is the foot of the stem, so a turn leans the whole sprig without lifting it off its
  // spot. Leaves alternate sides from a quarter up to 90 percent of the height.
  const sprig = (x: number, y: number, tall: number, turn: number) =>
    place(
      { x, y, turn },
      line(`M0 0V${-tall}`, ink, 6),
      times(6, (index) =>
        place(
          { y: -tall * (0.25 + index * 0.13), turn: index % 2 ? 48 : -48 },
          fill(leaf(tall * 0.26, tall * 0.085), random.chance(0.5) ? ink : 'none', {
            stroke: ink,
            strokeWidth: 6,
          }),
        ),
      ),
    );
  // The order gives depth: the left sprig is drawn before the disc and may pass behind it, the two
  // on the right come after and stand in front.
  if (guest)
    return (
      blob(width * 0.26, height * 0.24, size * 0.27, colours[0]) +
      blob(width * 0.78, height * 0.78, size * 0.27, colours[1]) +
      circle(width * 0.84, height * 0.17, size * 0.1, colours[2]) +
      sprig(width * 0.1, height * 0.95, height * 0.5, -6) +
      onDisc(guest, {
        x: width / 2,
        y: height / 2,
        radius: size * 0.37,
        colour: mix(colours[3], '#FFF8EC', 0.45),
      }) +
      sprig(width * 0.86, height * 0.96, height * 0.36, 12) +
      sprig(width * 0.76, height * 0.98, height * 0.22, -8)
    );
  return (
    blob(width * 0.34, height * 0.32, size * 0.26, colours[0]) +
    blob(width * 0.7, height * 0.66, size * 0.28, colours[1]) +
    circle(
      width * random.between(0.62, 0.76),
      height * 0.22,
      size * random.between(0.1, 0.15),
      colours[2],
    ) +
    (random.chance(0.5)
      ? arch(width * 0.32, height * 0.7, size * 0.2)
      : blob(width * 0.28, height * 0.76, size * 0.15, colours[3])) +
    sprig(
      width * 0.56,
      height * 0.92,
      height * random.between(0.5, 0.66),
      random.between(-12, 12),
    ) +
    (random.chance(0.6) ? sprig(width * 0.82, height * 0.95, height * 0.3, 14) : '') +
    line(
      `M${width * 0.08} ${height * 0.5}Q${width * 0.4} ${height * 0.36} ${width * 0.92} ${height * 0.46}`,
      ink,
      5,
    )
  );
}

/** Soft light with one sharp form in it. */
function aura({ width, height, random, tones, ground, guest }: Sheet): string {
  const colours = random.mixed(tones);
  const size = Math.min(width, height);
  // Each call defines a gradient of its own and paints one circle with it. The stops keep the same
  // colour and lower only the opacity, so the glow melts into whatever is already there without a
  // visible rim.
  const glow = (x: number, y: number, r: number, colour: string) => {
    const paint = defined(
      'radialGradient',
      {},
      el('stop', { offset: '0', stopColor: colour }),
      el('stop', { offset: '0.45', stopColor: colour, stopOpacity: 0.6 }),
      el('stop', { offset: '1', stopColor: colour, stopOpacity: 0 }),
    );
    return paint.markup + circle(x, y, r, paint.ref);
  };
  const base = gradient(mix(ground, colours[0], 0.7), mix(ground, colours[1], 0.7), 60);
  // The first tone tints one end of the base, so its lightness decides whether lines and lettering
  // are dark or white.
  const light = lightness(colours[0]) > 0.62 ? '#17151F' : '#FFFFFF';
  // All forms are drawn around the origin and moved into place later. Nine ellipses at 20 degrees
  // cover only half a turn, which is enough because an ellipse looks the same upside down. The
  // last form is a crescent: a smaller disc, set off to the upper right, covers most of the light
  // one.
  const form = random.pick([
    () =>
      times(5, (index) =>
        ellipse(0, 0, size * 0.34, size * (0.34 - index * 0.075), 'none', {
          stroke: light,
          strokeWidth: 5,
        }),
      ) + line(`M0 ${-size * 0.34}V${size * 0.34}`, light, 5),
    () => fill(star(4, size * 0.32, size * 0.075), light),
    () =>
      times(9, (index) =>
        place(
          { turn: index * 20 },
          ellipse(0, 0, size * 0.32, size * 0.1, 'none', { stroke: light, strokeWidth: 4.5 }),
        ),
      ),
    () =>
      fill(
        curve(
          around(16, (index) => size * (index % 2 ? 0.2 : 0.31)),
          true,
          0.24,
        ),
        light,
      ),
    () =>
      circle(0, 0, size * 0.28, light) +
      circle(size * 0.1, -size * 0.06, size * 0.24, mix(colours[0], colours[1], 0.5)),
  ])();
  return (
    base.markup +
    rect(0, 0, width, height, base.ref) +
    glow(
      width * random.between(0.1, 0.5),
      height * random.between(0.1, 0.4),
      size * 0.75,
      colours[2],
    ) +
    glow(
      width * random.between(0.5, 0.9),
      height * random.between(0.5, 0.9),
      size * 0.7,
      colours[3],
    ) +
    glow(width / 2, height * 0.45, size * 0.5, mix(colours[1], '#FFFFFF', 0.4)) +
    (guest
      ? circle(width / 2, height / 2, size * 0.43, 'none', { stroke: light, strokeWidth: 3 }) +
        onDisc(guest, {
          x: width / 2,
          y: height / 2,
          radius: size * 0.38,
          colour: mix(colours[1], '#FFFFFF', 0.55),
        })
      : place({ x: width / 2, y: height * 0.45 }, form)) +
    lettering(guest ? '' : random.pick(PHRASES)[1], width / 2, height * 0.9, {
      size: 24,
      weight: 0.12,
      spacing: 0.7,
      colour: light,
    })
  );
}

/** Small things in even rows, for wrapping and for cloth. */
function repeat({ width, height, random, ground, ink, warm, cool, guest }: Sheet): string {
  const [first, second] = random.mixed(visible(warm, ground));
  const green = random.pick(visible(cool, ground));
  // Each figure is about 100 units across and centred on the origin, so both layouts below can
  // turn and scale it freely. The colours are fixed beforehand, which keeps every copy on the page
  // alike.
  const things = random
    .shuffled([
      () => circle(0, 10, 46, first) + place({ y: -34, turn: 50 }, fill(leaf(52, 18), green)),
      () =>
        fill('M-50 -14A50 50 0 0 0 50 -14Z', second) +
        fill('M-40 -14A40 40 0 0 0 40 -14Z', mix(second, '#FFFFFF', 0.6)),
      () =>
        times(5, (index) =>
          place({ turn: index * 72 }, ellipse(0, -30, 17, 27, mix(first, '#FFFFFF', 0.35))),
        ) + circle(0, 0, 14, second),
      () =>
        line('M0 56V-40', green, 7) +
        times(6, (index) =>
          place({ y: 34 - index * 13, turn: index % 2 ? 50 : -50 }, fill(leaf(42, 14), green)),
        ),
      () => fill(star(5, 46, 22), second),
      () => fill('M0 44Q-62 0 -46 -34Q-24 -58 0 -26Q24 -58 46 -34Q62 0 0 44Z', first),
      () =>
        fill('M-54 0Q-10 -40 30 -6L56 -28V28L30 6Q-10 40 -54 0Z', green) +
        circle(-28, -4, 5, ground),
      () =>
        fill(
          'M-40 20A26 26 0 0 1 -22 -22A32 32 0 0 1 34 -14A22 22 0 0 1 36 28H-30Z',
          mix(green, '#FFFFFF', 0.5),
        ),
      () => fill('M0 -50Q36 0 26 24A27 27 0 0 1 -26 24Q-36 0 0 -50Z', mix(green, second, 0.2)),
      () =>
        rect(-30, -14, 60, 54, first, { rx: 10 }) +
        line('M30 0Q54 4 30 26M-12 -26Q-20 -40 -8 -52M10 -26Q2 -40 14 -52', first, 8),
    ])
    .slice(0, random.whole(2, 4));
  if (guest) {
    const cell = width / 3;
    // The additional row is needed when the height is a whole number of cells: at 900 by 900 the
    // cell is 300 and the rows sit at 0, 300, 600 and 900, cut evenly by both edges.
    const rows = Math.ceil(height / cell) + 1;
    return times(4 * rows, (index) => {
      const row = Math.floor(index / 4);
      const x = ((index % 4) + (row % 2 ? 0 : 0.5)) * cell;
      // Half of the leftover height goes above the first row. At 900 by 1400 the remainder is 200,
      // so rows start at 100 and the last one on the page is at 1300, equally far from the bottom.
      const y = (row + (height % cell) / cell / 2) * cell;
      return (
        place({ x, y }, guest.draw(cell * 0.42, true)) +
        place({ x: x + cell / 2, y, scale: 0.62 }, things[row % things.length]!())
      );
    });
  }
  const step = random.pick([145, 170, 200]);
  let markup = '';
  // Rows are 0.87 of a step apart and every other one is shifted by half a step, so diagonal
  // neighbours are about 1.003 steps away, nearly the same as those in the row. Both loops run
  // past the page so that figures are cut at its edges instead of stopping short.
  for (let row = 0; row * step * 0.87 < height + step; row += 1) {
    for (let column = 0; column * step < width + step; column += 1) {
      const thing = things[(column + row * 2) % things.length]!;
      // The tilt comes from the position, not from random: seven values from -27 to 27 in steps of
      // 9, which looks loose but stays regular.
      markup += place(
        {
          x: column * step + (row % 2 ? 0 : step / 2),
          y: row * step * 0.87,
          turn: ((row * 3 + column * 5) % 7) * 9 - 27,
          scale: step / 170,
        },
        thing(),
      );
      // The shift is the reverse of the one above, which puts each dot midway between two figures
      // of its row.
      markup += circle(
        column * step + (row % 2 ? step / 2 : 0),
        row * step * 0.87,
        7,
        mix(ground, ink, 0.35),
      );
    }
  }
  return markup;
}

/**
 * The satisfies clause checks each entry against Style while keeping the exact keys in the type.
 * Riso is tied to LIGHT_PALETTES, which suits its multiplied layers, since those can only darken
 * what lies below.
 */
export const graphic = {
  bauhaus: { draw: bauhaus, scene: true },
  poster: { draw: poster },
  groovy: { draw: groovy, scene: true },
  riso: { draw: riso, scene: true, palettes: LIGHT_PALETTES },
  badge: { draw: badge },
  midcentury: { draw: midcentury, palettes: LIGHT_PALETTES },
  aura: { draw: aura, scene: true },
  repeat: { draw: repeat, scene: true },
} satisfies Record<string, Style>;
