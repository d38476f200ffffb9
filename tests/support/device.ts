import { existsSync, statSync } from 'node:fs';
import { join } from 'node:path';

import type { Page, Route } from '@playwright/test';

import type { parveloDevice } from '@/platform/browser-console';

import { letTimersRest } from './resting-timers';

const STORAGE_KEY = 'parvelo.device';
const BUILD = 'dist/web';

export type Device = ReturnType<typeof createDevice>;

/** The phone around the app: what is installed and allowed on it, and what happens to it. */
export function createDevice(page: Page) {
  // Right after a reload, the app's scripts may not have run yet.
  const console = () => page.waitForFunction<typeof parveloDevice>('globalThis.parveloDevice');
  const show = (state: 'visible' | 'hidden') =>
    page.evaluate((visibility) => {
      Object.defineProperty(document, 'visibilityState', { value: visibility, configurable: true });
      document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
    }, state);

  return {
    /** Before the first page is opened, it holds from the app's first script on. */
    async set(name: string, value: unknown): Promise<void> {
      if (page.url() !== 'about:blank') {
        const handle = await console();
        await handle.evaluate((device, [key, setting]) => device.set(key, setting), [
          name,
          value,
        ] as const);
        return;
      }
      await page.addInitScript(
        ([storageKey, key, setting]) => {
          if (window !== window.top || origin === 'null') return;
          const state = JSON.parse(sessionStorage.getItem(storageKey) ?? '{}');
          // A reload must not undo what was changed since.
          state.settings = { [key]: setting, ...state.settings };
          sessionStorage.setItem(storageKey, JSON.stringify(state));
        },
        [STORAGE_KEY, name, value] as const,
      );
    },

    async emit(name: string, payload?: unknown): Promise<void> {
      const handle = await console();
      await handle.evaluate((device, [event, details]) => device.emit(event, details), [
        name,
        payload,
      ] as const);
    },

    /** The details of each call that the app made to a facility of the phone. */
    async calls(name: string): Promise<unknown[]> {
      const all = await (await console()).evaluate((device) => device.calls());
      return all.filter((call) => call.name === name).map((call) => call.details);
    },

    /** The content of one of the app's own files. */
    async file(uri: string): Promise<Buffer> {
      const text = await page.evaluate(async (key) => {
        const ask = <Result>(request: IDBRequest<Result>) =>
          new Promise<Result>((resolve, reject) => {
            request.onsuccess = () => resolve(request.result);
            request.onerror = () => reject(request.error);
          });
        const database = await ask(indexedDB.open('parvelo'));
        const blob: Blob = await ask(database.transaction('files').objectStore('files').get(key));
        database.close();
        let text = '';
        // One by one, because a large picture has more bytes than a call takes arguments.
        for (const byte of new Uint8Array(await blob.arrayBuffer()))
          text += String.fromCharCode(byte);
        return btoa(text);
      }, uri);
      return Buffer.from(text, 'base64');
    },

    /** Waits until files are as safe as a phone's; a browser writes them a little later. */
    async filesWritten(): Promise<void> {
      await page.evaluate(
        () =>
          new Promise<void>((resolve, reject) => {
            const opening = indexedDB.open('parvelo');
            opening.onerror = () => reject(opening.error);
            opening.onsuccess = () => {
              // Its turn comes after all that was to be written before.
              const turn = opening.result.transaction('files', 'readwrite');
              turn.objectStore('files').count();
              turn.oncomplete = () => {
                opening.result.close();
                resolve();
              };
            };
          }),
      );
    },

    toBackground: () => show('hidden'),
    toForeground: () => show('visible'),

    /** Before the first page is opened: from then on, its timers can rest as on a phone. */
    letTimersRest: () => page.addInitScript(letTimersRest),
    /**
     * Another app is in front for so long. A phone's timers rest meanwhile: the app first hears that
     * it is back, and one frame later all that have run out fire at once.
     */
    async restFor(time: number, meanwhile?: () => Promise<unknown>): Promise<void> {
      await show('hidden');
      await meanwhile?.();
      await page.evaluate((rest) => dispatchEvent(new CustomEvent('rest', { detail: rest })), time);
      await show('visible');
    },

    /** Calls fail from now on; the app itself is on the phone, so it still starts. */
    async goOffline(): Promise<void> {
      await page.route('**', serveOwnFiles);
      await page.context().setOffline(true);
    },

    async goOnline(): Promise<void> {
      await page.context().setOffline(false);
      await page.unroute('**', serveOwnFiles);
    },
  };
}

async function serveOwnFiles(route: Route): Promise<void> {
  const request = route.request();
  const path = join(BUILD, decodeURIComponent(new URL(request.url()).pathname));
  if (existsSync(path) && statSync(path).isFile()) await route.fulfill({ path });
  else if (request.isNavigationRequest()) await route.fulfill({ path: join(BUILD, 'index.html') });
  else await route.abort('internetdisconnected');
}
