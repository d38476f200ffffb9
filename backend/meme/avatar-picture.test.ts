import sharp from 'sharp';

import { drawAvatar } from './avatar-picture';
import { PERSONAS } from './personas';

test.each([
  [1200, 900],
  [60, 40],
  [900, 1200],
])('whoever is on a photo of %i × %i is on the avatar, in their colours', async (width, height) => {
  const dog = `<svg width="${width}" height="${height}"><rect width="100%" height="100%" fill="#9DB4C4"/>
    <circle cx="50%" cy="50%" r="35%" fill="#7A4A2B"/></svg>`;
  const photo = await sharp(Buffer.from(dog)).jpeg().toBuffer();
  const avatar = await drawAvatar(photo, PERSONAS.mbti[0]!);
  const { data, info } = await sharp(avatar).raw().toBuffer({ resolveWithObject: true });
  const at = (Math.round(info.height * 0.4) * info.width + Math.round(info.width * 0.45)) * 4;
  const [red = 0, green = 0, blue = 0] = data.subarray(at);
  expect(red).toBeGreaterThan(green + 20);
  expect(green).toBeGreaterThan(blue);
});
