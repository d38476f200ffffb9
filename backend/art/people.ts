/** People, drawn around the middle of their face. The head is about 300 wide and 380 high. */
import { LIGHT_PALETTES, mix } from './palette';
import { seededRandom, type Random } from './random';
import { circle, clipped, ellipse, fill, line, place, polar, rect, times } from './svg';

/**
 * Adds a mirrored copy about x = 0, so callers give the right half only, measured from the middle
 * of the face.
 */
const both = (half: string) => half + place({ flip: true }, half);

/**
 * Ordered from light to dark; `head` relies on this order when it weights its choice.
 */
const SKINS = [
  '#F8DCC4',
  '#F6D3B8',
  '#F3C9A6',
  '#F1C4A0',
  '#E9B48C',
  '#D79A6E',
  '#B97B52',
  '#8A5638',
];
/**
 * Repeated entries raise the odds: the first colour fills three of the eleven places.
 */
const HAIRS = [
  '#23202A',
  '#23202A',
  '#23202A',
  '#2E2523',
  '#3A2A26',
  '#5A3A28',
  '#8A5A34',
  '#C98F4E',
  '#7A4E8C',
  '#C7566B',
  '#4B6C8F',
];

/**
 * `behind` is painted below the face and `front` over it. Short styles have no `behind`.
 */
type Hair = { behind?: string; front: string };
/**
 * An open line from the left temple over the top to the right one. Hairstyles go on from 150 -20
 * and lead back to the start; `head` closes it directly to get the skull.
 */
const crown = 'M-150 -20C-170 -190 -90 -240 0 -240C90 -240 170 -190 150 -20';

const HAIR: ((colour: string, random: Random) => Hair)[] = [
  // Bob with a fringe
  (colour) => ({
    behind: fill(
      'M-176 160C-210 -120 -150 -250 0 -252C150 -250 210 -120 176 160Q100 190 0 180Q-100 190 -176 160Z',
      colour,
    ),
    front: fill(`${crown}Q140 -70 120 -96Q0 -70 -120 -96Q-140 -70 -150 -20Z`, colour),
  }),
  // Long, parted in the middle
  (colour) => ({
    behind: fill(
      'M-170 330C-230 60 -190 -250 0 -252C190 -250 230 60 170 330Q60 300 0 300Q-60 300 -170 330Z',
      colour,
    ),
    front: fill(`${crown}C146 -90 80 -150 0 -200C-80 -150 -146 -90 -150 -20Z`, colour),
  }),
  // Short, swept to one side
  (colour) => ({
    front: fill(
      'M-152 -10C-190 -200 -100 -262 20 -256C130 -256 176 -170 152 -10Q146 -70 118 -110Q10 -96 -80 -150Q-130 -90 -152 -10Z',
      colour,
    ),
  }),
  // Bun
  (colour) => ({
    front:
      circle(0, -268, 66, colour) +
      fill(`${crown}C140 -120 60 -156 0 -158C-60 -156 -140 -120 -150 -20Z`, colour),
  }),
  // Curls
  (colour) => ({
    behind:
      circle(0, -70, 200, colour) +
      times(15, (index) => place({ y: -70 }, circle(...polar(190, index * 24 + 6), 58, colour))),
    front: times(7, (index) =>
      circle(-114 + index * 38, -142 - Math.sin((index / 6) * 3.14) * 30, 44, colour),
    ),
  }),
  // Ponytail
  (colour) => ({
    behind: fill('M90 -190Q260 -190 240 20Q230 180 170 240Q190 80 130 -60Z', colour),
    front: fill(`${crown}C150 -110 120 -150 70 -160Q-40 -110 -130 -110Q-146 -70 -150 -20Z`, colour),
  }),
  // Shaved sides
  (colour) => ({
    front:
      fill(
        'M-150 -40Q-156 -130 -120 -170H120Q156 -130 150 -40Q130 -110 116 -124H-116Q-130 -110 -150 -40Z',
        mix(colour, '#E9B48C', 0.35),
      ) +
      fill(
        'M-128 -130Q-150 -270 0 -276Q160 -276 134 -130Q60 -160 0 -150Q-70 -150 -128 -130Z',
        colour,
      ),
  }),
  // Two braids
  (colour) => ({
    behind: both(
      times(5, (index) => ellipse(168, 60 + index * 52, 35, 34, colour)) +
        rect(146, 306, 44, 20, '#EF6F6C', { rx: 8 }),
    ),
    front: fill(
      `${crown}Q146 -80 126 -110Q60 -120 0 -190Q-60 -120 -126 -110Q-146 -80 -150 -20Z`,
      colour,
    ),
  }),
  // Knitted cap
  (colour, random) => {
    // The one style that takes a random value of its own, which moves on the sequence for the
    // eyes, mouth and extras picked after it.
    const wool = random.pick(['#E4572E', '#2E6F95', '#F2A541', '#5B8E7D', '#6D5BA8']);
    return {
      behind: fill(
        'M-160 130C-190 -60 -150 -200 0 -200C150 -200 190 -60 160 130Q100 150 100 0H-100Q-100 150 -160 130Z',
        colour,
      ),
      front:
        fill('M-158 -96C-170 -250 -90 -300 0 -300C90 -300 170 -250 158 -96Z', wool) +
        rect(-172, -134, 344, 70, mix(wool, '#FFFFFF', 0.25), { rx: 28 }),
    };
  },
];

/**
 * Skin, hair colour, style, eyes, mouth and extras are picked in this order from one sequence.
 * Adding or moving a pick changes the faces that existing seeds give.
 */
export function head(random: Random): { skin: string; behind: string; front: string } {
  // The power pulls values towards 0 and so towards the start of the list: 0.5 becomes about
  // 0.287, times 8 is 2.3, index 2 instead of 4. `next` must stay below 1, as 1 would point past
  // the end.
  const skin = SKINS[Math.floor(random.next() ** 1.8 * SKINS.length)]!;
  const shadow = mix(skin, '#8A3B2B', 0.22);
  const colour = random.pick(HAIRS);
  const { behind = '', front } = random.pick(HAIR)(colour, random);
  const brow = mix(colour, '#23202A', 0.5);
  // The list holds functions, and only the picked one is called.
  const eyes = random.pick([
    () => both(ellipse(58, 10, 11, 15, '#23202A')),
    () => both(line('M36 14Q58 -8 80 14', '#23202A', 9)),
    () =>
      both(
        ellipse(58, 8, 22, 17, '#FFFFFF') +
          circle(58, 8, 13, '#23202A') +
          line('M34 2Q58 -18 84 4', '#23202A', 8),
      ),
  ])();
  const mouth = random.pick([
    () => line('M-34 96Q0 122 34 96', mix(shadow, '#8C2F39', 0.5), 9),
    () =>
      fill('M-38 92H38Q30 132 0 132Q-30 132 -38 92Z', '#8C2F39') +
      fill('M-32 92H32L28 104H-28Z', '#FFFFFF'),
    () => fill('M-32 102Q-12 86 0 94Q12 86 32 102Q0 130 -32 102Z', '#D9635F'),
  ])();
  // Nothing stands twice among the five entries, to make plain faces more frequent than each
  // single extra.
  const extra = random.pick([
    () => '',
    () => '',
    () =>
      both(circle(60, 10, 45, 'none', { stroke: '#23202A', strokeWidth: 8 })) +
      line('M-15 6Q0 -4 15 6M105 2L146 -8M-105 2L-146 -8', '#23202A', 8),
    () => both(circle(152, 76, 13, '#F2C14E')),
    () =>
      both(
        [
          [70, 62],
          [92, 54],
          [84, 74],
        ]
          .map(([x, y]) => circle(x!, y!, 4, shadow))
          .join(''),
      ),
  ])();
  // The ears come first so that the face covers their inner halves; eyes, nose and mouth then go
  // on top of the skin.
  const face =
    both(ellipse(146, 24, 26, 38, skin)) +
    fill(
      'M-146 -40C-146 -190 146 -190 146 -40C146 110 90 190 0 190C-90 190 -146 110 -146 -40Z',
      skin,
    ) +
    both(ellipse(90, 64, 30, 18, '#F08A80', { opacity: 0.4 })) +
    both(line('M36 -32Q58 -44 82 -32', brow, 9)) +
    eyes +
    line('M4 20Q18 54 -4 58', shadow, 8) +
    mouth;
  const skull = fill(`${crown}Z`, colour);
  const neck = fill('M-58 130H58V250Q0 300 -58 250Z', shadow);
  // The neck lies over the long hair, and the front hair over the extras, so a fringe or cap can
  // cover the ends of the glasses.
  return { skin, behind: behind + skull + neck, front: face + extra + front };
}

/** A square picture for a profile. */
export function portrait(seed: string | number): string {
  // The seed becomes text, so 7 and "7" give the same person, and the same seed gives the same
  // picture again.
  const random = seededRandom(`person-${seed}`);
  const { ground, tones } = random.pick(LIGHT_PALETTES);
  // The ground joins the four tones, so it can also turn up as the backdrop, the shirt or the
  // stripes.
  const [back, shirt, second] = random.mixed([...tones, ground]);
  const { behind, front, skin } = head(random);
  // Four cuts that share the same shoulders: round neck, open collar, high collar and stripes. The
  // stripes are plain bars from 300 to 452, clipped to the outline of the shirt; a change to that
  // outline has to be made in both places.
  const clothes = random.pick([
    () => fill('M-290 460Q-280 240 -70 226Q0 290 70 226Q280 240 290 460Z', shirt),
    () =>
      fill('M-290 460Q-280 240 -90 216L0 330L90 216Q280 240 290 460Z', shirt) +
      fill('M-90 210L-20 340L-100 300ZM90 210L20 340L100 300Z', mix(shirt, '#FFFFFF', 0.3)),
    () =>
      fill('M-290 460Q-280 240 -84 216H84Q280 240 290 460Z', shirt) +
      rect(-84, 176, 168, 70, mix(shirt, '#23202A', 0.15), { rx: 30 }),
    () =>
      fill('M-290 460Q-280 240 -70 226Q0 290 70 226Q280 240 290 460Z', shirt) +
      clipped(
        fill('M-290 460Q-280 240 -70 226Q0 290 70 226Q280 240 290 460Z', 'black'),
        times(4, (index) => rect(-300, 300 + index * 44, 600, 20, second)),
      ),
  ])();
  // The shoulders end at 500 + 460 × 1.24 = 1070, below the edge of the square, so the cut of the
  // body is not seen.
  return (
    rect(0, 0, 1000, 1000, mix(back, '#FFFFFF', 0.2)) +
    place(
      { x: 500, y: 500, scale: 1.24 },
      behind,
      fill('M-70 226Q0 290 70 226Z', skin),
      clothes,
      front,
    )
  );
}
