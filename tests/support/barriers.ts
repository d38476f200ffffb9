import type { Page } from '@playwright/test';
import { source } from 'axe-core';

/** Rules that only a browser knows, and what holds on a phone in their place. */
const RULES_OF_BROWSERS = [
  'aria-allowed-attr', // Any control may be selected or have a value.
  'aria-required-children', // The create button may stand among the tabs.
  'autocomplete-valid', // Android has other names for what a field is about.
  'bypass', // There are no landmarks to go to.
  'region',
  'nested-interactive', // A button in a pressable row is reached by itself.
  'scrollable-region-focusable', // Two fingers scroll.
];

/** A page of its own, and what a picture is made of, which has its name from outside. */
const NOT_OURS = 'iframe, .cross-dissolve';

/** Colours that the design fixes though they are hard to tell apart: "text on ground". */
const ACCEPTED_COLORS = [
  /^#(626771|a5a9b1) on /, // Times, hints and end marks.
  /^#5e777b on #(f7f8f8|f0f1f3|f8f8f9)$/, // Quieter words on grey, at 4.2 and more.
  /^#08788e on #e6f2f4$/, // The brand colour on its own tint, at 4.49.
  /^#(90c2cc|979798|b7c2c4|dd9c9c|939496) on /, // What cannot be pressed.
  /^#7b8f93 on #ffffff$/, // The tabs of a profile.
  /^#94a3b8 on #ffffff$/, // The card of a shop, which is a picture to share.
  /^#ffffff on #(1abbdc|8.*)$/, // White on a product: its buy button, and words on its photo.
  /^#58696c on #0b0e0e$/, // Examples.
];

/** In dp. A finger that means a control hits it with this height. */
const LEAST_HEIGHT = 44;

/** What shuts out who does not see the screen, sees it badly, or has no steady hand. */
export async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(removeEmptyLayers);
  await page.evaluate(source);
  const violations = await page.evaluate(readViolations, [NOT_OURS, RULES_OF_BROWSERS] as const);
  const found = violations.flatMap(({ id, nodes }) =>
    nodes.flatMap(({ html, any, all, none }) => {
      const { data, message } = [...any, ...all, ...none][0]!;
      if (id !== 'color-contrast') return `${message}: ${html.slice(0, 200)}`;
      const colors = `${data.fgColor} on ${data.bgColor}`;
      return ACCEPTED_COLORS.some((accepted) => accepted.test(colors)) ? [] : colors;
    }),
  );
  return [...new Set([...found, ...(await page.evaluate(readControls, LEAST_HEIGHT))])];
}

async function readViolations([notOurs, without]: readonly [string, string[]]) {
  const { axe } = window as unknown as { axe: typeof import('axe-core') };
  const rules = Object.fromEntries(without.map((rule) => [rule, { enabled: false }]));
  const found = await axe.run({ exclude: notOurs }, { rules, resultTypes: ['violations'] });
  return found.violations;
}

/** The hosts of toasts and dialogs lie over all words, whose contrast would then not be judged. */
function removeEmptyLayers(): void {
  const things = 'img,svg,canvas,input,textarea,video,iframe,[role]';
  for (const layer of Array.from(document.querySelectorAll<HTMLElement>('#root *, body > div'))) {
    const { backgroundColor, backgroundImage } = getComputedStyle(layer);
    const { width, height } = layer.getBoundingClientRect();
    const isClear = backgroundColor === 'rgba(0, 0, 0, 0)' && backgroundImage === 'none';
    const isEmpty = !layer.textContent && !layer.matches(things) && !layer.querySelector(things);
    if (isClear && isEmpty && width * height > 0.5 * innerWidth * innerHeight)
      layer.style.display = 'none';
  }
}

/** Controls that are hard to hit, or lose their name on Android. */
function readControls(leastHeight: number): string[] {
  type Slop = number | { top?: number; bottom?: number };
  type Fiber = { type: unknown; return: Fiber | null; memoizedProps: { hitSlop?: Slop } | null };

  /** What React was given beside the size: a browser has no such thing. */
  function slopOf(control: Element): number {
    const [, own] = Object.entries(control).find(([name]) => name.startsWith('__reactFiber')) ?? [];
    let fiber = own as Fiber | null;
    while (fiber && fiber.memoizedProps?.hitSlop === undefined) {
      fiber = fiber.return;
      if (typeof fiber?.type === 'string') return 0;
    }
    const slop = fiber?.memoizedProps?.hitSlop ?? 0;
    return typeof slop === 'object' ? (slop.top ?? 0) + (slop.bottom ?? 0) : 2 * slop;
  }

  const roles = ['button', 'tab', 'radio', 'checkbox', 'switch'];
  const controls = document.querySelectorAll(roles.map((role) => `[role=${role}]`).join());
  return Array.from(controls)
    .filter((control) =>
      control.checkVisibility({ opacityProperty: true, visibilityProperty: true }),
    )
    .filter((control) => !control.closest('[aria-hidden=true]'))
    .flatMap((control) => {
      const name = control.getAttribute('aria-label') || control.textContent;
      const { height } = control.getBoundingClientRect();
      const reach = Math.round(height + slopOf(control));
      // Words in a row that can be pressed as a whole are a button only for who does not see it.
      const isWords = control.matches('[dir=auto]');
      return [
        ...(height > 0 && reach < leastHeight && !isWords ? [`${reach} dp high: ${name}`] : []),
        ...(control.matches('[aria-busy]:not([aria-label])')
          ? [`Android reads "busy" for ever after, as its name is not given: ${name}`]
          : []),
      ];
    });
}
