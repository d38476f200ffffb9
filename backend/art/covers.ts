/** Pictures that announce something: topics, banners, and the cards of the app's own tools. */
import { create } from 'qrcode';

import { artwork, print, type Art, type Frame } from './artwork';
import type { ClothColour } from './garments';
import { lettering, wordWidth } from './lettering';
import { lightness, PALETTES } from './palette';
import { cutOut, type PhotoName } from './photograph';
import { seededRandom } from './random';
import { circle, clipped, curve, el, around, fill, place, rect, soft, times } from './svg';

/** Three artworks fanned out like cards; their middle survives a crop to 2:1. */
export function deck(
  arts: readonly [Art, Art, Art],
  { x, y, width, height }: Frame,
  seed: string | number,
): string {
  const random = seededRandom(`deck-${seed}`);
  const { ground, tones } = random.pick(PALETTES);
  const [back, spot] = random.mixed([...tones, ground]);
  const tall = Math.min(width * 0.45, height * 0.74);
  const wide = tall * 0.76;
  const paper = (colour: string) =>
    rect(-wide / 2, -tall / 2, wide, tall, colour, { rx: tall * 0.05 });
  const card = (art: Art, index: number) =>
    place(
      {
        x: width / 2 + (index - 1) * wide * 0.78,
        y: height / 2 + (index === 1 ? 0 : tall * 0.05),
        turn: (index - 1) * 9,
      },
      place({ y: 14 }, soft(26, '#000000', 0.26, paper('#000000'))),
      paper('#FFFFFF'),
      clipped(
        rect(-wide * 0.46, -tall * 0.47, wide * 0.92, tall * 0.94, 'black', { rx: tall * 0.035 }),
        artwork(art, { x: -wide * 0.46, y: -tall * 0.47, width: wide * 0.92, height: tall * 0.94 }),
      ),
    );
  const pattern = random.pick([
    () =>
      times(30, (index) =>
        place(
          { x: width / 2, y: height / 2, turn: index * 12 },
          fill(`M0 0L${-width * 0.04} ${-width}H${width * 0.04}Z`, index % 2 ? 'none' : spot, {
            opacity: 0.35,
          }),
        ),
      ),
    () =>
      times(4, (index) =>
        circle(width / 2, height / 2, (width * (index + 1.4)) / 7, 'none', {
          stroke: spot,
          strokeWidth: width * 0.03,
          opacity: 0.35,
        }),
      ),
    () =>
      fill(
        curve(
          around(9, () => Math.min(width, height) * random.between(0.42, 0.6)),
          true,
        ),
        spot,
        { opacity: 0.4, transform: `translate(${width / 2} ${height / 2})` },
      ),
  ])();
  return place(
    { x, y },
    rect(0, 0, width, height, back),
    pattern,
    card(arts[0], 0),
    card(arts[2], 2),
    card(arts[1], 1),
  );
}

type Campaign = {
  word: string;
  /** What readers of English see in place of the word, one word in each row. */
  english: string;
  ground: string;
  accent: string;
  /** From back to front; the first one stands a little higher. */
  products: readonly [PhotoName, ClothColour, Art][];
};

/** Big letters beside products that carry the art. */
export async function campaign(
  { word, english, ground, accent, products }: Campaign,
  { width, height }: Frame,
  isEnglish: boolean,
): Promise<string> {
  const ink = lightness(ground) > 0.55 ? '#16181D' : '#FFFFFF';
  const left = width * 0.07;
  const shown = await Promise.all(products.map(([name, colour, art]) => cutOut(name, colour, art)));
  const stand = shown.map((product, index) =>
    place(
      {
        x: width * (products.length > 1 ? [0.44, 0.6][index]! : 0.5),
        y: height * [0.02, 0.12][index]!,
        scale: (height * 0.88) / 1200,
        turn: [-7, 6][index]!,
      },
      product,
    ),
  );
  return [
    rect(0, 0, width, height, ground),
    circle(width * 0.76, height * 0.52, height * 0.42, accent),
    ...stand,
    slogan(isEnglish ? english.split(' ') : [word.slice(0, 2), word.slice(2)], {
      x: left,
      y: height * 0.12,
      width: width * 0.36,
      height: height * 0.76,
      ink,
    }),
  ].join('');
}

/** Big letters, one row for each word, as large as the widest allows. */
export function slogan(
  rows: string[],
  { x, y, width, height, ink }: Frame & { ink: string },
): string {
  const look = { weight: 0.18, spacing: 0.08, square: true };
  const widest = Math.max(...rows.map((row) => wordWidth(row, { size: 1, ...look })));
  const size = Math.min(width / widest, height / (rows.length * 1.28));
  const top = y + (height - (rows.length * 1.28 - 0.28) * size) / 2;
  return rows
    .map((row, index) =>
      lettering(row, x, top + index * size * 1.28, { ...look, size, anchor: 'start', colour: ink }),
    )
    .join('');
}

export const CAMPAIGNS = {
  summer: {
    word: '夏日好物',
    english: 'MADE FOR SUMMER',
    ground: '#0C7C8C',
    accent: '#FFB23E',
    products: [
      ['tote.front', 'white', { style: 'koi', seed: 4 }],
      ['tee.front', 'white', { style: 'mascot', seed: 60 }],
    ],
  },
  luck: {
    word: '好事常在',
    english: 'WEAR YOUR LUCK',
    ground: '#B3272D',
    accent: '#F2A93B',
    products: [
      ['hoodie.front', 'sand', { style: 'papercut', seed: 2 }],
      ['mug.front', 'white', { style: 'mascot', seed: 72 }],
    ],
  },
} satisfies Record<string, Campaign>;
export type CampaignName = keyof typeof CAMPAIGNS;
export const isCampaign = (name: string): name is CampaignName => Object.hasOwn(CAMPAIGNS, name);

/** An invitation to scan, with the face of the app in its middle. */
export function groupCode(group: string, link: string, { width, height }: Frame): string {
  const { modules } = create(link, { errorCorrectionLevel: 'H' });
  const size = width * 0.66;
  const cell = size / modules.size;
  const top = (height - size) / 2 + height * 0.05;
  const dots = times(modules.size ** 2, (index) =>
    modules.data[index]
      ? rect(
          (index % modules.size) * cell,
          Math.floor(index / modules.size) * cell,
          cell,
          cell,
          '#16181D',
        )
      : '',
  );
  const frame = width * 0.055;
  const mascot = { x: size * 0.38, y: size * 0.38, width: size * 0.24, height: size * 0.24 };
  return [
    rect(0, 0, width, height, '#FFC94A'),
    lettering(group, width / 2, top - frame - height * 0.1, {
      size: width * 0.07,
      weight: 0.17,
      spacing: 0.2,
      colour: '#16181D',
    }),
    rect(width * 0.17 - frame, top - frame, size + frame * 2, size + frame * 2, '#FFFFFF', {
      rx: frame,
    }),
    place(
      { x: width * 0.17, y: top },
      el('g', { shapeRendering: 'crispEdges' }, dots),
      circle(size / 2, size / 2, size * 0.13, '#FFFFFF'),
      print({ style: 'mascot', seed: 62 }, mascot, '#FFFFFF'),
    ),
  ].join('');
}
