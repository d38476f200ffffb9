import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { resolve } from 'node:path';

import { run, type Finished } from './command';
import { QUIET_TOOLS } from './web-build';

const COPY = '.cache/android-project';
const MANIFEST = `${COPY}/android/app/src/main/AndroidManifest.xml`;

const SITE = new URL('https://parvelo.test');

/** What the app needs of the phone; without it, a link or a screen would fail only there. */
const NEEDED = [
  'android:scheme="parvelo"',
  ...[
    'pathPrefix="/shop/"',
    'pathPrefix="/product/"',
    'pathPrefix="/share/cart/"',
    'path="/app"',
  ].map((page) => `android:scheme="https" android:host="${SITE.host}" android:${page}`),
  '"android.permission.CAMERA"',
  '"android.permission.READ_MEDIA_IMAGES"',
  '"android.permission.REQUEST_INSTALL_PACKAGES"',
  '"android.permission.RECORD_AUDIO" tools:node="remove"',
  'android:name="expo.modules.notifications.default_notification_icon"',
  'android:usesCleartextTraffic="false"',
  '|fontScale"',
];

/** Generates the Android project in a copy, because the tool may change files of the original. */
export async function checkAndroidProject(): Promise<Finished> {
  rmSync(COPY, { recursive: true, force: true });
  mkdirSync(COPY, { recursive: true });
  for (const name of ['package.json', 'app.config.ts', 'tsconfig.json', 'assets']) {
    cpSync(name, `${COPY}/${name}`, { recursive: true });
  }
  symlinkSync(resolve('node_modules'), `${COPY}/node_modules`);

  const command = 'expo prebuild --clean --no-install --platform android';
  const finished = await run(command, {
    cwd: COPY,
    env: {
      ...QUIET_TOOLS,
      EXPO_PUBLIC_STAGE: 'production',
      EXPO_PUBLIC_SITE_ORIGIN: SITE.origin,
    },
  });
  if (!finished.ok) return finished;
  const manifest = readFileSync(MANIFEST, 'utf8');
  const missing = NEEDED.filter((entry) => !manifest.includes(entry));
  return {
    ok: missing.length === 0,
    output: `The Android manifest lacks ${missing.join(' and ')}; see app.config.ts.`,
  };
}
