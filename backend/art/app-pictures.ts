/**
 * Draws the pictures that ship with the app. After a change here, run
 * `npx tsx backend/art/app-pictures.ts` and commit what it writes to assets/images.
 */
import { mkdirSync } from 'node:fs';

import sharp from 'sharp';

import { print, type Art } from './artwork';
import type { ClothColour } from './garments';
import { CREAM, INK, picture } from './picture';
import { cutOut, photographPrint } from './photograph';
import { cut, FULL_SCREENS } from './section';
import { lettering } from './lettering';
import { circle, fill, line, place, rect, star, times } from './svg';

const CYAN = '#00CAE0';
const NIGHT = '#0B0E0E';
const FOLDER = 'assets/images';

/** A letter P whose bowl is a shirt button; 400 high around the origin. */
function mark(letter: string, holes: string): string {
  return (
    line('M-112 -60V176', letter, 74) +
    circle(0, -60, 112, 'none', { stroke: letter, strokeWidth: 74 }) +
    circle(-27, -60, 17, holes) +
    circle(27, -60, 17, holes)
  );
}

function icon(size: number, markSize: number, ground?: string, colour = NIGHT, holes = colour) {
  const markup =
    (ground ? rect(0, 0, size, size, ground) : '') +
    place({ x: size / 2, y: size / 2, scale: markSize / 400 }, mark(colour, holes));
  return { markup, width: size, height: size };
}

/** Chinese for readers of both scripts, and the word that the young use in any language. */
const words = (chinese: string, latin: string, colour: string) =>
  lettering(chinese, 190, 118, { size: 200, weight: 0.125, colour, square: true }) +
  lettering(latin, 190, 350, { size: 46, weight: 0.17, spacing: 0.22, colour });

async function printCard() {
  const markup = [
    rect(0, 0, 1000, 500, '#0C7C8C'),
    circle(690, 270, 300, '#12A5BA'),
    place(
      { x: 330, y: 60, scale: 0.42, turn: -10 },
      await cutOut('tote.front', 'sand', { style: 'smiley', seed: 3 }),
    ),
    place(
      { x: 690, y: -20, scale: 0.42, turn: 12 },
      await cutOut('hoodie.front', 'navy', { style: 'planets', seed: 2 }),
    ),
    place(
      { x: 432, y: -36, scale: 0.54 },
      await cutOut('tee.front', 'white', { style: 'mascot', seed: 52 }),
    ),
    words('印', 'PRINT', CREAM),
  ].join('');
  return { markup, width: 1000, height: 500 };
}

function memeCard() {
  const bubble = (x: number, y: number, turn: number, word: string, colour: string) =>
    place(
      { x, y, turn },
      rect(-118, -66, 236, 132, colour, { rx: 40, stroke: INK, strokeWidth: 9 }),
      fill('M-50 58L-70 112L0 64Z', colour, {
        stroke: INK,
        strokeWidth: 9,
        strokeLinejoin: 'round',
      }),
      rect(-54, 40, 52, 20, colour),
      lettering(word, 0, -40, { size: 78, weight: 0.17, spacing: 0.08, colour: INK }),
    );
  const markup = [
    rect(0, 0, 1000, 500, '#F5B52E'),
    times(15, (index) =>
      place({ x: 640, y: 300, turn: index * 24 }, fill('M0 0L-60 -900H60Z', '#FFCB52')),
    ),
    place(
      { x: 390, y: 60 },
      print({ style: 'mascot', seed: 44 }, { x: 0, y: 0, width: 500, height: 640 }, '#F5B52E'),
    ),
    bubble(868, 110, 7, 'LOL', CREAM),
    bubble(878, 330, -6, 'NO', '#FF7A6B'),
    place(
      { x: 404, y: 84 },
      fill(star(5, 36, 17), CREAM, { stroke: INK, strokeWidth: 8, strokeLinejoin: 'round' }),
    ),
    words('梗', 'MEME', INK),
  ].join('');
  return { markup, width: 1000, height: 500 };
}

/** What can be made: small pictures without a ground, beside their names. */
async function productChoice() {
  const printedTee = await cutOut('tee.front', 'white', { style: 'koi', seed: 4 });
  return { markup: place({ x: -3, y: -52, scale: 0.34 }, printedTee), width: 300, height: 300 };
}

function artworkChoice() {
  const layer = (x: number, y: number, turn: number, art: string, ground: string) =>
    place(
      { x, y, turn },
      rect(-70, -84, 140, 168, ground, { rx: 14, stroke: CREAM, strokeWidth: 8 }),
      art,
    );
  const inner = { x: -62, y: -76, width: 124, height: 152 };
  const markup = [
    layer(104, 150, -12, print({ style: 'sunset', seed: 3 }, inner, '#FFB45E'), '#FFB45E'),
    layer(194, 156, 9, print({ style: 'mushrooms', seed: 6 }, inner, '#0C7C8C'), '#0C7C8C'),
    place({ x: 236, y: 60 }, fill(star(4, 44, 14), CYAN)),
  ].join('');
  return { markup, width: 300, height: 300 };
}

const INDIGO = '#4B32D6';
const VIOLET = '#6D3BEB';
const TINT = '#E6F7FC';

const sparkles = (...spots: [x: number, y: number, size: number, colour: string][]) =>
  spots.map(([x, y, size, colour]) => place({ x, y }, fill(star(4, size, size / 3), colour)));

/** The pictures of the campaign pop-ups leave room for the words that the app lays over them. */
async function firstCreationInvite() {
  const card = (x: number, y: number, turn: number, ground: string, art: Art) =>
    place(
      { x, y, turn },
      rect(-104, -124, 208, 248, ground, { rx: 22, stroke: CREAM, strokeWidth: 12 }),
      print(art, { x: -88, y: -108, width: 176, height: 216 }, ground),
    );
  const markup = [
    rect(0, 0, 1080, 810, '#0C7C8C'),
    times(12, (index) =>
      place({ x: 540, y: 460, turn: index * 30 }, fill('M0 0L-90 -900H90Z', '#0E8798')),
    ),
    circle(540, 460, 330, '#12A5BA'),
    card(176, 300, -14, '#FFB45E', { style: 'sunset', seed: 3 }),
    card(904, 280, 13, '#F3D9E4', { style: 'smiley', seed: 3 }),
    card(196, 606, 9, '#4E5BC7', { style: 'planets', seed: 2 }),
    card(890, 600, -9, '#F5E6C8', { style: 'mushrooms', seed: 6 }),
    place(
      { x: 192, y: 10, scale: 0.77 },
      await cutOut('tee.front', 'white', { style: 'mascot', seed: 52 }),
    ),
    ...sparkles([352, 150, 40, CREAM], [742, 116, 56, '#FFCB52'], [800, 730, 34, CREAM]),
  ].join('');
  return { markup, width: 1080, height: 810 };
}

async function firstCreationReward() {
  const ticket =
    'M-440 -275H440A40 40 0 0 1 480 -235V-55A55 55 0 0 0 480 55V235A40 40 0 0 1 440 275H-440' +
    'A40 40 0 0 1 -480 235V55A55 55 0 0 0 -480 -55V-235A40 40 0 0 1 -440 -275Z';
  const markup = [
    circle(500, 1150, 460, '#06C8E6', { opacity: 0.18 }),
    place(
      { x: 0, y: 640, scale: 0.52, turn: -13 },
      await cutOut('tote.front', 'sand', { style: 'smiley', seed: 3 }),
    ),
    place(
      { x: 540, y: 560, scale: 0.52, turn: 13 },
      await cutOut('hoodie.front', 'navy', { style: 'planets', seed: 2 }),
    ),
    place(
      { x: 176, y: 610, scale: 0.72 },
      await cutOut('tee.front', 'white', { style: 'koi', seed: 4 }),
    ),
    // The box, whose ribbon runs behind the button.
    rect(90, 1260, 820, 600, CYAN, { rx: 44 }),
    rect(90, 1260, 820, 110, '#00A9BD', { rx: 44 }),
    rect(435, 1260, 130, 600, '#FFCB52'),
    rect(54, 1200, 892, 120, '#35DDEE', { rx: 36 }),
    rect(435, 1200, 130, 120, '#FFDC85'),
    fill('M500 1210C380 1060 250 1090 280 1160C300 1210 420 1220 500 1210Z', '#FFCB52'),
    fill('M500 1210C620 1060 750 1090 720 1160C700 1210 580 1220 500 1210Z', '#FFCB52'),
    circle(500, 1206, 44, '#F5B52E'),
    place({ x: 500, y: 370, turn: -4 }, fill(ticket, INDIGO)),
    place({ x: 500, y: 354, turn: -4 }, fill(ticket, VIOLET)),
    ...sparkles([80, 730, 44, '#FFCB52'], [930, 760, 56, CREAM], [60, 1100, 30, CREAM]),
    ...sparkles([940, 1110, 34, '#FFCB52'], [870, 44, 40, '#FFCB52'], [110, 70, 28, CREAM]),
  ].join('');
  return { markup, width: 1000, height: 2000 };
}

async function creatorUpgradeInvite() {
  const markup = [
    circle(500, 560, 430, '#12A5BA'),
    circle(500, 560, 330, '#16B8CF'),
    place(
      { x: -10, y: 190, scale: 0.56, turn: -12 },
      await cutOut('tote.front', 'sand', { style: 'mushrooms', seed: 6 }),
    ),
    place(
      { x: 520, y: 90, scale: 0.56, turn: 12 },
      await cutOut('hoodie.front', 'brick', { style: 'bouquet', seed: 5 }),
    ),
    place(
      { x: 150, y: 130, scale: 0.78 },
      await cutOut('tee.front', 'white', { style: 'koi', seed: 4 }),
    ),
    rect(50, 860, 900, 800, '#A8DFEC', { rx: 80 }),
    rect(50, 836, 900, 800, TINT, { rx: 80 }),
    // The seal of a creator.
    place(
      { x: 830, y: 850, turn: 8 },
      fill(star(16, 124, 104), VIOLET, {
        stroke: VIOLET,
        strokeWidth: 18,
        strokeLinejoin: 'round',
      }),
      circle(0, 0, 82, 'none', { stroke: '#FFFFFF', strokeWidth: 6, opacity: 0.5 }),
      line('M-40 2L-10 34L44 -30', '#FFFFFF', 22),
    ),
    ...sparkles([96, 300, 54, '#FFCB52'], [900, 240, 44, CREAM], [70, 740, 32, CREAM]),
  ].join('');
  return { markup, width: 1000, height: 2000 };
}

const PICTURES = {
  'icon.png': icon(1024, 620, CYAN),
  // Launchers cut the outer third away.
  'adaptive-icon.png': icon(1024, 430),
  'splash-icon.png': icon(512, 380, undefined, CYAN),
  'notification-icon.png': icon(96, 84, undefined, '#FFFFFF'),
  'favicon.png': icon(64, 42, CYAN),
  'creation/customize-product-choice.webp': productChoice(),
  'creation/design-artwork-choice.webp': artworkChoice(),
  'home-tools/tool-card-print.webp': printCard(),
  'home-tools/tool-card-text-meme.webp': memeCard(),
  'campaigns/first-creation-invite.webp': firstCreationInvite(),
  'campaigns/first-creation-reward.png': firstCreationReward(),
  'campaigns/creator-upgrade-invite.png': creatorUpgradeInvite(),
};

/** Before anybody has designed something, the showcase has these to show. */
const WORN: [string, ClothColour, Art, string][] = [
  ['model-source-1', 'white', { style: 'koi', seed: 4 }, '#D6DDD2'],
  ['model-source-3', 'navy', { style: 'smiley', seed: 3 }, '#E2D6CB'],
  ['model-source-5', 'brick', { style: 'bouquet', seed: 5 }, '#D3DADD'],
];

async function photographWorn() {
  const [photo, section] = FULL_SCREENS.tee!.front;
  for (const [name, colour, art, wall] of WORN) {
    const shown = await cut(await photographPrint(photo, colour, art, { wall }), section);
    await sharp(shown)
      .resize({ width: 720 })
      .png({ compressionLevel: 9, palette: true, dither: 1 })
      .toFile(`${FOLDER}/showcase/${name}.png`);
  }
}

async function draw() {
  for (const name of ['campaigns', 'creation', 'home-tools', 'showcase'])
    mkdirSync(`${FOLDER}/${name}`, { recursive: true });
  for (const [name, work] of Object.entries(PICTURES)) {
    const drawn = await work;
    await sharp(picture(drawn, drawn.width))
      .webp({ quality: 88, effort: 6 })
      .png({ compressionLevel: 9, palette: true })
      .toFormat(name.endsWith('png') ? 'png' : 'webp')
      .toFile(`${FOLDER}/${name}`);
  }
  await photographWorn();
}
void draw();
