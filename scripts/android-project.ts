import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
} from 'node:fs';
import { resolve } from 'node:path';

import { run, type Finished } from './command';
import { QUIET_TOOLS } from './web-build';

const COPY = '.cache/android-project';
const SOURCES = `${COPY}/android/app/src/main/java`;
const FILES = [
  'app/src/main/AndroidManifest.xml',
  'app/src/main/res/values/styles.xml',
  'app/build.gradle',
  'gradle.properties',
  // The build takes the script engine of this version.
  '../node_modules/react-native/sdks/hermes-engine/version.properties',
];
const COMPILER = JSON.parse(readFileSync('node_modules/hermes-compiler/package.json', 'utf8'));

const SITE = new URL('https://parvelo.test');
/** What a production build needs to know. */
const ORIGINS = ['SITE', 'API', 'ASSET', 'STATIC_ASSET', 'UPDATE'].map((name) => [
  `EXPO_PUBLIC_${name}_ORIGIN`,
  SITE.origin,
]);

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
  '"android.permission.RECEIVE_BOOT_COMPLETED" tools:node="remove"',
  '<package android:name="com.tencent.mm"/>',
  'android:name="expo.modules.notifications.default_notification_icon"',
  'android:usesCleartextTraffic="false"',
  '<property android:name="android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY" android:value="true"/>',
  '|fontScale|density|fontWeightAdjustment|navigation|touchscreen|colorMode"',
  'versionCode 1000000',
  'reactNativeArchitectures=armeabi-v7a,arm64-v8a\n',
  'org.gradle.jvmargs=-Xmx4096m',
  '<item name="android:useBoundsForWidth" tools:targetApi="35">false</item>',
  '<item name="android:forceDarkAllowed" tools:targetApi="29">false</item>',
  'com.parvelo.app.ReactNativeSetup.complete()',
  'NetworkClient.install()',
  'object NetworkClient',
  'fixDifferentiatorParentTagForUnflattenCase() = true',
  'fixFindShadowNodeByTagRaceCondition() = true',
  'addCustomFont("system", Typeface.DEFAULT)',
  'class MainActivity : com.parvelo.app.AppActivity()',
  'super.onCreate(savedInstanceState)',
  'if (savedInstanceState != null || isFromHistory) intent.data = null',
  'splashScreen.clearOnExitAnimationListener()',
  'override fun onStop()',
  'reactHost?.onHostDestroy(this)',
  '"CROP_IMAGE_EXTRA_RESULT"',
  // A newer compiler writes what an older engine may not read.
  `HERMES_V1_VERSION_NAME=${COMPILER.version}\n`,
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
      ...Object.fromEntries(ORIGINS),
    },
  });
  if (!finished.ok) return finished;
  // Their folder is named after the application's id.
  const sources = readdirSync(SOURCES, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.kt'))
    .map((name) => `${SOURCES}/${name}`);
  const project = [...FILES.map((file) => `${COPY}/android/${file}`), ...sources]
    .map((file) => readFileSync(file, 'utf8'))
    .join('\n');
  // The page of the carrier's sign-in takes its pictures by these names.
  const signInPage = readFileSync('src/features/auth/phone-auth-page.ts', 'utf8');
  const pictures = [...new Set(signInPage.match(/\bauth_\w+/g))].map((name) => `${name}.xml`);
  const missing = [
    ...NEEDED.filter((entry) => !project.includes(entry)),
    ...pictures.filter((name) => !existsSync(`${COPY}/android/app/src/main/res/drawable/${name}`)),
  ];
  return {
    ok: missing.length === 0,
    output: `The Android project lacks ${missing.join(' and ')}; see app.config.ts.`,
  };
}
