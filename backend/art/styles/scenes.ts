/** Places: pictures that fill the sheet. */
import { lettering } from '../lettering';
import { DARK_PALETTES, LIGHT_PALETTES, lightness, mix, visible } from '../palette';
import type { Random } from '../random';
import { onDisc, type Sheet, type Style } from '../sheet';
import { isChinese, paragraph } from '../type';
import {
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
  times,
  type Point,
} from '../svg';

/** Jagged peaks by halving and shifting; `rough` near 0 gives soft slopes. */
function peaks(random: Random, width: number, base: number, height: number, rough = 0.55): Point[] {
  // The middle starts highest, at 0.7 or more of `height`, so the ridge tends to rise from both
  // sides towards a summit.
  let heights = [random.between(0.1, 0.6), random.between(0.7, 1), random.between(0.1, 0.7)];
  // Each round puts a shifted midpoint between neighbours, so 3 points become 5, 9, 17 and at last
  // 33. The shift shrinks by `rough` each time: with 0.55 it goes from 0.32 to about 0.03, so
  // early rounds set the mountain's form and late ones the small teeth.
  for (let step = 0, shift = 0.32; step < 5; step += 1, shift *= rough) {
    heights = heights.flatMap((value, index) => {
      const next = heights[index + 1];
      return next === undefined
        ? [value]
        : [value, (value + next) / 2 + random.between(-shift, shift)];
    });
  }
  // Shifts can push a value below 0; it is cut off there so that the ridge doesn't sink under
  // `base`. Values above 1 are kept and rise past `height`.
  return heights.map((value, index) => [
    (index / (heights.length - 1)) * width,
    base - Math.max(value, 0) * height,
  ]);
}

/**
 * Nine points on a sine wave, 0.6 to 1.5 periods long as 6.3 is about a full turn. The points stay
 * between `base - height` and `base`, so callers can count on that band.
 */
function hill(random: Random, width: number, base: number, height: number): Point[] {
  const start = random.between(0, 6);
  const waves = random.between(0.6, 1.5);
  return Array.from({ length: 9 }, (_, index) => [
    (index / 8) * width,
    base - height * (0.5 + 0.5 * Math.sin(start + (index / 8) * waves * 6.3)),
  ]);
}

/** The land below an edge that runs from left to right. */
const downTo = (bottom: number, edge: string, width: number) =>
  `${edge.replace(/Z$/, '')}L${width} ${bottom}H0Z`;

/**
 * (x, y) is the dip where the two wings meet; the wing tips lie `size` to either side and 0.35
 * `size` higher.
 */
const bird = (x: number, y: number, size: number, colour: string) =>
  line(
    `M${x - size} ${y - size * 0.35}Q${x - size * 0.4} ${y - size * 0.6} ${x} ${y}Q${x + size * 0.4} ${y - size * 0.6} ${x + size} ${y - size * 0.35}`,
    colour,
    size * 0.16,
  );

function birds(random: Random, x: number, y: number, colour: string): string {
  return times(random.whole(3, 5), (index) =>
    bird(
      x + index * 46 + random.between(-14, 14),
      y + random.between(-44, 44),
      random.between(15, 26),
      colour,
    ),
  );
}

/** The sun sinks behind stripes that grow towards the horizon. */
function stripedSun(x: number, y: number, r: number, top: string, bottom: string): string {
  const paint = gradient(top, bottom);
  // The black bars are the gaps cut out of the sun. Their tops are about 0.146 `r` apart while
  // their height shrinks from 0.105 `r` to about 0.04 `r`, so the coloured stripes left between
  // them grow from about 0.04 `r` to 0.094 `r`.
  const bars = times(7, (index) => {
    const share = index / 7;
    return rect(x - r, y + r * (-0.05 + share * 1.02), r * 2, r * (0.105 - share * 0.075), 'black');
  });
  // In a mask white shows and black hides, so the white square must come first and the bars on top
  // of it. The markup of gradient and mask has to go out with the circle, or its references would
  // point to nothing.
  const mask = defined('mask', {}, rect(x - r, y - r, r * 2, r * 2, 'white'), bars);
  return paint.markup + mask.markup + el('g', { mask: mask.ref }, circle(x, y, r, paint.ref));
}

function palm(random: Random, x: number, y: number, size: number, colour: string): string {
  const lean = random.between(-0.25, 0.25) * size;
  // Fronds are drawn pointing up, hence the added 90: the angles count from the right, and the
  // first seven sweep from the left over the top to the right. The last, 188, equals -172 and
  // falls next to the first before the random wobble.
  const crown = [-170, -140, -112, -84, -52, -20, 8, 188].map((turn) =>
    place(
      { x: x + lean, y: y - size, turn: turn + 90 + random.between(-8, 8) },
      fill(
        `M0 0Q${size * 0.16} ${-size * 0.26} ${size * 0.04} ${-size * 0.48}Q${-size * 0.05} ${-size * 0.22} 0 0Z`,
        colour,
      ),
    ),
  );
  return (
    line(
      `M${x} ${y}Q${x + lean * 0.1} ${y - size * 0.6} ${x + lean} ${y - size}`,
      colour,
      size * 0.045,
    ) + crown.join('')
  );
}

/** The evening sky. Over a dark ground warm colours would turn brown, so it goes through violet. */
const dusk = (ground: string, high: string, low: string) =>
  lightness(ground) < 0.45
    ? gradient(mix(ground, '#3B2A6B', 0.5), mix(ground, '#E8638A', 0.62))
    : gradient(mix(ground, high, 0.3), mix(ground, low, 0.5));

function sunset({ width, height, random, ink, ground, warm, cool, guest }: Sheet): string {
  const horizon = height * random.between(0.62, 0.7);
  const [first, second] = random.mixed(visible(warm, ground));
  const third = random.pick(cool);
  const radius = Math.min(width, height) * (guest ? 0.37 : random.between(0.27, 0.34));
  const x = width * random.between(0.42, 0.58);
  const sky = dusk(ground, second, first);
  const land = random.pick(['sea', 'peaks', 'dunes'] as const);
  // The sun's centre lies 0.45 of its radius above the horizon, so land or sea painted later
  // covers its lower part. A guest's disc sits higher, at 0.8, and loses just a fifth of the
  // radius.
  const back =
    sky.markup +
    rect(0, 0, width, height, sky.ref) +
    (guest
      ? onDisc(guest, { x, y: horizon - radius * 0.8, radius, colour: second!, rim: first })
      : stripedSun(x, horizon - radius * 0.45, radius, second!, first!));
  const dark = lightness(ground) < 0.45 ? mix(ground, '#05060D', 0.4) : mix(ink, third, 0.15);
  if (land === 'sea') {
    // Glints are laid out by depth, from 0.04 below the horizon to 0.975 near the bottom edge.
    // Towards the viewer they get thicker, from about 5 to 17 units, while their greatest width
    // shrinks, so the reflection tapers below the sun.
    const glints = times(16, (index) => {
      const depth = (index + 0.6) / 16;
      const half = radius * (1.05 - depth * 0.6) * random.between(0.35, 1);
      const at = x + random.between(-0.3, 0.3) * radius;
      return rect(
        at - half,
        horizon + depth * (height - horizon),
        half * 2,
        5 + depth * 12,
        second!,
        { rx: 9 },
      );
    });
    return (
      back +
      rect(0, horizon, width, height, dark) +
      glints +
      palm(
        random,
        width * random.between(0.08, 0.2),
        height * 1.02,
        height * random.between(0.45, 0.62),
        mix(dark, '#000000', 0.35),
      ) +
      birds(random, width * 0.62, height * 0.16, dark)
    );
  }
  // Three ridges from back to front, each a tenth of the height lower than the last. The colour
  // moves towards `dark` by thirds and reaches it in the front one, where the birds' colour is the
  // same.
  const layers = times(3, (index) => {
    const base = horizon + index * height * 0.1 + height * 0.05;
    const colour = mix(third!, dark, (index + 1) / 3);
    return land === 'peaks'
      ? fill(
          downTo(height, polygon(peaks(random, width, base, height * (0.2 - index * 0.03))), width),
          colour,
        )
      : fill(downTo(height, curve(hill(random, width, base, height * 0.1)), width), colour);
  });
  return back + layers + birds(random, width * 0.15, height * 0.17, dark);
}

function inkMountains({ width, height, random, ink, ground, tones, guest, words }: Sheet): string {
  const seal = tones[0]!;
  const tint = mix(ink, tones[3]!, random.between(0.2, 0.6));
  // Five ridges, back to front, with the ink getting stronger from 0.16 to 0.84. Without a guest
  // the bases run from 0.5 to 0.94 of the height; with one they start at 0.72 and lie closer
  // together, which leaves the upper part to the disc.
  const layers = times(5, (index) => {
    const base = height * (guest ? 0.72 + index * 0.07 : 0.5 + index * 0.11);
    const shape = polygon(peaks(random, width, base, height * random.between(0.16, 0.3), 0.5));
    const colour = mix(ground, tint, 0.16 + index * 0.17);
    // Fades from the ridge's colour to almost the bare ground, and the shape ends a little below
    // its base instead of at the sheet's edge. That makes the mist between one ridge and the next.
    const paint = gradient(colour, mix(ground, colour, 0.08));
    return paint.markup + fill(downTo(base + height * 0.16, shape, width), paint.ref);
  });
  const boatX = width * random.between(0.3, 0.7);
  const boatY = height * 0.93;
  const boat =
    fill(
      `M${boatX - 60} ${boatY}Q${boatX} ${boatY + 34} ${boatX + 64} ${boatY - 4}Q${boatX} ${boatY + 10} ${boatX - 60} ${boatY}Z`,
      ink,
    ) +
    fill(`M${boatX - 24} ${boatY + 4}Q${boatX} ${boatY - 36} ${boatX + 26} ${boatY + 4}Z`, ink) +
    line(
      `M${boatX - 90} ${boatY + 24}H${boatX + 80}M${boatX - 40} ${boatY + 38}H${boatX + 130}`,
      mix(ground, tint, 0.5),
      3,
    );
  // A guest brings its own words, cut to four characters, and missing words leave the column
  // empty. Otherwise one of the two-character names is written.
  const word = guest
    ? (words ?? '').slice(0, 4)
    : random.pick(['山海', '白云', '春山', '南山', '风月', '山水', '秋水', '小山']);
  const side = random.chance(0.5) ? 0.12 : 0.88;
  const writing = [...word]
    .map((letter, index) =>
      lettering(letter, width * side, height * 0.07 + index * 74, {
        size: 62,
        weight: 0.085,
        colour: ink,
      }),
    )
    .join('');
  // Two letters end at 136, since the second starts at 74 and is 62 high, so the stamp at 156 sits
  // below them. Its sign of 26 has a margin of 6 above and below.
  const stamp = rect(width * side - 19, height * 0.07 + 156, 38, 38, seal, { rx: 5 });
  const radius = Math.min(width, height) * 0.3;
  // The sun goes to the side away from the writing: with `side` at 0.12 it stands at about 0.84 of
  // the width, with 0.88 at about 0.16.
  return (
    (guest
      ? onDisc(guest, { x: width / 2, y: height * 0.34, radius, colour: mix(seal, ground, 0.35) })
      : circle(width * (1 - side * 0.9 - 0.05), height * 0.24, random.between(70, 120), seal)) +
    layers +
    boat +
    writing +
    stamp +
    lettering('吉', width * side, height * 0.07 + 162, { size: 26, weight: 0.1, colour: ground })
  );
}

/**
 * `x` is the left wall and `y` the floor. The roof sticks out by 0.14 of `size` on both sides, and
 * the whole house is 1.6 times `size` high.
 */
const house = (x: number, y: number, size: number, wall: string, roof: string, light: string) =>
  rect(x, y - size, size * 1.2, size, wall) +
  fill(
    `M${x - size * 0.14} ${y - size}L${x + size * 0.6} ${y - size * 1.6}L${x + size * 1.34} ${y - size}Z`,
    roof,
  ) +
  rect(x + size * 0.2, y - size * 0.7, size * 0.26, size * 0.3, light) +
  rect(x + size * 0.7, y - size * 0.6, size * 0.28, size * 0.6, roof);

const tree = (random: Random, x: number, y: number, size: number, colour: string, trunk: string) =>
  rect(x - size * 0.05, y - size * 0.5, size * 0.1, size * 0.5, trunk) +
  (random.chance(0.5)
    ? ellipse(x, y - size * 0.75, size * 0.28, size * 0.42, colour)
    : fill(
        `M${x} ${y - size * 1.25}L${x + size * 0.32} ${y - size * 0.2}H${x - size * 0.32}Z`,
        colour,
      ));

function village({ width, height, random, ink, ground, warm, cool, guest }: Sheet): string {
  const [roof, sun] = random.mixed(warm);
  const [field, far] = random.mixed(cool);
  const clouds = times(3, (index) => {
    const x = width * (0.15 + index * 0.32);
    const y = height * random.between(0.08, 0.24);
    return (
      rect(x - 80, y, 160, 34, mix(ground, '#FFFFFF', 0.7), { rx: 17 }) +
      rect(x - 30, y - 24, 110, 36, mix(ground, '#FFFFFF', 0.7), { rx: 18 })
    );
  });
  const layers = times(4, (index) => {
    const base = height * (0.56 + index * 0.14);
    const colour = mix(index % 2 ? field! : far!, ink, index * 0.12);
    // This list of points hides the imported `line` inside the callback, so no stroke can be drawn
    // with that helper here.
    const line = hill(random, width, base, height * 0.12);
    // The first and last points lie on the sheet's edges and are left out. Of the seven others,
    // the second and fifth are for houses and the rest for trees; about three in ten stay empty.
    // The front hill carries nothing.
    const things = line.slice(1, -1).map(([x, y], at) => {
      if (index === 3 || random.chance(0.3)) return '';
      const size = 44 + index * 22;
      return at % 3 === 1
        ? house(x - size / 2, y + 12, size, mix(ground, '#FFFFFF', 0.5), roof!, sun!)
        : tree(random, x, y + 14, size * random.between(1, 1.7), mix(colour, ink, 0.35), ink);
    });
    // The hill is painted after its houses and trees, whose feet were set 12 to 14 units too low,
    // so the ground closes over them even on a slope.
    return things.join('') + fill(downTo(height, curve(line), width), colour);
  });
  const radius = Math.min(width, height) * 0.31;
  return (
    (guest
      ? onDisc(guest, { x: width / 2, y: height * 0.37, radius, colour: sun! })
      : circle(width * random.between(0.2, 0.8), height * 0.26, random.between(80, 130), sun!)) +
    clouds +
    layers
  );
}

function city({ width, height, random, ink, ground, warm, cool, guest }: Sheet): string {
  const [glow, second] = random.mixed(warm);
  const third = random.pick(cool);
  const sky = dusk(ground, glow, second);
  const light = mix(second!, ink, 0.4);
  const radius = Math.min(width, height) * 0.33;
  const moon = guest
    ? onDisc(guest, { x: width / 2, y: height * 0.35, radius, colour: light, rim: ink })
    : circle(width * random.between(0.25, 0.75), height * 0.25, random.between(90, 150), light);
  // Rows go from back to front. The walls get darker, 0.25, 0.5 and 0.75 towards near black, and
  // the buildings lower, by factors of 1.2, 0.92 and 0.64, so the rear rows still show above the
  // front ones.
  const rows = times(3, (row) => {
    const wall = mix(mix(ground, third!, 0.35), '#05060D', 0.25 + row * 0.25);
    let markup = '';
    // Starts left of the sheet so that the first building is cut by the edge. `x` grows by at
    // least 66 each time, which ends the loop; a step of less than `wide` makes neighbours overlap
    // slightly.
    for (let x = -30; x < width;) {
      const wide = random.between(70, 150);
      const tall = height * random.between(0.24, 0.5) * (1.2 - row * 0.28);
      const top = height - tall;
      const roof = random.whole(0, 3);
      markup += rect(x, top, wide, tall, wall);
      if (roof === 0) markup += rect(x + wide / 2 - 3, top - 60, 6, 60, wall);
      if (roof === 1) markup += fill(`M${x} ${top}L${x + wide} ${top - 46}V${top}Z`, wall);
      if (roof === 2) markup += rect(x + wide * 0.2, top - 26, wide * 0.6, 28, wall);
      // Windows stand on a grid of 24 by 34 units. Stopping 16 before the wall's end leaves at
      // least 5 units beside a window of 11: a building 70 wide gets columns at 14 and 38. About a
      // quarter are lit, and a dark window is simply not drawn.
      for (let y = top + 22; y < height - 20; y += 34) {
        for (let at = x + 14; at < x + wide - 16; at += 24) {
          if (random.chance(0.24))
            markup += rect(
              at,
              y,
              11,
              17,
              random.chance(0.8) ? mix(second!, '#FFFFFF', 0.3) : glow!,
            );
        }
      }
      x += wide + random.between(-4, 16);
    }
    return markup;
  });
  const stars = times(26, () =>
    circle(random.between(0, width), random.between(0, height * 0.45), random.between(1.5, 4), ink),
  );
  return sky.markup + rect(0, 0, width, height, sky.ref) + stars + moon + rows;
}

function waves({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  const size = random.pick([110, 140, 180]);
  const colours = random.mixed(tones).slice(0, 2);
  // Takes a tone that neither wave colour uses, so `tones` must hold at least three different
  // ones.
  const sun = random.pick(tones.filter((tone) => !colours.includes(tone)));
  const horizon = height * (guest ? 0.62 : random.between(0.36, 0.5));
  const short = Math.min(width, height);
  let markup = guest
    ? onDisc(guest, { x: width / 2, y: horizon - short * 0.27, radius: short * 0.36, colour: sun })
    : circle(width * random.between(0.3, 0.7), horizon - 10, short * 0.27, sun);
  // Runs until the rows pass the bottom edge. Each row lies 0.42 `size` lower and is painted over
  // the one above, so that just the upper arcs of the discs stay visible as scales. Odd rows are
  // shifted by half a scale.
  for (let row = 0, y = horizon; y < height + size; row += 1, y += size * 0.42) {
    for (let x = row % 2 ? 0 : -size / 2; x < width + size; x += size) {
      const colour = mix(colours[row % 2]!, ink, Math.min(row * 0.05, 0.4));
      // Four discs inside each other, in turn wave colour and ground, painted from large to small
      // or the first would hide the rest. The outer radius is a little over half the spacing, 74
      // against 70 for a size of 140, so neighbours overlap and leave no gap.
      markup += [1, 0.76, 0.52, 0.28]
        .map((share, index) => circle(x, y, (size / 1.9) * share, index % 2 ? ground : colour))
        .join('');
    }
  }
  return markup + birds(random, width * 0.14, height * 0.13, ink);
}

function desert({ width, height, random, ink, ground, warm, cool, guest }: Sheet): string {
  const [sand, sun, far] = random.mixed(warm);
  // Tested against the sand, not the ground, because the dunes are what the cactuses stand in
  // front of.
  const green = random.pick(visible(cool, sand!));
  const cactus = (x: number, y: number, size: number) => {
    const colour = mix(green!, ink, 0.2);
    const arm = (side: number, at: number) =>
      line(
        `M${x} ${y - size * at}h${side * size * 0.2}q${side * size * 0.08} 0 ${side * size * 0.08} ${-size * 0.08}v${-size * 0.16}`,
        colour,
        size * 0.13,
      );
    return (
      line(`M${x} ${y}V${y - size * 0.94}`, colour, size * 0.19) +
      arm(1, random.between(0.35, 0.5)) +
      arm(-1, random.between(0.45, 0.62))
    );
  };
  // Radii fall from 330 to 132 while the share of the sun's colour rises from 0.22 to 1, so the
  // smallest disc, painted last, is the sun itself.
  const rings = times(4, (index) =>
    circle(width * 0.5, height * 0.42, 330 - index * 66, mix(ground, sun!, 0.22 + index * 0.26)),
  );
  const sky = guest
    ? circle(width / 2, height * 0.4, 410, mix(ground, sun!, 0.3)) +
      onDisc(guest, { x: width / 2, y: height * 0.4, radius: 330, colour: mix(ground, sun!, 0.7) })
    : rings;
  const mesa = times(3, (index) => {
    const x = width * (index * 0.36 + random.between(-0.1, 0.08));
    const tall = height * random.between(0.1, 0.2);
    const y = height * 0.64;
    return fill(
      `M${x - 40} ${y}L${x + 20} ${y - tall}H${x + 190}L${x + 260} ${y}Z`,
      mix(far!, ink, index * 0.1),
    );
  });
  return (
    sky +
    mesa +
    fill(downTo(height, curve(hill(random, width, height * 0.68, height * 0.06)), width), sand!) +
    cactus(width * random.between(0.2, 0.32), height * 0.82, height * 0.3) +
    fill(
      downTo(height, curve(hill(random, width, height * 0.86, height * 0.07)), width),
      mix(sand!, ink, 0.22),
    ) +
    cactus(width * random.between(0.7, 0.82), height * 0.95, height * 0.2)
  );
}

type Weather = { sky: [string, string]; light: string; land: string; isNight?: boolean };
/**
 * The first match wins, so the order matters: a name with both 雪 and 夜 gets the night sky. The
 * first colour of `sky` is the top and the second the horizon, towards which distant things are
 * mixed.
 */
const WEATHERS: [RegExp, Weather][] = [
  [
    /夜|晚安|星空|night|midnight|star/i,
    { sky: ['#141B3D', '#4A3F7A'], light: '#FBE7A8', land: '#1D2A4A', isNight: true },
  ],
  [/雪|冬|snow|winter/i, { sky: ['#9DB7CF', '#E9EEF2'], light: '#FFFFFF', land: '#F4F7F9' }],
  [/雨|阴|雾|rain|storm|fog/i, { sky: ['#6F8798', '#B9C7CC'], light: '#DCE4E4', land: '#4E7268' }],
  [
    /傍晚|黄昏|日落|晚霞|evening|sunset|dusk/i,
    { sky: ['#5B4B8A', '#F7A072'], light: '#FFD166', land: '#4A3B5C' },
  ],
  [
    /早|晨|清早|日出|morning|sunrise|dawn/i,
    { sky: ['#8EC5E2', '#FCE1C4'], light: '#FFC45E', land: '#6FA07A' },
  ],
];
const FINE: Weather = { sky: ['#6DB7DC', '#D8EEF0'], light: '#FFD65C', land: '#5F9C6B' };

/** What somebody sees who looks out at a place of this name. */
function outside(words: string, random: Random, width: number, top: number, tall: number): string {
  const weather = WEATHERS.find(([sign]) => sign.test(words))?.[1] ?? FINE;
  const { light, land, isNight } = weather;
  // Asked apart from the weather, because a snowy night is listed as night and would otherwise
  // lose its flakes.
  const isSnow = /雪|snow/i.test(words);
  const sky = gradient(...weather.sky);
  const foot = top + tall;
  // `at` is the share of haze: more of the horizon's colour makes a layer look further away. The
  // shape runs 60 units below the opening, and the caller's clip cuts that off.
  const layer = (at: number, colour: string, points: Point[]) =>
    fill(downTo(foot + 60, curve(points), width), mix(colour, weather.sky[1], at));
  const hills = (colour: string) =>
    [0, 1, 2]
      .map((index) =>
        layer(
          0.5 - index * 0.25,
          colour,
          hill(random, width, top + tall * (0.72 + index * 0.13), tall * 0.15),
        ),
      )
      .join('');
  const sea = () =>
    rect(0, top + tall * 0.62, width, tall, mix('#2E86A8', weather.sky[0], 0.35)) +
    times(12, (index) =>
      rect(
        width * random.between(0.2, 0.72),
        top + tall * (0.65 + index * 0.03),
        random.between(30, 130),
        7,
        mix(light, '#FFFFFF', 0.3),
        { rx: 4, opacity: 0.75 },
      ),
    ) +
    place(
      { x: width * 0.62, y: top + tall * 0.64 },
      fill('M-50 0H50L34 24H-34Z', mix(land, '#1B1B2B', 0.4)) +
        fill('M-2 -10V-110L-48 -10ZM6 -10V-90L46 -10Z', '#FFF8EC'),
    );
  const mountains = () =>
    [0, 1]
      .map((index) => {
        const points = peaks(random, width, top + tall * (0.76 + index * 0.1), tall * 0.42, 0.5);
        const colour = mix(land, weather.sky[0], 0.55 - index * 0.35);
        const summit = [...points].sort((one, other) => one[1] - other[1])[0]!;
        return (
          fill(downTo(foot + 60, polygon(points), width), colour) +
          (index ? '' : circle(summit[0], summit[1] + 6, 0, '#FFFFFF'))
        );
      })
      .join('') + hills(land);
  const town = () => {
    let houses = '';
    for (let x = width * 0.1; x < width * 0.9;) {
      const wide = random.between(54, 104);
      const high = tall * random.between(0.24, 0.56);
      const wall = mix(isNight ? '#232B52' : '#8FA0B8', weather.sky[1], random.between(0, 0.3));
      houses += rect(x, foot - high, wide, high, wall);
      for (let y = foot - high + 20; y < foot - 20; y += 36)
        for (let at = x + 12; at < x + wide - 16; at += 22)
          if (random.chance(0.5)) houses += rect(at, y, 11, 17, isNight ? light : '#FFF8EC');
      x += wide + 6;
    }
    return houses;
  };
  const desert = () => hills('#E0A15A');
  const woods = () =>
    hills(land) +
    times(9, (index) =>
      tree(
        random,
        width * (0.16 + index * 0.085),
        foot - random.between(0, 40),
        random.between(120, 210),
        mix(land, '#123524', random.between(0.2, 0.6)),
        '#5A4030',
      ),
    );
  // Chooses a function that is called later, once the sky is down. The tests run from top to
  // bottom and the first hit wins. 北海道 and 上海 contain 海 without meaning water, so they are kept
  // from the sea; 上海 then matches the towns. `\b` stops words that merely end in "sea". The last
  // case binds `land` so that it can be called without arguments like the others.
  const place0 =
    /海|湖|岛|岸|江|河|\bsea|ocean|beach|lake|island|river|coast|bay/i.test(words) &&
    !/北海道|上海/.test(words)
      ? sea
      : /城|市|街|楼|纽约|上海|东京|北京|巴黎|伦敦|香港|city|street|town|york|tokyo|paris|london|shanghai/i.test(
            words,
          )
        ? town
        : /沙漠|戈壁|撒哈拉|desert|sahara/i.test(words)
          ? desert
          : /林|树|森|forest|wood|tree/i.test(words)
            ? woods
            : /山|峰|大理|西藏|阿尔卑斯|mountain|hill|alps|dali/i.test(words)
              ? mountains
              : hills.bind(null, land);
  // Snow is tested first, so a name with both gets flakes and no rain. Fog and storm share the
  // grey sky of rain but get no streaks, since this test looks for rain itself.
  const fall = isSnow
    ? times(70, () =>
        circle(
          random.between(0, width),
          random.between(top, foot),
          random.between(4, 10),
          '#FFFFFF',
        ),
      )
    : /雨|rain/i.test(words)
      ? times(60, () => {
          const [x, y] = [random.between(0, width), random.between(top, foot)];
          return line(`M${x} ${y}l-14 46`, '#E7EFF2', 4, { opacity: 0.7 });
        })
      : '';
  const stars = isNight
    ? times(40, () =>
        circle(random.between(0, width), random.between(top, top + tall * 0.5), 3, '#FFFFFF'),
      )
    : '';
  // Painted from far to near: sky, stars, sun or moon, land, and then whatever falls, in front of
  // it all. The sky overlaps the opening above and below so that no gap shows at the frame.
  return (
    sky.markup +
    rect(0, top - 10, width, tall + 80, sky.ref) +
    stars +
    circle(width * random.between(0.38, 0.62), top + tall * 0.36, 78, light) +
    place0() +
    fall
  );
}

function window({ width, height, random, ink, ground, warm, cool, guest, words }: Sheet): string {
  const [wall, sill, light] = random.mixed(warm);
  const plant = random.pick(cool);
  const inner = Math.min(width, height) * 0.62;
  const [left, top, tall] = [(width - inner) / 2, height * 0.12, height * 0.66];
  // An arch: straight sides up to half of `inner` below the top, then a half circle. On 1000 by
  // 1400, `inner` is 620, the sides end at 478 and the arch peaks at 168, which is `top`.
  const frame = `M${left} ${top + tall}V${top + inner / 2}A${inner / 2} ${inner / 2} 0 0 1 ${left + inner} ${top + inner / 2}V${top + tall}Z`;
  // Words show a place only without a guest; empty words count as none. The same test later
  // decides between the caption and the plain band at the bottom.
  const isPlace = words && !guest;
  // Whatever lies behind the glass is clipped to the arch. A photo gets a radius of 0.72 of
  // `inner`, more than half the opening, so the frame cuts it; other guests stay inside with 0.44.
  const view = isPlace
    ? clipped(fill(frame, 'black'), outside(words, random, width, top, tall))
    : clipped(
        fill(frame, 'black'),
        rect(0, 0, width, height, mix(ground, light!, 0.35)),
        guest
          ? onDisc(guest, {
              x: width / 2,
              y: top + tall * 0.47,
              radius: inner * (guest.isPhoto ? 0.72 : 0.44),
              colour: mix(light!, '#FFFFFF', 0.35),
            })
          : circle(
              width * random.between(0.4, 0.6),
              top + tall * 0.42,
              inner * 0.2,
              mix(light!, '#FFFFFF', 0.35),
            ),
        ...[0, 1, 2].map((index) =>
          fill(
            downTo(
              height,
              curve(
                hill(
                  random,
                  width,
                  top + tall * ((guest ? 0.84 : 0.72) + index * 0.14),
                  tall * 0.16,
                ),
              ),
              width,
            ),
            mix(plant!, ink, index * 0.2),
          ),
        ),
      );
  const stems = [-38, -16, 6, 30].map((turn) =>
    place(
      { x: width * 0.5, y: top + tall - 110, turn },
      line('M0 0V-150', ink, 7),
      ...[-60, -100, -140].flatMap((y) => [
        place({ y, turn: 52 }, fill(leaf(74, 26), mix(plant!, ink, 0.35))),
        place({ y, turn: -52 }, fill(leaf(74, 26), mix(plant!, ink, 0.35))),
      ]),
    ),
  );
  // Beside a guest or words the plant shrinks to 0.55 and moves left. Scaling also pulls it
  // towards the origin, and the offsets make up for that: 0.45 of the sill's height added to the
  // scaled 0.55 gives the full height again, so the pot still stands on the sill. The frame is
  // painted over the view and hides the clipped edge.
  return (
    rect(0, 0, width, height, wall!) +
    view +
    line(frame, mix(ground, '#FFFFFF', 0.6), 26, { strokeLinejoin: 'miter' }) +
    place(
      guest || words
        ? { x: width * 0.225 - inner * 0.36, y: (top + tall) * 0.45, scale: 0.55 }
        : {},
      stems.join(''),
      fill(
        `M${width / 2 - 74} ${top + tall - 120}H${width / 2 + 74}L${width / 2 + 54} ${top + tall}H${width / 2 - 54}Z`,
        sill!,
      ),
    ) +
    rect(left - 50, top + tall, inner + 100, 40, mix(ground, '#FFFFFF', 0.6), { rx: 6 }) +
    (isPlace
      ? paragraph(
          words,
          {
            x: left - 50,
            y: top + tall + 56,
            width: inner + 100,
            height: height * 0.95 - top - tall - 56,
          },
          {
            face: isChinese(words) ? 'black' : 'poster',
            colour: visible(['#FFF8EC', ink], wall!, 0.35)[0]!,
            largest: Math.min(width, height) * 0.085,
          },
        ).markup
      : rect(0, height * 0.93, width, height * 0.07, mix(wall!, ink, 0.3)))
  );
}

/**
 * The keys name the styles. `palettes` ties a style to light or dark sets; sunset and waves name
 * none, and both `dusk` and sunset's land colour handle dark grounds themselves.
 */
export const scenes = {
  sunset: { draw: sunset, scene: true },
  'ink-mountains': { draw: inkMountains, scene: true, palettes: LIGHT_PALETTES },
  village: { draw: village, scene: true, palettes: LIGHT_PALETTES },
  city: { draw: city, scene: true, palettes: DARK_PALETTES },
  waves: { draw: waves, scene: true },
  desert: { draw: desert, scene: true, palettes: LIGHT_PALETTES },
  window: { draw: window, scene: true, palettes: LIGHT_PALETTES },
} satisfies Record<string, Style>;
