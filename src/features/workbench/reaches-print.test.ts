import { createProductArtwork, type PictureSize } from '@/features/quick-design/artwork';
import type { DesignDocument } from '@/features/quick-design/design-document';
import { newInstance } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';

import { reachesPrint } from './reaches-print';

const area = {
  printAreaOriginalX: 100,
  printAreaOriginalY: 100,
  printAreaOriginalWidth: 200,
  printAreaOriginalHeight: 300,
  printAreaOriginalCoords: [],
};
const template = {
  canvasConfig: { defaultPrintAreas: { front: area } },
} as never as ProductTemplate;

/** A picture of 100 × 20 whose upper left corner, before it is turned, lies there. */
function withPicture(
  translateX: number,
  translateY: number,
  rotation: number,
  drawnSize?: PictureSize,
): DesignDocument {
  const box = { width: 100, height: 20 };
  const artwork = { ...createProductArtwork('koi.png'), box, drawnSize };
  const picture = { ...newInstance(artwork), translateX, translateY, rotation, scale: 1 };
  return {
    ...useDesignStore.getState(),
    _canvasLayout: { scaleRatio: 1, offsetX: 0, offsetY: 0 },
    instancesBySide: { ...useDesignStore.getState().instancesBySide, front: [picture] },
  } as DesignDocument;
}

test.each([
  ['in the middle', 150, 200, 0, true],
  ['over an edge', 20, 200, 0, true],
  ['beside it', 0, 200, 0, false],
  ['below it', 150, 400, 0, false],
  ['beside it, turned into it', 10, 200, 180, true],
  ['across a corner, outside', 30, 85, -45, false],
  ['across a corner, with a part inside', 55, 100, -45, true],
])('a picture %s', (_case, x, y, rotation, isPrinted) => {
  expect(reachesPrint(withPicture(x, y, rotation), template, 'front')).toBe(isPrinted);
});

test('a tall picture does not reach as far as the wide one that it was made from', () => {
  const tall = withPicture(20, 200, 0, { width: 10, height: 20 });
  expect(reachesPrint(tall, template, 'front')).toBe(false);
});
