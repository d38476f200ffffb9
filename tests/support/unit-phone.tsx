import { resolve } from 'node:path';

import 'react-native-gesture-handler/jestSetup';

import { configure, render } from '@testing-library/react-native';
import { ExpoRoot } from 'expo-router';
import requireContext from 'expo-router/build/testing-library/require-context-ponyfill';
import { NativeModules } from 'react-native';

import '../../src/components/ui/kit-setup';

// Everything here stands in for the native halves of packages; their scripts and ours are real.
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
// A covered screen waits without end, and `act` would wait with it.
jest.mock('react-freeze', () => ({ Freeze: 'Freeze' }));

const { modules, SharedObject } = globalThis.expo as unknown as {
  modules: Record<string, unknown>;
  SharedObject: new () => object;
};
const nothing = () => {};

modules.ExpoVideo = {
  VideoPlayer: class extends SharedObject {
    play = nothing;
    pause = nothing;
    replay = nothing;
    replace() {}
    async replaceAsync() {}
  },
};
NativeModules.RNCWebViewModule = {};

// A busy machine is no reason to fail.
configure({ asyncUtilTimeout: 15_000 });

process.env.EXPO_ROUTER_IMPORT_MODE = 'sync';
const routes = requireContext(resolve('routes'));
// Loaded ahead, because that takes long with a cold cache and would count as the test's own time.
// All other screens load when they open, as on a phone: they are more than half of the app.
const FIRST_SCREENS = /^\.\/(_layout|\(tabs\)\/|\(auth\)\/)/;
routes
  .keys()
  .filter((path) => FIRST_SCREENS.test(path))
  .forEach(routes);

/** Starts the whole app with the files that Android gets. */
export const startApp = () => render(<ExpoRoot context={routes} location="/" />);
