/** @jest-environment ./tests/support/drawing-environment.js */
import { Skia, type SkImage } from '@shopify/react-native-skia';

import { createProductArtwork } from '@/features/quick-design/artwork';
import { newInstance } from '@/features/quick-design/design-instance';
import { readFile } from '@/platform/files';

import { colourAt, drawnPicture } from '../../../../tests/support/drawn-picture';
import { captureDraftThumbnail, drawPatternArea, layerKey, savePatternArea } from './captures';

const [RED, BLUE, GREY, WHITE, NOTHING] = [
  '#ff0000ff',
  '#0000ffff',
  '#808080ff',
  '#ffffffff',
  '#00000000',
];

/** 100 × 50 units of the canvas, red at the left and blue at the right. */
const instance = {
  ...newInstance({ ...createProductArtwork('a'), box: { width: 200, height: 100 } }),
  ...{ translateX: 80, translateY: 60, scale: 0.5 },
};
let side: Parameters<typeof drawPatternArea>[0];
beforeAll(() => {
  const picture = drawnPicture(40, 20, [
    [RED, 0, 0, 20, 20],
    [BLUE, 20, 0, 20, 20],
  ]);
  side = {
    instances: [instance],
    images: new Map([[layerKey(instance), { image: picture, width: 40, height: 20 }]]),
    // The photo has twice as many pixels.
    print: { x: 100, y: 50, width: 100, height: 120 },
    layout: { scaleRatio: 0.5, offsetX: 20, offsetY: 10 },
  };
});

const describeImage = (image: SkImage | null, ...points: [x: number, y: number][]) =>
  image && [image.width(), image.height(), ...points.map(([x, y]) => colourAt(image, x, y))];
const pictureOf = async (uri: string | null) =>
  Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(await readFile(uri ?? '')));

test('the print area is drawn in pixels of the photo, or smaller', async () => {
  // What lies to the left of the area is cut off.
  const expected = [200, 240, RED, BLUE, NOTHING, NOTHING];
  const points: [number, number][] = [
    [20, 60],
    [100, 60],
    [180, 60],
    [20, 10],
  ];
  expect(describeImage(drawPatternArea(side), ...points)).toEqual(expected);
  expect(describeImage(await pictureOf(savePatternArea(side)), ...points)).toEqual(expected);
  const small = drawPatternArea({ ...side, maxLongEdge: 120 });
  expect(describeImage(small, [10, 30], [50, 30])).toEqual([100, 120, RED, BLUE]);
});

test('without one of its pictures there is no print', () => {
  const other = { ...instance, id: 'other' };
  expect(drawPatternArea({ ...side, instances: [instance, other] })).toBeNull();
  expect(drawPatternArea({ ...side, instances: [{ ...instance, imageUri: 'b' }] })).toBeNull();
  expect(drawPatternArea({ ...side, instances: [] })).toBeNull();
});

test('a draft is shown as it lies on the canvas, in the middle of a square', async () => {
  const photo = {
    image: drawnPicture(20, 20, [[GREY, 0, 0, 20, 20]]),
    place: { x: 20, y: 10, width: 260, height: 200 },
  };
  const uri = captureDraftThumbnail({ ...side, canvasWidth: 300, photo });
  // 50 units lower than on the canvas.
  expect(
    describeImage(await pictureOf(uri), [10, 160], [90, 135], [110, 135], [170, 135], [150, 30]),
  ).toEqual([300, 300, WHITE, GREY, RED, BLUE, WHITE]);
});
