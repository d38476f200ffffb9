/**
 * Sorts the three catalogues of texts and removes the doubled lines that a merge can leave. Where
 * both sides of a merge worded one text differently, the first wording stays and the other is told.
 */
import { readFileSync, writeFileSync } from 'node:fs';

const ENTRY = /^ {2}'([\w-]{6})': .+,$/;

for (const name of ['zh-hans', 'zh-hant', 'en']) {
  const path = `src/lib/i18n/catalogues/${name}.ts`;
  const [head, ...rest] = readFileSync(path, 'utf8').trimEnd().split('\n');
  const end = rest.pop();
  const entries = new Map<string, string>();
  for (const line of rest) {
    const id = ENTRY.exec(line)?.[1];
    if (!id) throw new Error(`${path}: expected one text on the line, got: ${line}`);
    const kept = entries.get(id);
    if (kept === undefined) entries.set(id, line);
    else if (kept !== line) console.warn(`${path}: kept${kept}\n  and dropped${line}`);
  }
  // Code units, as the default order of sort() has them.
  const sorted = [...entries.keys()].sort().map((id) => entries.get(id));
  writeFileSync(path, [head, ...sorted, end, ''].join('\n'));
}
