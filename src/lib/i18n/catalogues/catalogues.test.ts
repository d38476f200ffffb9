import { compileMessageOrThrow } from '@lingui/message-utils/compileMessage';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { messages as en } from './en';
import { messages as zhHans } from './zh-hans';
import { messages as zhHant } from './zh-hant';

const ROOT = join(__dirname, '../../../..');
const catalogues = { zhHans, zhHant, en };

test.each(Object.entries(catalogues))('%s lacks no id of the others', (_name, messages) => {
  const all = Object.keys({ ...zhHans, ...zhHant, ...en });
  expect(all.filter((id) => !(id in messages))).toEqual([]);
});

test.each(Object.entries(catalogues))('%s is as "npm run texts" sorts it', (_name, messages) => {
  const ids = Object.keys(messages);
  expect(ids.filter((id, index) => index > 0 && id < ids[index - 1]!)).toEqual([]);
});

test('what reads alike in Simplified Chinese reads alike in the other languages', () => {
  const others = new Map<string, Set<string>>();
  for (const [id, text] of Object.entries(zhHans)) {
    const translations = others.get(text) ?? new Set();
    // Beside another button, there is room for the verb alone.
    const english = en[id]?.replace(/^Customize Product$/, 'Customize');
    others.set(text, translations.add(`${zhHant[id]} | ${english}`));
  }
  expect([...others].filter(([, translations]) => translations.size > 1)).toEqual([]);
});

/** What the code fills in: named values and numbered tags. */
function slots(text: string): string[] {
  const values = compileMessageOrThrow(text).map((part) => (Array.isArray(part) ? part[0] : ''));
  return [...new Set([...values.filter(Boolean), ...(text.match(/<\/?\d+\/?>/g) ?? [])])].sort();
}

test('a text has the same values and tags in every language', () => {
  const different = Object.keys(en).filter((id) => {
    const [first, ...others] = Object.values(catalogues).map((messages) =>
      slots(messages[id] ?? '').join(),
    );
    return others.some((other) => other !== first);
  });
  expect(different).toEqual([]);
});

const USED_IDS = [
  /\b_\(\s*'([\w-]{6})'/g,
  /'([\w-]{6})' \/\*/g,
  /<Trans\s[^>]*?\bid="([\w-]{6})"/g,
  // A new text that has no id yet.
  /(?:''|"")\s*\/\* (.+?) \*\//g,
];

const HOW_TO_ADD = "Write a new text as _('' /* 简体 | 繁體 | English */), then: npm run texts";

/** All code of the app, by its path. */
const code = new Map(
  ['src', 'routes'].flatMap((folder) =>
    readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' })
      .filter((path) => /(?<!\.test)\.tsx?$/.test(path))
      .map((path) => [`${folder}/${path}`, readFileSync(join(ROOT, folder, path), 'utf8')]),
  ),
);

test('every text that the code asks for is there', () => {
  const missing = [...code].flatMap(([path, text]) => {
    const ids = USED_IDS.flatMap((pattern) => [...text.matchAll(pattern)].map(([, id]) => id));
    return ids.filter((id) => !id || !(id in en)).map((id) => `${path}: ${id}`);
  });
  if (missing.length > 0) throw new Error([...new Set(missing), HOW_TO_ADD].join('\n'));
});

/** On a narrow phone with large letters, that many fill the two lines that a toast has. */
const TOAST_LENGTH = 56;
const TOAST = /\bshow(?:Toast|Error)\((.+?)\)\s*[;,}]/gs;

/** Chinese characters are twice as wide as Latin ones. */
const widthOf = (text: string) => text.replace(/[\u2e80-\uffff]/g, 'MM').length;

test('a toast fits into its two lines', () => {
  const toasts = [...code.values()].flatMap((text) =>
    [...text.matchAll(TOAST)].flatMap(([, content = '']) =>
      [...content.matchAll(/'([\w-]{6})' \/\*/g)].map(([, id = '']) => id),
    ),
  );
  const texts = Object.values(catalogues).flatMap((messages) => toasts.map((id) => messages[id]!));
  expect(texts.filter((text) => widthOf(text) > TOAST_LENGTH)).toEqual([]);
});
