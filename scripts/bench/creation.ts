import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { photograph } from '../../backend/art/photograph';
import { createDevice } from '../../tests/support/device';
import { createTouch } from '../../tests/support/touch';
import { type Comparison, frames, type Open, portion, rest, scroll } from './measure';

/** The way from a photo on the phone to a picture on a product. */
export function creationRows(app: Open, boxes: Open, signIn: () => Promise<void>): Comparison[] {
  const firstTime = '900 photos of the phone, longest frame of the first time, ms';
  const library = '900 photos of the phone scrolled, 95th percentile, ms';
  const photo = 'Photo of 12 megapixels until its upload, ms';
  const stop = 'Longest frame meanwhile, ms';
  const drag = 'Picture dragged over the product, 95th percentile, ms';
  let page: Page;
  let large: Buffer;
  let longest = 0;
  return [
    {
      app: async () => {
        await signIn();
        page = await app('/');
        const device = createDevice(page);
        await device.set('photos.read', 'all');
        await device.set('photos.taken', 900);
        await openPhotos(page);
        await rest(page);
        // On the way down, further photos are read.
        const first = await scroll(page);
        const times = await scroll(page, 'up');
        return { [firstTime]: Math.max(...first), [library]: portion(times, 0.95) };
      },
      bare: async () => {
        const plain = await boxes('/?boxes=1');
        const times = await scroll(plain);
        await plain.close();
        return { [library]: portion(times, 0.95) };
      },
    },
    {
      app: async () => {
        large = await sharp(await photograph('tee.worn', '#27395C'))
          .resize({ width: 3000, height: 4000 })
          .jpeg({ quality: 92 })
          .toBuffer();
        await page.route('**/pictures/art/**', (route) => route.fulfill({ body: large }));
        const uploads = page.waitForRequest(
          (request) => request.method() === 'POST' && request.url().endsWith('/user-assets'),
        );
        const started = performance.now();
        const meanwhile = frames(page, 4000);
        await photos(page).nth(5).tap();
        await uploads;
        const time = performance.now() - started;
        longest = Math.max(...(await meanwhile));
        await page.unroute('**/pictures/art/**');
        return { [photo]: time };
      },
      bare: async () => ({ [photo]: await page.evaluate(encodeOnce, large.toString('base64')) }),
    },
    { app: async () => ({ [stop]: longest }) },
    {
      app: async () => {
        const corner = page.getByTestId('product-pattern-delete');
        await corner.waitFor();
        await rest(page);
        const { x, y } = (await corner.boundingBox())!;
        return { [drag]: await dragAbout(page, { x: x - 10, y: y + 80 }) };
      },
      bare: async () => {
        await page.close();
        const plain = await boxes('/?boxes=1');
        const time = await dragAbout(plain, { x: 200, y: 400 });
        await plain.close();
        return { [drag]: time };
      },
    },
  ];
}

const photos = (page: Page) =>
  page
    .getByTestId('creation-asset-library-sheet')
    .getByRole('button', { name: /^Select album picture/ });

async function openPhotos(page: Page): Promise<void> {
  await page.getByTestId('home-tool-card-quick-design').tap();
  await page.getByRole('button', { name: 'Upload artwork' }).tap();
  await photos(page).first().waitFor();
}

async function dragAbout(page: Page, from: { x: number; y: number }): Promise<number> {
  const touch = createTouch(page);
  const times = frames(page, 2000);
  for (const step of [20, -20, 20, -20]) {
    await touch.drag(from, { x: from.x + step, y: from.y + step });
  }
  return portion(await times, 0.95);
}

/** Runs in the page: opens the photo and writes it smaller, with nothing around that. */
async function encodeOnce(photo: string): Promise<number> {
  const file = await (await fetch(`data:image/jpeg;base64,${photo}`)).blob();
  const started = performance.now();
  const image = await createImageBitmap(file);
  const canvas = new OffscreenCanvas(1499, 1999);
  canvas.getContext('2d')!.drawImage(image, 0, 0, 1499, 1999);
  await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.9 });
  return performance.now() - started;
}

/** Twenty photographs with two prints each, beside a plain copy of as many pixels. */
export function printsOnPhotographs(open: Open): Comparison[] {
  const textures = 'Textures after 20 photographs, beside before';
  const times: Record<'first' | 'second', number> = { first: 0, second: 0 };
  let page: Page;
  let before = 0;
  return [
    {
      app: async () => {
        page = await open('/settings/ui-catalog');
        await page.evaluate(countTextures);
        before = await page.evaluate('liveTextures.size');
        await page.getByRole('button', { name: 'Mockup times', exact: true }).click();
        const text = page.getByTestId('mockup-times').filter({ hasText: '}' });
        const { first, second } = JSON.parse(await text.innerText({ timeout: 300_000 }));
        Object.assign(times, { first: portion(first, 0.5), second: portion(second, 0.5) });
        return { 'Print put onto a photograph, ms': times.second };
      },
      bare: async () => ({ 'Print put onto a photograph, ms': await page.evaluate(copyPixels) }),
    },
    {
      app: async () => ({
        'The same photograph once more, beside its first time, ms': times.second,
      }),
      bare: async () => ({
        'The same photograph once more, beside its first time, ms': times.first,
      }),
    },
    {
      app: async () => ({ [textures]: await page.evaluate('liveTextures.size') }),
      bare: async () => {
        await page.close();
        return { [textures]: before };
      },
    },
  ];
}

/** Runs in the page, before anything is drawn there. */
function countTextures(): void {
  const live = new Set<unknown>();
  const { prototype } = WebGL2RenderingContext;
  const { createTexture, deleteTexture } = prototype;
  prototype.createTexture = function () {
    const texture = createTexture.call(this);
    live.add(texture);
    return texture;
  };
  prototype.deleteTexture = function (texture) {
    live.delete(texture);
    deleteTexture.call(this, texture);
  };
  Object.assign(globalThis, { liveTextures: live });
}

/** Runs in the page: the usual time that one textured draw and its way back to the script take. */
function copyPixels(): number {
  const [width, height] = [1152, 1440];
  const gl = new OffscreenCanvas(width, height).getContext('webgl2')!;
  const program = gl.createProgram();
  const stages: [number, string][] = [
    [
      gl.VERTEX_SHADER,
      `#version 300 es
      out vec2 place;
      void main() {
        place = vec2(gl_VertexID & 1, gl_VertexID >> 1);
        gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
      }`,
    ],
    [
      gl.FRAGMENT_SHADER,
      `#version 300 es
      precision highp float;
      uniform sampler2D picture;
      in vec2 place;
      out vec4 colour;
      void main() { colour = texture(picture, place); }`,
    ],
  ];
  for (const [kind, text] of stages) {
    const shader = gl.createShader(kind)!;
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  const picture = new Uint8Array(width * height * 4).fill(200);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, picture);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  const times = Array.from({ length: 9 }, () => {
    const start = performance.now();
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
    gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(picture.length));
    return performance.now() - start;
  });
  return times.sort((one, other) => one - other)[4]!;
}
