/**
 * Makes the film behind the sign-in screen and the one of the Home banner. Both end where they
 * begin. After a change here, run `npx tsx backend/art/app-films.ts` and commit what it writes.
 */
import { writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import { chromium, type Page } from '@playwright/test';
import sharp from 'sharp';

import { findChromium } from '../../scripts/chromium';
import { artwork, type Art, type StyleName } from './artwork';
import { slogan } from './covers';
import type { ClothColour, Product } from './garments';
import { mp4 } from './mp4';
import { cutOut } from './photograph';
import { CREAM, picture } from './picture';
import { circle, clipped, gradient, place, rect } from './svg';

/** One picture that moves through the film and returns to its place at the end. */
type Strip = { image: string; x: number; y: number; moveX: number; moveY: number };
type Script = {
  width: number;
  height: number;
  /** Whole pixels per frame keep the file small: the encoder then only has to shift the picture. */
  frames: number;
  bitsPerSecond: number;
  strips: Strip[];
  /** Lies still over everything. */
  cover: string;
};

const FRAMES_PER_SECOND = 30;

const image = async (markup: string, width: number, height: number) =>
  `data:image/png;base64,${(await sharp(picture({ markup, width, height }, width)).png().toBuffer()).toString('base64')}`;

/** Runs in the browser: draws each frame and hands it to the encoder. */
async function record(page: Page, script: Script) {
  return page.evaluate(
    async ({ width, height, frames: count, bitsPerSecond, strips, cover, rate }) => {
      const load = async (source: string) => createImageBitmap(await (await fetch(source)).blob());
      const images = await Promise.all(strips.map((strip) => load(strip.image)));
      const top = await load(cover);
      const canvas = new OffscreenCanvas(width, height);
      const pen = canvas.getContext('2d')!;
      const bytes = (data: Uint8Array) => {
        let text = '';
        for (const byte of data) text += String.fromCharCode(byte);
        return btoa(text);
      };
      let settings = '';
      const frames: { data: string; key: boolean }[] = [];
      const encoder = new VideoEncoder({
        output(chunk, about) {
          const data = new Uint8Array(chunk.byteLength);
          chunk.copyTo(data);
          frames.push({ data: bytes(data), key: chunk.type === 'key' });
          const { description } = about?.decoderConfig ?? {};
          if (description) settings = bytes(new Uint8Array(description as ArrayBuffer));
        },
        error: (error) => console.error(error),
      });
      encoder.configure({
        codec: 'avc1.64001f',
        width,
        height,
        bitrate: bitsPerSecond,
        framerate: rate,
        avc: { format: 'avc' },
      });
      let still = '';
      for (let index = 0; index < count; index += 1) {
        const share = index / count;
        pen.fillStyle = '#0B0E0E';
        pen.fillRect(0, 0, width, height);
        strips.forEach(({ x, y, moveX, moveY }, strip) =>
          pen.drawImage(images[strip]!, x + moveX * share, y + moveY * share),
        );
        pen.drawImage(top, 0, 0);
        if (index === 0) {
          const blob = await canvas.convertToBlob({ type: 'image/webp', quality: 0.8 });
          still = bytes(new Uint8Array(await blob.arrayBuffer()));
        }
        const frame = new VideoFrame(canvas, { timestamp: (index * 1e6) / rate });
        encoder.encode(frame, { keyFrame: index % (rate * 4) === 0 });
        frame.close();
        if (encoder.encodeQueueSize > 8) await new Promise((resolve) => setTimeout(resolve, 20));
      }
      await encoder.flush();
      return { settings, frames, still };
    },
    { ...script, rate: FRAMES_PER_SECOND },
  );
}

/** Writes the film, and its first frame as a picture to show until it plays. */
async function film(page: Page, name: string, stillName: string, script: Script) {
  const { settings, frames, still } = await record(page, script);
  const file = mp4({
    width: script.width,
    height: script.height,
    framesPerSecond: FRAMES_PER_SECOND,
    settings: Buffer.from(settings, 'base64'),
    frames: frames.map(({ data, key }) => ({ data: Buffer.from(data, 'base64'), key })),
  });
  writeFileSync(name, file);
  writeFileSync(stillName, Buffer.from(still, 'base64'));
}

/** Three columns of art drift past each other in the dark. */
async function signIn(): Promise<Script> {
  const [wide, tall, gap] = [208, 274, 14];
  const columns: StyleName[][] = [
    ['bouquet', 'sunset', 'mascot', 'bauhaus', 'koi'],
    ['planets', 'butterfly', 'ink-mountains', 'smiley', 'arcana'],
    ['waves', 'mushrooms', 'riso', 'cubist', 'village'],
  ];
  const pattern = 5 * (tall + gap);
  const strips = columns.map(async (styles, column) => {
    const cards = [...styles, ...styles].map((style, index) => {
      const frame = { x: 0, y: index * (tall + gap), width: wide, height: tall };
      return clipped(
        rect(0, frame.y, wide, tall, 'black', { rx: 16 }),
        artwork({ style, seed: 7 + column }, frame),
      );
    });
    const up = column !== 1;
    return {
      image: await image(cards.join(''), wide, pattern * 2),
      x: 270 - wide / 2 + (column - 1) * (wide + gap),
      y: up ? 0 : -pattern,
      moveX: 0,
      moveY: up ? -pattern : pattern,
    };
  });
  const dim = rect(0, 0, 540, 1170, '#0B0E0E', { opacity: 0.5 });
  return {
    width: 540,
    height: 1170,
    frames: pattern / 2,
    bitsPerSecond: 500_000,
    strips: await Promise.all(strips),
    cover: await image(dim, 540, 1170),
  };
}

/** Products pass by behind the words. */
async function banner(rows: string[]): Promise<Script> {
  const products: [Product, ClothColour, Art][] = [
    ['tee', 'white', { style: 'mascot', seed: 54 }],
    ['cushion', 'white', { style: 'smiley', seed: 7 }],
    ['hoodie', 'moss', { style: 'badge', seed: 5 }],
    ['mug', 'white', { style: 'bouquet', seed: 8 }],
    ['tee', 'black', { style: 'arcana', seed: 7 }],
    ['tote', 'sand', { style: 'papercut', seed: 4 }],
  ];
  const step = 330;
  const shown = await Promise.all(
    products.map(([name, colour, art]) => cutOut(`${name}.front`, colour, art)),
  );
  const belt = [...shown, ...shown.slice(0, 4)].map((drawn, index) =>
    place({ x: index * step, y: 40, scale: 0.42, turn: index % 2 ? 3 : -3 }, drawn),
  );
  const fade = gradient('#24194F', '#24194F00', 0);
  const words =
    fade.markup +
    rect(0, 0, 341, 600, '#24194F') +
    rect(340, 0, 190, 600, fade.ref) +
    slogan(rows, { x: 62, y: 90, width: 290, height: 420, ink: CREAM });
  return {
    width: 900,
    height: 600,
    frames: (step * products.length) / 5,
    bitsPerSecond: 450_000,
    strips: [
      {
        image: await image(
          rect(0, 0, 900, 600, '#24194F') + circle(640, 300, 290, '#5B3FD1'),
          900,
          600,
        ),
        x: 0,
        y: 0,
        moveX: 0,
        moveY: 0,
      },
      {
        image: await image(belt.join(''), step * 10, 600),
        x: 0,
        y: 0,
        moveX: -step * 6,
        moveY: 0,
      },
    ],
    cover: await image(words, 900, 600),
  };
}

async function main() {
  // Browsers offer their video encoder only to pages of a safe origin, which this host is.
  const server = createServer((_request, response) => response.end('<!doctype html>')).listen(0);
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}`);
  // The compiler marks functions with this helper, which the page lacks.
  await page.evaluate('globalThis.__name = (value) => value');
  // `npx tsx backend/art/app-films.ts banner` leaves the sign-in film as it is.
  if (process.argv[2] !== 'banner')
    await film(
      page,
      'assets/videos/login-bg.mp4',
      'assets/images/login-bg-poster.webp',
      await signIn(),
    );
  for (const [name, ...rows] of [
    ['banner', '印你', '所想'],
    ['banner-english', 'PRINT', 'ANY', 'THING'],
  ]) {
    const path = `backend/art/${name}`;
    await film(page, `${path}.mp4`, `${path}.webp`, await banner(rows));
  }
  await browser.close();
  server.close();
}
void main();
