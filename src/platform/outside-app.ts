/**
 * Stands in for every app outside ours: WeChat, the carrier's sign-in page, the system's settings.
 * Only files that end in .web.ts(x) import this. It covers the page until the person answers, and
 * meanwhile ours counts as being in the background.
 */
type Visit<Answer> = {
  /** Its name, which also names the dialog for screen readers and journeys. */
  app: string;
  text: string;
  /** Buttons from top to bottom, the likeliest first. */
  answers: Record<string, Answer>;
};

const SCREEN_STYLE = `position: fixed; inset: 0; z-index: 2147483647; display: flex;
  flex-direction: column; justify-content: flex-end; gap: 12px; padding: 24px;
  background: #f7f8f8; color: #18181b; font: 16px/24px system-ui, sans-serif`;
const TITLE_STYLE = 'margin: 0; font-size: 24px; line-height: 32px';
const TEXT_STYLE = 'margin: 0 0 auto; color: #5e777b; white-space: pre-line';
const BUTTON_STYLE = `min-height: 48px; border: 1px solid #7f9297; border-radius: 16px; font: inherit;
  font-weight: 600; background: none; color: inherit; cursor: pointer`;

let visits = 0;

export function visitOutsideApp<Answer>({ app, text, answers }: Visit<Answer>): Promise<Answer> {
  return new Promise((resolve) => {
    const screen = element('div', SCREEN_STYLE);
    screen.setAttribute('role', 'dialog');
    screen.setAttribute('aria-modal', 'true');
    screen.setAttribute('aria-label', app);
    screen.append(element('h1', TITLE_STYLE, app), element('p', TEXT_STYLE, text));
    for (const [label, answer] of Object.entries(answers)) {
      const button = element('button', BUTTON_STYLE, label);
      button.addEventListener('click', () => {
        screen.remove();
        visits -= 1;
        if (visits === 0) setInBackground(false);
        resolve(answer);
      });
      screen.append(button);
    }
    document.body.append(screen);
    visits += 1;
    if (visits === 1) setInBackground(true);
  });
}

function element(tag: string, style: string, text = ''): HTMLElement {
  const created = document.createElement(tag);
  created.style.cssText = style;
  created.textContent = text;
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
