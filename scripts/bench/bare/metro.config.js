const { join } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');
const { withUniwindConfig } = require('uniwind/metro');

const packages = join(__dirname, '../../../node_modules');
const config = getDefaultConfig(__dirname);
config.watchFolders = [packages];
config.resolver.nodeModulesPaths = [packages];

module.exports = withUniwindConfig(config, {
  cssEntryFile: './global.css',
  dtsFile: '../../../.cache/bare-types.d.ts',
});
