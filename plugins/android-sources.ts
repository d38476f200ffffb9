import { cpSync } from 'node:fs';

import {
  CodeGenerator,
  type ConfigPlugin,
  withDangerousMod,
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';

const FORGET_FOLLOWED_LINK = `    // Android keeps the link that started the app, and gives it again after it has ended the process.
    val isFromHistory = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromHistory) intent.data = null`;

const KEEP_SPLASH_SCREEN_OUT = `    // Android 12 and 13 hand the splash screen to whoever listens for its end. The package stops listening
    // when the user leaves the app, and a splash screen that nobody takes away would cover it for ever.
    if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
      splashScreen.clearOnExitAnimationListener()
    }`;

const KEEP_NEW_LINK = `
  override fun onNewIntent(intent: Intent) {
    // A link can come before the app's scripts run, which then look for it here.
    setIntent(intent)
    super.onNewIntent(intent)
  }

  override fun onStop() {
    super.onStop()
    // Once something is drawn, the scripts have followed it; restarted by an update, they would do so again.
    if ((reactDelegate?.reactRootView?.childCount ?: 0) > 0) intent.data = null
  }`;

const SURVIVE_PHOTOS = `
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: Intent?) {
    // The cropper answers so for a photo that it cannot open, but not for one that it had no room to save.
    // The picker would look for the cropped photo all the same, and end the app.
    val isLost = resultCode == 204 || cacheDir.usableSpace < 64L * 1024 * 1024
    if (isLost && data?.hasExtra("CROP_IMAGE_EXTRA_RESULT") == true) {
      reactHost?.currentReactContext?.emitDeviceEvent("photoNotCropped")
      super.onActivityResult(requestCode, RESULT_CANCELED, null)
    } else {
      super.onActivityResult(requestCode, resultCode, data)
    }
  }`;

const KEEP_PARENTS = `    // Without these, a view can be looked for below a parent that it has left, and all screens go blank.
    com.facebook.react.internal.featureflags.ReactNativeFeatureFlags.dangerouslyForceOverride(
      object : com.facebook.react.internal.featureflags.ReactNativeNewArchitectureFeatureFlagsDefaults() {
        override fun fixDifferentiatorParentTagForUnflattenCase() = true
        override fun fixFindShadowNodeByTagRaceCondition() = true
      }
    )`;

/** Lays the folder `android` beside this file over the generated project, and puts it to use. */
const withAndroidSources: ConfigPlugin = (config) => {
  config = withDangerousMod(config, [
    'android',
    (project) => {
      const { projectRoot, platformProjectRoot } = project.modRequest;
      const target = `${platformProjectRoot}/app/src/main`;
      cpSync(`${projectRoot}/plugins/android`, target, { recursive: true });
      return project;
    },
  ]);
  config = withMainApplication(config, (project) => {
    // Its package stays the same when the app gets another id.
    const install = '    com.parvelo.app.NetworkClient.install()';
    insert(project.modResults, 'network client', /loadReactNative\(/, install);
    insert(project.modResults, 'view parents', /\.onApplicationCreate\(/, KEEP_PARENTS);
    return project;
  });
  return withMainActivity(config, (project) => {
    insert(project.modResults, 'intent', /^import android/, 'import android.content.Intent');
    insert(project.modResults, 'followed link', /super\.onCreate\(/, FORGET_FOLLOWED_LINK);
    insert(project.modResults, 'splash screen', /super\.onCreate\(/, KEEP_SPLASH_SCREEN_OUT);
    insert(project.modResults, 'new link', /^}/, KEEP_NEW_LINK);
    insert(project.modResults, 'photos', /^}/, SURVIVE_PHOTOS);
    return project;
  });
};

/** Before the first line that matches; once, however often the project is generated. */
function insert(file: { contents: string }, tag: string, anchor: RegExp, newSrc: string): void {
  const options = { tag, anchor, newSrc, offset: 0, comment: '//' };
  file.contents = CodeGenerator.mergeContents({ ...options, src: file.contents }).contents;
}

export default withAndroidSources;
