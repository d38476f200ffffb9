/*
 * Starts the backend and asks it for pictures over HTTP, so that route, drawing, resizing and
 * headers are checked together. The first table holds pictures that must arrive in a given format
 * and size, the second addresses that must fail uncached.
 */
import sharp from 'sharp';

import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

/**
 * From 1200x900 a width of 320 gives a height of 320 * 900 / 1200 = 240.
 */
const small = 'x-oss-process=image%2Fresize%2Cw_320%2Fformat%2Cwebp%2Fquality%2Cq_80';

test.each([
  ['as it is stored', 'art/mascot/3/1200x900.jpg', ['jpeg', 1200, 900]],
  ['in the size of a view', `art/mascot/3/1200x900.jpg?${small}`, ['webp', 320, 240]],
  [
    'never larger than it is',
    'art/mascot/3/90x60.jpg?x-oss-process=image/resize,w_640',
    ['jpeg', 90, 60],
  ],
  ['see-through', 'cut-out/koi/3.png', ['png', 1200, 1200]],
])('a picture comes %s', async (_case, path, expected) => {
  const response = await fetch(`${backend.origin}/pictures/${path}`);
  const { format, width, height } = await sharp(await response.arrayBuffer()).metadata();
  expect([format, width, height]).toEqual(expected);
});

// Plain objects inherit `constructor`, so a careless lookup by name would take it for a style.
test.each([
  ['art/constructor/3/90x60.jpg', 404],
  ['art/mascot/3/0x60.jpg', 404],
  ['art/mascot/3/90x60.jpg?x-oss-process=image/resize,w_-5', 400],
])('%s fails with %i, and the browser asks again next time', async (path, status) => {
  const response = await fetch(`${backend.origin}/pictures/${path}`);
  expect([response.status, response.headers.get('Cache-Control')]).toEqual([status, 'no-store']);
});
