import { inPageLanguage } from './outside-app-words';

/**
 * Stands in for every app outside ours: WeChat, the carrier's sign-in page, the system's settings.
 * Only files that end in .web.ts(x) import this. It covers the page until the person answers, and
 * meanwhile ours counts as being in the background.
 */
type Visit<Answer> = {
  /** Its name, which also names the dialog for screen readers and journeys. */
  app: string;
  text: string;
  /** The address of what ours hands over. */
  picture?: string;
  /** Buttons from top to bottom, the likeliest first. */
  answers: Record<string, Answer>;
  /** What the other app still does with an answer before ours comes back. */
  onAnswer?: (answer: Answer) => Promise<unknown>;
};

const COVER_STYLE = `position: fixed; inset: 0; z-index: 2147483647; display: flex;
  align-items: end; justify-content: center; padding: 12px; background: rgba(11, 14, 14, 0.72)`;
const PANEL_STYLE = `display: flex; flex-direction: column; gap: 12px; box-sizing: border-box;
  width: 100%; max-width: 420px; padding: 24px; border-radius: 24px; background: #fff;
  color: #18181b; font: 16px/24px system-ui, sans-serif`;
const TITLE_STYLE = 'color: #5e777b; font-size: 14px; line-height: 20px';
const TEXT_STYLE = `margin-bottom: 12px; font-size: 18px; font-weight: 600; white-space: pre-line;
  overflow-wrap: anywhere`;
const PICTURE_STYLE = `min-height: 0; max-height: 50vh; margin-bottom: 12px; border-radius: 12px;
  object-fit: contain`;
const BUTTON_STYLE = `min-height: 48px; border: 0; border-radius: 16px; font: inherit;
  font-weight: 600; cursor: pointer`;
const FIRST_BUTTON_STYLE = `${BUTTON_STYLE}; background: #18181b; color: #fff`;
const OTHER_BUTTON_STYLE = `${BUTTON_STYLE}; background: #f0f1f3; color: #18181b`;

let visits = 0;

export function visitOutsideApp<Answer>({
  app,
  text,
  picture,
  answers,
  onAnswer,
}: Visit<Answer>): Promise<Answer> {
  return new Promise((resolve) => {
    const cover = element('div', COVER_STYLE);
    const panel = element('div', PANEL_STYLE);
    panel.setAttribute('role', 'dialog');
    panel.setAttribute('aria-modal', 'true');
    panel.setAttribute('aria-label', inPageLanguage(app));
    panel.append(element('div', TITLE_STYLE, app), element('div', TEXT_STYLE, text));
    if (picture) {
      const image = element('img', PICTURE_STYLE) as HTMLImageElement;
      image.src = picture;
      panel.append(image);
    }
    for (const [index, [label, answer]] of Object.entries(answers).entries()) {
      const button = element('button', index ? OTHER_BUTTON_STYLE : FIRST_BUTTON_STYLE, label);
      button.addEventListener('click', async () => {
        await onAnswer?.(answer);
        cover.remove();
        visits -= 1;
        if (visits === 0) setInBackground(false);
        resolve(answer);
      });
      panel.append(button);
    }
    cover.append(panel);
    document.body.append(cover);
    visits += 1;
    if (visits === 1) setInBackground(true);
  });
}

function element(tag: string, style: string, text = ''): HTMLElement {
  const created = document.createElement(tag);
  created.style.cssText = style;
  created.textContent = inPageLanguage(text);
  return created;
}

function setInBackground(inBackground: boolean): void {
  // The page's own value lives on the prototype, so removing ours brings it back.
  if (inBackground) {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
  } else {
    Reflect.deleteProperty(document, 'visibilityState');
  }
  document.dispatchEvent(new Event('visibilitychange'));
}
