import { cpSync } from 'node:fs';

import {
  CodeGenerator,
  type ConfigPlugin,
  withDangerousMod,
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';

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
  // The package of these sources stays the same when the app gets another id.
  config = withMainApplication(config, (project) => {
    const { contents } = CodeGenerator.mergeContents({
      src: project.modResults.contents,
      newSrc: '    com.parvelo.app.ReactNativeSetup.complete()',
      tag: 'setup',
      anchor: /loadReactNative\(/,
      offset: 1,
      comment: '    //',
    });
    project.modResults.contents = contents;
    return project;
  });
  return withMainActivity(config, (project) => {
    project.modResults.contents = project.modResults.contents
      .replace(': ReactActivity()', ': com.parvelo.app.AppActivity()')
      .replace('super.onCreate(null)', 'super.onCreate(savedInstanceState)');
    return project;
  });
};

export default withAndroidSources;
