import { prepareZXingModule, ZXING_WASM_VERSION } from 'barcode-detector/ponyfill';

// `scripts/readerFiles.ts` puts it there; by itself the reader would fetch it from elsewhere.
const locateFile = (file: string) => `/code-reader-${ZXING_WASM_VERSION}/${file}`;

const overrides = { locateFile };

/** Some browsers read codes themselves. */
const readsItself = 'BarcodeDetector' in globalThis;

/** Ends when codes can be read. The camera's own reader would not tell that it can't. */
export async function prepareCodeReader(): Promise<void> {
  if (!readsItself) await prepareZXingModule({ overrides, fireImmediately: true });
}
