// Runs the app as Android resolves it. Every other test runs under Vitest.
const { transform } = require('jest-expo/android/jest-preset');

const SCRIPTS = '\\.[jt]sx?$';
const [babelJest, babelOptions] = transform[SCRIPTS];

const FAKED_MODULES = [
  'expo-camera',
  'expo-file-system',
  'expo-network',
  'expo-notifications',
  'expo-secure-store',
  'expo-sqlite',
  'expo-video',
  'react-native-google-cast',
  'react-native-quick-crypto',
  'react-native-view-shot',
  'react-native-webview',
];

module.exports = {
  preset: 'jest-expo/android',
  roots: ['<rootDir>/src', '<rootDir>/test'],
  // Without <rootDir>, whose brackets would be a pattern in a folder like "Ivro [2]".
  testMatch: ['**/test/android/**/*.phone.tsx'],
  // The preset calls it a success when no test is found.
  passWithNoTests: false,
  testTimeout: 300_000,
  testEnvironment: '<rootDir>/test/android/support/environment.js',
  setupFilesAfterEnv: ['@shopify/flash-list/jestSetup', '<rootDir>/test/android/support/phone-engine.ts'],
  resolver: 'react-native-reanimated/jest/resolver',
  cacheDirectory: '<rootDir>/node_modules/.cache/jest',
  transform: {
    [SCRIPTS]: [
      babelJest,
      { ...babelOptions, caller: { ...babelOptions.caller, supportsReactCompiler: true } },
    ],
  },
  transformIgnorePatterns: [
    '/node_modules/(?!(react-native|@react-native|expo|@expo|standard-navigation|@shopify|@noble|uqr))',
    '/node_modules/react-native-reanimated/plugin/',
    '/node_modules/@react-native/babel-preset/',
  ],
  moduleNameMapper: {
    ...Object.fromEntries(
      FAKED_MODULES.map((name) => [`^${name}$`, `<rootDir>/test/platform/native/${name}`]),
    ),
    '^expo/fetch$': '<rootDir>/test/platform/native/expo-fetch.ts',
    // The fakes take their hooks from Vitest.
    '^vitest$': '<rootDir>/test/android/support/hooks.js',
  },
};
