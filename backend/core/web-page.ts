import { html, raw } from 'hono/html';

import type { Language } from './wording';

type WebPage = {
  language: Language;
  title: string;
  /** Class of the whole document. */
  theme?: string;
  viewport: string;
  style: string;
  body: unknown;
};

/** A page that the app shows inside itself. */
export const webPage = ({ language, title, theme = '', viewport, style, body }: WebPage) =>
  html`<!doctype html>
    <html lang="${language}" class="${theme}">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, ${viewport}" />
        <script>
          // The browser twin of the app's web view has no other way to run its script first.
          if (window.frameElement) frameElement.dispatchEvent(new Event('documentstart'));
        </script>
        <title>${title}</title>
        <style>
          ${raw(style)}
        </style>
      </head>
      <body>
        ${body}
      </body>
    </html>`;
