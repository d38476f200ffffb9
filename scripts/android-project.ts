import { cpSync, mkdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { resolve } from 'node:path';

import { run, type Finished } from './command';
import { QUIET_TOOLS } from './web-build';

const COPY = '.cache/android-project';
const FILES = ['app/src/main/AndroidManifest.xml', 'app/build.gradle', 'gradle.properties'];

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
  '|fontScale|density|fontWeightAdjustment"',
  'versionCode 1000000',
  'reactNativeArchitectures=armeabi-v7a,arm64-v8a\n',
];

/** Generates the Android project in a copy, because the tool may change files of the original. */
export async function checkAndroidProject(): Promise<Finished> {
  rmSync(COPY, { recursive: true, force: true });
  mkdirSync(COPY, { recursive: true });
  for (const name of ['package.json', 'app.config.ts', 'tsconfig.json', 'assets', 'plugins']) {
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
  const project = FILES.map((file) => readFileSync(`${COPY}/android/${file}`, 'utf8')).join('\n');
  const missing = NEEDED.filter((entry) => !project.includes(entry));
  return {
    ok: missing.length === 0,
    output: `The Android project lacks ${missing.join(' and ')}; see app.config.ts.`,
  };
}
