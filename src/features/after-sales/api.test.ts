/*
 * Drives the after-sales API through a test gallery whose routes can be held back, armed with
 * trouble or seeded with data. The tests follow a photo from upload to download, change the
 * session while a call is open, and check which error code each kind of failure ends in. Where
 * timing matters, a route is held before the call starts and released only after the new sign-in.
 */
import { act } from '@testing-library/react-native';
import { readFileSync } from 'node:fs';

import { cacheFolder, fileExists, fileSize, listFolder, writeFile } from '@/platform/files';

import { runGallery } from '../../../tests/support/unit-gallery';
import { afterSalesApi, afterSalesApiUrl } from './api';
import { canRetryQuery } from './errors';
import { evidenceDirectory, removeEvidenceFile } from './evidence-files';

const app = runGallery();
const DETAIL = 'GET /after-sales/:id';

const myOptions = (userId: string) => afterSalesApi.options(userId, 'order-2');

test('a photo goes to the server, and comes back for its owner alone', async () => {
  const userId = await app.signInAs('linxi');
  const photo = `${cacheFolder}photo.webp`;
  writeFile(photo, readFileSync('docs/product.webp'));
  const { assetId } = await afterSalesApi.upload(userId, 'order-2', photo);
  const body = { reasonCode: 'NOT_WANTED', description: '', imageAssetIds: [assetId] };
  // Both submissions carry this key, so the second one must return the first application, marked
  // as existing, instead of creating another.
  const key = '4f1c2f80-51a6-4a53-9b6e-2a9c3f0d7e11';
  const { id } = await afterSalesApi.submit(userId, 'order-2', body, key);
  const again = await afterSalesApi.submit(userId, 'order-2', body, key);
  expect(again).toMatchObject({ id, existing: true });
  const { images } = await afterSalesApi.detail(userId, id);
  // Collects the Accept header of every submit and detail call; the set shrinks to one value only
  // if all of them asked for JSON.
  const accepted = ['POST /orders/:id/after-sales', DETAIL].flatMap((route) =>
    app.calls(route).map(({ headers }) => headers.accept),
  );
  expect(new Set(accepted)).toEqual(new Set(['application/json']));
  const { url } = images[0]!;

  const file = await afterSalesApi.image(userId, id, assetId, url);
  expect(fileSize(file)).toBe(fileSize(photo));
  removeEvidenceFile(file);
  removeEvidenceFile(photo);
  // The downloaded copy is gone, but the original photo remains, because removeEvidenceFile leaves
  // files outside the evidence folder alone.
  expect([file, photo].map(fileExists)).toEqual([false, true]);
  // The address must equal the path built from the two ids, so the same path on another host is
  // refused before any download.
  await expect(
    afterSalesApi.image(userId, id, assetId, `https://elsewhere.example${url}`),
  ).rejects.toMatchObject({ code: 'FORBIDDEN' });

  // Holding the answer puts the change of user between request and response. The check in asUser
  // then rejects before image() gets to write, which is why the former user's folder stays empty.
  const answer = app.hold(`${DETAIL}/images/:assetId`);
  const download = afterSalesApi.image(userId, id, assetId, url);
  // Attached before the answer is released, so that the rejection already has a handler when it
  // comes.
  const outcome = expect(download).rejects.toMatchObject({ code: 'UNAUTHORIZED' });
  const otherId = await app.signInAs('shuyao');
  await answer();
  await outcome;
  expect(listFolder(evidenceDirectory(userId))).toEqual([]);
  await expect(afterSalesApi.detail(otherId, id)).rejects.toMatchObject({ status: 404 });
});

// The user id is the same before and after, so comparing ids could not end this call; asUser
// notices the new session through its trackers.
test('signing in anew ends what was under way, also for the same person', async () => {
  const userId = await app.signInAs('linxi');
  const answer = app.hold('GET /orders/:id/after-sales/options');
  const outcome = expect(myOptions(userId)).rejects.toMatchObject({ status: 401 });
  await act(async () => void (await app.signInAs('linxi')));
  await answer();
  await outcome;
  await expect(myOptions('')).rejects.toMatchObject({ code: 'UNAUTHORIZED' });
});

// A lost answer has no status at all, which the API reports as NETWORK_ERROR with status 0.
test.each([
  [
    { status: 500, message: 'Later', headers: { 'Retry-After': '7' } },
    { code: 'INTERNAL_ERROR', status: 500, publicMessage: 'Later', retryAfterSeconds: 7 },
  ],
  [
    { status: 409, code: 'INVALID_STATE' },
    { code: 'INVALID_STATE', status: 409 },
  ],
  [{ loseAnswer: true }, { code: 'NETWORK_ERROR', status: 0 }],
])('after %j the failure says %j', async (trouble, expected) => {
  const userId = await app.signInAs('linxi');
  app.switches.arm('GET /orders/:id/after-sales/options', trouble);
  await expect(myOptions(userId)).rejects.toMatchObject(expected);
});

test('an answer with a broken field counts as none', async () => {
  const userId = await app.signInAs('linxi');
  app.seed({ afterSales: { options: { 'order-2': { maxImages: -1 } } } });
  const failure = await myOptions(userId).catch((error: unknown) => error);
  expect(failure).toMatchObject({ code: 'INVALID_RESPONSE' });
  // The first argument counts earlier failures: an unreadable answer is asked for once more, then
  // given up.
  expect([canRetryQuery(0, failure), canRetryQuery(1, failure)]).toEqual([true, false]);
  expect(app.takeUnusable()).toHaveLength(1);
});

// Each path fails differently: the first only resembles the /api/ prefix, the second switches to
// another host, and the third resolves to /orders.
test.each(['/api-x/orders', '//elsewhere.example/api/orders', '/api/../orders'])(
  'nothing is sent to %s',
  (path) => expect(() => afterSalesApiUrl(path)).toThrow('FORBIDDEN'),
);

// As a path segment, '..' would climb out of /orders/; apiPath throws on it, and pathTo turns that
// into FORBIDDEN.
test('an id from a link cannot lead to another path', async () => {
  const userId = await app.signInAs('linxi');
  await expect(afterSalesApi.options(userId, '..')).rejects.toMatchObject({ code: 'FORBIDDEN' });
});
