const { getDefaultConfig } = require('expo/metro-config');
const { withUniwindConfig } = require('uniwind/metro');

const config = getDefaultConfig(__dirname);

// Build settings are written into the code, so a changed value must not find old results.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
);

// A module runs when something of it is first used, so the start does not pay for every feature.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...asked) => {
  const options = await getTransformOptions(...asked);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// The browser's build of the drawing library.
config.resolver.assetExts.push('wasm');

// The schema package brings its messages in fifty languages, and the app shows none of them.
config.resolver.resolveRequest = (context, name, platform) =>
  name === '../locales/index.js' && context.originModulePath.includes('/zod/')
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = withUniwindConfig(config, {
  cssEntryFile: './src/global.css',
  dtsFile: './src/uniwind-types.d.ts',
});
