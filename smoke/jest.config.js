const preset = require('jest-expo/android/jest-preset');

module.exports = {
  ...preset,
  rootDir: '..',
  testMatch: ['<rootDir>/smoke/**/*.test.tsx'],
  // The first keeps Node's `fetch` before the preset puts the phone's in its place.
  setupFiles: [
    '<rootDir>/smoke/keepFetch.js',
    ...preset.setupFiles,
    'react-native-gesture-handler/jestSetup',
    '<rootDir>/smoke/setup.ts',
  ],
  resolver: 'react-native-reanimated/jest/resolver',
  moduleNameMapper: {
    // The first that fits counts, and the preset knows the paths as well.
    '^@/platform/files$': '<rootDir>/src/testing/memoryFiles',
    ...preset.moduleNameMapper,
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', '(?!(kysely|content-disposition|@tabler|'),
  ),
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android'],
  testTimeout: 180_000,
};
