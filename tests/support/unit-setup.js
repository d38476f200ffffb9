/* global jest */
const { dirname } = require('node:path');

// By this, packages know a phone.
Object.defineProperty(global, 'navigator', {
  value: { product: 'ReactNative' },
  configurable: true,
});

jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
// Without its native module, the key-value store brings its own store in memory.
jest.mock('react-native-nitro-modules', () => ({ NitroModules: {} }));
jest.mock('expo-crypto', () => ({ randomUUID: require('node:crypto').randomUUID }));
jest.doMock(`${dirname(require.resolve('expo-file-system'))}/ExpoFileSystem`, () =>
  require('./native-files'),
);
jest.doMock('expo-file-system/legacy', () => require('./native-files').legacy);
const secureStore = require('./native-secure-store');
jest.doMock('expo-secure-store', () => secureStore);
jest.doMock('expo-notifications', () => require('./native-notifications'));
jest.mock('expo-constants', () => ({
  ...jest.requireActual('expo-constants'),
  __esModule: true,
  default: { expoConfig: { scheme: 'parvelo' }, executionEnvironment: 'standalone' },
}));
// Tests that draw run in drawing-environment.js, which brings this global.
jest.mock('@shopify/react-native-skia', () =>
  require('@shopify/react-native-skia/lib/module/mock').Mock(global.CanvasKit),
);
Object.assign(globalThis.expo.modules, require('./native-images'));
require('react-native-reanimated').setUpTests();

for (const [name, value] of Object.entries(globalThis.nodeFetch)) {
  Object.defineProperty(globalThis, name, { value, configurable: true, writable: true });
}

// Node clears away a time limit that nothing but AbortSignal.any holds, and then it never ends.
const { timeout } = AbortSignal;
const limits = [];
AbortSignal.timeout = (time) => {
  limits.push(timeout.call(AbortSignal, time));
  return limits.at(-1);
};

// On a phone and in a browser these are always there.
global.requestIdleCallback = (callback) =>
  setTimeout(() => callback({ didTimeout: false, timeRemaining: () => 50 }));
global.cancelIdleCallback = clearTimeout;
