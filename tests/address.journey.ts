import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

const HOME = '狮峰路18号';
const OFFICE = '龙腾大道88号';

const card = (page: Page, text: string) =>
  page.getByTestId('address-card').filter({ hasText: text });
const defaultMark = (page: Page, text: string) => card(page, text).getByRole('checkbox');

journey(
  'a refused deletion brings back its address, and nothing else',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/address');
    await expect(defaultMark(page, HOME)).toBeChecked();

    await backend.failNext('DELETE /addresses/:id', { status: 409, delay: 1500 });
    await card(page, HOME).getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Delete' }).last().click();
    await expect(card(page, HOME)).toBeHidden();
    await defaultMark(page, OFFICE).click();
    await expect(defaultMark(page, OFFICE)).toBeChecked();

    await expect(card(page, HOME)).toBeVisible();
    await expect(defaultMark(page, HOME)).not.toBeChecked();
    await expect(defaultMark(page, OFFICE)).toBeChecked();
  },
);

journey('an address that is picked for an order leads back to it', async ({ page, signedInAs }) => {
  await page.goto('/address?mode=select');
  const login = new URLSearchParams({ redirect: '/address?mode=select' });
  await expect(page).toHaveURL(`/login?${login}`);

  await signedInAs('linxi');
  await page.goto('/address?mode=select&selectedId=address-1');
  await card(page, OFFICE).getByText(OFFICE).click();
  await expect(page).toHaveURL('/');
});

journey(
  'an address book that did not load is no empty one',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.failNext('GET /addresses', { status: 500, times: 3 });
    await page.goto('/address');
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(card(page, HOME)).toBeVisible();
  },
);

const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const region = (page: Page) => page.getByRole('button', { name: /^Region/ });

const MESSAGE = '收货人：王芳\n手机：139-0013-9000\n四川省甘孜州康定市向阳街5号\n学校';

journey(
  'a pasted message becomes an address, once',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('shuyao');
    await device.set('clipboard.text', MESSAGE);
    await page.goto('/address');
    await button(page, 'Add address').click();
    // Her only number, until the message brings another.
    await expect(field(page, 'Phone')).toHaveValue('138 0013 8001');
    const recognised = await backend.holdNext('POST /addresses/parse');
    await button(page, 'Paste & Detect').click();
    await field(page, 'Recipient').fill('格桑');
    await recognised();
    await expect(field(page, 'Phone')).toHaveValue('139 0013 9000');
    await expect(field(page, 'Recipient')).toHaveValue('格桑');
    await expect(region(page)).toContainText('四川省 甘孜藏族自治州 康定市');
    await expect(button(page, 'School')).toHaveAttribute('aria-selected', 'true');

    // The address is added, but the app does not hear of it.
    await backend.loseNextAnswer('POST /addresses');
    await button(page, 'Save').dblclick();
    await expect(page).toHaveURL('/address');
    await expect(card(page, '向阳街5号')).toContainText('School');
    await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
    await expect(page.getByTestId('address-card')).toHaveCount(1);
  },
);

journey(
  'an address that is saved below another screen is left on the way back',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/address');
    await card(page, HOME).getByRole('button', { name: 'Edit' }).click();
    await field(page, 'Recipient').fill('林小雨');
    const answer = await backend.holdNext('PUT /addresses/:id');
    await button(page, 'Save').click();
    await page.waitForTimeout(600);
    const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await expect(page).toHaveURL(/\/product\/koi-tee/);
    await answer();
    await page.waitForTimeout(600);
    await page.goBack();
    await expect(page).toHaveURL('/address');
    await expect(card(page, HOME)).toContainText('林小雨');
  },
);

journey(
  'a saved address that arrives late leaves alone what was typed',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const answer = await backend.holdNext('GET /addresses');
    await page.goto('/address/edit?id=address-1');
    await field(page, 'Recipient').fill('林小雨');
    await answer();
    await expect(field(page, 'Address')).toHaveValue(/狮峰路18号/);
    await expect(field(page, 'Recipient')).toHaveValue('林小雨');
    await button(page, 'Clear').first().click();
    await expect(field(page, 'Recipient')).toHaveValue('');
    await button(page, 'Save').click();
    await expect(page.getByText('Select the region')).toBeVisible();
    expect(await backend.calls('PUT /addresses/:id')).toHaveLength(0);
  },
);

journey('what is missing comes into view', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/address/edit');
  await field(page, 'Address').focus();
  await device.set('keyboard.height', 450);
  await field(page, 'Address').fill('南京东路');
  await expect(field(page, 'Recipient')).not.toBeInViewport();
  await button(page, 'Save').click();
  await expect(page.getByText("Enter the recipient's name")).toBeInViewport();
});

/** Android hands a touch only to what lies within its parents; a browser does not mind. */
function isWithinParents(element: Element): boolean {
  const parent = element.parentElement!;
  if (getComputedStyle(parent).overflowY !== 'visible') return true;
  const bottomOf = (one: Element) => Math.round(one.getBoundingClientRect().bottom);
  return bottomOf(parent) >= bottomOf(element) && isWithinParents(parent);
}

journey('what is suggested below a field can be touched', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/address/edit');
  const bubble = page.getByTestId('tips-bubble');
  await field(page, 'Recipient').focus();
  await device.set('keyboard.height', 300);
  await expect(bubble).toBeVisible();
  await device.set('keyboard.height', 0);
  await expect(bubble).toBeHidden();

  await field(page, 'Phone').focus();
  expect(await bubble.evaluate(isWithinParents)).toBe(true);
  await button(page, '137 1234 5678').click();
  await expect(field(page, 'Phone')).toHaveValue('137 1234 5678');
  await expect(bubble).toBeHidden();

  await field(page, 'Address').fill('南京东路');
  await expect(bubble).toBeVisible();
  expect(await bubble.evaluate(isWithinParents)).toBe(true);
  await bubble.getByText('南京东路小区').click();
  await expect(field(page, 'Address')).toHaveValue('南京东路 100 弄 南京东路小区');
  await expect(region(page)).toContainText('上海市 上海市 黄浦区 南京东路街道');
  await button(page, 'Clear').last().click();
  await expect(field(page, 'Address')).toHaveValue('');
  await expect(page.getByText('Enter the street, building and room')).toBeHidden();
});

journey('a region opens as soon as it can', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  const districts = await backend.holdNext('GET /districts');
  await page.goto('/address/edit?id=address-1');
  await expect(region(page)).toContainText('西湖区');
  await region(page).click();
  await expect(page.getByRole('tab', { name: '西湖区', selected: true })).toBeVisible();
  await expect(page.getByText('Nothing found')).toBeHidden();
  await districts();
  await expect(button(page, '西湖区')).toBeInViewport();
});

journey('a region ends where nothing lies below it', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/address/edit');
  const sheet = page.getByRole('dialog', { name: 'Select region' });
  await region(page).click();
  // Its second tap would fall on a city.
  await button(page, '浙江省').dblclick();
  await expect(sheet.getByRole('tab')).toHaveText(['浙江省', 'Please select']);
  await page.keyboard.press('Escape');
  await expect(sheet).toBeHidden();
  const choose = async (...names: string[]) => {
    await region(page).click();
    for (const name of names) await button(page, name).click();
    await expect(sheet).toBeHidden();
  };
  await choose('澳门特别行政区');
  await expect(region(page)).toContainText('澳门特别行政区');
  await choose('湖北省', '仙桃市');
  await expect(region(page)).toContainText('湖北省 仙桃市');
  // Its only city needs no choice.
  await region(page).click();
  await sheet.getByRole('tab', { name: '湖北省' }).click();
  await button(page, '北京').click();
  await button(page, '海淀区').click();
  await expect(region(page)).toContainText('北京市 北京市 海淀区');
  await choose('西城区');
  await expect(region(page)).toContainText('北京市 北京市 西城区');
});

journey('a place nearby fills in the address', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await device.set('location.services', false);
  await page.goto('/address/edit');
  await button(page, 'Nearby addresses').click();
  await button(page, 'Open settings').click();
  await button(page, 'Turn on').click();
  await button(page, 'Nearby addresses').click();
  await button(page, 'Precise').click();
  // Too few homes and stations are near, so that other places are offered as well.
  const sheet = page.getByRole('dialog', { name: 'Nearby addresses' });
  await expect(sheet.getByText('上海书城')).toBeVisible();
  await sheet.getByRole('searchbox').fill('图书馆');
  await expect(sheet.getByText('上海书城')).toBeHidden();
  await sheet.getByText('黄浦区图书馆').click();
  await expect(field(page, 'Address')).toHaveValue('福建南路 26 号 黄浦区图书馆');
  await expect(region(page)).toContainText('上海市 上海市 黄浦区 南京东路街道');
});

journey('where the phone is becomes the region', async ({ page, device, signedInAs }) => {
  await signedInAs('linxi');
  await device.set('location.permission', 'approximate');
  // The map knows no city in a municipality.
  const here = { province: '北京市', city: '', district: '海淀区', township: '' };
  await device.set('map.address', here);
  await page.goto('/address/edit');
  await region(page).click();
  await button(page, 'Locate').click();
  await expect(page.getByText('Precise location required')).toBeVisible();
  await button(page, 'Not now').click();
  await device.set('location.permission', 'precise');
  await button(page, 'Locate').click();
  await button(page, 'Apply').click();
  await expect(region(page)).toContainText('北京市 海淀区');
  await region(page).click();
  await expect(page.getByRole('tab')).toHaveText(['北京市', 'Please select']);
});

journey('what was typed outlives the session', async ({ page, context, backend, signedInAs }) => {
  backend.expectRefusal('PUT /addresses/:id');
  backend.expectRefusal('GET /addresses');
  await signedInAs('linxi');
  await page.goto('/address');
  await card(page, HOME).getByRole('button', { name: 'Edit' }).click();
  await field(page, 'Recipient').fill('林小雨');
  await context.clearCookies();
  await button(page, 'Save').click();
  await signIn(page, backend);
  await expect(field(page, 'Recipient')).toHaveValue('林小雨');
  await button(page, 'Save').click();
  await expect(page).toHaveURL('/address');
  await expect(card(page, HOME)).toContainText('林小雨');
});
