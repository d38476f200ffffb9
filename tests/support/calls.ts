import type { Page, Request } from '@playwright/test';

/** Gives a function that waits until no answer is under way any more, or until that takes long. */
export function watchCalls(page: Page) {
  const open = new Set<Request>();
  page.on('request', (request) => open.add(request));
  page.on('requestfinished', (request) => open.delete(request));
  page.on('requestfailed', (request) => open.delete(request));
  return async () => {
    // What follows a tap begins with the next frames.
    await page.waitForTimeout(150);
    for (let turn = 0; turn < 20 && open.size > 0; turn += 1) await page.waitForTimeout(100);
  };
}
