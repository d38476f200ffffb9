const { resolve } = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');
const { withUniwindConfig } = require('uniwind/metro');

const pages = process.env.BENCH_PAGES;
const packages = resolve(__dirname, '../../node_modules');

const config = getDefaultConfig(__dirname);
config.watchFolders = [packages, resolve(__dirname, '../../src')];
config.resolver.nodeModulesPaths = [packages];
config.cacheVersion = pages;

// As in the app, or the comparison would not be fair.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...asked) => {
  const options = await getTransformOptions(...asked);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

module.exports = withUniwindConfig(config, {
  cssEntryFile: pages === 'bare' ? './bare.css' : '../../src/global.css',
  dtsFile: '../../.cache/bench-types.d.ts',
});
