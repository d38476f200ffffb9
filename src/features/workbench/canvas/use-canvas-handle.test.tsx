/** @jest-environment ./tests/support/drawing-environment.js */
import type { SkImage } from '@shopify/react-native-skia';
import { renderHook } from '@testing-library/react-native';
import { createRef } from 'react';
import { makeMutable } from 'react-native-reanimated';

import { upsertProductArtworkVariant } from '@/features/quick-design/artwork';
import { useDesignStore } from '@/features/quick-design/design-store';
import { safeArea } from '@/features/quick-design/geometry';
import { pictureInBox, toPicture } from '@/features/quick-design/picture-place';
import type { PrintAreaConfig } from '@/features/quick-design/templates/schema';

import { drawnPicture } from '../../../../tests/support/drawn-picture';
import { layerKey } from './captures';
import { NO_PATTERN } from './live-pattern';
import { type DesignCanvasHandle, useCanvasHandle } from './use-canvas-handle';

/** What lies 10 from its left and 12 from its top is clear of the edges, 180 × 216 in all. */
const print = { x: 100, y: 50, width: 200, height: 240 };
const preset = {
  ...{ key: 'pocket', label: 'Pocket', align: { v: 'top' } },
  frame: { left: 0.5, top: 0.5, w: 0.4, h: 0.4 },
};
const takePreset = (canvas: DesignCanvasHandle) => canvas.applyPlacementPreset(preset);
const selected = () => useDesignStore.getState().instancesBySide.front[0]!;

/** The canvas with a photo of 300 × 400 pixels from which a picture of another size was made. */
async function canvasWith(width: number, height: number): Promise<DesignCanvasHandle> {
  const design = useDesignStore.getState();
  design.reset();
  design.setSideProductArtwork('photo');
  design.setArtworkBox('photo', { width: 300, height: 400 });
  design.updatePatternTransform({ translateX: 130, translateY: 80, scale: 0.25 });
  const { id, productArtwork } = selected();
  const made = { id: 'made', kind: 'template', uri: 'made' } as const;
  design.setInstanceProductArtwork(id, upsertProductArtworkVariant(productArtwork, made));
  design.setDrawnSize(id, { width, height });

  const image = drawnPicture(width, height, [['#ff0000ff', 0, 0, width, height]]);
  const ref = createRef<DesignCanvasHandle>();
  const parts: Parameters<typeof useCanvasHandle>[1] = {
    live: makeMutable(NO_PATTERN),
    activeSide: 'front',
    config: { physicalPrintWidthCm: 20, physicalPrintHeightCm: 24 } as PrintAreaConfig,
    print,
    safe: safeArea(print),
    layout: { scaleRatio: 1, offsetX: 0, offsetY: 0 },
    photo: { image, place: print },
    size: { width: 400, height: 400 },
    images: new Map([[layerKey(selected()), { image, width, height }]]),
    onTurned: () => {},
  };
  await renderHook(() => useCanvasHandle(ref, parts));
  return ref.current!;
}

type Edges = [left: number, top: number, right: number, bottom: number];

/** Where the design begins and ends in the print. */
function edgesOf(image: SkImage): Edges {
  const [width, pixels] = [image.width(), image.readPixels()!];
  let [left, top, right, bottom]: Edges = [Infinity, Infinity, 0, 0];
  for (let at = 0; at < pixels.length / 4; at += 1) {
    if (pixels[4 * at + 3]! < 128) continue;
    const [x, y] = [at % width, Math.floor(at / width)];
    [left, top] = [Math.min(left, x), Math.min(top, y)];
    [right, bottom] = [Math.max(right, x + 1), Math.max(bottom, y + 1)];
  }
  return [left, top, right, bottom];
}

/** The frame around the selected picture, as it lies in the print. */
function frameInPrint(): Edges {
  const picture = pictureInBox(selected().productArtwork)!;
  const { translateX, translateY, scale } = toPicture(selected(), picture);
  const [left, top] = [translateX - print.x, translateY - print.y];
  return [left, top, left + picture.size.width * scale, top + picture.size.height * scale];
}

const expectNear = (found: Edges, expected: Edges) =>
  expect(Math.max(...found.map((edge, at) => Math.abs(edge - expected[at]!)))).toBeLessThan(0.6);

type Size = [width: number, height: number];
const WIDE: Size = [40, 20];
const TALL: Size = [20, 40];
const LIKE_PHOTO: Size = [30, 40];

test.each<[string, Size, (canvas: DesignCanvasHandle) => void, Edges]>([
  ['a wide picture fits', WIDE, (canvas) => canvas.fitToArea(), [10, 75, 190, 165]],
  ['a tall one fits', TALL, (canvas) => canvas.fitToArea(), [46, 12, 154, 228]],
  ["one of the photo's shape fits", LIKE_PHOTO, (canvas) => canvas.fitToArea(), [19, 12, 181, 228]],
  ['a wide one begins anew', WIDE, (canvas) => canvas.resetPosition(), [28, 12, 172, 84]],
  ['a tall one begins anew', TALL, (canvas) => canvas.resetPosition(), [57, 12, 143, 185]],
  ['a wide one in a ready place', WIDE, takePreset, [100, 120, 180, 160]],
  ['a tall one in a ready place', TALL, takePreset, [116, 120, 164, 216]],
])('%s, and is printed within its frame', async (_case, size, place, expected) => {
  const canvas = await canvasWith(...size);
  place(canvas);
  expectNear(frameInPrint(), expected);
  expectNear(edgesOf(canvas.capturePatternAreaImage()!), expected);
});
