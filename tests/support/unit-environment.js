const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env.js');

const NAMES = ['fetch', 'FormData', 'Headers', 'Request', 'Response', 'Blob', 'File'];

/**
 * The preset puts stubs in place of fetch and its friends, so a call to a live local server would
 * seem to work without sending anything. This hands Node's own ones to the setup file.
 */
module.exports = class UnitEnvironment extends ReactNativeEnvironment {
  constructor(config, context) {
    super(config, context);
    const own = Object.fromEntries(NAMES.map((name) => [name, globalThis[name]]));
    this.global.nodeFetch = own;
  }
};
