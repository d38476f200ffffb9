import { cacheFolder, readFile, writeFile } from '@/platform/files';

import { runBackend } from '../../../tests/support/unit-backend';
import { downloadShareImage } from './share-images';

const backend = runBackend();
const ROUTE = 'GET /pictures/*';
const picture = (name: string) => `${backend.origin}/pictures/person/${name}.jpg`;
const load = (address: string) => downloadShareImage(address, 'poster');

test('a picture is downloaded once, however often it is shared', async () => {
  const files = await Promise.all([load(picture('1')), load(picture('1'))]);
  files.push(await load(picture('1')));
  expect(new Set(files).size).toBe(1);
  expect((await readFile(files[0]!)).slice(0, 2)).toEqual(new Uint8Array([0xff, 0xd8]));
  expect(await backend.calls(ROUTE)).toHaveLength(1);
});

test('a failed download gives the address, and the next share tries again', async () => {
  await backend.failNext(ROUTE, 503);
  expect(await load(picture('2'))).toBe(picture('2'));
  expect(await load(picture('2'))).toMatch(/^file:.*\/share-image-\w+\.img$/);
});

test('an empty file counts for nothing', async () => {
  const file = await load(picture('3'));
  writeFile(file, '');
  expect((await readFile(await load(picture('3')))).length).toBeGreaterThan(100);
});

test('what lies on the phone already stays where it is', async () => {
  expect(await load(`${cacheFolder}poster.png`)).toBe(`${cacheFolder}poster.png`);
});
