/** Plants and small animals. */
import { lightness, mix, visible } from '../palette';
import type { Random } from '../random';
import { onDisc, type Sheet, type Style } from '../sheet';
import {
  around,
  circle,
  clipped,
  curve,
  ellipse,
  fill,
  leaf,
  line,
  place,
  polar,
  rect,
  times,
  type Point,
} from '../svg';

/**
 * Draw only the right half, about x = 0. The same markup goes in twice, so both sides agree even
 * where random numbers shaped the half.
 */
const both = (half: string) => half + place({ flip: true }, half);

/** A flower seen from the front; `r` is the length of its petals. */
function blossom(random: Random, r: number, petal: string, heart: string, ink: string): string {
  const count = random.pick([5, 6, 8, 11]);
  const wide = (r * 2.5) / count;
  // Picked once per flower, so both rings match. The second path pulls its shoulders towards 1.1
  // `r` but sets its tip at 0.86 `r`, which leaves a notch like that of a heart.
  const shape = random.pick([
    leaf(r, wide * 0.95, 0.6),
    `M0 0C${-wide} ${-r * 0.5} ${-wide * 0.8} ${-r * 1.1} 0 ${-r * 0.86}C${wide * 0.8} ${-r * 1.1} ${wide} ${-r * 0.5} 0 0Z`,
  ]);
  const ring = (turn: number, scale: number, colour: string) =>
    times(count, (index) =>
      place(
        { turn: turn + (index * 360) / count, scale },
        fill(shape, colour),
        line(`M0 ${-r * 0.25}V${-r * 0.62}`, mix(colour, ink, 0.28), r * 0.025),
      ),
    );
  // Later pieces lie on top. The inner ring is turned by half a step, 36 degrees for five petals,
  // so that its short petals show in the gaps between the long ones; a flower of 11 petals goes
  // without.
  return (
    ring(0, 1, petal) +
    (count < 9 ? ring(180 / count, 0.62, mix(petal, '#FFFFFF', 0.28)) : '') +
    circle(0, 0, r * 0.22, heart) +
    times(9, (index) => circle(...polar(r * 0.15, index * 40), r * 0.022, ink))
  );
}

function stem(random: Random, from: Point, to: Point, green: string, size: number): string {
  const middle: Point = [(from[0] + to[0]) / 2 + random.between(-50, 50), (from[1] + to[1]) / 2];
  const leaves = [0.3, 0.5, 0.7].map((share, index) => {
    // Puts the leaf on the bent stem, not on the straight line between its ends. The sideways
    // shift is 4 * share * (1 - share) of the middle's: if that moved by 50, the leaves at 0.3 and
    // 0.7 move by 42 and the one at 0.5 by the full 50. `y` needs no such term because the middle
    // keeps the mean height.
    const x =
      from[0] +
      (to[0] - from[0]) * share +
      (middle[0] - (from[0] + to[0]) / 2) * 2 * share * (1 - share) * 2;
    const y = from[1] + (to[1] - from[1]) * share;
    return place(
      { x, y, turn: index % 2 ? 58 : -58 },
      fill(leaf(size, size * 0.36), green),
      line(`M0 0V${-size * 0.8}`, mix(green, '#FFFFFF', 0.4), size * 0.03),
    );
  });
  return line(curve([from, middle, to]), green, size * 0.075) + leaves.join('');
}

function bouquet({ width, height, random, ground, ink, warm, cool, guest }: Sheet): string {
  // Flowers index this list with `% 4`, so it has to hold at least four colours.
  const petals = random.mixed(visible(warm, ground));
  const green = mix(random.pick(visible(cool, ground)), ink, 0.12);
  const foot: Point = [width / 2, height * 0.93];
  const size = Math.min(width, height);
  if (guest) {
    const radius = size * 0.33;
    const leafy = mix(green, '#5E9B62', 0.55);
    // Twenty places, 18 degrees apart. Multiples of 4 hold the five flowers, set a little further
    // out. Between two flowers stand three leaves, the outer two turned by 24 degrees, one each
    // way.
    const wreath = times(20, (index) => {
      const [x, y] = polar(radius * (index % 4 ? 0.98 : 1.08), index * 18);
      const at = { x: width / 2 + x, y: height / 2 + y };
      if (index % 4)
        return place(
          { ...at, turn: index * 18 + 90 + [0, -24, 0, 24][index % 4]! },
          fill(leaf(size * 0.17, size * 0.055), leafy),
        );
      // `index` is a multiple of 4 here, so the division gives 0 to 4 without a fraction. The
      // fifth flower comes back to colour 0, and the heart uses the colour after the petal's.
      const petal = petals[(index / 4) % 4]!;
      const heart = mix(petals[(index / 4 + 1) % 4]!, '#FFD95A', 0.6);
      return place(at, blossom(random, size * (index % 8 ? 0.105 : 0.13), petal, heart, ink));
    });
    const colour = mix(ground, '#FFF8EC', 0.6);
    return onDisc(guest, { x: width / 2, y: height / 2, radius, colour }) + wreath;
  }
  // Centre as shares of width and height, then petal length as a share of the shorter side. Petals
  // get shorter as the group grows, from 0.29 for a single flower to about 0.14 among five.
  const heads: [number, number, number][] = random.pick([
    [[0.5, 0.36, 0.29]],
    [
      [0.3, 0.32, 0.19],
      [0.68, 0.42, 0.22],
    ],
    [
      [0.5, 0.22, 0.17],
      [0.24, 0.42, 0.16],
      [0.76, 0.44, 0.17],
    ],
    [
      [0.24, 0.25, 0.13],
      [0.5, 0.18, 0.15],
      [0.78, 0.29, 0.14],
      [0.36, 0.47, 0.14],
      [0.66, 0.51, 0.13],
    ],
  ]);
  const vase = random.chance(0.45);
  // In a vase the stems start at 0.72 of the height, just below the rim at 0.7, and the pot
  // painted later hides their ends. Leaves grow with the flower: a head of 0.29 gets leaves of
  // about 0.2 of the shorter side.
  const stems = heads.map(([x, y, r]) =>
    stem(
      random,
      vase ? [foot[0], height * 0.72] : foot,
      [x * width, y * height],
      green,
      size * (0.1 + r * 0.35),
    ),
  );
  const flowers = heads.map(([x, y, r], index) =>
    place(
      { x: x * width, y: y * height, turn: random.between(0, 60) },
      blossom(
        random,
        r * size,
        petals[index % 4]!,
        mix(petals[(index + 1) % 4]!, '#FFD95A', 0.6),
        ink,
      ),
    ),
  );
  // Widths are fixed units around the foot while heights are shares of the sheet, so a taller
  // sheet stretches the pot without widening it.
  const pot = vase
    ? fill(
        `M${foot[0] - 70} ${height * 0.7}H${foot[0] + 70}Q${foot[0] + 60} ${height * 0.75} ${foot[0] + 120} ${height * 0.82}Q${foot[0] + 130} ${height * 0.94} ${foot[0] + 70} ${height * 0.95}H${foot[0] - 70}Q${foot[0] - 130} ${height * 0.94} ${foot[0] - 120} ${height * 0.82}Q${foot[0] - 60} ${height * 0.75} ${foot[0] - 70} ${height * 0.7}Z`,
        cool[0]!,
      ) +
      line(`M${foot[0] - 116} ${height * 0.85}H${foot[0] + 116}`, mix(cool[0]!, '#FFFFFF', 0.5), 12)
    : '';
  return stems.join('') + flowers.join('') + pot;
}

/** Leaves cut from coloured paper, one in each field. */
function cutouts({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  const columns = guest ? 3 : random.pick([2, 3]);
  // Chooses rows that make the fields nearly square. On 1000 by 1400 with 3 columns, 4.2 rounds to
  // 4 and a field is 333 by 350. A very wide sheet still gets two rows.
  const rows = Math.max(2, Math.round((columns * height) / width));
  const [wide, tall] = [width / columns, height / rows];
  const frond = (size: number, colour: string) => {
    const lobes = random.whole(4, 6);
    return place(
      { turn: random.pick([-24, 0, 22, 180]), y: 0 },
      line(`M0 ${size}V${-size * 0.8}`, colour, size * 0.16),
      times(lobes, (index) => {
        const y = size * (0.72 - (index / lobes) * 1.5);
        // The middle lobe is the longest, and each step away from it costs 0.13 of `size`. Five
        // lobes get 0.72, 0.85, 0.98, 0.85 and 0.72; the added 0.5 is what centres this on indexes
        // that start at 0.
        const length = size * (0.98 - Math.abs(index - lobes / 2 + 0.5) * 0.13);
        return both(
          place(
            { y, turn: 52 },
            fill(
              `M${-size * 0.1} 0Q${-size * 0.2} ${-length} ${size * 0.06} ${-length}Q${size * 0.2} ${-length * 0.8} ${size * 0.1} 0Z`,
              colour,
            ),
          ),
        );
      }),
      ellipse(0, -size * 0.86, size * 0.14, size * 0.24, colour),
    );
  };
  const plum = (size: number, colour: string) =>
    fill(
      curve(
        around(12, (index) => size * (index % 2 ? 0.42 : 0.96)),
        true,
        0.22,
      ),
      colour,
    );
  const fields = times(columns * rows, (index) => {
    const x = (index % columns) * wide;
    const y = Math.floor(index / columns) * tall;
    const [back, front] = random.mixed([...tones, ground]);
    // Colours of nearly the same lightness would hide the shape even if their hues differ. Values
    // of 0.55 and 0.48 are 0.07 apart, so the leaf is cut in ink instead.
    const colour = Math.abs(lightness(back) - lightness(front)) < 0.12 ? ink : front;
    const size = Math.min(wide, tall) * 0.38;
    // The back is one unit larger than its field so that no hairline shows between neighbours; the
    // next field to the right or below paints over the surplus.
    return (
      rect(x, y, wide + 1, tall + 1, back) +
      place(
        { x: x + wide / 2, y: y + tall / 2 },
        (random.chance(0.75) ? frond : plum)(size, colour),
      )
    );
  });
  if (!guest) return fields;
  const radius = Math.min(width, height) * 0.37;
  return (
    fields +
    onDisc(guest, { x: width / 2, y: height / 2, radius, colour: '#FFF8EC', rim: '#FFF8EC' })
  );
}

function mushrooms({
  width,
  height,
  random,
  ground,
  ink,
  warm,
  cool,
  guest,
  isPrint,
}: Sheet): string {
  const caps = random.mixed(visible(warm, ground));
  const pale = mix(ground, '#FFF8EC', lightness(ground) > 0.6 ? 0.75 : 0.9);
  // `x` is the middle of the foot, `tall` the height of the stem and `r` half the width of the
  // cap, which is drawn around its own origin and then set on the stem's end.
  const one = (x: number, tall: number, r: number, cap: string) => {
    // Moves the top of the stem sideways and also tilts the cap by 0.3 degrees per unit, so a lean
    // of 30 turns it by 9 degrees to the same side.
    const lean = random.between(-30, 30);
    const foot = height * 0.84;
    const spots = [
      [-0.55, -0.22, 0.12],
      [-0.1, -0.52, 0.16],
      [0.42, -0.34, 0.13],
      [0.12, -0.16, 0.08],
      [0.72, -0.12, 0.08],
      [-0.82, -0.08, 0.06],
    ];
    // Painted from back to front: stem, underside, gills, cap, spots. The outermost gills fan out
    // from 0.24 `r` below to 0.76 `r` above, where the cap then covers their ends.
    return (
      fill(
        `M${x - r * 0.2} ${foot}Q${x - r * 0.14 + lean * 0.5} ${foot - tall * 0.5} ${x + lean - r * 0.15} ${foot - tall}H${x + lean + r * 0.15}Q${x + r * 0.14 + lean * 0.5} ${foot - tall * 0.5} ${x + r * 0.24} ${foot}Z`,
        pale,
      ) +
      place(
        { x: x + lean, y: foot - tall, turn: lean * 0.3 },
        fill(
          `M${-r} 0Q${-r * 0.5} ${r * 0.26} 0 ${r * 0.26}Q${r * 0.5} ${r * 0.26} ${r} 0Z`,
          mix(pale, cap, 0.35),
        ),
        times(9, (index) =>
          line(
            `M${(index - 4) * r * 0.06} ${r * 0.2}L${(index - 4) * r * 0.19} ${r * 0.03}`,
            mix(cap, ink, 0.25),
            4,
          ),
        ),
        fill(
          `M${-r} ${r * 0.03}Q${-r * 0.98} ${-r * 0.86} 0 ${-r * 0.9}Q${r * 0.98} ${-r * 0.86} ${r} ${r * 0.03}Q0 ${r * 0.16} ${-r} ${r * 0.03}Z`,
          cap,
        ),
        spots
          .map(([sx, sy, size]) => ellipse(sx! * r, sy! * r, size! * r, size! * r * 0.8, pale))
          .join(''),
      )
    );
  };
  const grass = times(30, (index) =>
    place(
      { x: width * (0.1 + index * 0.0276), y: height * 0.87, turn: random.between(-26, 26) },
      fill(
        leaf(random.between(50, 130), 12),
        mix(cool[index % cool.length]!, ink, random.between(0, 0.3)),
      ),
    ),
  );
  const size = Math.min(width, height);
  const meadow =
    grass + ellipse(width / 2, height * 0.875, width * 0.44, 26, mix(cool[0]!, ink, 0.4));
  if (guest)
    return (
      onDisc(guest, {
        x: width / 2,
        y: height * 0.44,
        radius: size * 0.4,
        colour: mix(ground, cool[0]!, 0.25),
      }) +
      one(width * 0.17, height * 0.16, size * 0.12, caps[1]) +
      one(width * 0.83, height * 0.22, size * 0.14, caps[0]) +
      one(width * 0.68, height * 0.1, size * 0.08, caps[2]) +
      meadow
    );
  // The big mushroom is painted after its neighbours and so stands in front of them, and `meadow`
  // comes last to cover the feet. A print goes without the disc behind.
  return (
    (isPrint ? '' : circle(width / 2, height * 0.44, size * 0.4, mix(ground, cool[0]!, 0.25))) +
    one(width * 0.3, height * 0.3, size * 0.15, caps[1]) +
    one(width * 0.72, height * 0.23, size * 0.13, caps[2]) +
    one(
      width * 0.5,
      height * random.between(0.42, 0.52),
      size * random.between(0.24, 0.3),
      caps[0],
    ) +
    meadow
  );
}

function butterfly({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  const [outer, inner, spot] = random.mixed(visible(tones, ground));
  const body = lightness(ground) < 0.45 ? ink : mix(ink, '#000000', 0.2);
  const reach = random.between(330, 400);
  const lift = random.between(260, 390);
  const upper = `M12 -60C90 ${-lift - 60} ${reach * 0.9} ${-lift - 70} ${reach} ${-lift + 20}C${reach + 50} ${-150} ${reach * 0.6} 20 14 20Z`;
  const tail = random.chance(0.4) ? 420 : 300;
  const lower = `M12 0C${reach * 0.7} 0 ${reach * 0.95} 130 ${reach * 0.66} 250C${reach * 0.56} 330 ${reach * 0.3} ${tail} ${reach * 0.26} ${tail - 40}C${reach * 0.22} 250 60 200 12 60Z`;
  // Paints one outline three times: at full size in the body colour as a border, then at 0.88 and
  // 0.56. Scaling pulls the shape towards the body and the small shift gives some of that back.
  // With a reach of 400 the tip of the second layer lies at 370, which leaves 30 units of border.
  const wing = (shape: string, colour: string, second: string, y: number) =>
    fill(shape, body) +
    place({ x: reach * 0.045, y, scale: 0.88 }, fill(shape, colour)) +
    place({ x: reach * 0.09, y: y * 1.6, scale: 0.56 }, fill(shape, second));
  const veins = [-70, -55, -40, -26]
    .map((turn) => line(`M20 -30L${polar(reach * 0.95, turn).join(' ')}`, body, 5))
    .join('');
  const dots = times(5, (index) =>
    circle(
      ...([reach * (0.94 - index * 0.045), -lift * 0.74 + index * lift * 0.17] as Point),
      15 - index,
      mix(spot, '#FFFFFF', 0.5),
    ),
  );
  const eye =
    circle(reach * 0.52, 130, 44, body) +
    circle(reach * 0.52, 130, 30, spot) +
    circle(reach * 0.52, 130, 13, body);
  // The lower wing comes first so that the upper one overlaps it, and the two wings swap their
  // outer and inner colours.
  const moth = both(
    wing(lower, inner, outer, 8) + wing(upper, outer, inner, -16) + veins + dots + eye,
  );
  // The body is painted over the wings and hides the gap between their roots, which start 12 units
  // from the middle. `moth` is built once, so the four butterflies around a guest share the same
  // wings.
  const insect = (placement: Parameters<typeof place>[0]) =>
    place(
      placement,
      moth,
      both(line('M6 -130Q40 -250 110 -290', body, 8) + circle(112, -292, 12, body)),
      ellipse(0, 40, 26, 190, body),
      circle(0, -146, 32, body),
      times(4, (index) => line(`M-18 ${30 + index * 42}H18`, mix(outer, '#FFFFFF', 0.4), 8)),
    );
  if (!guest)
    return insect({
      x: width / 2,
      y: height * 0.49,
      scale: Math.min(width / 960, height / 960),
      turn: random.pick([0, 0, -14, 14]),
    });
  const size = Math.min(width, height);
  // x and y from the middle as shares of the shorter side, then scale and turn. The scale counts
  // per 1000 units of that side: 0.3 on a side of 1200 becomes 0.36.
  const places = [
    [-0.36, -0.36, 0.3, -32],
    [0.37, -0.3, 0.24, 28],
    [0.34, 0.36, 0.32, 150],
    [-0.36, 0.34, 0.22, 205],
  ] as const;
  return (
    onDisc(guest, {
      x: width / 2,
      y: height / 2,
      radius: size * 0.38,
      colour: mix(spot, '#FFF8EC', 0.5),
      rim: body,
    }) +
    places
      .map(([x, y, scale, turn]) =>
        insect({
          x: width / 2 + x * size,
          y: height / 2 + y * size,
          scale: (scale * size) / 1000,
          turn,
        }),
      )
      .join('')
  );
}

function koi({ width, height, random, ground, ink, warm, cool, guest }: Sheet): string {
  const skin = '#FFF8EC';
  // On light water a white fish needs an edge.
  const rim =
    lightness(ground) > 0.7 ? { stroke: mix(ground, ink, 0.55), strokeWidth: 12 } : undefined;
  const fish = (colour: string) => {
    // The sign picks the side to which the fish swings, and the lower bound of 60 keeps it from
    // swimming straight. The spine ends on the opposite side, which gives the body an S shape.
    const bend = random.pick([-1, 1]) * random.between(60, 110);
    const spine: Point[] = [
      [0, -300],
      [bend * 0.4, -150],
      [bend, 30],
      [bend * 0.4, 190],
      [-bend * 0.4, 290],
    ];
    const half = [26, 92, 84, 40, 16];
    const side = (sign: number) =>
      spine.map(([x, y], index) => [x + sign * half[index]!, y] as Point);
    // Goes down one side and back up the other. Without `reverse` the line would jump from tail to
    // head and cross the body.
    const outline = curve([...side(-1), ...side(1).reverse()], true);
    const fin = (x: number, y: number, turn: number, size: number) =>
      place(
        { x, y, turn },
        fill(leaf(size, size * 0.42), mix(skin, colour, rim ? 0.7 : 0.4)),
        ...[-12, 0, 12].map((lean) =>
          place({ turn: lean }, line(`M0 -20V${-size * 0.7}`, mix(colour, skin, 0.2), 4)),
        ),
      );
    // One blob for each of the three inner points of the spine, with random radii from 34 to 74.
    // That can exceed the body, which is 40 wide to either side near the tail, so the blobs are
    // clipped to the outline below.
    const patches = [0, 1, 2].map((index) => {
      const [x, y] = spine[index + 1]!;
      return fill(
        curve(
          around(7, () => random.between(34, 74)).map(([px, py]) => [px + x, py + y - 60] as Point),
          true,
        ),
        colour,
      );
    });
    return (
      fin(bend * 0.4 + 78, -130, 128, 150) +
      fin(bend * 0.4 - 78, -130, -128, 150) +
      fin(bend * 0.5 + 40, 150, 145, 80) +
      fin(bend * 0.5 - 40, 150, -145, 80) +
      fin(-bend * 0.4, 270, 160, 190) +
      fin(-bend * 0.4, 270, 200, 190) +
      fill(outline, skin, rim) +
      clipped(fill(outline, 'black'), ...patches) +
      circle(-36, -262, 11, ink === skin ? ground : '#1F1F24') +
      circle(36, -262, 11, '#1F1F24') +
      line('M-18 -318Q-50 -340 -62 -322M18 -318Q50 -340 62 -322', skin, 6)
    );
  };
  const size = Math.min(width, height) / 1000;
  const water = random.pick(cool);
  // On cloth nothing hides an edge, so everything stays within the sheet.
  const within = (value: number, reach: number, length: number) =>
    Math.min(Math.max(value, reach + 6), length - reach - 6);
  const ripples = times(3, () => {
    const x = within(random.between(0.1, 0.9) * width, 108, width);
    const y = within(random.between(0.1, 0.9) * height, 108, height);
    return [40, 74, 108]
      .map((r) => circle(x, y, r, 'none', { stroke: mix(ground, water, 0.5), strokeWidth: 6 }))
      .join('');
  });
  // A disc with a wedge of 28 degrees left out: the arc's flags choose the long way round from -14
  // to 14. The ribs lie between 60 and 310 degrees and so miss the wedge.
  const pad = (x: number, y: number, r: number) =>
    place(
      { x: within(x, r, width), y: within(y, r, height), turn: random.between(0, 360) },
      fill(
        `M0 0L${polar(r, -14).join(' ')}A${r} ${r} 0 1 0 ${polar(r, 14).join(' ')}Z`,
        mix(water, ink, 0.15),
      ),
      ...[60, 110, 160, 210, 260, 310].map((turn) =>
        line(`M0 0L${polar(r * 0.8, turn).join(' ')}`, mix(water, '#FFFFFF', 0.3), 5),
      ),
    );
  if (guest)
    return (
      ripples +
      onDisc(guest, {
        x: width / 2,
        y: height / 2,
        radius: 360 * size,
        colour: mix(ground, water, 0.3),
        rim: mix(water, ink, 0.15),
      }) +
      place({ x: width * 0.15, y: height * 0.46, turn: 14, scale: size * 0.62 }, fish(warm[0]!)) +
      place({ x: width * 0.85, y: height * 0.58, turn: 194, scale: size * 0.62 }, fish(warm[1]!)) +
      pad(width * 0.84, height * 0.12, 96 * size) +
      pad(width * 0.14, height * 0.88, 110 * size)
    );
  // Some pads are asked for nearer the edge than they fit and rely on `within`. On 1000 by 1000
  // the last one, with a radius of 70, moves from 950 up to 924.
  return (
    ripples +
    place({ x: width * 0.33, y: height * 0.42, turn: -16, scale: size }, fish(warm[0]!)) +
    place({ x: width * 0.69, y: height * 0.57, turn: 160, scale: size * 0.9 }, fish(warm[1]!)) +
    pad(width * 0.86, height * 0.14, 110 * size) +
    pad(width * 0.1, height * 0.86, 130 * size) +
    pad(width * 0.31, height * 0.95, 70 * size)
  );
}

/** A round bird that looks to the right; its feet stand at 176. */
export const roundBird = (colour: string, wing: string, dark: string, crest = false) =>
  fill('M-60 90L-190 190L-150 200L-20 130Z', wing) +
  fill('M-120 60Q-130 -150 60 -160Q170 -160 170 -40Q170 130 20 140Q-90 140 -120 60Z', colour) +
  fill('M170 -40Q170 130 20 140Q40 20 170 -40Z', mix(colour, '#FFF8EC', 0.6)) +
  fill('M-130 80Q-90 -70 50 -30Q40 100 -130 80Z', wing) +
  line('M-90 70Q-40 60 10 10M-100 50Q-60 40 -20 0', mix(wing, '#FFFFFF', 0.4), 7) +
  fill('M160 -90L236 -62L164 -44Z', '#F7A531') +
  (crest ? line('M40 -156Q20 -220 60 -236M60 -158Q60 -210 96 -220', wing, 13) : '') +
  circle(104, -84, 19, '#FFFFFF') +
  circle(109, -82, 11, '#1F1F24') +
  line('M10 136V176M50 132V176', dark, 9);

/** Round birds on a branch. */
function birds({
  width,
  height,
  random,
  ground,
  ink,
  warm,
  cool,
  tones,
  guest,
  isPrint,
}: Sheet): string {
  const dark = lightness(ground) < 0.45 ? mix(ground, '#000000', 0.4) : ink;
  const bough = mix(dark, warm[1]!, 0.35);
  const colours = random.mixed(visible(tones, ground));
  const count = guest ? 2 : random.whole(1, 3);
  // Fewer birds are drawn larger: 1.5 for one, 1.05 for two, 0.78 for three. The table is read by
  // `count - 1`, so a higher count needs another entry.
  const size = (Math.min(width, height) / 1000) * (guest ? 0.6 : [1.5, 1.05, 0.78][count - 1]!);
  const y = height * (guest ? 0.8 : 0.64);
  // The feet stand at 176 in the bird's own units, so lifting it by 168 puts them just below `y`,
  // where the branch runs. Three birds stand near a quarter, half and three quarters of the width,
  // each moved by up to 14 units.
  const flock = times(count, (index) =>
    place(
      {
        x: guest
          ? width * (index ? 0.8 : 0.2)
          : width * ((index + 1) / (count + 1)) + random.between(-14, 14),
        y: y - 168 * size,
        scale: size,
        flip: random.chance(0.5),
      },
      roundBird(colours[index % 4]!, colours[(index + 1) % 4]!, dark, random.chance(0.5)),
    ),
  );
  // Mind the sign: `up` of 1 puts the twig 10 units lower on the sheet and turns it by 150 degrees
  // so that it hangs, while -1 puts it higher and leans it by 24 degrees.
  const twigs = times(7, (index) => {
    const x = width * (0.08 + index * 0.14);
    const up = index % 2 ? -1 : 1;
    return place(
      { x, y: y + up * 10, turn: up > 0 ? 150 : 24 },
      line('M0 0V-80', bough, 9),
      fill(leaf(96, 32), cool[index % cool.length]!),
      place(
        { y: -56, turn: 54 },
        fill(leaf(76, 26), mix(cool[index % cool.length]!, '#FFFFFF', 0.25)),
      ),
    );
  });
  const sky = {
    x: width / 2,
    y: height * 0.45,
    radius: Math.min(width, height) * 0.38,
    colour: mix(ground, lightness(ground) < 0.45 ? cool[0]! : warm[0]!, 0.3),
  };
  // A guest's disc stays on a print, but the plain circle is left out there. The branch runs 20
  // units past both sides so that its ends don't show.
  return (
    (guest ? onDisc(guest, sky) : isPrint ? '' : circle(sky.x, sky.y, sky.radius, sky.colour)) +
    twigs +
    line(`M-20 ${y + 40}Q${width * 0.4} ${y - 26} ${width + 20} ${y + 20}`, bough, 26) +
    flock
  );
}

type FruitColours = { colour: string; other: string; green: string; ink: string };
/** Each of about 700 by 700 around the origin. */
export function fruits({ colour, other, green, ink }: FruitColours) {
  const leafPair = (y: number) =>
    line(`M0 ${y + 50}Q0 ${y} 24 ${y - 40}`, mix(ink, green, 0.4), 17) +
    place(
      { x: 10, y, turn: 66 },
      fill(leaf(180, 62), green),
      line('M0 0V-140', mix(green, '#FFFFFF', 0.45), 6),
    );
  const pale = mix(colour, '#FFF8EC', 0.75);
  const seed = (x: number, y: number, turn = 0) =>
    place({ x, y, turn }, fill('M0 -17Q13 8 0 15Q-13 8 0 -17Z', '#2B2430'));
  // Hands out functions, so a fruit is built when it is called for. Nothing random goes in: the
  // same colours give the same fruit.
  return {
    orange: () =>
      circle(-90, -30, 260, colour) +
      leafPair(-290) +
      circle(170, 190, 190, mix(colour, ink, 0.08)) +
      circle(170, 190, 168, pale) +
      times(9, (index) =>
        place({ x: 170, y: 190, turn: index * 40 }, fill(leaf(154, 64, 0.2), colour)),
      ),
    pear: () =>
      fill(
        'M0 -300Q110 -300 110 -150Q120 -60 210 60Q290 300 0 310Q-290 300 -210 60Q-120 -60 -110 -150Q-110 -300 0 -300Z',
        mix(colour, '#F3D250', 0.4),
      ) +
      fill(
        'M0 -210Q60 -210 62 -120Q70 -30 140 70Q190 240 0 246Q-190 240 -140 70Q-70 -30 -62 -120Q-60 -210 0 -210Z',
        pale,
      ) +
      seed(-26, 110, 20) +
      seed(26, 110, -20) +
      seed(0, 160) +
      leafPair(-310),
    // The three half discs share the straight edge at -130, and their radii of 370, 330 and 300
    // leave 40 units of rind and 30 of pale flesh. A seed's tilt follows its distance from the
    // middle: 10.8 degrees at x = -180.
    watermelon: () =>
      fill('M-370 -130H370A370 370 0 0 1 -370 -130Z', green) +
      fill('M-330 -130H330A330 330 0 0 1 -330 -130Z', pale) +
      fill('M-300 -130H300A300 300 0 0 1 -300 -130Z', mix(colour, '#EF4B56', 0.5)) +
      [
        [-180, -60],
        [-70, -50],
        [50, -64],
        [170, -56],
        [-110, 40],
        [0, 30],
        [110, 44],
        [-40, 110],
        [56, 112],
      ]
        .map(([x, y]) => seed(x!, y!, x! * -0.06))
        .join(''),
    // One path makes both stalks and joins them at (60, -290). Its ends lie inside the cherries,
    // which are painted afterwards and cover them.
    cherries: () =>
      line('M-150 90Q-120 -150 60 -290Q120 -120 160 130', mix(ink, green, 0.5), 18) +
      place({ x: 60, y: -290, turn: 76 }, fill(leaf(230, 76), green)) +
      [
        [-160, 170, 150],
        [170, 210, 140],
      ]
        .map(
          ([x, y, r]) =>
            circle(x!, y!, r!, colour) +
            line(
              `M${x! - r! * 0.55} ${y! - r! * 0.1}Q${x! - r! * 0.5} ${y! - r! * 0.5} ${x! - r! * 0.15} ${y! - r! * 0.6}`,
              mix(colour, '#FFFFFF', 0.65),
              17,
            ),
        )
        .join(''),
    avocado: () =>
      fill(
        'M0 -340Q130 -330 150 -130Q270 50 240 190Q190 360 0 360Q-190 360 -240 190Q-270 50 -150 -130Q-130 -330 0 -340Z',
        mix(green, '#27452A', 0.5),
      ) +
      fill(
        'M0 -296Q96 -290 112 -116Q220 50 196 176Q156 314 0 316Q-156 314 -196 176Q-220 50 -112 -116Q-96 -290 0 -296Z',
        '#DDE6A0',
      ) +
      circle(0, 130, 118, mix(other, '#7A4A2B', 0.6)) +
      ellipse(-40, 90, 24, 36, '#FFFFFF', { opacity: 0.35 }),
    strawberry: () =>
      fill(
        'M0 340Q-300 120 -240 -110Q-160 -230 0 -170Q160 -230 240 -110Q300 120 0 340Z',
        mix(colour, '#E8394A', 0.5),
      ) +
      times(15, (index) =>
        ellipse(
          -150 + (index % 5) * 75 + (index > 4 && index < 10 ? 0 : 4) * (1 - index / 15),
          -70 + Math.floor(index / 5) * 96,
          9,
          15,
          '#FFE7A8',
        ),
      ) +
      times(7, (index) => place({ y: -172, turn: -96 + index * 32 }, fill(leaf(150, 46), green))),
  };
}

/**
 * The order also decides where each fruit stands around a guest, and `FruitName` is derived from
 * these names. A new one needs a function of the same name in `fruits`.
 */
const FRUITS = ['orange', 'pear', 'watermelon', 'cherries', 'avocado', 'strawberry'] as const;
type FruitName = (typeof FRUITS)[number];

function fruit(sheet: Sheet): string {
  const { width, height, random, ground, ink, warm, cool, guest, subject, isPrint } = sheet;
  const green = mix(random.pick(visible(cool, ground)), ink, 0.1);
  const [colour, other] = random.mixed(visible(warm, ground));
  const kinds = fruits({ colour, other, green, ink });
  if (guest) {
    const short = Math.min(width, height);
    const ring = times(6, (index) => {
      const [x, y] = polar(short * 0.41, index * 60 + 30);
      // The ring follows the sheet's proportions but is stretched by no more than 1.25: a sheet of
      // 1000 by 1400 reaches that limit, one of 1400 by 1000 gets about 0.71.
      const at = { x: width / 2 + x, y: height / 2 + y * Math.min(1.25, height / width) };
      return place({ ...at, turn: index * 40 - 90, scale: short / 2700 }, kinds[FRUITS[index]!]());
    });
    const radius = short * 0.36;
    const disc = mix(ground, '#FFF8EC', 0.55);
    return onDisc(guest, { x: width / 2, y: height / 2, radius, colour: disc, rim: colour }) + ring;
  }
  // The cast checks nothing at run time. Without a guest, `subject` must be one of `FRUITS`, or
  // this call throws.
  const whole = kinds[subject as FruitName]();
  const size = Math.min(width / 860, height / 900);
  // Picks a backdrop as a function and calls it at once, so the other two are not built and draw
  // no random numbers. This runs for a print too, which keeps the later draw of the turn at the
  // same place in the sequence.
  const behind = random.pick([
    () =>
      circle(
        width / 2,
        height / 2,
        Math.min(width, height) * 0.45,
        mix(ground, random.pick(cool), 0.3),
      ),
    () =>
      times(16, (index) =>
        circle(
          (width * ((index % 4) + 0.5)) / 4,
          (height * (Math.floor(index / 4) + 0.5)) / 4,
          22,
          mix(ground, colour, 0.25),
        ),
      ),
    () => '',
  ])();
  return (
    (isPrint ? '' : behind) +
    place({ x: width / 2, y: height / 2, scale: size, turn: random.between(-12, 12) }, whole)
  );
}

/**
 * `satisfies` checks the entries against `Style` yet keeps the exact keys in the type. `FRUITS`
 * serves as the list of subjects because `fruit` looks its drawing up by those names.
 */
export const nature = {
  bouquet: { draw: bouquet },
  cutouts: { draw: cutouts, scene: true },
  mushrooms: { draw: mushrooms },
  butterfly: { draw: butterfly },
  koi: { draw: koi },
  birds: { draw: birds },
  fruit: { draw: fruit, subjects: FRUITS },
} satisfies Record<string, Style>;
