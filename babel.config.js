module.exports = function babelConfig(api) {
  api.cache(true);
  return {
    presets: [
      [
        'babel-preset-expo',
        {
          // A function that the compiler moves out of its component is lost to the animation thread.
          'react-compiler': { environment: { enableFunctionOutlining: false } },
        },
      ],
    ],
  };
};
