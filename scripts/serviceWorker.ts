/** Has browsers keep the whole client in this folder, so that it opens without a network. */
export async function writeServiceWorker(folder: string): Promise<void> {
  // Slow to load, and few of the journeys that load this file need it.
  const { generateSW } = await import('workbox-build');
  const { warnings } = await generateSW({
    globDirectory: folder,
    globPatterns: ['**/*.{js,html,css,png,ico,svg,ttf,woff2,wasm}'],
    // By default it leaves out the assets of packages.
    globIgnores: ['sw.js', 'photo-reader-*/**', 'opencv-*/**'],
    // Larger than all else, they are kept when they are first needed: `startListOcr.web.ts`, `openCv.web.ts`.
    runtimeCaching: [
      {
        urlPattern: /\/photo-reader-/,
        handler: 'CacheFirst',
        options: { cacheName: 'photo-reader' },
      },
      {
        urlPattern: /\/opencv-/,
        handler: 'CacheFirst',
        // A newer version takes its place.
        options: { cacheName: 'opencv', expiration: { maxEntries: 1 } },
      },
    ],
    swDest: `${folder}/sw.js`,
    mode: 'production',
    inlineWorkboxRuntime: true,
    sourcemap: false,
    // The main script is larger than the default of 2 MB.
    maximumFileSizeToCacheInBytes: 20e6,
    // The hash in their names says all.
    dontCacheBustURLsMatching: /[.-][0-9a-f]{32}[.@]/,
    navigateFallback: '/index.html',
    // The app's start and the links that lead into it: `linking.ts`, `deepLinks.ts`. All else is the server's or the
    // proxy's, as a club's own terms.
    navigateFallbackAllowlist: [
      /^\/(\?|$)/,
      /^\/(athletes|connect|email|forgot-password|invite|login|main|register|reset-password|share|shot-detection|verify-email)(?=[/?]|$)/,
    ],
    // A newer version waits until no page runs the old one: `src/platform/appFiles.web.ts`.
    skipWaiting: false,
    // The very first page, too, gets its screens from here.
    clientsClaim: true,
  });
  if (warnings.length > 0) throw new Error(warnings.join('\n'));
}
