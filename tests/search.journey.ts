import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';

const field = (page: Page) => page.getByRole('searchbox');
const products = (page: Page) => page.getByTestId(/^search-product-/);

async function search(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await field(page).press('Enter');
}

journey('a guest finds a product, and comes back to the results', async ({ page, backend }) => {
  await backend.seed({ products: { 'koi-tee': { totalSales: 15_000 } } });
  await page.goto('/search');
  await expect(button(page, 'Koi')).toBeVisible();
  await expect(page.getByText('History')).toBeHidden();
  await field(page).pressSequentially('koi po', { delay: 30 });
  await button(page, 'Koi pond').click();
  await expect(field(page)).toHaveValue('Koi pond');
  // The typing had to come to rest first.
  expect((await backend.calls('GET /search/suggest')).length).toBeLessThan(3);

  const koi = page.getByTestId('search-product-koi-tee');
  await expect(koi).toContainText('¥99');
  await expect(koi).toContainText('15K+ sold');
  await koi.getByRole('button').first().click();
  await expect(page).toHaveURL('/product/koi-tee');
  await page.goBack();
  await koi.getByRole('button', { name: '秋刀鱼' }).click();
  await expect(page).toHaveURL('/gallery/author/qiudaoyu');
});

journey('a keyword in a link arrives whole', async ({ page, backend }) => {
  const keyword = '100% cotton & more?type=shops';
  await page.goto(`/search?${new URLSearchParams({ q: keyword })}`);
  await expect(page.getByText(`No results for “${keyword}”`)).toBeVisible();
  await expect(field(page)).toHaveValue(keyword);
  await search(page, '   ');
  await expect(page.getByText('Suggested')).toBeVisible();
  // The page itself has the same path.
  const calls = await backend.calls('GET /search');
  expect(calls.filter(({ path }) => path.startsWith('/api'))).toHaveLength(1);
});

journey('the history shrinks only as the server agrees', async ({ page, backend, signedInAs }) => {
  await backend.seed({ search: { history: { linxi: ['tote', 'gift'] } } });
  await signedInAs('linxi');
  await page.goto('/search');
  const remove = async () => {
    await button(page, 'tote').click({ delay: 800 });
    await button(page, 'Delete').click();
  };
  await backend.failNext('DELETE /search/history', 500);
  await remove();
  await expect.poll(() => backend.calls('DELETE /search/history')).toHaveLength(1);
  await expect(button(page, 'tote')).toBeVisible();
  await remove();
  await expect(button(page, 'tote')).toBeHidden();
  await expect(button(page, 'gift')).toBeVisible();
  await button(page, 'Clear history').click();
  await button(page, 'Clear').click();
  await expect(page.getByRole('heading', { name: 'History', exact: true })).toBeHidden();
});

journey('results are sorted, and say when the search fails', async ({ page, backend }) => {
  await page.goto('/search');
  // The first request and its two repeats.
  await backend.failNext('GET /search', { status: 503, times: 3 });
  await search(page, 'heavyweight');
  await button(page, 'Try again').click();
  await expect(products(page).first()).toBeVisible();

  await button(page, 'Relevance').click();
  await page.getByRole('radio', { name: 'Price: Low to High' }).click();
  await expect(page.getByRole('radio')).toHaveCount(0);
  await expect(products(page).first()).toContainText('¥89');
  await button(page, 'Price ↑').click();
  await expect(page.getByRole('radio', { name: 'Price: Low to High' })).toBeChecked();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('radio')).toHaveCount(0);
  await button(page, 'Price ↑').click();
  await page.getByRole('tab', { name: 'Shop' }).click();
  await expect(page.getByRole('radio')).toHaveCount(0);
  await page.getByTestId('search-shops').getByText('@aju').click();
  await expect(page).toHaveURL('/gallery/author/aju');
  await page.goBack();

  // An overloaded search stops in the middle of the list, which then would have a gap.
  await backend.seed({ search: { overloadedFrom: 20 } });
  await search(page, 'hoodie');
  await page.getByRole('tab', { name: 'All' }).click();
  await expect(products(page).first()).toBeVisible();
  await page.mouse.move(200, 500);
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('Search is busy. Please try again later.')).toBeVisible({
      timeout: 500,
    });
  }).toPass();
});

journey(
  'what was found is ordered to an address from a message',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('shuyao');
    await device.set('clipboard.text', '王芳\n13900139000\n四川省甘孜州康定市向阳街5号');
    await page.goto('/search');
    await button(page, 'Koi').click();
    await page.getByTestId('search-product-koi-tee').getByRole('button').first().click();
    await button(page, 'Buy now').click();
    await button(page, 'Add a shipping address').click();
    await button(page, 'Add address').click();
    await button(page, 'Paste & Detect').click();
    await expect(page.getByText('四川省 甘孜藏族自治州 康定市')).toBeVisible();
    await button(page, 'Save').click();
    await page.getByTestId('address-card').getByText('向阳街5号').click();
    await expect(page.getByTestId('sku-address')).toContainText('王芳 向阳街5号');
    await button(page, 'Buy now ¥99.00').click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await backend.calls('POST /orders')).toHaveLength(1);
  },
);
