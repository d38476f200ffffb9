import sharp from 'sharp';

import { cutOut } from './cut-out';

/** Two friends arm in arm before a dark wall; one of them has an eye as dark as the wall. */
const FRIENDS = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600">
  <rect width="600" height="600" fill="#122B2A"/>
  <rect x="100" y="100" width="160" height="400" fill="#F4C95D"/>
  <rect x="340" y="100" width="160" height="400" fill="#E4572E"/>
  <path d="M100 130H500M100 470H500" stroke="#FFFFFF" stroke-width="60"/>
  <circle cx="180" cy="250" r="14" fill="#122B2A"/>
</svg>`;

test('the ground goes, also between the parts of a motif, but an eye of its colour stays', async () => {
  const cut = await cutOut(await sharp(Buffer.from(FRIENDS)).png().toBuffer(), 'subject');
  const { data, info } = await sharp(cut).raw().toBuffer({ resolveWithObject: true });
  const opacity = (x: number, y: number) => data[(y * info.width + x) * info.channels + 3];
  const points = { wall: [30, 30], gap: [300, 300], body: [180, 400], eye: [180, 250] } as const;
  const seen = Object.entries(points).map(([name, [x, y]]) => [name, opacity(x, y)]);
  expect(Object.fromEntries(seen)).toEqual({ wall: 0, gap: 0, body: 255, eye: 255 });
});
