import { build, type Plugin } from 'esbuild';

/** Expo ships these as modules, but all that they export are types. */
const emptyDeclarations: Plugin = {
  name: 'empty-declarations',
  setup: ({ onLoad }) => onLoad({ filter: /ts-declarations[\\/]/ }, () => ({ contents: '' })),
};

/** Modules of the app as one script for a page, without the app around them. */
export async function bundleForPage(contents: string): Promise<string> {
  const { outputFiles } = await build({
    stdin: { contents, resolveDir: process.cwd() },
    bundle: true,
    write: false,
    format: 'iife',
    platform: 'browser',
    jsx: 'automatic',
    alias: { 'react-native': 'react-native-web' },
    plugins: [emptyDeclarations],
    resolveExtensions: ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'],
    define: {
      'process.env.NODE_ENV': '"production"',
      'process.env': '{"NODE_ENV":"production"}',
      __DEV__: 'false',
      global: 'globalThis',
    },
    logLevel: 'error',
  });
  return outputFiles[0]!.text;
}
