import { resolveShopQrCardCanvasGeometry, restingRotation, showsBack } from './shop-card-motion';

test.each([
  ['a short drag falls back', 80, 0, 0, false],
  ['half of a half turn to the right is enough', 90, 0, 180, true],
  ['to the left it is not', -90, 0, 0, false],
  ['a flick turns it over', 0, 1125, 180, true],
  ['backwards, too', -91, 0, -180, true],
  ['and beyond a whole turn', 500, 0, 540, true],
])('%s', (_case, rotation, velocity, angle, isBack) => {
  const rest = restingRotation(rotation, velocity);
  expect([Math.abs(rest - angle), showsBack(rest)]).toEqual([0, isBack]);
});

test.each([
  [390, 304.2],
  [600, 360],
  [-1, 0],
])('in %d dp the card is %d wide', (container, width) => {
  expect(resolveShopQrCardCanvasGeometry(container).width).toBeCloseTo(width);
});
