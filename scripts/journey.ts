import { spawnSync } from 'node:child_process';

import { ensureChromium, findChromium } from './chromium';
import { buildWebApp } from './web-build';

/** Runs journeys over the present state of the app. What follows goes to the test runner. */
async function main(): Promise<void> {
  const options = process.argv.slice(2);
  if (options.length === 0) {
    console.error('Which one? For example: npm run journey tests/home.journey.ts');
    process.exit(1);
  }
  const lacking = await ensureChromium();
  if (lacking) throw new Error(lacking);
  console.log('Building what has changed');
  const build = await buildWebApp();
  if (!build.ok) {
    console.error(build.output);
    process.exit(1);
  }
  const isWatched = options.some((option) => /^--(headed|debug|ui)\b/.test(option));
  const env = { ...process.env, CHROMIUM_PATH: findChromium({ isWatched }) };
  const { status } = spawnSync('playwright', ['test', ...options], { stdio: 'inherit', env });
  process.exit(status ?? 1);
}

void main();
