/** @jest-environment ./tests/support/drawing-environment.js */
import { FilterMode, MipmapMode, Skia } from '@shopify/react-native-skia';
import sharp from 'sharp';

import { colourAt, drawnPicture, pngOf } from '../../tests/support/drawn-picture';
import { screenColourMatrix } from './colour-profile';
import { decodePicture } from './decoded-picture';
import * as browser from './decoded-picture.web';
import { openPicture } from './open-picture';

test('a red edge stays red when the picture is drawn smaller', () => {
  const png = pngOf(drawnPicture(16, 16, [['#ff0000ff', 0, 0, 6, 16]]));
  const picture = browser.decodePicture(openPicture(png)!, png)!;
  const surface = Skia.Surface.Make(4, 4)!;
  surface.getCanvas().scale(1 / 4, 1 / 4);
  surface.getCanvas().drawImageOptions(picture, 0, 0, FilterMode.Linear, MipmapMode.Linear);
  expect(colourAt(surface.makeImageSnapshot(), 1, 1)).toMatch(/^#ff0000[78]/);
});

test.each(['jpeg', 'webp'] as const)(
  'a phone shows the colours that a %s means',
  async (format) => {
    const colour = { r: 220, g: 60, b: 40 };
    const file = await sharp({ create: { width: 8, height: 8, channels: 3, background: colour } })
      .withIccProfile('p3')
      .toFormat(format, { quality: 100 })
      .toBuffer();
    // On a phone, the drawing library passes over the profile; here it must not find one.
    const unnamed = Buffer.from(
      file.toString('latin1').replace('ICC_PROFILE', 'NO__PROFILE').replace('ICCP', 'NONE'),
      'latin1',
    );
    const picture = openPicture(new Uint8Array(unnamed))!;
    const shown = (of: Uint8Array) =>
      Buffer.from(colourAt(decodePicture(picture, of)!, 4, 4).slice(1), 'hex').subarray(0, 3);
    const distance = (of: Uint8Array) =>
      Math.max(...Object.values(colour).map((value, index) => Math.abs(value - shown(of)[index]!)));
    expect(distance(new Uint8Array())).toBeGreaterThan(10);
    expect(distance(new Uint8Array(file))).toBeLessThan(4);
  },
);

test('a photo for which there is no memory does not pass for an empty picture', async () => {
  const image = sharp({ create: { width: 8, height: 8, channels: 3, background: 'red' } });
  const file = new Uint8Array(await image.withIccProfile('p3').jpeg().toBuffer());
  const picture = openPicture(file)!;
  // As the phone answers. What is drawn of such a picture is nothing, without a word.
  picture.makeNonTextureImage = () => null;
  expect(decodePicture(picture, file)?.width()).toBeUndefined();
});

test('most photos name the colours of the screen, and are left as they are', async () => {
  const image = sharp({ create: { width: 8, height: 8, channels: 3, background: 'red' } });
  const file = await image.withIccProfile('srgb').jpeg().toBuffer();
  expect(file.includes('acsp')).toBe(true);
  expect(screenColourMatrix(new Uint8Array(file))).toBeNull();
});

test('a profile that lies at the end of what is read breaks nothing', async () => {
  const image = sharp({ create: { width: 8, height: 8, channels: 3, background: 'red' } });
  const file = new Uint8Array(await image.withIccProfile('p3').jpeg().toBuffer());
  const matrices = Array.from(file, (_byte, end) => screenColourMatrix(file.subarray(0, end)));
  expect(matrices[0]).toBeNull();
  expect(matrices.at(-1)).not.toBeNull();
});
