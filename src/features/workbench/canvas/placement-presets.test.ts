import {
  computePresetPlacement,
  mapCanvasRectToViewport,
  presetToTransform,
} from './placement-presets';

const print = { x: 100, y: 50, width: 200, height: 250 };
const frame = { left: 0.25, top: 0.1, w: 0.5, h: 0.4 };

test.each([
  ['wide and centred', 'center', 1000, 500, { translateX: 150, translateY: 100, scale: 0.1 }],
  ['wide and at the top', 'top', 1000, 500, { translateX: 150, translateY: 75, scale: 0.1 }],
  ['tall', 'center', 500, 1000, { translateX: 175, translateY: 75, scale: 0.1 }],
  ['of the shape of the frame', 'top', 800, 800, { translateX: 150, translateY: 75, scale: 0.125 }],
])('a picture that is %s', (_case, v, width, height, expected) => {
  const placed = presetToTransform({ frame, align: { v } }, print, 40, 50, width, height);
  expect(placed).toEqual({ ...expected, rotation: 0 });
});

test('a picture fills the frame across or down', () => {
  const place = (aspect: number) =>
    computePresetPlacement({ frame, align: { v: 'center' } }, print, 40, 50, aspect);
  expect(place(2)).toEqual({ x: 150, y: 100, w: 100, h: 50 });
  expect(place(0.5)).toEqual({ x: 175, y: 75, w: 50, h: 100 });
});

test('what lies on the canvas moves with the view', () => {
  const rect = { x: 10, y: 20, width: 30, height: 40 };
  expect(mapCanvasRectToViewport(rect, { scale: 2, x: -100, y: -50 })).toEqual({
    ...{ x: -80, y: -10, width: 60, height: 80 },
  });
});
