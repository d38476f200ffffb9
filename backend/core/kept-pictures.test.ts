import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const folder = mkdtempSync(join(tmpdir(), 'pictures-'));
afterAll(() => rmSync(folder, { recursive: true, force: true }));

/** Another stand-in with the same folder. */
function openStandIn() {
  let standIn!: typeof import('./kept-pictures');
  jest.isolateModules(() => {
    standIn = jest.requireActual('./kept-pictures');
  });
  standIn.sharePictures(folder);
  return async (name: string, draw: () => string) =>
    `${await standIn.drawOnce(name, async () => Buffer.from(draw()))}`;
}
const fail = () => {
  throw new Error('It was drawn again');
};

test('what one stand-in has drawn is there for all of them, and a failure for none', async () => {
  const [first, second] = [openStandIn(), openStandIn()];
  await expect(first('/pictures/koi.jpg', fail)).rejects.toThrow();
  expect(await first('/pictures/koi.jpg', () => 'koi')).toBe('koi');
  expect(await first('/pictures/koi.jpg', fail)).toBe('koi');
  expect(await second('/pictures/koi.jpg', fail)).toBe('koi');
});

test('several may draw the same at once, also after somebody has removed the folder', async () => {
  rmSync(folder, { recursive: true });
  const standIns = Array.from({ length: 4 }, openStandIn);
  const drawn = await Promise.all(standIns.map((draw) => draw('/pictures/cat.jpg', () => 'cat')));
  expect(drawn).toEqual(['cat', 'cat', 'cat', 'cat']);
  expect(await openStandIn()('/pictures/cat.jpg', fail)).toBe('cat');
});
