import type { Page } from '@playwright/test';

import { drawMockups, openWorkbench, placePhoto } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import type { Touch } from './support/touch';

journey.beforeEach(async ({ signedInAs, device }) => {
  await signedInAs('linxi');
  await device.set('photos.read', 'all');
});

const showDrafts = (page: Page) =>
  page.getByTestId('profile-section-tabs').getByRole('tab', { name: 'Drafts' }).click();

async function beginDesign(page: Page): Promise<void> {
  await openWorkbench(page);
  await placePhoto(page);
}

/** The corners at the right of the selected picture: where it lies, how large, and how turned. */
async function cornersOf(page: Page): Promise<number[]> {
  const boxes = ['remove', 'turn'].map((control) =>
    page.getByTestId(`product-pattern-${control}`).boundingBox(),
  );
  return (await Promise.all(boxes)).flatMap((box) =>
    box ? [box.x + box.width / 2, box.y + box.height / 2] : [],
  );
}

/** Degrees from upright. */
async function turnOf(page: Page): Promise<number> {
  const [x1 = 0, y1 = 0, x2 = 0, y2 = 0] = await cornersOf(page);
  return (Math.atan2(x1 - x2, y2 - y1) * 180) / Math.PI;
}

const expectCorners = (page: Page, corners: number[]) =>
  expect
    .poll(async () => {
      const now = await cornersOf(page);
      return Math.max(...corners.map((value, index) => Math.abs(value - (now[index] ?? 999))));
    })
    .toBeLessThan(1);

/** Takes the picture with two fingers around its middle. */
async function turn(page: Page, touch: Touch, by: { scale?: number; turn?: number }) {
  const [x1 = 0, y1 = 0, x2 = 0, y2 = 0] = await cornersOf(page);
  // From the middle of its right side towards the left.
  const middle = { x: (x1 + x2) / 2 - (y2 - y1) / 2, y: (y1 + y2) / 2 + (x2 - x1) / 2 };
  const before = await cornersOf(page);
  await touch.pinch(middle, { distance: 60, ...by });
  await expect.poll(() => cornersOf(page)).not.toEqual(before);
}

journey('fingers turn, scale and snap, and undo goes back', async ({ page, touch }) => {
  // On a smaller screen, the controls would stand off the corners of the picture.
  await page.setViewportSize({ width: 480, height: 960 });
  await beginDesign(page);
  const start = await cornersOf(page);
  await turn(page, touch, { scale: 1.4, turn: 42 });
  expect(await turnOf(page)).toBeCloseTo(45, 0);
  const turned = await cornersOf(page);
  const length = ([x1 = 0, y1 = 0, x2 = 0, y2 = 0]: number[]) => Math.hypot(x2 - x1, y2 - y1);
  expect(length(turned) / length(start)).toBeCloseTo(1.4, 1);

  // Away from the middle, and back to a few pixels beside it.
  const hold = { x: turned[2]! - 10, y: turned[3]! - 30 };
  const away = { x: hold.x + 40, y: hold.y };
  await touch.drag(hold, away);
  await expect.poll(async () => (await cornersOf(page))[0]! - turned[0]!).toBeGreaterThan(20);
  const moved = (await cornersOf(page))[0]! - turned[0]!;
  await touch.drag(away, { x: away.x - moved - 3, y: away.y });
  await expect.poll(async () => (await cornersOf(page))[0]! - turned[0]!).toBeLessThan(10);

  const undo = button(page, 'Undo');
  await undo.click();
  await undo.click();
  await expectCorners(page, turned);
  await undo.click();
  await expectCorners(page, start);
  await expect(undo).toBeDisabled();
});

journey(
  'a draft brings back both sides, also after another product',
  async ({ page, device, touch }) => {
    await beginDesign(page);
    await turn(page, touch, { scale: 1.2, turn: -30 });
    const front = await cornersOf(page);
    await button(page, 'Two-sided').click();
    await button(page, 'Back').click();
    await placePhoto(page, 3);
    await turn(page, touch, { scale: 0.7, turn: 60 });
    const back = await cornersOf(page);

    await page.getByRole('radio', { name: 'Hoodie' }).click();
    await expect(page.getByRole('radio', { name: 'Hoodie' })).toBeChecked();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await page.getByRole('radio', { name: 'T-shirt' }).click();
    await expectCorners(page, back);

    await button(page, 'Close product workbench').click();
    await page.getByRole('textbox', { name: 'Draft name' }).fill('Both sides');
    await button(page, 'Save Draft').click();
    await expect(page.getByTestId('home-tool-card-quick-design')).toBeVisible();
    await device.filesWritten();
    await page.reload();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await showDrafts(page);
    await page.getByText('Both sides').click();
    await expectCorners(page, back);
    await button(page, 'Front').click();
    await expectCorners(page, front);
  },
);

journey('a design that cannot be saved yet is not lost', async ({ page, backend, touch }) => {
  await beginDesign(page);
  await turn(page, touch, { turn: 30 });
  const answer = await backend.holdNext('GET /product-templates/hoodie');
  await page.getByRole('radio', { name: 'Hoodie' }).click();
  await button(page, 'Close product workbench').click();
  await button(page, 'Save Draft').click();
  await expect(page.getByText("Couldn't save the draft")).toBeVisible();
  await expect(page).toHaveURL('/quick-design');
  await answer();
  await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  await button(page, 'Save Draft').click();
  await expect(page.getByText('Draft saved')).toBeVisible();
  await page.getByRole('tab', { name: 'Me', exact: true }).click();
  await showDrafts(page);
  await expect(page.getByTestId('draft-cell')).toHaveCount(1);
});

/** Leaves room for not one more letter. */
function fillStorage(): void {
  for (let size = 2 ** 20; size >= 1; size /= 2) {
    try {
      for (;;) localStorage.setItem(`full ${localStorage.length}`, '.'.repeat(size));
    } catch {
      // Half of it may fit.
    }
  }
}

journey(
  'a design outlives the app, but not the user who does not want it',
  async ({ page, device, touch }) => {
    await beginDesign(page);
    await turn(page, touch, { turn: 30 });
    const corners = await cornersOf(page);
    await device.toBackground();
    await page.waitForTimeout(1000);
    await device.filesWritten();
    await page.goto('/profile?section=drafts');
    await page.getByTestId('draft-cell').click();
    await expectCorners(page, corners);

    // A link to a tab takes the workbench away.
    await turn(page, touch, { turn: 60 });
    const later = await cornersOf(page);
    await device.set('clipboard.text', 'parvelo://app/beta-invitation');
    await device.toBackground();
    await device.toForeground();
    await expect(page.getByText('Draft saved')).toBeVisible();
    await button(page, 'Close').click();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await showDrafts(page);
    await page.getByTestId('draft-cell').click();
    await expectCorners(page, later);
    await button(page, 'Close product workbench').click();

    await page.getByTestId('draft-cell').click({ delay: 800 });
    await page.getByRole('textbox', { name: 'Name' }).fill(' Kept ');
    await button(page, 'Save').dblclick();
    await expect(page.getByText('Kept', { exact: true })).toBeVisible();
    await expect(page.getByText('Renamed')).toHaveCount(1);

    await beginDesign(page);
    await turn(page, touch, { turn: 30 });
    await device.toBackground();
    await device.toForeground();
    await button(page, 'Close product workbench').click();
    await button(page, 'Exit without saving').click();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await showDrafts(page);
    await expect(page.getByTestId('draft-cell')).toHaveCount(1);
    await page.getByTestId('draft-cell').click({ delay: 800 });
    await page.evaluate(fillStorage);
    await page.getByRole('textbox', { name: 'Name' }).fill('Kept for good');
    await button(page, 'Save').click();
    await expect(page.getByText('Your phone is full')).toBeVisible();
    await button(page, 'Delete').click();
    await button(page, 'Delete').last().click();
    await expect(page.getByText('No drafts yet')).toBeVisible();
  },
);

journey('a design is there when its page is loaded again', async ({ page }) => {
  await beginDesign(page);
  const corners = await cornersOf(page);
  await page.reload();
  await page.goto('/profile?section=drafts');
  await page.getByTestId('draft-cell').click();
  await expectCorners(page, corners);
});

journey('a picture in a design that a link began is not lost on closing', async ({ page }) => {
  await page.goto('/quick-design');
  await placePhoto(page);
  await button(page, 'Close product workbench').click();
  await expect(page.getByRole('textbox', { name: 'Draft name' })).toBeVisible();
});

/** A draft that the app kept earlier, with one picture on its front. */
async function keepDraft(page: Page, uri: string, more: object = {}): Promise<void> {
  const picture = {
    id: 'inst-1',
    imageUri: uri,
    productArtwork: { sourceUri: uri, box: { width: 800, height: 800 }, variants: [] },
    normalizedTransform: { relX: 0.1, relY: 0.1, relScale: 0.001, rotation: 0 },
    ...{ flipX: false, flipY: false },
  };
  const stored = {
    'drafts:index': [
      { id: 'draft_1', name: 'Old', category: 'tshirt', updatedAt: 1, createdAt: 1 },
    ],
    'drafts:data:draft_1': {
      ...{ selectedCategory: 'tshirt', activeSide: 'front' },
      instancesBySide: { front: [picture] },
      ...more,
    },
  };
  await page.addInitScript((entries) => {
    for (const [name, value] of Object.entries(entries))
      localStorage.setItem(`mmkv.default\\${name}`, JSON.stringify(value));
  }, stored);
}

journey('a picture that is gone can be taken off a draft', async ({ page, backend }) => {
  backend.expectRefusal('GET /pictures/gone.jpg');
  await keepDraft(page, `${backend.origin}/pictures/gone.jpg`);
  await page.goto('/profile?section=drafts');
  await page.getByText('Old', { exact: true }).click();
  // Nothing can be printed of it, so the way leads back to it.
  await button(page, 'Next').click();
  await expect(page.getByText("This image can't be opened")).toBeVisible();
  await page.getByText('Delete', { exact: true }).click();
  await expect(button(page, 'Upload artwork')).toBeVisible();
});

journey(
  'a draft in a colour that is gone goes on in the others, once the product can be seen',
  async ({ page, backend }) => {
    const picture = `${backend.origin}/pictures/art/koi/draft/800x800.jpg`;
    await keepDraft(page, picture, {
      selectedCategory: 'sticker',
      selectedProductColors: ['pink'],
    });
    const show = await backend.holdNext('GET /product-photos/sticker/front/white.jpg');
    await page.goto('/profile?section=drafts');
    await page.getByText('Old', { exact: true }).click();
    await expect(button(page, 'Next')).toBeDisabled();
    await show();
    await drawMockups(page);
  },
);
