const expo = require('jest-expo/jest-preset');

const [, ...ignored] = expo.transformIgnorePatterns;

// The preset takes the files and branches of iOS, and compiles for an older engine.
const [babel, options] = expo.transform['\\.[jt]sx?$'];
const target = { platform: 'android', engine: 'hermes' };
const caller = { ...options.caller, ...target, supportsReactCompiler: true };
const source = [babel, { ...options, caller }];

module.exports = {
  ...expo,
  testMatch: ['<rootDir>/{src,backend,scripts}/**/*.test.{ts,tsx}'],
  // A copy of the project lies there.
  modulePathIgnorePatterns: ['<rootDir>/.cache/'],
  testEnvironment: '<rootDir>/tests/support/unit-environment.js',
  setupFiles: [...expo.setupFiles, '<rootDir>/tests/support/unit-setup.js'],
  moduleNameMapper: {
    // There is no device to keep a log on.
    '/log-file$': '<rootDir>/src/platform/log-file.web.ts',
    ...expo.moduleNameMapper,
    '^@/(.*)$': '<rootDir>/src/$1',
    '\\.css$': '<rootDir>/tests/support/empty.js',
  },
  haste: { ...expo.haste, defaultPlatform: 'android' },
  transform: { ...expo.transform, '\\.[jt]sx?$': source, '\\.mjs$': source },
  // What Node takes as it is need not be compiled.
  transformIgnorePatterns: [...ignored, '/node_modules/(.+/cjs|lodash|opentype\\.js|semver)/'],
  // A busy machine is no reason to fail.
  testTimeout: 180_000,
  // The query client keeps timers that would hold a finished run for minutes.
  forceExit: true,
};
