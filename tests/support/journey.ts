import { test } from '@playwright/test';

import { createDevice, type Device } from './device';
import { startStandIn, type Backend } from './stand-in';
import { createTouch, type Touch } from './touch';

export { expect } from '@playwright/test';

type Options = {
  /** The language that the user chose earlier; null for one who never did. */
  language: 'en' | 'zh-Hans' | 'zh-Hant' | null;
  /** Whether the user agreed to the privacy policy at an earlier start. */
  consent: boolean;
  /** Whether the app will log errors that no failed call announces, such as an unreadable file. */
  provoked: boolean;
};

type Fixtures = {
  backend: Backend;
  device: Device;
  touch: Touch;
  /** Signs a person of the stand-in in without the screens, before a page is opened. */
  signedInAs: (username: string) => Promise<void>;
};

type PressTeller = { tellPress: (time: number) => void };

const OFFLINE = 'ERR_INTERNET_DISCONNECTED';
/** The video package leaves these refusals of the browser to nobody, and then reports them itself. */
const UNPLAYED_FILM = /^The play\(\) request was interrupted|no supported source/;
const FAULTS_TOLD = 3;
const LOGGED_WARNING = /\d{4}-\d\d-\d\dT\S+ WARN +(.+)/;
/** What the app warns of when it cannot use an answer, or a part of it. */
const UNUSABLE = /Unusable answer|Left out a broken record/;
const LOG_ENTRY = /\d{4}-\d\d-\d\dT\S+ ERROR /;

/**
 * A journey drives the browser build and looks only at what a user sees. It begins at phone size,
 * in English and with consent given; `journey.use({ consent: false })` says otherwise. The backend
 * is in its first state each time.
 */
export const journey = test.extend<Options & Fixtures, { standIn: Backend }>({
  language: ['en', { option: true }],
  consent: [true, { option: true }],
  provoked: [false, { option: true }],

  standIn: [
    // eslint-disable-next-line no-empty-pattern -- the runner insists on this form
    async ({}, provide) => {
      const standIn = await startStandIn(['--coarse']);
      await provide(standIn);
      standIn.stop();
    },
    { scope: 'worker' },
  ],
  backend: async ({ standIn }, provide) => {
    await standIn.reset();
    await provide(standIn);
  },
  baseURL: ({ standIn }, provide) => provide(standIn.origin),

  page: async ({ page, backend, language, consent, provoked }, provide, testInfo) => {
    await page.addInitScript(
      (settings) => {
        // The browser's own pages, as for a link that leads nowhere, have no store.
        if (window !== window.top || origin === 'null') return;
        for (const [name, value] of settings) {
          // The default key-value store keeps its values under this prefix.
          const key = `mmkv.default\\${name}`;
          if (value !== null && localStorage.getItem(key) === null)
            localStorage.setItem(key, value);
        }
      },
      [
        ['user-locale', language],
        ['privacy-consent-accepted', consent ? 'true' : null],
      ] as const,
    );

    const presses: number[] = [];
    await page.exposeFunction('tellPress', (time: number) => presses.push(time));
    await page.addInitScript(() => {
      // A journey can move the page's clock.
      const { timeOrigin } = performance;
      const now = performance.now.bind(performance);
      const tell = () => (window as unknown as PressTeller).tellPress(timeOrigin + now());
      for (const kind of ['pointerdown', 'keydown']) addEventListener(kind, tell, true);
    });

    const faults: string[] = [];
    const warnings = new Set<string>();
    page.on('pageerror', (error) => {
      if (!UNPLAYED_FILM.test(error.message)) faults.push(error.stack || error.message);
    });
    let isProvoked = provoked;
    page.on('console', (line) => {
      const [, warning] = LOGGED_WARNING.exec(line.text()) ?? [];
      if (warning) warnings.add(warning);
      if (UNUSABLE.test(warning ?? '')) faults.push(line.text());
      if (line.type() !== 'error') return;
      // The browser reports each failed call first, and then the app logs what it made of it.
      const { url } = line.location();
      if (backend.isExpectedToFail(url) || line.text().includes(OFFLINE)) isProvoked = true;
      else if (!isProvoked || !LOG_ENTRY.test(line.text())) faults.push(`${line.text()} (${url})`);
    });
    await provide(page);
    testInfo.annotations.push({ type: 'Ended at', description: page.url() });
    for (const description of warnings) {
      testInfo.annotations.push({ type: 'The app warned', description });
    }
    for (const call of await backend.sentTwice(presses)) faults.push(`Sent twice: ${call}`);
    if (faults.length === 0) return;
    // The first ones tell what happened, the others what came of it.
    const first = faults.slice(0, FAULTS_TOLD).join('\n');
    throw new Error(`The page reported errors (${faults.length} in all):\n${first}`);
  },

  device: ({ page }, provide) => provide(createDevice(page)),
  touch: ({ page }, provide) => provide(createTouch(page)),
  signedInAs: ({ backend, context }, provide) =>
    provide(async (username) => {
      const [name = '', value = ''] = (await backend.sessionCookie(username)).split('=');
      await context.addCookies([{ name, value, url: backend.origin, httpOnly: true }]);
    }),
});
