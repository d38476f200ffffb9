import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

import { run } from './command';
import { fingerprint } from './fingerprint';

const BUILD = 'dist/web';
const STAMP = 'dist/web.sources';
const SOURCES = [
  'src',
  'routes',
  'assets',
  'babel.config.js',
  'index.js',
  'index.web.js',
  'app.config.ts',
  'metro.config.js',
  'package-lock.json',
];

/** Keeps the build tools from asking their makers' servers for news. */
export const QUIET_TOOLS = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };

/**
 * In the browser, the app is for those who work on it: they also get the component catalogue, and
 * start in their own language.
 */
export const BROWSER_BUILD = {
  ...QUIET_TOOLS,
  EXPO_PUBLIC_UI_CATALOG: '1',
  EXPO_PUBLIC_DEFAULT_LOCALE: 'device',
};

/** Builds the browser app, unless the last build was made of the same sources and settings. */
export async function buildWebApp(): Promise<{ ok: boolean; output: string }> {
  const sources = presentState();
  if (existsSync(BUILD) && existsSync(STAMP) && readFileSync(STAMP, 'utf8') === sources) {
    return { ok: true, output: '' };
  }
  rmSync(STAMP, { force: true });
  const result = await run(`expo export --platform web --output-dir ${BUILD}`, {
    env: BROWSER_BUILD,
  });
  if (result.ok) writeFileSync(STAMP, sources);
  return result;
}

function presentState(): string {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  return fingerprint(SOURCES) + JSON.stringify(settings.sort());
}
