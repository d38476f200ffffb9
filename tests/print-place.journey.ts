import type { Page } from '@playwright/test';

import { drawMockups, openWorkbench, placePhoto } from './support/creation';
import { expect, journey } from './support/journey';

/** The product's print area in pixels of its photo, which has twice as many on the back. */
const CUSHION = {
  front: { photo: { width: 1000, height: 1333 }, area: { x: 250, y: 452, width: 500 } },
  back: { photo: { width: 2000, height: 2667 }, area: { x: 500, y: 904, width: 1000 } },
};
const MARGIN = { side: 16, top: 8 };

type Corners = { right: number; top: number; bottom: number };

/** Where the canvas has the corners of the upright, selected picture, in pixels of the print. */
async function cornersOnCanvas(page: Page, side: 'front' | 'back'): Promise<Corners> {
  const { photo, area } = CUSHION[side];
  const canvas = (await page.getByTestId('design-canvas').boundingBox())!;
  const ratio = Math.min(
    (canvas.width - 2 * MARGIN.side) / photo.width,
    (canvas.height - 2 * MARGIN.top) / photo.height,
  );
  const left = canvas.x + (canvas.width - photo.width * ratio) / 2;
  const top = canvas.y + MARGIN.top;
  const corner = async (control: string) => {
    const box = (await page.getByTestId(`product-pattern-${control}`).boundingBox())!;
    return {
      x: (box.x + box.width / 2 - left) / ratio - area.x,
      y: (box.y + box.height / 2 - top) / ratio - area.y,
    };
  };
  const [topRight, bottomRight] = [await corner('remove'), await corner('turn')];
  return { right: topRight.x, top: topRight.y, bottom: bottomRight.y };
}

/** Where a print file begins and ends to be opaque. */
function cornersInPrint(page: Page, assetId: string): Promise<Corners & { width: number }> {
  return page.evaluate(async (address) => {
    const image = await createImageBitmap(await (await fetch(address)).blob());
    const { width, height } = image;
    const context = new OffscreenCanvas(width, height).getContext('2d')!;
    context.drawImage(image, 0, 0);
    const { data } = context.getImageData(0, 0, width, height);
    const found = { width, right: 0, top: height, bottom: 0 };
    for (let y = 0; y < height; y += 1) {
      for (let x = 0; x < width; x += 1) {
        if (data[4 * (y * width + x) + 3]! < 128) continue;
        found.right = Math.max(found.right, x + 1);
        found.top = Math.min(found.top, y);
        found.bottom = Math.max(found.bottom, y + 1);
      }
    }
    return found;
  }, `/uploads/${assetId}`);
}

journey(
  'both sides are printed as they lie on the canvas, though their photos differ in size',
  async ({ page, backend, device, signedInAs, touch }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await openWorkbench(page);
    await placePhoto(page);
    await page.getByRole('radio', { name: 'Cushion' }).click();
    await expect(page.getByRole('radio', { name: 'Cushion' })).toBeChecked();

    const shown = {} as Record<'front' | 'back', Corners>;
    for (const side of ['front', 'back'] as const) {
      if (side === 'back') {
        await page.getByRole('button', { name: 'Back' }).click();
        await placePhoto(page);
      }
      const corner = page.getByTestId('product-pattern-delete');
      await expect(corner).toBeVisible();
      const { x, y } = (await corner.boundingBox())!;
      const by = side === 'front' ? { x: -13, y: 9 } : { x: -21, y: 17 };
      await touch.drag({ x: x - 20, y: y + 70 }, { x: x - 20 + by.x, y: y + 70 + by.y });
      await expect(page.getByRole('button', { name: 'Undo' })).toBeEnabled();
      shown[side] = await cornersOnCanvas(page, side);
    }

    await drawMockups(page);
    await page.getByRole('button', { name: 'Create the product' }).click();
    await expect(page).toHaveURL(/\/product\/mockup\/made-1/);
    const [call] = await backend.calls('POST /beta-products/print-on-demand');
    const { images } = call!.body as {
      images: { assetId: string; imageType: string; side: 'front' | 'back' }[];
    };
    const prints = images.filter(({ imageType }) => imageType === 'PATTERN');
    expect(prints.map(({ side }) => side)).toEqual(['front', 'back']);
    for (const { assetId, side } of prints) {
      const print = await cornersInPrint(page, assetId);
      expect(print.width).toBe(CUSHION[side].area.width);
      for (const edge of ['right', 'top', 'bottom'] as const) {
        expect(Math.abs(print[edge] - shown[side][edge]), `${side}, ${edge}`).toBeLessThanOrEqual(
          1,
        );
      }
    }
  },
);
