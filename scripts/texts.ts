/**
 * Sorts the three catalogues of texts, takes up what is new in the code, brings the notes beside
 * the ids up to date, and removes the doubled lines that a merge can leave. Of two wordings, the one
 * that was there before the merge gives way. Where both sides wrote a new one, the first stays and
 * the other is told.
 */
import { type CompiledMessage, compileMessageOrThrow } from '@lingui/message-utils/compileMessage';
import { generateMessageId } from '@lingui/message-utils/generateMessageId';
import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';

import { finish, step, unitTests } from './steps';

const ENTRY = /^ {2}'([\w-]{6})': .+,$/;
// A new text stands where its id will be: _('' /* 简体 | 繁體 | English */)
const NEW_TEXT = /(['"])\1(\s*)\/\* (.+?) \*\//g;

/** The text that stands beside an id in the code. */
const NOTE = /(?<=['"]([\w-]{6})['"]\s*)\/\* (.+?) \*\//g;
const LONGEST_NOTE = 60;

const git = (...parts: string[]) =>
  execFileSync('git', parts, { encoding: 'utf8', stdio: ['ignore', 'pipe', 'ignore'] }).trim();

/** The lines of a file as both sides of the last merge had found them. */
function linesBeforeMerge(path: string): string[] {
  try {
    const sides = git('log', '--merges', '-1', '--format=%P').split(' ');
    return git('show', `${git('merge-base', ...sides)}:${path}`).split('\n');
  } catch {
    return [];
  }
}

/** The lines of a catalogue by their ids. */
function readCatalogue(path: string): Map<string, string> {
  const lines = readFileSync(path, 'utf8').trimEnd().split('\n').slice(1, -1);
  const before = linesBeforeMerge(path);
  const entries = new Map<string, string>();
  for (const line of lines) {
    const id = ENTRY.exec(line)?.[1];
    if (!id) throw new Error(`${path}: expected one text on the line, got: ${line}`);
    const kept = entries.get(id);
    if (kept === undefined || before.includes(kept)) entries.set(id, line);
    else if (kept !== line && !before.includes(line)) {
      console.warn(`${path}: kept${kept}\n  and dropped${line}`);
    }
  }
  return entries;
}

const paths = ['zh-hans', 'zh-hant', 'en'].map((name) => `src/lib/i18n/catalogues/${name}.ts`);
const catalogues = paths.map(readCatalogue);

const quoted = (text: string) =>
  text.includes("'") ? `"${text.replaceAll('"', '\\"')}"` : `'${text}'`;

/** The id of a text, which another screen may have had before. */
function takeUp(texts: string[]): string {
  const [source = ''] = texts;
  const ids = new Map([...catalogues[0]!].map(([id, line]) => [line.slice(10), id]));
  const known = ids.get(`: ${quoted(source)},`);
  if (known) return known;
  let id = '';
  // A text that was reworded has kept the id of its first wording.
  do id = generateMessageId(source, id).replaceAll('+', '-').replaceAll('/', '_');
  while (catalogues[0]!.has(id));
  for (const [index, text] of texts.entries()) {
    catalogues[index]!.set(id, `  '${id}': ${quoted(text)},`);
  }
  return id;
}

/** In one line, as it stands beside the id in the code. */
const englishOf = (id: string): string | undefined =>
  catalogues[2]!.get(id)?.slice(13, -2).replaceAll('\\n', ' ').replaceAll('\\"', '"');

/** Of several forms, the one that fits most numbers. */
function inOneForm(message: CompiledMessage): string {
  const parts = message.map((part) => {
    if (typeof part === 'string') return part;
    const [name, , forms] = part;
    const { other } = (forms ?? {}) as { other?: CompiledMessage };
    return other ? inOneForm(other).replaceAll('#', `{${name}}`) : `{${name}}`;
  });
  return parts.join('');
}

/** No longer than what tells the text from others. */
function noteFor(text: string): string {
  const whole = inOneForm(compileMessageOrThrow(text)).trim();
  if (whole.length <= LONGEST_NOTE) return whole;
  const start = whole.slice(0, LONGEST_NOTE);
  return `${start.slice(0, start.lastIndexOf(' '))} …`;
}

/** Notes are often shorter than their texts, but have no words of their own. */
function isTrue(note: string, text: string): boolean {
  const wordsOf = (words: string) => words.toLowerCase().match(/[\p{L}\d]+/gu) ?? [];
  const left: string[] = wordsOf(text);
  return wordsOf(note).every((word) => {
    const index = left.indexOf(word);
    left.splice(0, index + 1);
    return index >= 0;
  });
}

for (const folder of ['src', 'routes']) {
  for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    if (!/(?<!\.test)\.tsx?$/.test(name)) continue;
    const path = `${folder}/${name}`;
    const code = readFileSync(path, 'utf8');
    const changed = code
      .replace(NEW_TEXT, (whole, quote, gap, wordings) => {
        const texts = wordings.split(' | ');
        if (texts.length !== paths.length) return whole;
        const id = takeUp(texts);
        const note = noteFor(englishOf(id)!);
        console.log(`${path}: ${id} is "${note}"`);
        return `${quote}${id}${quote}${gap}/* ${note} */`;
      })
      .replace(NOTE, (whole, id, note) => {
        const text = englishOf(id);
        return !text || isTrue(note, text) ? whole : `/* ${noteFor(text)} */`;
      });
    if (changed !== code) writeFileSync(path, changed);
  }
}

for (const [index, path] of paths.entries()) {
  const entries = catalogues[index]!;
  // Code units, as the default order of sort() has them.
  const sorted = [...entries.keys()].sort().map((id) => entries.get(id));
  const head = 'export const messages: Record<string, string> = {';
  writeFileSync(path, [head, ...sorted, '};', ''].join('\n'));
}

void step('texts', unitTests(['src/lib/i18n/catalogues/catalogues.test.ts'])).then(finish);
