import type { ExpoConfig } from 'expo/config';
import {
  AndroidConfig,
  withAndroidManifest,
  withAndroidStyles,
  withGradleProperties,
} from 'expo/config-plugins';

const isProduction = process.env.EXPO_PUBLIC_STAGE === 'production';

// A production build without one of them would not start.
for (const name of ['SITE', 'API', 'ASSET', 'STATIC_ASSET', 'UPDATE']) {
  const setting = `EXPO_PUBLIC_${name}_ORIGIN`;
  if (isProduction && !process.env[setting]?.startsWith('https://')) {
    throw new Error(`${setting} must be an https address in a production build`);
  }
}

// Up to Android 11, one host that cannot be verified sends the links of all to the browser.
const siteOrigins = [
  process.env.EXPO_PUBLIC_SITE_ORIGIN,
  process.env.EXPO_PUBLIC_SITE_WWW_ORIGIN,
  isProduction ? undefined : process.env.EXPO_PUBLIC_SITE_STAGING_ORIGIN,
].flatMap((origin) => (origin ? [new URL(origin)] : []));

/** The pages of the site that the app opens itself; all others stay with the browser. */
const APP_PAGES = [
  { pathPrefix: '/shop/' },
  { pathPrefix: '/product/' },
  { pathPrefix: '/share/cart/' },
  { path: '/app' },
  { pathPrefix: '/app/' },
];

/**
 * What the app follows by itself: a new size of texts and of all else, a keyboard, another display of a
 * phone that folds. Otherwise Android would close all open screens.
 */
const FOLLOWED_CHANGES = 'fontScale|density|fontWeightAdjustment|navigation|touchscreen|colorMode';

const DARK_BACKGROUND = '#0B0E0E';
const BRAND = '#00CAE0';

const VERSION = '1.0.0';
/** Rises with each version; phones refuse to install a lower one over a higher one. */
const versionCode = VERSION.split('.').reduce((code, part) => code * 1000 + Number(part), 0);

const config: ExpoConfig = {
  name: 'Parvelo',
  slug: 'parvelo',
  scheme: 'parvelo',
  version: VERSION,
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  // Lies behind the app between the splash screen and its first frame.
  backgroundColor: DARK_BACKGROUND,
  icon: './assets/images/icon.png',
  android: {
    package: 'com.parvelo.app',
    versionCode,
    adaptiveIcon: {
      foregroundImage: './assets/images/adaptive-icon.png',
      backgroundColor: BRAND,
    },
    permissions: [
      'android.permission.CAMERA',
      // Hands a downloaded update to the system's installer.
      'android.permission.REQUEST_INSTALL_PACKAGES',
    ],
    blockedPermissions: [
      // The camera and picker packages ask for it, and the app records no sound.
      'android.permission.RECORD_AUDIO',
      // Only the developer's error screens lie over other apps, and their build adds it again.
      'android.permission.SYSTEM_ALERT_WINDOW',
      // For notices planned ahead, of which there are none: every boot of the phone would start the app.
      'android.permission.RECEIVE_BOOT_COMPLETED',
    ],
    intentFilters: siteOrigins.map(({ protocol, hostname, port }) => ({
      action: 'VIEW',
      autoVerify: true,
      category: ['BROWSABLE', 'DEFAULT'],
      data: APP_PAGES.map((page) => ({
        scheme: protocol.slice(0, -1),
        host: hostname,
        ...(port && { port }),
        ...page,
      })),
    })),
  },
  web: {
    output: 'single',
    bundler: 'metro',
    lang: 'zh-Hans',
    favicon: './assets/images/favicon.png',
  },
  experiments: { reactCompiler: true },
  plugins: [
    './plugins/android-sources',
    ['expo-router', { root: './routes', sitemap: false }],
    // Other processors are found in emulators, and those get builds of their own.
    ['expo-build-properties', { android: { buildArchs: ['armeabi-v7a', 'arm64-v8a'] } }],
    // The app reads them from here at run time, so whoever has the app has them too.
    [
      './plugins/aliyun-push',
      {
        android: { appKey: process.env.PUSH_APP_KEY, appSecret: process.env.PUSH_APP_SECRET },
      },
    ],
    'expo-secure-store',
    'expo-localization',
    'expo-font',
    'expo-web-browser',
    ['expo-media-library', { granularPermissions: ['photo'] }],
    // Android draws the icon in one colour.
    ['expo-notifications', { icon: './assets/images/notification-icon.png', color: BRAND }],
    [
      'expo-splash-screen',
      {
        image: './assets/images/splash-icon.png',
        imageWidth: 160,
        backgroundColor: DARK_BACKGROUND,
      },
    ],
  ],
};

const withManifest = withAndroidManifest(config, (project) => {
  const { manifest } = project.modResults;
  // Otherwise Android keeps to itself whether WeChat is installed.
  const weChat = { $: { 'android:name': 'com.tencent.mm' } };
  manifest.queries = [{ ...manifest.queries[0], package: [weChat] }];
  const application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults);
  // Android itself blocks plain http, which the app's own settings rule out only in production.
  application.$['android:usesCleartextTraffic'] = String(!isProduction) as 'true' | 'false';
  // Keeps the app upright on tablets and open folding phones too, where Android 16 turns it otherwise.
  // From target version 37 on, Android takes no notice of it.
  const staysUpright = 'android.window.PROPERTY_COMPAT_ALLOW_RESTRICTED_RESIZABILITY';
  Object.assign(application, {
    property: [{ $: { 'android:name': staysUpright, 'android:value': 'true' } }],
  });
  const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
  const changes = `${activity.$['android:configChanges']}|${FOLLOWED_CHANGES}`;
  activity.$['android:configChanges'] = [...new Set(changes.split('|'))].join('|');
  return project;
});

const { Styles } = AndroidConfig;
const withTheme = withAndroidStyles(withManifest, (project) => {
  for (const [name, targetApi] of [
    // Android 15 breaks lines where React Native has not measured them, and the last word is lost.
    ['android:useBoundsForWidth', '35'],
    // In dark mode, Xiaomi's phones may invert light screens, and the colours of what is for sale.
    ['android:forceDarkAllowed', '29'],
  ] as const) {
    const item = { add: true, parent: Styles.getAppThemeGroup(), name, value: 'false', targetApi };
    project.modResults = Styles.assignStylesValue(project.modResults, item);
  }
  return project;
});

export default withGradleProperties(withTheme, (project) => {
  for (const item of project.modResults) {
    // The last check of a release needs more than the template gives.
    if (item.type === 'property' && item.key === 'org.gradle.jvmargs') {
      item.value = '-Xmx4096m -XX:MaxMetaspaceSize=1024m';
    }
  }
  return project;
});
