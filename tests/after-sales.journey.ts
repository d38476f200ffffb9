import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';
import { pastDoubleTap } from './support/touch';

const SUBMIT = 'POST /orders/:id/after-sales';
const UPLOAD = 'POST /orders/:id/after-sales/images';
const MINUTE = 60_000;

const SENT = { status: 'SHIPPED', minutesAgo: 4 * 24 * 60 } as const;

/** Gives the id of an order of somebody who has no other. */
async function placeOrder(backend: Backend, page: Page, order = {}): Promise<string> {
  const lines = [{ productId: 'linxi-tee' }];
  await backend.seed({ orders: { of: { shuyao: [{ ...SENT, lines, ...order }] } } });
  const { data } = await (await page.request.get('/api/orders')).json();
  return data[0].id;
}

async function chooseReason(page: Page, name: string): Promise<void> {
  await button(page, 'Reason for the request').click();
  await page.getByRole('radio', { name }).click();
  await expect(page.getByRole('radio')).toHaveCount(0);
}

async function addPhotos(page: Page, ...files: string[]): Promise<void> {
  await button(page, 'Add photo').click();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose from Library').click();
  await (await chooser).setFiles(files);
}

async function goBack(page: Page): Promise<void> {
  await pastDoubleTap(page);
  await button(page, 'Back').last().click();
}

/** Private pictures that are still among the app's files. */
const photosOnDisk = (page: Page) =>
  page.evaluate(async () => {
    const ask = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = await ask(indexedDB.open('parvelo'));
    const keys = await ask(database.transaction('files').objectStore('files').getAllKeys());
    database.close();
    return keys.map(String).filter((key) => /after-sales-evidence|picked/.test(key));
  });

journey('from a parcel with a fault to the money back', async ({ page, backend, signedInAs }) => {
  const ledger = async () => {
    const headers = { cookie: await backend.sessionCookie('linxi') };
    const url = `${backend.origin}/api/balance-records?recordType=REVERSAL`;
    return (await (await fetch(url, { headers })).json()).data.items;
  };
  const before = (await ledger()).length;
  await signedInAs('shuyao');
  await page.goto(`/orders/${await placeOrder(backend, page)}`);
  await button(page, 'Confirm receipt').click();
  await expect(page.getByText(/^Have you received everything/)).toBeVisible();
  await button(page, 'Confirm receipt').last().click();
  await expect(page.getByRole('heading', { name: 'Received' })).toBeVisible();

  await button(page, 'Refund this order').click();
  await chooseReason(page, 'Something else');
  await expect(page.getByText('Describe the problem', { exact: true })).toBeVisible();
  await page.getByRole('textbox').fill('The sleeves are on backwards');
  await expect(page.getByText('Describe the problem', { exact: true })).toBeHidden();
  await addPhotos(page, 'docs/product.webp');
  await button(page, 'Submit').dblclick();
  await expect(page.getByRole('heading', { name: 'Waiting for support' })).toBeVisible();
  await expect(page.getByText(/^For a refund of ¥/)).toBeVisible();
  expect(await backend.calls(SUBMIT)).toHaveLength(1);

  // The page itself asks for news.
  await backend.moveClock(5 * MINUTE);
  await expect(page.getByRole('heading', { name: 'Refund complete' })).toBeVisible();
  const refunded = await page.getByLabel('Refund amount').textContent();
  await expect(page.getByText(`For a refund of ${refunded}`, { exact: true })).toBeVisible();
  await expect(page.getByText('Original payment method')).toBeHidden();
  await button(page, 'Show request details').click();
  await expect(page.getByText('The sleeves are on backwards')).toBeVisible();
  await button(page, 'View evidence image').click();
  await button(page, 'Close image').click();
  expect(await photosOnDisk(page)).toHaveLength(1);
  await button(page, 'Hide request details').click();
  await expect.poll(() => photosOnDisk(page)).toEqual([]);

  expect((await ledger()).length).toBeGreaterThan(before);
  await button(page, 'Back').click();
  await expect(page.getByRole('heading', { name: 'Refunded' })).toBeVisible();
  await expect(button(page, 'View request progress')).toBeVisible();
});

journey(
  'a request whose answer was lost waits on the phone, and is filed once',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    const path = `/after-sales/apply/${await placeOrder(backend, page)}`;
    await page.goto(path);
    await chooseReason(page, 'It arrived damaged');
    await page.getByRole('textbox').fill('A hole in the front');
    await addPhotos(page, 'docs/product.webp');
    await expect.poll(async () => (await photosOnDisk(page)).length).toBe(1);
    await backend.loseNextAnswer(SUBMIT);
    await button(page, 'Submit').click();
    await expect(page.getByText('Confirm your previous request')).toBeVisible();

    const options = await backend.holdNext('GET /orders/:id/after-sales/options');
    await page.reload();
    await expect(page.getByText('A hole in the front')).toBeVisible();
    await expect(page.getByText('DAMAGED')).toHaveCount(0);
    await options();
    await expect(page.getByText('It arrived damaged')).toBeVisible();
    await expect(page.getByText('Images: 1')).toBeVisible();
    await expect.poll(() => photosOnDisk(page)).toEqual([]);
    await button(page, 'Confirm original request').click();
    await expect(page.getByText(/^You've already sent this request/)).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Waiting for support' })).toBeVisible();
    const keys = (await backend.calls(SUBMIT)).map(({ headers }) => headers['idempotency-key']);
    expect(keys).toEqual([keys[0], keys[0]]);

    // Nothing is left to ask for, so the form leads to what there is.
    await page.goto(path);
    await expect(page).toHaveURL(/\/after-sales\/refund-\d+$/);
    await button(page, 'Back').click();
    await expect(page).not.toHaveURL(/apply/);
  },
);

journey(
  'nothing can be wrong yet with what was not sent',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    const paid = { status: 'PAID', minutesAgo: 1 };
    await page.goto(`/after-sales/apply/${await placeOrder(backend, page, paid)}`);
    await button(page, 'Reason for the request').click();
    await expect(page.getByRole('radio')).toHaveText([
      'I changed my mind',
      'I chose the wrong size or color',
      'Something else',
    ]);
  },
);

journey('an order that takes no request says why', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  const received = { status: 'RECEIVED', minutesAgo: 30 * 24 * 60 };
  await page.goto(`/orders/${await placeOrder(backend, page, received)}`);
  await button(page, 'Refunds').click();
  await expect(page).toHaveURL(/\/after-sales\?orderId=/);
  await expect(page.getByText('Refunds are possible for 7 days after delivery')).toBeVisible();
});

journey(
  'trying again sends the request that got no answer',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto(`/after-sales/apply/${await placeOrder(backend, page)}`);
    await chooseReason(page, "It isn't what I ordered");
    await backend.failNext(SUBMIT, 503);
    await button(page, 'Submit').click();
    await expect(page.getByText('Confirm your previous request')).toBeVisible();
    await button(page, 'Try again').click();
    await expect(page.getByText('Request submitted').first()).toBeVisible();
  },
);

journey('a refusal gives the form back as it was', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await page.goto(`/after-sales/apply/${await placeOrder(backend, page)}`);
  await button(page, 'Submit').click();
  await expect(page.getByText('Choose a reason', { exact: true })).toBeVisible();
  await chooseReason(page, "It isn't what I ordered");
  await page.getByRole('textbox').fill('Too short');
  const message = 'This word is not allowed';
  await backend.failNext(SUBMIT, { status: 422, message });
  await button(page, 'Submit').click();
  await expect(page.getByText(message)).toBeVisible();
  await expect(page.getByRole('textbox')).toHaveValue('Too short');
  await button(page, 'Try again').click();
  await expect(page.getByText(message)).toBeHidden();

  await backend.failNext(SUBMIT, { status: 429, headers: { 'Retry-After': '2' } });
  await button(page, 'Submit').click();
  await expect(page.getByText(/^You can submit again in \ds$/)).toBeVisible();
  await button(page, 'Confirm original request').click();
  await expect(page.getByText('Request submitted').first()).toBeVisible();
});

journey(
  'a reason that ended with the start of production is refused as such, and the words stay',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    const order = { status: 'PAID', minutesAgo: 0 };
    await page.goto(`/after-sales/apply/${await placeOrder(backend, page, order)}`);
    await chooseReason(page, 'I chose the wrong size or color');
    await page.getByRole('textbox').fill('M would fit');
    await backend.moveClock(4 * MINUTE);
    backend.expectRefusal(SUBMIT);
    await button(page, 'Submit').click();
    await expect(page.getByText(/^Production has started/)).toBeVisible();
    await expect(page.getByRole('textbox')).toHaveValue('M would fit');
    await chooseReason(page, 'Something else');
    await expect(page.getByText(/^Production has started/)).toBeHidden();
    await button(page, 'Submit').click();
    await expect(page.getByText('Request submitted').first()).toBeVisible();
  },
);

journey('photos go up one by one while the user writes', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await page.goto(`/after-sales/apply/${await placeOrder(backend, page)}`);
  await chooseReason(page, 'It arrived damaged');
  await backend.failNext(UPLOAD, { status: 429, headers: { 'Retry-After': '2' } });
  await addPhotos(page, 'docs/product.webp', 'docs/home.webp');
  await expect(page.getByText(/^You can upload again in \ds$/)).toBeVisible();
  await expect(button(page, 'Submit')).toBeDisabled();
  // The second one waits for its turn, the first for the user.
  await expect(button(page, 'Preview evidence image 2')).not.toContainText('Waiting');
  await expect.poll(async () => (await backend.calls(UPLOAD)).length).toBe(2);

  const answer = await backend.holdNext(UPLOAD);
  await button(page, 'Upload image 1 again').click();
  await expect(page.getByText('Uploading', { exact: true })).toBeVisible();
  await button(page, 'Remove image 1').click();
  await answer();
  await expect(button(page, 'Submit')).toBeEnabled();
  await button(page, 'Submit').click();
  await button(page, 'Show request details').click();
  await expect(button(page, 'View evidence image')).toHaveCount(1);
});

journey('a photo that has waited too long goes up again', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await backend.seed({ afterSales: { photosLastFor: 1500 } });
  await page.goto(`/after-sales/apply/${await placeOrder(backend, page)}`);
  await addPhotos(page, 'docs/product.webp');
  const expired = page.getByText('Image 1: It has expired. Tap it to upload again.');
  await expect(expired).toBeVisible();
  await backend.seed({ afterSales: { photosLastFor: 10 * MINUTE } });
  await button(page, 'Upload image 1 again').click();
  await expect(expired).toBeHidden();
  await expect(button(page, 'Submit')).toBeEnabled();
});

journey(
  'a request with a photo can be sent from a phone whose clock is ahead',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.clock.setSystemTime(Date.now() + 60 * MINUTE);
    await page.goto(`/after-sales/apply/${await placeOrder(backend, page)}`);
    await chooseReason(page, 'Something else');
    await page.getByRole('textbox').fill('The sleeves are on backwards');
    await addPhotos(page, 'docs/product.webp');
    await button(page, 'Submit').click();
    await expect(page.getByRole('heading', { name: 'Waiting for support' })).toBeVisible();
  },
);

journey(
  'who looks at earlier requests meanwhile is led on later',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    const id = await placeOrder(backend, page);
    await page.goto(`/orders/${id}`);
    await button(page, 'Refund this order').click();
    await chooseReason(page, 'It arrived damaged');
    const answer = await backend.holdNext(SUBMIT);
    await button(page, 'Submit').click();
    await button(page, 'Back').last().click();
    await expect(page.getByText('Submitting. Please wait a moment.')).toBeVisible();
    await button(page, 'View past requests').click();
    await expect(page).toHaveURL(`/after-sales?orderId=${id}`);
    await answer();
    await expect(page.getByText('Request submitted').first()).toBeVisible();
    await expect(page).toHaveURL(`/after-sales?orderId=${id}`);
    await goBack(page);
    await expect(page).toHaveURL(/\/after-sales\/refund-\d+$/);
    await goBack(page);
    await expect(page).toHaveURL(`/orders/${id}`);
  },
);

journey(
  'what was written is not lost by accident, and not left to the next user',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('shuyao');
    const id = await placeOrder(backend, page);
    await page.goto(`/orders/${id}`);
    await button(page, 'Refund this order').click();
    await page.getByRole('textbox').fill('My own words');
    await addPhotos(page, 'docs/product.webp');
    await expect(button(page, 'Preview evidence image 1')).toBeVisible();
    await button(page, 'Back').click();
    await button(page, 'Keep writing').click();
    await expect(page.getByRole('textbox')).toHaveValue('My own words');
    expect(await photosOnDisk(page)).toHaveLength(1);

    backend.expectRefusal('GET /orders/:id/after-sales/options');
    backend.expectRefusal('GET /orders/:id');
    await device.toBackground();
    await signedInAs('linxi');
    await device.toForeground();
    await expect(page.getByText(/^We can't find this/)).toBeVisible();
    await expect(page.getByText('My own words')).toHaveCount(0);
    await expect.poll(() => photosOnDisk(page)).toEqual([]);

    await goBack(page);
    await expect(page).toHaveURL(`/orders/${id}`);
  },
);

journey('a long list comes in pages', async ({ page, backend, signedInAs }) => {
  const closed = { status: 'CLOSED', reasonLabel: 'An old one' };
  const many = Array.from({ length: 40 }, (_each, index) => (index < 5 ? closed : {}));
  await backend.seed({ afterSales: { of: { shuyao: many } } });
  await signedInAs('shuyao');
  await page.goto('/after-sales');
  const list = page.getByTestId('after-sales-list');
  await expect(list.getByRole('button').first()).toBeVisible();
  const second = 'GET /after-sales?page=2';
  await backend.failNext(second, { status: 500, times: 2 });
  await page.mouse.move(195, 500);
  const scrollDown = async () => {
    await page.mouse.wheel(0, 4000);
    await page.waitForTimeout(300);
  };
  await scrollDown();
  await button(page, 'Try again').click();
  await expect(async () => {
    await scrollDown();
    await expect(page.getByText('No more items')).toBeVisible({ timeout: 500 });
  }).toPass();

  await page.getByRole('tab', { name: 'Completed' }).click();
  await expect(list.getByRole('button')).toHaveCount(5);
  await list.getByRole('button').first().click();
  await expect(page.getByRole('heading', { name: 'Closed' })).toBeVisible();
});

// Pictures that are none come whole, so no failed call announces what the log says of them.
journey.describe('pictures that are none', () => {
  journey.use({ provoked: true });

  journey(
    'a guest signs in first, and pictures that are none are told',
    async ({ page, backend, signedInAs }) => {
      await page.goto('/after-sales/refund-1');
      await expect(page).toHaveURL(/\/login/);
      await button(page, 'Close').click();
      await expect(button(page, 'Sign in')).toBeVisible();

      await signedInAs('shuyao');
      const photos = ['png', 'svg', 'junk'] as const;
      await backend.seed({ afterSales: { of: { shuyao: [{ id: 'odd', photos: [...photos] }] } } });
      await page.goto('/after-sales/odd');
      await button(page, 'Show request details').click();
      await expect(button(page, 'View evidence image')).toHaveCount(1);
      await expect(page.getByText("This image can't be read")).toHaveCount(2);
    },
  );
});
