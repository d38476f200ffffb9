import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

import { run } from './command';

/** Has no windows, and so starts with a quarter less work. */
const SHELL = 'chromium-headless-shell';
const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];
const PACKAGES = `${SHELL} fonts-noto-cjk`;

function findProgram(names: string[]): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
}

/** The system's own browser; the test runner's downloads are not used. */
export const findChromium = ({ isWatched = false } = {}) =>
  process.env.CHROMIUM_PATH || findProgram(isWatched ? BROWSERS : [SHELL, ...BROWSERS]);

/** Without a Chinese font, most texts of the app are empty boxes. */
const hasChineseFont = () =>
  spawnSync('fc-list', [':lang=zh-cn'], { encoding: 'utf8' }).stdout?.trim() !== '';

/** Sees to a browser for the journeys, and gives the reason if there can be none. */
export async function ensureChromium(): Promise<string | null> {
  if (findChromium() && hasChineseFont()) return null;
  const install = `apt-get install -y --no-install-recommends ${PACKAGES}`;
  if (findProgram(['apt-get']) && process.getuid?.() === 0) {
    console.log(`Installing ${PACKAGES}`);
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    const { output } = await run(`apt-get update && ${install}`, { env });
    return findChromium() ? null : output;
  }
  if (findChromium()) return null;
  return `The journeys need Chromium. On Debian: sudo ${install}\nElsewhere, install it and set CHROMIUM_PATH to its program.`;
}
