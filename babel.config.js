module.exports = (api) => {
  api.cache(true);
  return {
    presets: [
      [
        'babel-preset-expo',
        // Compiled components keep what a call gave for the same arguments. A written date depends on
        // the language and on today as well, so only components that say 'use memo' are compiled.
        { 'react-compiler': { compilationMode: 'annotation' } },
      ],
    ],
    // Jest's modules know no import().
    env: { test: { plugins: ['@babel/plugin-transform-dynamic-import'] } },
  };
};
