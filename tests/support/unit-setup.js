/* global jest */
jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
// Without its native module, the key-value store brings its own store in memory.
jest.mock('react-native-nitro-modules', () => ({ NitroModules: {} }));
jest.mock('expo-crypto', () => ({ randomUUID: require('node:crypto').randomUUID }));
require('react-native-reanimated').setUpTests();

for (const [name, value] of Object.entries(globalThis.nodeFetch)) {
  Object.defineProperty(globalThis, name, { value, configurable: true, writable: true });
}
