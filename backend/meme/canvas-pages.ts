import { readFile } from 'node:fs/promises';

import { html, raw } from 'hono/html';

import { Refusal } from '../core/refusal';
import { webPage } from '../core/web-page';
import type { Language } from '../core/wording';
import type { PageContent } from './drawing/canvas-page';

const FONT_PACKAGES: Record<string, string> = {
  noto: '@fontsource-variable/noto-sans-sc',
  anton: '@fontsource/anton',
  kuaile: '@fontsource/zcool-kuaile',
};
const KUAILE = 'zcool-kuaile-chinese-simplified-400-normal.woff2';

/** The fonts of the packages at our own addresses. */
async function fontFaces(): Promise<string> {
  const css = async (name: string, file: string) => {
    const text = await readFile(`node_modules/${FONT_PACKAGES[name]}/${file}`, 'utf8');
    return text.replaceAll('./files/', `/canvas/fonts/${name}/`);
  };
  const noto = await css('noto', 'wght.css');
  return [
    // Whatever weight is asked for, the letters of a meme are as heavy as they can be.
    noto.replace(/font-weight: 100 900/g, 'font-weight: 900'),
    await css('anton', '400.css'),
    `@font-face { font-family: 'ZCOOL KuaiLe'; src: url(/canvas/fonts/kuaile/${KUAILE}); }`,
  ].join('\n');
}

export async function readFont(name: string, file: string): Promise<Response> {
  const folder = Object.hasOwn(FONT_PACKAGES, name) && FONT_PACKAGES[name];
  if (!folder || !/^[\w-]+\.woff2?$/.test(file)) throw new Refusal('NOT_FOUND');
  const content = await readFile(`node_modules/${folder}/files/${file}`).catch(() => {
    throw new Refusal('NOT_FOUND');
  });
  return asFile(content, 'font/woff2', 'public, max-age=31536000, immutable');
}

let script: Promise<string> | undefined;

/** The same drawing code that runs here, for the browser of the page. */
export async function readScript(): Promise<Response> {
  script ??= compile();
  return asFile(await script, 'text/javascript; charset=utf-8', 'no-cache');
}

async function compile(): Promise<string> {
  const { build } = await import('esbuild');
  const { outputFiles } = await build({
    entryPoints: ['backend/meme/drawing/canvas-page.ts'],
    bundle: true,
    write: false,
    // Web views of older phones are as old as the phones. What this leaves as it is, built-in
    // functions, has to be as old in the sources.
    target: 'chrome66',
  });
  return outputFiles[0]?.text ?? '';
}

const asFile = (content: string | Buffer, type: string, caching: string) =>
  new Response(typeof content === 'string' ? content : new Uint8Array(content), {
    headers: { 'Content-Type': type, 'Cache-Control': caching },
  });

/** The page on which the app lets people write into a template. */
export async function canvasPage(language: Language, title: string, content: PageContent) {
  // A text with "</script>" in it must not end the element.
  const json = JSON.stringify(content).replaceAll('<', '\\u003c');
  return webPage({
    language,
    title,
    viewport: 'user-scalable=no',
    style: (await fontFaces()) + STYLE,
    body: html`<canvas></canvas>
      <script id="content" type="application/json">
        ${raw(json)}
      </script>
      <script src="/canvas/page.js"></script>`,
  });
}

const STYLE = `
  html, body { margin: 0; height: 100%; overflow: hidden; background: transparent; }
  canvas { display: block; width: 100vw; height: 100vw; }
  button { position: absolute; padding: 0; border: 0; border-radius: 2vw; background: transparent;
    -webkit-tap-highlight-color: transparent; touch-action: manipulation; }
  button:active { background: #00cae033; }
  button[hidden] { display: none; }`;
