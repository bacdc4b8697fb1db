import { copyFileSync, mkdirSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';
import { version as openCvVersion } from '@techstark/opencv-js/package.json';
import { ZXING_WASM_VERSION } from 'barcode-detector/ponyfill';
import { buildSync } from 'esbuild';
import { version } from 'tesseract.js/package.json';

/** Each folder's version is in its address because browsers keep these files for good. */
const folders = {
  /** Reads photographed start lists: `src/platform/startListOcr.web.ts`. */
  [`photo-reader-${version}`]: [
    'tesseract.js/dist/worker.min.js',
    'tesseract.js-core/tesseract-core-simd-lstm.wasm.js',
    '@tesseract.js-data/eng/4.0.0_best_int/eng.traineddata.gz',
  ],
  /** Reads labels and bar codes: `src/platform/prepareCodeReader.web.ts`. */
  [`code-reader-${ZXING_WASM_VERSION}`]: ['zxing-wasm/dist/reader/zxing_reader.wasm'],
  /** Finds shots on photographed targets: `src/platform/openCv.web.ts`. */
  [`opencv-${openCvVersion}`]: ['@techstark/opencv-js/dist/opencv.js'],
};

/** Has Expo serve and export what browsers read photos and codes with. */
export function provideReaders(): void {
  rmSync('public', { recursive: true, force: true });
  for (const [name, files] of Object.entries(folders)) {
    const folder = join('public', name);
    mkdirSync(folder, { recursive: true });
    for (const file of files) {
      copyFileSync(join('node_modules', file), join(folder, basename(file)));
    }
  }
  buildSync({
    entryPoints: ['src/platform/openCvWorker.ts'],
    outfile: 'public/openCvWorker.js',
    bundle: true,
    minify: true,
  });
}
