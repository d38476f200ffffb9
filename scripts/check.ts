import { execSync } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';

import { asArguments, run } from './command';
import { finish, step, tool, unitTests } from './steps';

const TEST = /\.test\.tsx?$/;
/** These read the sources of the whole app, so that any change can concern them. */
const TESTS_OF_ALL = [
  'src/app-shell/route-themes.test.ts',
  'src/components/ui/tokens.test.ts',
  'src/lib/i18n/catalogues/catalogues.test.ts',
];

/** What has landed was checked there. A checkout without a remote knows only its last commit. */
const LANDED = '$(git merge-base HEAD origin/main 2>/dev/null || echo HEAD)';

/** Those that are gone as well. */
function changedFiles(): string[] {
  // Without -z, names in Chinese come as numbers.
  const changes = execSync(
    `git diff -z --name-only ${LANDED} && git ls-files -zo --exclude-standard`,
  );
  return String(changes).split('\0').filter(Boolean);
}

/** The unit tests that stand beside the files. */
function testsBeside(files: string[]): string[] {
  return [...new Set(files.map(dirname))]
    .filter((folder) => /^(src|backend|scripts)\b/.test(folder) && existsSync(folder))
    .flatMap((folder) => readdirSync(folder).map((name) => join(folder, name)))
    .filter((path) => TEST.test(path));
}

/** Formats what has changed, then checks everything side by side, and tells all faults of one run. */
async function main(): Promise<void> {
  const files = changedFiles();
  if (files.length > 0) {
    await run(`prettier --write --ignore-unknown ${asArguments(files)}`);
  }
  await Promise.all([
    ...['format', 'lint', 'types', 'imports', 'unused'].map((name) =>
      step(name, tool(run(`npm run -s check:${name}`))),
    ),
    step('animations', tool(run('tsx scripts/worklets.ts'))),
    step('unit tests', unitTests([...new Set([...TESTS_OF_ALL, ...testsBeside(files)])])),
  ]);
  finish();
}

void main();
