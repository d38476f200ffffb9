import { createProductArtwork } from './artwork';
import { newInstance } from './design-instance';
import {
  calculateServerDefaultTransform,
  denormalizeTransform,
  getPrintAreaConfig,
  hitTestInstanceRect,
  moveToLayout,
  normalizeTransform,
  resolvePendingDefaultTransforms,
  safeArea,
} from './geometry';
import type { PrintAreaConfig } from './templates/schema';

const printArea = (x: number, y: number, width: number, height: number): PrintAreaConfig => ({
  printAreaOriginalX: x,
  printAreaOriginalY: y,
  printAreaOriginalWidth: width,
  printAreaOriginalHeight: height,
  printAreaOriginalCoords: [],
  physicalPrintWidthCm: 32,
  physicalPrintHeightCm: 40,
});
const [front, back, navyFront] = [300, 290, 310].map((x) => printArea(x, 250, 400, 500));
const asIs = { scaleRatio: 1, offsetX: 0, offsetY: 0 };

test.each([
  ['front', null, front],
  ['front', 'navy', navyFront],
  ['back', 'navy', back],
  ['front', 'constructor', front],
] as const)('the area of the %s in %s', (side, colour, expected) => {
  const config = { defaultPrintAreas: { front, back }, overrides: { navy: { front: navyFront } } };
  expect(getPrintAreaConfig(config, side, colour)).toBe(expected);
});

test('a side without an area has none', () => {
  expect(getPrintAreaConfig({ defaultPrintAreas: { front } }, 'back', 'navy')).toBeNull();
});

test('a new picture fills most of the safe area, against its top', () => {
  const area = printArea(10, 20, 200, 100);
  expect(safeArea({ x: 10, y: 20, width: 200, height: 100 })).toEqual({
    x: 20,
    y: 25,
    width: expect.closeTo(180),
    height: expect.closeTo(90),
  });
  expect(calculateServerDefaultTransform(area, asIs, { width: 100, height: 100 })).toEqual({
    translateX: expect.closeTo(74),
    translateY: 25,
    scale: expect.closeTo(0.72),
    rotation: 0,
  });
});

test('a place relative to the print area grows with it', () => {
  const place = { translateX: 60, translateY: 45, scale: 0.5, rotation: 30 };
  const rect = { x: 10, y: 20, width: 200, height: 100 };
  const relative = normalizeTransform(place, rect);
  expect(denormalizeTransform(relative, rect)).toEqual(place);
  expect(denormalizeTransform(relative, { x: 20, y: 40, width: 400, height: 200 })).toEqual({
    translateX: 120,
    translateY: 90,
    scale: 1,
    rotation: 30,
  });
});

test('a place follows the photo to another layout, and none stays none', () => {
  const from = { scaleRatio: 0.5, offsetX: 20, offsetY: 8 };
  const to = { scaleRatio: 0.25, offsetX: 100, offsetY: 8 };
  const place = { translateX: 120, translateY: 108, scale: 0.4, rotation: -90 };
  expect(moveToLayout(place, from, to)).toEqual({
    translateX: 150,
    translateY: 58,
    scale: 0.2,
    rotation: -90,
  });
  const waiting = { translateX: 0, translateY: 0, scale: 1, rotation: 0 };
  expect(moveToLayout(waiting, from, to)).toEqual(waiting);
});

test('only pictures that wait and whose size is known are placed', () => {
  const picture = (box?: { width: number; height: number }) =>
    newInstance({ originUri: 'a', sourceUri: 'a', selectedVariantId: 'source', variants: [], box });
  const size = { width: 100, height: 100 };
  const [waiting, unknown, placed, left] = [
    picture(size),
    picture(),
    { ...picture(size), translateX: 5 },
    picture(size),
  ];
  const area = printArea(10, 20, 200, 100);
  const resolve = (instances: (typeof waiting)[]) =>
    resolvePendingDefaultTransforms(instances, area, asIs, new Set([left.id]));
  expect(resolve([waiting, unknown, placed, left])).toEqual([
    { ...waiting, translateX: expect.closeTo(74), translateY: 25, scale: expect.closeTo(0.72) },
    unknown,
    placed,
    left,
  ]);
  const settled = [unknown, placed, left];
  expect(resolve(settled)).toBe(settled);
});

test('the first place of a picture suits its own shape, and not that of the photo behind it', () => {
  const photo = { ...createProductArtwork('photo'), box: { width: 100, height: 100 } };
  const wide = newInstance({ ...photo, drawnSize: { width: 40, height: 20 } });
  const [placed] = resolvePendingDefaultTransforms([wide], printArea(10, 20, 200, 100), asIs);
  // It is 144 × 72 and lies against the top of the safe area, in the middle of a square box.
  expect(placed).toMatchObject({
    translateX: expect.closeTo(38),
    translateY: expect.closeTo(25 - 36),
    scale: expect.closeTo(1.44),
  });
});

test.each([
  ['on the edge', 10, 60, { rotation: 0 }, true],
  ['just inside the corner', 11, 11, { rotation: 0 }, true],
  ['the same corner of a turned picture', 11, 11, { rotation: 45 }, false],
  ['where the turned picture reaches beyond its box', 60, -5, { rotation: 45 }, true],
  ['a picture without a size', 10, 10, { scale: 0 }, false],
])('a touch %s', (_case, x, y, change, expected) => {
  const place = { translateX: 10, translateY: 10, scale: 0.5, rotation: 0, ...change };
  expect(hitTestInstanceRect(x, y, place, 200, 200)).toBe(expected);
});
