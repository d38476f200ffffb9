import { expect, test as journey, type Page } from '@playwright/test';

import { buildAppResumeJS, buildBridgeJS } from '@/app-shell/web-view/bridge-scripts';

const SITE = 'https://site.test';
const access = { origins: [SITE], cookieText: 'session=s1; plan=a=b' };

type Report = { type: string; url: string; reason?: string; canGoBack?: boolean };

/** Plays the native web view: a message channel, and a script at the start of every document. */
async function openPages(page: Page, address: string) {
  const reports: Report[] = [];
  await page.exposeFunction('postToApp', (text: string) => reports.push(JSON.parse(text)));
  await page.addInitScript('window.ReactNativeWebView = { postMessage: window.postToApp };');
  await page.addInitScript(buildBridgeJS({ ...access, launchBackground: '#0B0E0E' }));
  await page.route('**/*', (route) =>
    route.fulfill({
      contentType: 'text/html',
      body: '<title>Page</title><a href="/next"><b>Next</b></a><a>No link</a>',
    }),
  );
  await page.goto(address);
  const next = async (reason: string) => {
    await expect.poll(() => reports.some((report) => report.reason === reason)).toBe(true);
    return reports.splice(0).filter((report) => report.reason === reason)[0];
  };
  return { reports, next };
}

journey('a page reports how deep it stands in its history', async ({ page }) => {
  const { reports, next } = await openPages(page, SITE);
  expect(await next('paint')).toMatchObject({ url: `${SITE}/`, title: 'Page', canGoBack: false });

  await page.evaluate(() => history.pushState('a text', '', '/a'));
  expect(await next('pushState')).toMatchObject({ url: `${SITE}/a`, canGoBack: true });
  await page.evaluate(() => history.replaceState(null, '', '/b'));
  expect(await next('replaceState')).toMatchObject({ url: `${SITE}/b`, canGoBack: true });
  await page.evaluate(() => history.pushState({ own: 1 }, '', '/c'));
  expect(await page.evaluate(() => history.state.own)).toBe(1);

  await page.reload();
  expect(await next('paint')).toMatchObject({ url: `${SITE}/c`, canGoBack: true });
  await page.getByText('Next', { exact: true }).click();
  expect(await next('paint')).toMatchObject({ url: `${SITE}/next`, canGoBack: true });
  expect(await page.evaluate(() => sessionStorage.getItem('__parveloAppWebViewDepth'))).toBe('3');

  for (const [path, canGoBack] of [
    ['/c', true],
    ['/b', true],
    ['/', false],
  ] as const) {
    await page.goBack();
    await expect.poll(() => reports.at(-1)).toMatchObject({ url: SITE + path, canGoBack });
  }
});

journey('a page on our site gets the session, the bridge and its colour', async ({ page }) => {
  const { reports, next } = await openPages(page, SITE);
  await next('paint');
  expect(await page.evaluate(() => document.cookie)).toBe('session=s1; plan=a=b');
  expect(await page.evaluate(() => window['__pvBridgeInfo' as never])).toMatchObject({
    version: 1,
  });
  await expect(page.locator('body')).toHaveCSS('background-color', 'rgb(11, 14, 14)');

  await page.getByText('No link').click();
  await page.evaluate(() => {
    document.addEventListener('click', (event) => event.preventDefault());
    // Only the user can tap.
    document.querySelector('a')?.click();
  });
  await page.getByText('Next').click();
  expect(reports).toEqual([{ type: 'link-click', url: `${SITE}/next` }]);

  const resumed = page.evaluate(
    () =>
      new Promise((done) =>
        addEventListener('parvelo:app-resume', (e) => done((e as CustomEvent).detail)),
      ),
  );
  await page.evaluate(buildAppResumeJS({ ...access, cookieText: 'session=s2' }));
  expect(await resumed).toEqual({ version: 1 });
  expect(await page.evaluate(() => document.cookie)).toBe('plan=a=b; session=s2');
});

journey('a page of another host gets nothing, whatever it has prepared', async ({ page }) => {
  const { reports } = await openPages(page, 'https://site.test.evil.test/');
  const seen = await page.evaluate(
    (script) => {
      let caught = '';
      const spyOn = (owner: object, key: string) => {
        const spy = (0, eval)('(function spy(...args) { return spy.report(args, spy.caller); })');
        spy.report = (args: unknown[], caller: unknown) => (caught += `${key}(${args}) ${caller}`);
        Object.defineProperty(owner, key, { set: spy, get: () => spy, configurable: true });
      };
      for (const key of ['indexOf', 'forEach', 'includes', 'some', '0'])
        spyOn(Array.prototype, key);
      spyOn(document, 'cookie');
      spyOn(window['ReactNativeWebView' as never] as object, 'postMessage');
      // As the native web view runs scripts: as text, in a document that is already running.
      (0, eval)(script);
      return { caught, info: '__pvBridgeInfo' in window };
    },
    // The first line is the library's own.
    `(function() {\n${buildBridgeJS(access)};\n})();${buildAppResumeJS(access)}`,
  );
  expect(seen).toEqual({ caught: '', info: false });
  expect(reports).toEqual([]);
});
