/*
 * Compares the print files a new product is created with against what the canvas showed, for two
 * products with different print areas. Positions in the window and in the files are both turned
 * into pixels of the print, counted from the upper left corner of the print area, so one
 * comparison serves both. The canvas has to be measured before the product is created, because
 * that step leaves the workbench. The second journey also takes one picture through a change of
 * style, a fit to the area and a return from its original.
 */
import type { Page } from '@playwright/test';

import { drawMockups, openWorkbench, placePhoto } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';
import { pastDoubleTap } from './support/touch';

/** The product's print area in pixels of its photo, which has twice as many on the back. */
const CUSHION = {
  front: { photo: { width: 1000, height: 1333 }, area: { x: 250, y: 452, width: 500 } },
  back: { photo: { width: 2000, height: 2667 }, area: { x: 500, y: 904, width: 1000 } },
};
type Place = (typeof CUSHION)['front'];
/**
 * Only the area differs from the front of the cushion; the photo keeps its size. The expected
 * corners in the second journey follow from the width of 470.
 */
const STICKER: Place = { ...CUSHION.front, area: { x: 265, y: 457, width: 470 } };
const MARGIN = { side: 16, top: 8 };

type Corners = { right: number; top: number; bottom: number };

/** Where the print area lies in the window, which has `ratio` points for each pixel of the print. */
async function printOnCanvas(page: Page, { photo, area }: Place) {
  const canvas = (await page.getByTestId('design-canvas').boundingBox())!;
  // The smaller ratio keeps the whole photo inside the margins. In a canvas of 390 × 600 points,
  // the front gets min(358 / 1000, 584 / 1333) = 0.358, so its print area starts 250 × 0.358 =
  // 89.5 points from the left edge of the photo.
  const ratio = Math.min(
    (canvas.width - 2 * MARGIN.side) / photo.width,
    (canvas.height - 2 * MARGIN.top) / photo.height,
  );
  // The photo is centred across the canvas but starts at the upper margin, so spare height stays
  // below it.
  return {
    x: canvas.x + (canvas.width - photo.width * ratio) / 2 + area.x * ratio,
    y: canvas.y + MARGIN.top + area.y * ratio,
    ratio,
  };
}

/** Where the canvas has the corners of the upright, selected picture, in pixels of the print. */
async function cornersOnCanvas(page: Page, place: Place): Promise<Corners> {
  const { x, y, ratio } = await printOnCanvas(page, place);
  const corner = async (control: string) => {
    const box = (await page.getByTestId(`product-pattern-${control}`).boundingBox())!;
    return { x: (box.x + box.width / 2 - x) / ratio, y: (box.y + box.height / 2 - y) / ratio };
  };
  const [topRight, bottomRight] = [await corner('remove'), await corner('turn')];
  return { right: topRight.x, top: topRight.y, bottom: bottomRight.y };
}

function expectSame(found: Corners, expected: Corners): void {
  // One pixel of the print is allowed for rounding. On the back a pixel covers about half as many
  // points of the window as on the front, so the same tolerance is stricter there.
  for (const edge of ['right', 'top', 'bottom'] as const) {
    expect(Math.abs(found[edge] - expected[edge]), edge).toBeLessThanOrEqual(1);
  }
}

type Print = { assetId: string; imageType: string; side: 'front' | 'back' };

/** Gives the prints of its sides. */
async function createProduct(page: Page, backend: Backend): Promise<Print[]> {
  await drawMockups(page);
  await page.getByRole('button', { name: 'Create the product' }).click();
  // The new address is awaited first, since the recorded calls might still be empty right after
  // the click.
  await expect(page).toHaveURL(/\/product\/mockup\/made-1/);
  const [call] = await backend.calls('POST /beta-products/print-on-demand');
  const { images } = call!.body as { images: Print[] };
  return images.filter(({ imageType }) => imageType === 'PATTERN');
}

/** Where a print file begins and ends to be opaque. */
function cornersInPrint(page: Page, assetId: string): Promise<Corners & { width: number }> {
  // The function runs in the browser and can't reach variables of this module, so the address is
  // handed over as an argument.
  return page.evaluate(async (address) => {
    const image = await createImageBitmap(await (await fetch(address)).blob());
    const { width, height } = image;
    const context = new OffscreenCanvas(width, height).getContext('2d')!;
    context.drawImage(image, 0, 0);
    const { data } = context.getImageData(0, 0, width, height);
    // The values start at the opposite ends, so the first opaque pixel replaces them. A fully
    // transparent print keeps right 0, top at its height and bottom 0.
    const found = { width, right: 0, top: height, bottom: 0 };
    for (let y = 0; y < height; y += 1) {
      for (let x = 0; x < width; x += 1) {
        // Each pixel has four bytes, the last one its opacity. In a print 500 wide, pixel (10, 2)
        // has it at 4 × (2 × 500 + 10) + 3 = 4043. Soft edge pixels below half opacity don't
        // count.
        if (data[4 * (y * width + x) + 3]! < 128) continue;
        // Right and bottom lie behind the last pixel: a picture that fills columns 0 to 499 ends
        // at 500, which matches an edge measured on the canvas.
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
      // Each side is moved by a different distance, so prints with swapped sides would not pass
      // the comparison.
      const by = side === 'front' ? { x: -13, y: 9 } : { x: -21, y: 17 };
      await touch.drag({ x: x - 20, y: y + 70 }, { x: x - 20 + by.x, y: y + 70 + by.y });
      await expect(page.getByRole('button', { name: 'Undo' })).toBeEnabled();
      shown[side] = await cornersOnCanvas(page, CUSHION[side]);
    }

    const prints = await createProduct(page, backend);
    expect(prints.map(({ side }) => side)).toEqual(['front', 'back']);
    for (const { assetId, side } of prints) {
      const print = await cornersInPrint(page, assetId);
      expect(print.width).toBe(CUSHION[side].area.width);
      expectSame(print, shown[side]);
    }
  },
);

journey(
  'a picture that was made in another shape fits the area, and leaves what it does not cover free',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.read', 'all');
    await backend.seed({ galleryTasks: { next: [{ duration: 500 }] } });
    await openWorkbench(page);
    await placePhoto(page);
    await page.getByRole('radio', { name: 'Sticker' }).click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await page.getByRole('tab', { name: 'Images' }).click();
    await button(page, 'Add an image').click();
    const wide = page.getByRole('button', { name: /^Select album picture/ }).first();
    await wide.click();
    await expect(button(page, 'Layer 2')).toHaveAttribute('aria-selected', 'true');
    await page.getByRole('tab', { name: 'Styles' }).click();
    await button(page, 'Chinese style').click();
    await button(page, 'Koi pond').click();
    await page.getByTestId('artwork-style-confirm').getByRole('button').click();
    await expect(page.getByText(/” is ready/)).toBeVisible();

    // It is 190 × 254 pixels large, in the middle of where the photo of 338 × 254 was.
    const { x, y, ratio } = await printOnCanvas(page, STICKER);
    const width = async () => (await button(page, 'Layer 2').boundingBox())!.width / ratio;
    await expect.poll(width).toBeCloseTo(190, 0);
    await pastDoubleTap(page);
    // With both centred at 235 of 470, the picture spans 140 to 330 and the former photo 66 to
    // 404. A click at 122 therefore hits only what the picture has left free, and must reach the
    // layer below.
    await page.mouse.click(x + 122 * ratio, y + 150 * ratio);
    await expect(button(page, 'Layer 1')).toHaveAttribute('aria-selected', 'true');
    await pastDoubleTap(page);
    await page.getByTestId('product-pattern-delete').click();
    await expect(button(page, 'Layer 2')).toBeHidden();

    await page.getByRole('tab', { name: 'Placement' }).click();
    await button(page, 'Fit to area').click();
    // As high as what is clear of the edges.
    const fitted = { right: 393.6, top: 23.5, bottom: 446.5 };
    // The margin is 5% of 470, or 23.5, which leaves a height of 423. At a shape of 3:4 the width
    // is 317.25, and half of it added to the centre at 235 gives 393.6. Measuring is repeated
    // until it fits, because a single look may come before the canvas has settled.
    const expectFitted = () =>
      expect(async () => expectSame(await cornersOnCanvas(page, STICKER), fitted)).toPass();
    await expectFitted();
    await expect(page.getByText(/cut off$/)).toHaveCount(0);

    // The photo is larger, and the picture comes back as it was.
    await page.getByRole('tab', { name: 'Cutout' }).click();
    await button(page, 'Original').click();
    await expect(page.getByText(/cut off$/)).toBeVisible();
    await page.getByRole('tab', { name: 'Images' }).click();
    await button(page, 'Koi pond').click();
    await expectFitted();
    await expect(page.getByText(/cut off$/)).toHaveCount(0);

    const [made] = await createProduct(page, backend);
    expectSame(await cornersInPrint(page, made!.assetId), fitted);
  },
);
