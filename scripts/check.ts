import { execSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

import { run } from './command';
import { finish, step, tool, unitTests } from './steps';

const TEST = /\.test\.tsx?$/;

/** The unit tests that stand beside what has changed since the last commit. */
function testsOfChanges(): string[] {
  const changes = execSync('git diff --name-only HEAD && git ls-files -o --exclude-standard');
  const folders = new Set(String(changes).trim().split('\n').map(dirname));
  return [...folders]
    .filter((folder) => /^(src|backend|scripts)\b/.test(folder) && existsSync(folder))
    .flatMap((folder) => readdirSync(folder).map((name) => join(folder, name)))
    .filter((path) => TEST.test(path));
}

/** Runs everything side by side, and tells all faults of one run. */
async function main(): Promise<void> {
  const tests = testsOfChanges();
  await Promise.all([
    ...['format', 'lint', 'types', 'imports'].map((name) =>
      step(name, tool(run(`npm run -s check:${name}`))),
    ),
    tests.length > 0 && step('unit tests', unitTests(tests)),
  ]);
  finish();
}

void main();
