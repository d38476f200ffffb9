/** @jest-environment ./tests/support/drawing-environment.js */
import { Skia } from '@shopify/react-native-skia';

import * as decodedPicture from '@/platform/decoded-picture';
import { cacheFolder, copyFile, deleteFile, readFile, writeFile } from '@/platform/files';

import { colourAt, drawnPicture, pngOf } from '../../../tests/support/drawn-picture';
import { createProductArtwork } from './artwork';
import { type DesignInstance, newInstance, type Placement } from './design-instance';
import { capturePatternAreaToFile, generateFactoryPlateImage } from './print-files';

const [RED, BLUE, NOTHING] = ['#ff0000ff', '#0000ffff', '#00000000'];
const picture = `${cacheFolder}two-colours.png`;
const half = `${cacheFolder}half.png`;
const junk = `${cacheFolder}junk.png`;

// A photo of 400 × 500 pixels, shown at half its size, 10 units from the left.
const canvasLayout = { scaleRatio: 0.5, offsetX: 10, offsetY: 0 };
const area = {
  printAreaOriginalX: 100,
  printAreaOriginalY: 50,
  printAreaOriginalWidth: 200,
  printAreaOriginalHeight: 300,
  printAreaOriginalCoords: [],
  physicalPrintWidthCm: 20,
  physicalPrintHeightCm: 30,
};

beforeEach(() => {
  const colours = (width: number) =>
    drawnPicture(width, width / 2, [
      [RED, 0, 0, width / 2, width / 2],
      [BLUE, width / 2, 0, width / 2, width / 2],
    ]);
  writeFile(picture, pngOf(colours(40)));
  writeFile(half, pngOf(colours(20)));
  writeFile(junk, 'no picture');
});

/** 80 × 40 pixels of the photo with its top left corner at (160, 100), unless told otherwise. */
const placed = (change: Partial<Placement> = {}, uri = picture): DesignInstance => ({
  ...newInstance({ ...createProductArtwork(uri), box: { width: 40, height: 20 } }),
  ...{ translateX: 90, translateY: 50, scale: 1, ...change },
});

async function coloursOf(uri: string | null, points: [x: number, y: number][]) {
  const data = Skia.Data.fromBytes(await readFile(uri ?? ''));
  const image = Skia.Image.MakeImageFromEncoded(data)!;
  const size = `${image.width()} × ${image.height()}`;
  return [size, ...points.map(([x, y]) => colourAt(image, x, y))];
}

const LEFT: [number, number] = [70, 70];
const RIGHT: [number, number] = [130, 70];
const ABOVE: [number, number] = [100, 40];
const BELOW: [number, number] = [100, 100];

test.each<[string, Partial<Placement>, string, string[]]>([
  ['as it lies', {}, picture, [RED, BLUE, NOTHING, NOTHING]],
  ['mirrored', { flipX: true }, picture, [BLUE, RED, NOTHING, NOTHING]],
  ['turned about its middle', { rotation: 90 }, picture, [NOTHING, NOTHING, RED, BLUE]],
  ['at its size, though the variant has fewer pixels', {}, half, [RED, BLUE, NOTHING, NOTHING]],
])('a picture is printed %s', async (_case, change, uri, expected) => {
  const side = { instances: [placed(change, uri)], printAreaConfig: area, canvasLayout };
  const file = await capturePatternAreaToFile(side);
  expect(await coloursOf(file, [LEFT, RIGHT, ABOVE, BELOW])).toEqual(['200 × 300', ...expected]);
});

test('the plate covers its part of the photo and is cut to the print area', async () => {
  const plate = {
    ...area,
    factoryPlate: { widthPixels: 800, heightPixels: 500 },
    calculateFactoryArea: { x: 0, y: 0, width: 400, height: 500 },
  };
  // Half of the picture lies to the left of the print area.
  const instances = [placed({ translateX: 40 })];
  const file = await generateFactoryPlateImage({ instances, printAreaConfig: plate, canvasLayout });
  const points: [number, number][] = [
    [180, 120],
    [220, 120],
    [270, 120],
    [300, 120],
  ];
  expect(await coloursOf(file, points)).toEqual(['800 × 500', NOTHING, BLUE, BLUE, NOTHING]);
  const without = { instances, printAreaConfig: area, canvasLayout };
  expect(await generateFactoryPlateImage(without)).toBeNull();
});

test('nothing is printed in place of pictures that cannot be read', async () => {
  const print = (instances: DesignInstance[]) =>
    capturePatternAreaToFile({ instances, printAreaConfig: area, canvasLayout });
  expect(await print([])).toBeNull();
  expect(await print([placed({}, junk)])).toBeNull();
  const rest = await print([placed({}, junk), placed()]);
  expect(await coloursOf(rest, [LEFT])).toEqual(['200 × 300', RED]);
  deleteFile(picture);
  await expect(print([placed()])).rejects.toThrow();
});

test('pictures are decoded one after the other, and one without memory fails the print', async () => {
  const uris = [0, 1, 2].map((index) => `${cacheFolder}large${index}.png`);
  uris.forEach((uri) => copyFile(picture, uri));
  const print = () =>
    capturePatternAreaToFile({
      instances: uris.map((uri, index) => placed({ translateY: 50 + 20 * index }, uri)),
      printAreaConfig: area,
      canvasLayout,
    });
  // The memory of a phone, which has room for one of them.
  let room = 1;
  const decode = jest.spyOn(decodedPicture, 'decodePicture').mockImplementation((lazy) => {
    if (room === 0) return null;
    room -= 1;
    const image = lazy.makeNonTextureImage()!;
    const dispose = image.dispose.bind(image);
    image.dispose = () => {
      room += 1;
      dispose();
    };
    return image;
  });
  const points = uris.map((_uri, index): [number, number] => [70, 70 + 40 * index]);
  expect(await coloursOf(await print(), points)).toEqual(['200 × 300', RED, RED, RED]);
  expect(room).toBe(1);
  room = 0;
  await expect(print()).rejects.toThrow('undecodable');
  decode.mockRestore();
});
