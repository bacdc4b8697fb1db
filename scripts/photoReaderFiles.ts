import { copyFileSync, mkdirSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';
import { version } from 'tesseract.js/package.json';

const files = [
  'tesseract.js/dist/worker.min.js',
  'tesseract.js-core/tesseract-core-simd-lstm.wasm.js',
  '@tesseract.js-data/eng/4.0.0_best_int/eng.traineddata.gz',
];

/**
 * Has Expo serve and export what browsers read photos with: `src/platform/startListOcr.web.ts`. The
 * version is in the address because browsers keep these files for good.
 */
export function providePhotoReader(): void {
  const folder = join('public', `photo-reader-${version}`);
  rmSync('public', { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  for (const file of files) copyFileSync(join('node_modules', file), join(folder, basename(file)));
}
