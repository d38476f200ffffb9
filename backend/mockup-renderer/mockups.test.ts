/*
 * Compares the garment colour that the mockup list reports with the colour in the photo itself,
 * for one product with a slash in its colour name and one without.
 */
import sharp from 'sharp';

import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

/** What the photo shows where the print will lie, as the middle value of each channel. */
async function colourOf({ imageUrl, target_quad: [[left, top], , [right, bottom]] }: Json) {
  // Corners 0 and 2 of the quad are opposite, so they give an upright box. The raw bytes run red,
  // green, blue, so the photo must have exactly three channels.
  const photo = await (await fetch(imageUrl)).arrayBuffer();
  const box = { left, top, width: right - left, height: bottom - top };
  const pixels = await sharp(photo).extract(box).raw().toBuffer();
  return [0, 1, 2].map((channel) => {
    const values = pixels.filter((_, index) => index % 3 === channel).sort();
    return values[values.length >> 1]!;
  });
}

test.each([
  ['hoodie', 'heather/grey'],
  ['tshirt', 'navy'],
])('the cloth of a %s in %s has the colour that its photos show', async (slug, colour) => {
  const call = await backend.as();
  const { data } = await call(`GET /mockups?category=${slug}&kind=flat`);
  const photos = data.mockups.filter((photo: Json) => photo.color === colour && photo.target_quad);
  // One flat photo for the front and one for the back.
  expect(photos).toHaveLength(2);
  for (const photo of photos) {
    const { garmentRgb } = photo.prebuilt.derivedStats;
    const differences = (await colourOf(photo)).map((value, at) => value - garmentRgb[at]);
    expect(Math.max(...differences.map(Math.abs))).toBeLessThan(7);
  }
});
