import type { Page } from '@playwright/test';

import { messages as en } from '@/lib/i18n/catalogues/en';
import { messages as zhHans } from '@/lib/i18n/catalogues/zh-hans';

import type { Device } from './device';

/** The closed sheet of a product has one line for this, and the open one has all of it. */
const MAY_BE_CUT = ['--Cx1N' /* Digital direct printing · … */];

const ownWords = (messages: Record<string, string>) =>
  Object.keys(messages).flatMap((id) => (MAY_BE_CUT.includes(id) ? [] : [messages[id]!]));
const OWN_WORDS = { en: ownWords(en), 'zh-Hans': ownWords(zhHans) };

/** As "Large" in the settings of a phone. */
const FONT_SCALE = 1.15;

/** A font that each machine has, with about the widths of the one on phones. */
const FONT = `@font-face {
  font-family: Roboto;
  font-weight: 100 900;
  src: url(/canvas/fonts/noto/noto-sans-sc-latin-wght-normal.woff2);
  size-adjust: 95%;
}`;

/** All pages that follow have large letters. The browser enlarges them only with `isMobile`. */
export async function enlargeLetters(page: Page, device: Device): Promise<void> {
  await device.set('fontScale', FONT_SCALE);
  await page.addInitScript((font) => {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(font);
    document.adoptedStyleSheets.push(sheet);
  }, FONT);
}

/**
 * The app's own words and amounts that cannot be read whole, and the hints of empty fields. What
 * people wrote may be cut.
 */
export const findCutWords = (page: Page, language: keyof typeof OWN_WORDS): Promise<string[]> =>
  page.evaluate(readCutWords, OWN_WORDS[language]);

/** Runs in the page. */
async function readCutWords(ownWords: string[]): Promise<string[]> {
  await document.fonts.ready;
  const own = new Set(ownWords);
  const isCut = (element: Element) =>
    element.scrollWidth > element.clientWidth + 1 ||
    // Letters may reach out of a line.
    element.scrollHeight > element.clientHeight + 10;

  /** Whether a box around it, or the edge of the screen, hides a part that nobody can scroll to. */
  function isCovered(element: Element): boolean {
    const inner = element.getBoundingClientRect();
    let [mayScrollX, mayScrollY] = [false, false];
    for (let box = element.parentElement; box; box = box.parentElement) {
      const outer = box.getBoundingClientRect();
      const { overflowX, overflowY } = getComputedStyle(box);
      mayScrollX ||= /auto|scroll/.test(overflowX);
      mayScrollY ||= /auto|scroll/.test(overflowY);
      const leavesX = inner.left < outer.left - 2 || inner.right > outer.right + 2;
      const leavesY = inner.top < outer.top - 2 || inner.bottom > outer.bottom + 2;
      if (!mayScrollX && overflowX !== 'visible' && leavesX) return true;
      if (!mayScrollY && overflowY !== 'visible' && leavesY) return true;
    }
    return false;
  }

  // A word that is too long for its line would be broken anywhere.
  const style = document.createElement('style');
  style.textContent = '* { overflow-wrap: normal !important }';
  document.head.append(style);
  const cut = Array.from(document.querySelectorAll<HTMLElement>('#root [dir=auto]'))
    .filter((text) => text.checkVisibility({ opacityProperty: true, visibilityProperty: true }))
    // Drawings that become pictures lie beside the screen.
    .filter((text) => text.getBoundingClientRect().right > 0)
    .flatMap((text) => {
      if (text instanceof HTMLInputElement || text instanceof HTMLTextAreaElement) {
        if (text.value) return [];
        const { type } = text;
        // The dots of a password are wider than its hint.
        if (text instanceof HTMLInputElement) text.type = 'text';
        text.value = text.placeholder;
        const isHintCut = isCut(text);
        text.value = '';
        if (text instanceof HTMLInputElement) text.type = type;
        return isHintCut ? [text.placeholder] : [];
      }
      const words = text.textContent;
      // What something cost before gives way to what it costs.
      const { textDecorationLine } = getComputedStyle(text.lastElementChild ?? text);
      if (textDecorationLine === 'line-through') return [];
      const parts = Array.from(text.childNodes, (part) => part.textContent?.trim() ?? '');
      const isOwn = /¥/.test(words) || parts.some((part) => own.has(part));
      return isOwn && (isCut(text) || isCovered(text)) ? [words] : [];
    });
  style.remove();
  return [...new Set(cut)];
}
