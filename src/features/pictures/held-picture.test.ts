/** @jest-environment ./tests/support/drawing-environment.js */
import type { Feature } from '../../../backend/core/feature';
import { colourAt, drawnPicture, pngOf } from '../../../tests/support/drawn-picture';
import { startStandIn } from '../../../tests/support/unit-stand-in';
import { cacheFolder, deleteFile, listFolder, writeFile } from '../../platform/files';
import { assetCacheKey, holdPicture, holdShownPicture } from './held-picture';

const RED = '#ff0000ff';
const png = pngOf(drawnPicture(4, 2, [[RED, 0, 0, 4, 2]]));
const FOLDER = `${cacheFolder}mockup-assets/`;

const colourOf = async (address: string) => {
  const { image, release } = await holdPicture(address);
  const colour = colourAt(image, 3, 1);
  release();
  return colour;
};

test('holders share the pixels, which stay until the last one lets go', async () => {
  const uri = `${cacheFolder}red.png`;
  writeFile(uri, png);
  const [first, second] = await Promise.all([holdPicture(uri), holdPicture(uri)]);
  expect(second.image).toBe(first.image);
  first.release();
  first.release();
  expect(colourAt(second.image, 0, 0)).toBe(RED);
  second.release();
  expect(() => colourAt(second.image, 0, 0)).toThrow();
  expect(await colourOf(uri)).toBe(RED);
  expect(listFolder(FOLDER)).toEqual([]);
});

test('a canvas gets a small copy of a large photo, and a print all of its pixels', async () => {
  const uri = `${cacheFolder}large.png`;
  const size = { width: 4000, height: 20 };
  writeFile(uri, pngOf(drawnPicture(size.width, size.height, [[RED, 0, 0, 4000, 20]])));
  const [shown, printed] = await Promise.all([holdShownPicture(uri), holdPicture(uri)]);
  const pixelsOf = ({ image }: typeof shown) => ({ width: image.width(), height: image.height() });
  expect([pixelsOf(shown), pixelsOf(printed)]).toEqual([{ width: 2048, height: 10 }, size]);
  expect([shown, printed]).toEqual([expect.objectContaining(size), expect.objectContaining(size)]);
  shown.release();
  expect(colourAt(printed.image, 3999, 19)).toBe(RED);
  printed.release();
  expect(listFolder(`${cacheFolder}ImageManipulator`)).toEqual([]);
});

test('a picture can be a text', async () => {
  const text = Buffer.from(png).toString('base64');
  expect(await colourOf(`data:image/png;base64,${text}`)).toBe(RED);
});

test.each([
  ['junk', 'no picture'],
  ['nothing', ''],
])('a file with %s is told apart from one that is missing', async (_case, content) => {
  const uri = `${cacheFolder}broken.png`;
  writeFile(uri, content);
  await expect(holdPicture(uri)).rejects.toMatchObject({ name: 'UnreadablePictureError' });
  deleteFile(uri);
  await expect(holdPicture(uri)).rejects.not.toMatchObject({ name: 'UnreadablePictureError' });
});

describe('a picture of the web', () => {
  const pictures: Feature = ({ api }) => {
    api.get('/red.png', () => new Response(Buffer.from(png)));
    api.get('/text', () => new Response('no picture'));
  };
  let standIn: Awaited<ReturnType<typeof startStandIn>>;
  let address = '';
  beforeAll(async () => {
    standIn = await startStandIn({ pictures });
    address = `${standIn.origin}/api/red.png`;
  });
  beforeEach(() => {
    standIn.log.calls.length = 0;
    deleteFile(FOLDER);
  });
  afterAll(() => standIn.stop());

  test('is fetched once', async () => {
    expect(await Promise.all([colourOf(address), colourOf(address)])).toEqual([RED, RED]);
    expect(await colourOf(address)).toBe(RED);
    expect(standIn.log.calls).toHaveLength(1);
  });

  test('is fetched again when its file is damaged', async () => {
    writeFile(FOLDER + assetCacheKey(address), 'junk');
    expect(await colourOf(address)).toBe(RED);
    expect(standIn.log.calls).toHaveLength(1);
  });

  test('fails when the server refuses it, and can be tried again', async () => {
    standIn.switches.arm('GET /red.png', { status: 503 });
    await expect(holdPicture(address)).rejects.toMatchObject({ status: 503 });
    expect(await colourOf(address)).toBe(RED);
  });

  test('is not kept when it is none', async () => {
    await expect(holdPicture(`${standIn.origin}/api/text`)).rejects.toThrow('undecodable');
    expect(listFolder(FOLDER)).toEqual([]);
  });
});

test.each([
  ['', 'asset_811c9dc5'],
  ['abc', 'asset_1a47e90b'],
])('the file of "%s" is %s', (address, name) => expect(assetCacheKey(address)).toBe(name));
