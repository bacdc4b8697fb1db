const preset = require('jest-expo/web/jest-preset');

module.exports = {
  preset: 'jest-expo/web',
  setupFilesAfterEnv: ['<rootDir>/src/testing/setUp.ts'],
  globalSetup: '<rootDir>/backend/testing/globalSetup.ts',
  globalTeardown: '<rootDir>/backend/testing/globalTeardown.ts',
  moduleNameMapper: {
    '^@/platform/bluetooth$': '<rootDir>/src/testing/memoryBluetooth',
    '^@/platform/keyValueStore$': '<rootDir>/src/testing/memoryKeyValueStore',
    '^@/platform/files$': '<rootDir>/src/testing/memoryFiles',
    '^@/platform/healthConnect$': '<rootDir>/src/testing/memoryHealthConnect',
    '^@/platform/secureStore$': '<rootDir>/src/testing/memorySecureStore',
    '^@/platform/positionWatch$': '<rootDir>/src/testing/memoryPosition',
    // Jest's web environment has no message channels.
    '^@/platform/yieldToEventLoop$': '<rootDir>/src/platform/yieldToEventLoop.ts',
    '^@react-native/assets-registry/registry$': 'react-native-web/asset-registry',
    '^@/(.*)$': '<rootDir>/src/$1',
  },
  // The server's packages that come as ES modules only, which Jest must translate.
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', '(?!(kysely|content-disposition|'),
  ),
  // Of a single test. A busy machine takes its time, and that is no fault of the code.
  testTimeout: 60_000,
  testMatch: ['<rootDir>/{src,backend,scripts}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/android'],
};
