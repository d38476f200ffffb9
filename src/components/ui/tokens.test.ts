import { readdirSync, readFileSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { dirname, resolve } from 'node:path';

import { compile } from 'tailwindcss';

import {
  ASPECT_TOKENS,
  NATIVE_THEME_COLORS,
  OPACITY_TOKENS,
  RADIUS_TOKENS,
  SIZE_TOKENS,
  SPACING_TOKENS,
  TYPOGRAPHY_TOKENS,
} from './tokens';

const kebab = (key: string) => key.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** What each class has to set, in the words of the stylesheet. */
const CLASSES: Record<string, Record<string, string>> = Object.fromEntries([
  ...Object.entries(TYPOGRAPHY_TOKENS).map(([key, { fontSize, lineHeight }]) => [
    `text-${key}`,
    { 'font-size': `${fontSize}px`, 'line-height': `${lineHeight}px` },
  ]),
  ...Object.entries(RADIUS_TOKENS)
    .filter(([key]) => key !== 'base')
    .map(([key, radius]) => [`rounded-${kebab(key)}`, { 'border-radius': `${radius}px` }]),
  ...Object.entries(SPACING_TOKENS).map(([key, length]) => [
    `pt-${kebab(key)}`,
    { 'padding-top': `${length}px` },
  ]),
  ...Object.entries(ASPECT_TOKENS).map(([key, ratio]) => [
    `aspect-${key}`,
    { 'aspect-ratio': ratio },
  ]),
  ['opacity-disabled', { opacity: `${OPACITY_TOKENS.disabled}` }],
  ['opacity-pressed', { opacity: `${OPACITY_TOKENS.pressed}` }],
  ['max-w-dialog', { 'max-width': `${SIZE_TOKENS.dialog}px` }],
  ['max-w-reading', { 'max-width': `${SIZE_TOKENS.reading}px` }],
  ['min-h-media-caption', { 'min-height': `${SIZE_TOKENS.mediaCaption}px` }],
]);

/** The classes that colour something, as the app's components name them. */
function readNamedColors(): string[] {
  const code = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.tsx'))
    .map((name) => readFileSync(`src/${name}`, 'utf8'));
  const names = code.join().match(/(?<=['"`\s:])(text|bg|border)-[a-z-]+(?=['"`\s!/])/g);
  // That is one of the ways to edit a picture.
  return [...new Set(names)].filter((name) => name !== 'bg-removal');
}

const NAMED_COLORS = readNamedColors();
const THEMES = ['light', 'dark'] as const;

async function buildStylesheet(): Promise<string> {
  const themes = THEMES.map((name) => `@custom-variant ${name} (&:where(.${name}, .${name} *));`);
  const { build } = await compile(`${themes.join('\n')} @import './global.css';`, {
    base: resolve(__dirname, '../..'),
    loadStylesheet: async (id, base) => {
      const path = id.startsWith('.')
        ? resolve(base, id)
        : resolve('node_modules', STYLESHEETS[id] ?? id);
      return { path, base: dirname(path), content: await readFile(path, 'utf8') };
    },
  });
  return build([...Object.keys(CLASSES), ...NAMED_COLORS]);
}

const STYLESHEETS: Record<string, string> = {
  tailwindcss: 'tailwindcss/index.css',
  uniwind: 'uniwind/uniwind.css',
  'heroui-native/styles': 'heroui-native/lib/module/styles/index.css',
};

let stylesheet: string;

beforeAll(async () => {
  stylesheet = await buildStylesheet();
});

/** The last definition wins, as it does on the screen. */
function lastValue(text: string, property: string): string | undefined {
  const value = [...text.matchAll(new RegExp(`[\\s{]${property}:\\s*([^;]+);`, 'g'))].at(-1)?.[1];
  const variable = value && /^var\((?:--tw-leading, var\()?(--[\w-]+)\)+$/.exec(value)?.[1];
  return variable ? lastValue(stylesheet, variable) : value;
}

test('classes hold the values of their tokens', () => {
  const found = Object.entries(CLASSES).map(([name, declarations]) => {
    const rule = stylesheet.slice(stylesheet.indexOf(`.${name} {`)).split('}')[0] ?? '';
    const values = Object.keys(declarations).map((property) => [
      property,
      lastValue(rule, property),
    ]);
    return [name, Object.fromEntries(values)];
  });
  expect(Object.fromEntries(found)).toEqual(CLASSES);
});

test('every colour that a component names exists', () => {
  const missing = NAMED_COLORS.filter((name) => !stylesheet.includes(`.${name} {`));
  expect(missing).toEqual([]);
});

test.each(THEMES)('classes and native settings share the colours of the %s theme', (theme) => {
  const blocks = stylesheet.split(`:where(.${theme}, .${theme} *) {`).slice(1);
  const colors = blocks.map((block) => block.split('}')[0]).join('');
  const color = (role: string) => lastValue(colors, `--color-${role}`)?.toUpperCase();
  const { background, surface, textPrimary, brand, danger } = NATIVE_THEME_COLORS[theme];
  expect(['background', 'card', 'foreground', 'control-brand', 'destructive'].map(color)).toEqual([
    background,
    surface,
    textPrimary,
    brand,
    danger,
  ]);
  expect(lastValue(colors, '--accent')).toBe(lastValue(colors, '--color-primary'));
});
