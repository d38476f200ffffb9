/** Somebody looks at you: animals, monsters and faces. */
import { lettering } from '../lettering';
import { lightness, mix, visible } from '../palette';
import type { Random } from '../random';
import { onDisc, type Sheet, type Style } from '../sheet';
import {
  around,
  circle,
  curve,
  ellipse,
  fill,
  leaf,
  line,
  place,
  polar,
  rect,
  star,
  times,
} from '../svg';

/**
 * The colours one animal is drawn with; all its parts take them from here, so a change of fur
 * reaches ears, paws and body together.
 */
type Look = { fur: string; light: string; ink: string; blush: string; accent: string };
/**
 * The parts that differ between animals, drawn around the middle of the face. `fur` lists the
 * colours to choose from, `face` may be missing, and a missing `nose` is replaced by `smallNose`.
 */
type Species = {
  fur: string[];
  ears: (look: Look) => string;
  face?: (look: Look) => string;
  nose?: (look: Look) => string;
};

const INK = '#2B2430';
const OUTLINE = 13;
/**
 * Shared by fills and shapes so that every outlined part has the same thick line with round
 * corners.
 */
const outlined = (ink: string) => ({ stroke: ink, strokeWidth: OUTLINE, strokeLinejoin: 'round' });
/** Draws the right half; the left one mirrors it. */
export const both = (half: string) => half + place({ flip: true }, half);

/**
 * `tall` lifts the tip and `wide` moves the inner foot towards the middle. For the cat, with 90
 * and 150, the foot stands at x 80 and the tip at y -290. The feet end inside the head, which is
 * drawn over them.
 */
const pointedEars = (tall: number, wide: number) => (look: Look) =>
  both(
    fill(
      `M${230 - wide} -150Q${200} ${-190 - tall} 214 ${-200 - tall}Q246 ${-190 - tall} 236 -60Z`,
      look.fur,
      outlined(look.ink),
    ) +
      fill(
        `M${252 - wide} -160Q200 ${-150 - tall} 208 ${-152 - tall}Q222 -180 214 -110Z`,
        look.blush,
      ),
  );
/**
 * The inner circle has 0.52 of the radius, so 72 gives about 37. Passing `colour` swaps the fur
 * for ink, which makes the ears of the panda dark throughout.
 */
const roundEars = (r: number, inner: 'blush' | 'light' | 'ink', colour?: 'ink') => (look: Look) =>
  both(
    circle(172, -168, r, colour ? look.ink : look.fur, outlined(look.ink)) +
      circle(172, -168, r * 0.52, look[inner]),
  );
/**
 * Half of a light mask that starts on the middle line at y 40 and ends there at 206; the mirrored
 * half closes it without a gap.
 */
const cheeks = (look: Look) =>
  both(fill('M0 40Q60 -20 150 -30Q246 -20 236 60Q190 196 0 206Z', look.light));
const smallNose = (look: Look) => fill('M-22 36Q0 26 22 36Q16 60 0 62Q-16 60 -22 36Z', look.ink);

const SPECIES: Record<string, Species> = {
  cat: {
    fur: ['#F6B35C', '#FFF6E9', '#8A8F98', '#3D3A45'],
    ears: pointedEars(90, 150),
    // The stripes already lie evenly about the middle, so only the whiskers go through `both`.
    face: (look) =>
      line('M-50 -196V-150M0 -204V-146M50 -196V-150', mix(look.fur, look.ink, 0.45), 16) +
      both(line('M150 44L262 26M152 72L262 80', look.ink, 8)),
  },
  bear: {
    fur: ['#B9794B', '#7B4E36', '#F1D7B2'],
    ears: roundEars(72, 'blush'),
    face: (look) => ellipse(0, 66, 84, 64, look.light),
  },
  panda: {
    fur: ['#FFFFFF'],
    ears: roundEars(72, 'ink', 'ink'),
    // The dark patches sit at 98 to either side, where `animal` later puts the white eyes of the
    // panda.
    face: (look) => both(place({ x: 98, y: 6, turn: -28 }, ellipse(0, 0, 50, 66, look.ink))),
  },
  rabbit: {
    fur: ['#FFFFFF', '#F8D9DC', '#D9C3A5'],
    // Each ear is drawn upwards from its foot and then placed, so the tilt of 10 degrees turns it
    // about the foot and not about its middle.
    ears: (look) =>
      both(
        place(
          { x: 92, y: -180, turn: 10 },
          ellipse(0, -110, 58, 170, look.fur, outlined(look.ink)),
          ellipse(0, -104, 28, 118, look.blush),
        ),
      ),
  },
  fox: { fur: ['#F08A3C', '#E8663D'], ears: pointedEars(110, 170), face: cheeks },
  shiba: {
    fur: ['#E9A45B', '#D98845'],
    ears: pointedEars(50, 130),
    face: (look) => cheeks(look) + both(ellipse(96, -72, 22, 15, look.light)),
  },
  frog: {
    fur: ['#8CC152', '#4FA58A'],
    // These bumps carry the eyes: `animal` draws the eyeballs at the same centre, 128 and -186, so
    // both places must change together.
    ears: (look) => both(circle(128, -186, 78, look.fur, outlined(look.ink))),
    nose: () => '',
  },
  pig: {
    fur: ['#F9B9C0', '#F59AAE'],
    ears: (look) =>
      both(
        fill(
          'M90 -206Q190 -290 236 -230Q240 -150 190 -120Z',
          mix(look.fur, look.blush, 0.5),
          outlined(look.ink),
        ),
      ),
    // The snout covers the middle of the face, which is why `animal` gives the pig its own mouth
    // further down.
    nose: (look) =>
      ellipse(0, 52, 62, 44, mix(look.fur, look.blush, 0.7), outlined(look.ink)) +
      both(ellipse(20, 52, 8, 14, look.ink)),
  },
  tiger: {
    fur: ['#F7A531'],
    ears: roundEars(66, 'light'),
    face: (look) =>
      ellipse(0, 76, 100, 66, look.light) +
      line('M-56 -186H56M-40 -152H40M0 -200V-120', look.ink, 20) +
      both(line('M238 0L184 10M232 50L186 46', look.ink, 20)),
  },
  koala: {
    fur: ['#A9B4C2'],
    ears: (look) =>
      both(
        circle(224, -110, 100, look.fur, outlined(look.ink)) + circle(226, -104, 54, look.blush),
      ),
    nose: (look) => ellipse(0, 34, 36, 54, look.ink),
  },
  cow: {
    fur: ['#FFFFFF'],
    ears: (look) =>
      both(
        fill('M190 -130Q290 -190 316 -120Q290 -60 210 -80Z', look.fur, outlined(look.ink)) +
          fill('M104 -210Q110 -290 156 -290Q150 -230 158 -190Z', '#F1D7B2', outlined(look.ink)),
      ),
    // One patch, left unmirrored so that the face is uneven.
    face: (look) => fill('M40 -216Q200 -200 226 -60Q170 10 80 -20Q10 -90 40 -216Z', look.ink),
    // The muzzle reaches down to y 162, and the mouth that `animal` draws for the cow would vanish
    // under it if it were not set apart in colour, as the nose is painted last.
    nose: (look) => ellipse(0, 92, 124, 70, look.blush) + both(ellipse(44, 80, 11, 15, look.ink)),
  },
  penguin: {
    fur: ['#2F4A73', '#3A3D55'],
    ears: () => '',
    face: (look) =>
      fill(
        'M0 -80Q60 -180 150 -110Q220 0 150 130Q70 210 0 210Q-70 210 -150 130Q-220 0 -150 -110Q-60 -180 0 -80Z',
        look.light,
      ),
    nose: () => fill('M-34 34Q0 10 34 34Q0 84 -34 34Z', '#F7A531'),
  },
  chick: {
    fur: ['#FFD95A', '#FFC93C'],
    ears: (look) => line('M0 -220Q-40 -290 -16 -306M4 -220Q30 -280 46 -276', look.ink, OUTLINE),
    nose: (look) => fill('M-40 40Q0 4 40 40Q0 84 -40 40Z', '#F2784B', outlined(look.ink)),
  },
};
/**
 * Taken before the next statement adds more animals. Those added later can be drawn by name but
 * are not offered as subjects of the mascot, so moving this line would change what is offered.
 */
const BY_CHANCE_SPECIES = Object.keys(SPECIES);
// Adds to the same table that `animal` reads, so these animals work there like the others.
Object.assign(SPECIES, {
  corgi: {
    fur: ['#E8A04E'],
    ears: pointedEars(110, 150),
    face: (look) =>
      fill(
        'M-34 -206Q0 -216 34 -206Q30 -90 60 -20Q150 -30 236 60Q190 196 0 206Q-190 196 -236 60Q-150 -30 -60 -20Q-30 -90 -34 -206Z',
        look.light,
      ),
  },
  dog: {
    fur: ['#D9A066', '#FFF6E9', '#8B5E3C'],
    ears: (look) =>
      both(
        fill(
          'M150 -190Q250 -230 284 -110Q300 40 236 90Q180 60 190 -60Z',
          mix(look.fur, look.ink, 0.35),
          outlined(look.ink),
        ),
      ),
    face: (look) => ellipse(0, 82, 104, 78, look.light),
  },
  hamster: {
    fur: ['#F0B56B', '#E9D3B4'],
    ears: roundEars(52, 'blush'),
    face: (look) =>
      fill(
        'M0 20Q60 -40 130 -10Q250 40 214 110Q150 200 0 206Q-150 200 -214 110Q-250 40 -130 -10Q-60 -40 0 20Z',
        look.light,
      ) + fill('M-26 -208Q0 -214 26 -208L14 -90H-14Z', mix(look.fur, look.ink, 0.35)),
  },
} satisfies Record<string, Species>);

/**
 * The list holds functions, and just the chosen one is called. On dark fur the eyes turn white and
 * the glint takes the ink, so that they still stand out.
 */
function eyes(random: Random, ink: string, onDark: boolean): string {
  const colour = onDark ? '#FFFFFF' : ink;
  return random.pick([
    () => both(circle(96, 0, 22, colour) + circle(104, -8, 7, onDark ? ink : '#FFFFFF')),
    () => both(line('M70 6Q96 -26 122 6', colour, 14)),
    () => both(line('M70 -6Q96 20 122 -6', colour, 14)),
    () => circle(96, 0, 22, colour) + line('M-122 0H-72', colour, 14),
  ])();
}

/**
 * The choices lie between y 78 and 138, below `smallNose`, which ends at 62.
 */
const mouth = (random: Random, ink: string, tongue: string) =>
  random.pick([
    () => line('M-44 78Q-22 110 0 78Q22 110 44 78', ink, 11),
    () => line('M-34 86Q0 116 34 86', ink, 11),
    () => fill('M-40 82H40Q36 136 0 138Q-36 136 -40 82Z', ink) + ellipse(0, 122, 20, 13, tongue),
  ])();

/** What an animal may have on; the first seven come up by chance. */
const CLOTHES = {
  nothing: () => '',
  // The two loops meet on the middle line, and the knot is drawn afterwards to hide the joint.
  bow: ({ accent, ink }) =>
    both(fill(`M0 214L84 170Q100 222 84 268Z`, accent, outlined(ink))) +
    circle(0, 218, 24, accent, outlined(ink)),
  beanie: ({ accent, ink }) =>
    fill('M-176 -138Q-150 -300 0 -300Q150 -300 176 -138Q0 -190 -176 -138Z', accent, outlined(ink)) +
    rect(-190, -174, 380, 58, mix(accent, '#FFFFFF', 0.45), { rx: 29, ...outlined(ink) }) +
    circle(0, -312, 36, mix(accent, '#FFFFFF', 0.45), outlined(ink)),
  sunglasses: ({ ink }) =>
    both(
      rect(36, -44, 128, 88, ink, { rx: 34 }) + line('M66 -16L88 -30M74 12L120 -24', '#FFFFFF', 9),
    ) + line('M-40 -16H40M160 -16H226M-160 -16H-226', ink, 14),
  // The same arc is drawn twice, 34 wide in ink and 14 wide in the accent, which leaves an outline
  // of 10 on each side.
  headphones: ({ accent, ink }) =>
    line('M-238 -10Q-250 -276 0 -276Q250 -276 238 -10', ink, 34) +
    line('M-238 -10Q-250 -276 0 -276Q250 -276 238 -10', accent, 14) +
    both(rect(204, -60, 66, 130, accent, { rx: 30, ...outlined(ink) })),
  // Five petals, 72 degrees apart, turn around the origin of the flower; the yellow middle comes
  // last and covers their inner ends.
  flower: ({ accent, ink }) =>
    place(
      { x: 150, y: -190, turn: 12 },
      ...[0, 72, 144, 216, 288].map((turn) =>
        place({ turn }, circle(0, -34, 27, accent, { stroke: ink, strokeWidth: 9 })),
      ),
      circle(0, 0, 20, '#FFD166'),
    ),
  partyHat: ({ accent, ink }) =>
    fill('M-84 -250L0 -400L84 -250Q0 -214 -84 -250Z', accent, outlined(ink)) +
    circle(0, -402, 25, '#FFFFFF', outlined(ink)),
  tie: ({ accent, ink }) =>
    both(fill('M0 196L92 182L60 262Z', '#FFFFFF', outlined(ink))) +
    fill('M-34 216H34L22 262L52 400L0 452L-52 400L-22 262Z', accent, outlined(ink)) +
    line('M-34 330L30 296M-42 382L40 338', mix(accent, '#FFFFFF', 0.5), 11),
  toque: ({ ink }) =>
    fill(
      'M-130 -170V-250Q-220 -270 -200 -340Q-170 -410 -90 -380Q-50 -450 20 -430Q70 -450 110 -390Q200 -400 206 -330Q210 -270 130 -250V-170Q0 -206 -130 -170Z',
      '#FFFFFF',
      outlined(ink),
    ) + line('M-60 -220V-270M0 -228V-290M60 -220V-270', mix('#FFFFFF', ink, 0.3), 9),
  // Holds the straps alone. The bag itself is drawn in `animal`, because it has to lie behind the
  // body while these lie in front.
  backpack: ({ accent, ink }) =>
    both(line('M96 214Q150 300 128 420', ink, 52) + line('M96 214Q150 300 128 420', accent, 28)),
} satisfies Record<string, (look: Look) => string>;
export type Clothes = keyof typeof CLOTHES;
/**
 * Relies on the order of the keys above: anything inserted among the first seven pushes another
 * out of the draw. The tie, toque and backpack come after them and are worn on request.
 */
const BY_CHANCE = Object.keys(CLOTHES).slice(0, 7) as Clothes[];

/**
 * Each thing is drawn around its own origin and kept small enough for the paws; `animal` moves it
 * to the belly. As with the eyes, the chosen function alone is run.
 */
const thing = (random: Random, look: Look) =>
  random.pick([
    // A cup of milk tea
    () =>
      line('M16 -110L40 -190', look.ink, 15) +
      fill('M-66 -110H66L48 96H-48Z', '#F3D7B0', outlined(look.ink)) +
      rect(-76, -128, 152, 32, look.accent, { rx: 14, ...outlined(look.ink) }) +
      [
        [-28, 66],
        [4, 74],
        [30, 58],
        [-14, 40],
        [18, 36],
      ]
        .map(([x, y]) => circle(x!, y!, 11, look.ink))
        .join(''),
    // A bowl of rice
    () =>
      fill('M-92 -14Q-80 -96 0 -96Q80 -96 92 -14Z', '#FFFFFF', outlined(look.ink)) +
      fill('M-108 -18H108Q98 84 30 92H-30Q-98 84 -108 -18Z', look.accent, outlined(look.ink)),
    // A heart
    () =>
      fill(
        'M0 84Q-118 2 -88 -62Q-46 -112 0 -48Q46 -112 88 -62Q118 2 0 84Z',
        look.accent,
        outlined(look.ink),
      ),
    // A fish
    () =>
      fill(
        'M-104 0Q-40 -70 50 -12L104 -54V54L50 12Q-40 70 -104 0Z',
        look.accent,
        outlined(look.ink),
      ) + circle(-54, -8, 10, look.ink),
    // A sprout
    () =>
      line('M0 40V-60', look.ink, 13) +
      both(place({ y: -56, turn: 58 }, fill(leaf(110, 40), '#8CC152', outlined(look.ink)))) +
      fill('M-70 10H70L52 92H-52Z', look.accent, outlined(look.ink)),
  ])();

/**
 * Without `clothes` something is picked by chance, whereas `holds` counts as true when left out.
 */
type Animal = { name: string; fur: string; accent: string; clothes?: Clothes; holds?: boolean };

/** From ears to feet, about 700 wide and 1000 high; its face is at the origin. */
export function animal(random: Random, { name, fur, accent, clothes, holds = true }: Animal) {
  // The name must be a key of `SPECIES`; any other gives undefined, and the drawing fails at the
  // ears.
  const species = SPECIES[name]!;
  const look: Look = { fur, light: '#FFF8EC', ink: INK, blush: '#F79AA0', accent };
  const { ink } = look;
  // The penguin is left out although its fur is dark, because its eyes lie on the light patch of
  // its face.
  const onDark = lightness(fur) < 0.4 && name !== 'penguin';
  // Later parts cover earlier ones: ears go behind the head, markings over it, then cheeks, eyes,
  // mouth and nose. The eyes and mouth also draw from `random` in this order, so moving them
  // changes which value each choice gets.
  const head = [
    species.ears(look),
    ellipse(0, 0, 246, 212, fur, outlined(ink)),
    species.face?.(look) ?? '',
    both(ellipse(158, 62, 34, 21, look.blush, { opacity: 0.75 })),
    name === 'panda'
      ? both(circle(98, 0, 20, '#FFFFFF') + circle(102, 0, 11, ink))
      : name === 'frog'
        ? both(circle(128, -186, 42, '#FFFFFF') + circle(124, -180, 22, ink))
        : eyes(random, ink, onDark),
    name === 'pig'
      ? line('M-26 118Q0 138 26 118', ink, 11)
      : name === 'penguin' || name === 'chick'
        ? ''
        : name === 'cow'
          ? line('M-40 124Q0 146 40 124', ink, 11)
          : mouth(random, ink, look.blush),
    (species.nose ?? smallNose)(look),
  ].join('');
  // Clothes that are asked for win, even on a frog. By chance a frog gets none, as its eyes stand
  // on top of the head where hats and flowers would sit.
  const worn = clothes ?? (name === 'frog' ? 'nothing' : random.pick(BY_CHANCE));
  const pack =
    worn === 'backpack' ? rect(-236, 190, 472, 270, accent, { rx: 90, ...outlined(ink) }) : '';
  // The bag comes first and so lies behind the body. The arms follow the thing and overlap its
  // edges, which makes the animal seem to hold it; the feet come last.
  const body =
    pack +
    fill('M-158 170Q-216 470 -150 500H150Q216 470 158 170Z', fur, outlined(ink)) +
    ellipse(0, 380, 104, 118, look.light) +
    (holds ? place({ y: 330 }, thing(random, look)) : '') +
    both(fill('M176 250Q60 280 66 346Q84 390 190 360Z', fur, outlined(ink))) +
    both(ellipse(92, 502, 66, 34, fur, outlined(ink)));
  // Clothes are part of the head, so a caller must draw the body first, as `mascot` does, or a tie
  // and straps would disappear behind it.
  return { head: head + CLOTHES[worn](look), body };
}

/** The guest on a plate, with paws, hearts and stars around. */
function welcome({
  width,
  height,
  random,
  ground,
  tones,
  guest,
}: Pick<Sheet, 'width' | 'height' | 'random' | 'ground' | 'tones'> & {
  guest: NonNullable<Sheet['guest']>;
}): string {
  const [plate, second, third] = random.mixed(visible(tones, ground));
  const size = Math.min(width, height);
  const radius = size * 0.4;
  // One large pad in the middle and two toes on each side, drawn upright around the origin so that
  // it can be turned as a whole.
  const paw = (colour: string) =>
    ellipse(0, 14, 30, 25, colour) +
    both(ellipse(13, -22, 11, 15, colour) + ellipse(36, -4, 10, 14, colour));
  // Twelve marks stand 30 degrees apart on a ring of 0.476 of the shorter side, close to the edge
  // of the picture. Each is turned 90 degrees further than its own place on the ring, so that all
  // stand alike towards the middle.
  const around12 = times(12, (index) => {
    const [x, y] = polar(radius * 1.19, index * 30 + 15);
    // Even places get a paw and odd ones a star.
    const mark = [paw(second), fill(star(4, 26, 8), third)][index % 2]!;
    return place({ x: width / 2 + x, y: height / 2 + y, turn: index * 30 + 105 }, mark);
  });
  return (
    around12 +
    onDisc(guest, {
      x: width / 2,
      y: height / 2,
      radius,
      colour: mix(plate, '#FFF8EC', 0.35),
      rim: INK,
    })
  );
}

function mascot({ width, height, random, ground, tones, guest, subject }: Sheet): string {
  // With a guest no animal is drawn, so `subject` plays no part from here on.
  if (guest) return welcome({ width, height, random, ground, tones, guest });
  const fur = random.pick(visible(SPECIES[subject]!.fur, ground, 0.1));
  // Compared with the fur and not with the ground, because clothes and things lie on the animal.
  const accent = random.pick(visible(tones, fur, 0.25));
  const { head, body } = animal(random, { name: subject, fur, accent });
  const word = random.chance(0.4)
    ? random.pick(['干饭', '开心', '早安', '晚安', '好运', '加油', '发财', '不干', '吃瓜'])
    : '';
  // A word needs room below the animal, so the height is shared out among 1300 units instead of
  // 1080. In a square of 1000 the scale is then 0.77 rather than 0.93.
  const scale = Math.min(width / 780, height / (word ? 1300 : 1080));
  // With a word the animal moves up by 170 units instead of 60, and the word is set 400 below the
  // middle. Both grow with `scale`, so the distance between them holds in any format.
  return (
    place({ x: width / 2, y: height / 2 - (word ? 170 : 60) * scale, scale }, body + head) +
    (word
      ? lettering(word, width / 2, height / 2 + 400 * scale, {
          size: 170 * scale,
          weight: 0.17,
          spacing: 0.08,
          colour: lightness(ground) > 0.5 ? INK : '#FFF8EC',
        })
      : '')
  );
}

function monster({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  // Takes whichever is dark, the ground or the ink, for mouths and pupils, so that they stand out
  // against white eyes.
  const dark = lightness(ground) < 0.5 ? ground : ink;
  // Draws one monster around its own origin, roughly 200 to each side, and leaves place and size
  // to `x`, `y` and `scale`. Its choices are made anew on each call, so monsters in one picture
  // differ.
  const one = (x: number, y: number, scale: number, skin: string, spot: string) => {
    // The legs are spaced 110 apart about the middle: three stand at -110, 0 and 110. They start
    // inside the body, which is filled later and hides their upper ends.
    const legs = random.whole(2, 4);
    // One eye is listed twice to make it likelier than two or three.
    const count = random.pick([1, 1, 2, 3]);
    const tall = random.between(230, 330);
    // Every second point stays at radius 200 and the others vary between 184 and 224, which gives
    // gentle lumps. The heights are then stretched to `tall`: with 300, a point at y 200 moves to
    // 300.
    const outline = around(14, (index) => (index % 2 ? 1 : random.between(0.92, 1.12)) * 200).map(
      ([px, py]) => [px, (py / 200) * tall] as const,
    );
    // More eyes are smaller ones, so that the row still fits on the body.
    const eye = count === 1 ? 92 : count === 2 ? 62 : 44;
    return place(
      { x, y, scale },
      times(legs, (index) =>
        line(`M${(index - (legs - 1) / 2) * 110} ${tall * 0.6}V${tall + 70}h26`, skin, 42),
      ),
      both(
        random.pick([
          fill(
            `M60 ${-tall * 0.86}Q150 ${-tall - 120} 170 ${-tall - 70}Q160 ${-tall * 0.9} 140 ${-tall * 0.66}Z`,
            spot,
          ),
          line(`M70 ${-tall * 0.8}L110 ${-tall - 90}`, skin, 18) +
            circle(112, -tall - 104, 32, spot),
          fill(`M120 ${-tall * 0.76}L230 ${-tall * 0.9}L180 ${-tall * 0.4}Z`, spot),
        ]),
      ),
      both(
        line(`M170 20Q280 ${random.between(-140, 110)} 300 ${random.between(-190, 130)}`, skin, 38),
      ),
      fill(curve(outline, true), skin),
      ...Array.from({ length: 5 }, () =>
        circle(
          random.between(-130, 130),
          random.between(tall * 0.3, tall * 0.8),
          random.between(9, 24),
          spot,
        ),
      ),
      times(count, (index) => {
        // Centres lie 2.15 radii apart, which leaves a small gap. Three eyes of 44 stand at about
        // -95, 0 and 95.
        const at = (index - (count - 1) / 2) * eye * 2.15;
        // Of three eyes the middle one sits 36 higher.
        const up = -tall * 0.3 - (index === 1 && count === 3 ? 36 : 0);
        // Pupil and glint are shifted the same way in each eye, so that all of them look in one
        // direction.
        return (
          circle(at, up, eye, '#FFFFFF') +
          circle(at + eye * 0.2, up + eye * 0.14, eye * 0.48, dark) +
          circle(at + eye * 0.36, up - eye * 0.06, eye * 0.15, '#FFFFFF')
        );
      }),
      random.pick([
        fill('M-110 50H110Q96 160 0 162Q-96 160 -110 50Z', dark) +
          fill('M-84 50l22 38 22-38ZM-14 50l22 38 22-38ZM50 50l20 34 18-34Z', '#FFFFFF'),
        line('M-90 70Q0 150 90 70', dark, 18) + fill('M-50 98l18 44 22-32Z', '#FFFFFF'),
        ellipse(0, 92, 46, 54, dark) + ellipse(0, 122, 28, 20, '#F2668B'),
      ]),
    );
  };
  // Picked once for the whole picture; the calls below pass different entries as skin and spots,
  // so that neighbours do not share a skin.
  const colours = random.mixed(visible(tones, ground));
  const size = Math.min(width, height) / 1000;
  // The order puts the upper two monsters behind the disc of the guest and the lower two in front
  // of it, overlapping its rim.
  if (guest)
    return (
      one(width * 0.2, height * 0.2, size * 0.5, colours[1]!, colours[2]!) +
      one(width * 0.8, height * 0.18, size * 0.46, colours[2]!, colours[3]!) +
      onDisc(guest, {
        x: width / 2,
        y: height * 0.47,
        radius: 340 * size,
        colour: mix(colours[0], '#FFF8EC', 0.4),
        rim: dark,
      }) +
      one(width * 0.22, height * 0.8, size * 0.56, colours[0]!, colours[1]!) +
      one(width * 0.77, height * 0.8, size * 0.6, colours[3]!, colours[0]!)
    );
  if (random.chance(0.55))
    return one(width / 2, height * 0.5, size * 1.12, colours[0]!, colours[1]!);
  // The lowest monster is drawn last and stands in front of the other two.
  return (
    one(width * 0.3, height * 0.4, size * 0.66, colours[1]!, colours[2]!) +
    one(width * 0.74, height * 0.44, size * 0.6, colours[2]!, colours[0]!) +
    one(width * 0.5, height * 0.68, size * 0.7, colours[0]!, colours[1]!)
  );
}

/** A face cut from paper: flat planes, two profiles in one. */
function cubist({ width, height, random, ground, ink: line0, tones, guest }: Sheet): string {
  // Lines have to be dark here, so a light ink is replaced by the ground mixed with black.
  const ink = lightness(line0) < 0.5 ? line0 : mix(ground, '#000000', 0.4);
  const [left, right, hair, lips] = random.mixed(tones);
  if (guest) {
    // Planes of colour behind and beside, as if the light came from two sides.
    const size = Math.min(width, height);
    // The first three shapes lie behind the guest. The two corners after the disc lie over it,
    // which sets the guest in the midst of the planes.
    return (
      fill(`M0 0H${width * 0.56}L${width * 0.38} ${height}H0Z`, mix(ground, left, 0.55)) +
      fill(`M${width} ${height * 0.2}V${height}H${width * 0.3}Z`, mix(ground, right, 0.6)) +
      circle(width * 0.7, height * 0.28, size * 0.3, hair) +
      onDisc(guest, {
        x: width / 2,
        y: height / 2,
        radius: size * 0.41,
        colour: mix(lips, '#FFF8EC', 0.5),
        rim: ink,
      }) +
      fill(`M0 ${height}V${height * 0.82}L${width * 0.42} ${height}Z`, hair) +
      fill(`M${width} 0V${height * 0.2}L${width * 0.74} 0Z`, lips)
    );
  }
  // An almond 148 wide. A quadratic curve reaches half way to its control point, so the lid rises
  // 33 above `y` and falls 28 below it, leaving room for the pupil of 26.
  const eye = (x: number, y: number, white: string) =>
    fill(`M${x - 74} ${y}Q${x} ${y - 66} ${x + 74} ${y}Q${x} ${y + 56} ${x - 74} ${y}Z`, white, {
      stroke: ink,
      strokeWidth: 11,
    }) + circle(x, y - 2, 26, ink);
  // Painted from back to front: backdrop, neck, shoulders, the two halves of the face, hair, then
  // the features. The halves share their ends at 0, -360 and 0, 330, so they meet in a straight
  // line down the middle.
  const content = [
    random.chance(0.5)
      ? circle(150, -120, 330, mix(ground, hair!, 0.5))
      : rect(-330, -400, 460, 620, mix(ground, hair!, 0.5)),
    fill('M-90 250H90V470H-90Z', mix(left!, ink, 0.18)),
    fill('M-250 560Q-250 400 -60 400H60Q250 400 250 560Z', hair!),
    fill('M0 -360Q-250 -360 -250 -60Q-240 290 0 330Z', left!),
    fill('M0 -360Q250 -360 250 -60Q240 290 0 330Z', right!),
    random.pick([
      fill(
        'M-270 -30Q-330 -430 0 -430Q330 -430 270 -30Q240 -250 0 -260Q-240 -250 -270 -30Z',
        hair!,
      ),
      fill('M-270 300Q-350 -430 0 -430Q120 -430 150 -330Q-200 -250 -220 300Z', hair!),
      circle(0, -450, 110, hair!) +
        fill(
          'M-256 -110Q-250 -400 0 -400Q250 -400 256 -110Q130 -270 0 -270Q-130 -270 -256 -110Z',
          hair!,
        ),
    ]),
    eye(-116, -70, '#FFFFFF'),
    eye(random.between(100, 130), random.between(-100, -40), '#FFFFFF'),
    line(`M-190 -150Q-116 -200 -50 -150M50 ${-170}Q120 -220 196 -160`, ink, 15),
    line('M0 -120V90Q-50 96 -58 74', ink, 13),
    fill('M-84 190Q-40 156 0 178Q40 156 84 190Q0 262 -84 190Z', lips!),
    line('M-84 190Q0 208 84 190', ink, 8),
    both(circle(150, 80, 38, lips!, { opacity: 0.55 })),
    circle(-262, 100, 26, lips!),
    circle(262, 100, 26, lips!),
  ].join('');
  // The drawing is made in fixed units and fitted here: in a square of 1000 the height allows 900,
  // which gives a scale of 0.85.
  return place(
    { x: width / 2, y: height * 0.47, scale: Math.min(width, height * 0.9) / 1060 },
    content,
  );
}

/** Faces on flowers, suns and clouds. */
function smiley({ width, height, random, ground, ink, tones, guest }: Sheet): string {
  const dark = lightness(ground) < 0.5 ? mix(ground, '#000000', 0.2) : ink;
  const colours = random.mixed(visible(tones, ground));
  // Every measure is a share of `r`, so the same face fits flowers and suns of any size.
  const face = (r: number, colour: string) =>
    circle(0, 0, r, colour) +
    both(ellipse(r * 0.32, -r * 0.16, r * 0.1, r * 0.19, dark)) +
    line(`M${-r * 0.5} ${r * 0.2}Q0 ${r * 0.72} ${r * 0.5} ${r * 0.2}`, dark, r * 0.11);
  // Chosen once, outside `flower`, so that all flowers in a picture have the same number of
  // petals.
  const petals = random.whole(6, 9);
  // Petals get narrower as they get more: half the width is 0.35 of `r` with six and 0.23 with
  // nine, so they keep filling the circle. Their inner ends lie under the face.
  const flower = (r: number, colour: string, middle: string) =>
    times(petals, (index) =>
      place(
        { turn: (index * 360) / petals },
        ellipse(0, -r * 0.72, (r * 2.1) / petals, r * 0.42, colour),
      ),
    ) + face(r * 0.52, middle);
  const sun = (r: number, colour: string, middle: string) =>
    fill(star(14, r * 1.06, r * 0.74), colour) + face(r * 0.6, middle);
  // One shape serves the whole picture. Both kinds take the same arguments, and the flower is
  // listed twice to come up more often.
  const shape = random.pick([flower, flower, sun]);
  // Five arches from the outside in, with radii from 470 down to 262. Each line is 53 wide but the
  // step is 52, so neighbours overlap by 1 and no ground shows between them.
  const stripes = times(5, (index) => {
    const r = 470 - index * 52;
    return line(
      `M${width / 2 - r} ${height}V${height * 0.52}A${r} ${r} 0 0 1 ${width / 2 + r} ${height * 0.52}V${height}`,
      colours[index % colours.length]!,
      53,
    );
  });
  const size = Math.min(width, height);
  if (guest) {
    // The petals reach from 0.26 to 0.86 of `r` and the disc covers 0.54, so their inner ends are
    // hidden. Nine petals at 40 degrees make a full turn.
    const r = size * 0.6;
    const petal = (index: number) =>
      place({ turn: index * 40 }, ellipse(0, -r * 0.56, r * 0.24, r * 0.3, '#FFFFFF'));
    return (
      stripes +
      place({ x: width / 2, y: height * 0.54 }, times(9, petal)) +
      onDisc(guest, { x: width / 2, y: height * 0.54, radius: r * 0.54, colour: colours[0] })
    );
  }
  if (random.chance(0.5))
    return (
      stripes + place({ x: width / 2, y: height * 0.6 }, shape(size * 0.34, '#FFFFFF', colours[0]!))
    );
  return [0, 1, 2, 3, 4]
    .map((index) => {
      // The first shape stands in the middle, larger than the rest; the other four lie on a ring
      // at 45, 135, 225 and 315 degrees.
      const [x, y] = index ? polar(size * 0.36, index * 90 - 45) : [0, 0];
      // The ring is stretched downwards in tall pictures: at 1000 by 1500 the distances in y grow
      // by half, while those in x stay.
      return place(
        { x: width / 2 + x, y: height / 2 + y * (height / size), turn: random.between(-20, 20) },
        shape(
          size * (index ? 0.19 : 0.27),
          index % 2 ? '#FFFFFF' : colours[index % colours.length]!,
          colours[(index + 1) % colours.length]!,
        ),
      );
    })
    .join('');
}

/**
 * The mascot alone names subjects, because `mascot` looks its subject up in `SPECIES`; the other
 * three styles do not read one.
 */
export const characters = {
  mascot: { draw: mascot, subjects: BY_CHANCE_SPECIES },
  monster: { draw: monster },
  cubist: { draw: cubist },
  smiley: { draw: smiley },
} satisfies Record<string, Style>;
