/**
 * Sorts the three catalogues of texts and removes the doubled lines that a merge can leave. Of two
 * wordings, the one that was there before the merge gives way. Where both sides wrote a new one, the
 * first stays and the other is told.
 */
import { execFileSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';

const ENTRY = /^ {2}'([\w-]{6})': .+,$/;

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

for (const name of ['zh-hans', 'zh-hant', 'en']) {
  const path = `src/lib/i18n/catalogues/${name}.ts`;
  const [head, ...rest] = readFileSync(path, 'utf8').trimEnd().split('\n');
  const end = rest.pop();
  const before = linesBeforeMerge(path);
  const entries = new Map<string, string>();
  for (const line of rest) {
    const id = ENTRY.exec(line)?.[1];
    if (!id) throw new Error(`${path}: expected one text on the line, got: ${line}`);
    const kept = entries.get(id);
    if (kept === undefined || before.includes(kept)) entries.set(id, line);
    else if (kept !== line && !before.includes(line)) {
      console.warn(`${path}: kept${kept}\n  and dropped${line}`);
    }
  }
  // Code units, as the default order of sort() has them.
  const sorted = [...entries.keys()].sort().map((id) => entries.get(id));
  writeFileSync(path, [head, ...sorted, end, ''].join('\n'));
}
