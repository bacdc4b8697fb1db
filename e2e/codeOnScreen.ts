import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import type { Device } from './device';

/** What a scanner that knows only dark on white reads from the device's screen. */
export async function codeOnScreen({ page }: Device): Promise<string | undefined> {
  const wasm = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm');
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasm).buffer } });
  // Its dialog may still be on its way in.
  const picture = new Uint8Array(await page.screenshot({ animations: 'disabled' }));
  const found = await readBarcodes(picture, { formats: ['QRCode'], tryInvert: false });
  return found[0]?.text;
}
