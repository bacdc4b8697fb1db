import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after } from 'node:test';
import { prepareZXingModule, type WriterOptions, writeBarcode } from 'zxing-wasm/writer';
import { giveBrowser } from './browsers';
import type { Device } from './device';

const film = join(tmpdir(), `kestrova-camera-${process.pid}.mjpeg`);

/** The devices of this file's journeys have a camera, which nobody has to allow. */
export function giveCamera(): void {
  giveBrowser(
    '--use-fake-ui-for-media-stream',
    '--use-fake-device-for-media-stream',
    `--use-file-for-fake-video-capture=${film}`,
  );
  after(() => rmSync(film, { force: true }));
}

const wasmBinary = new Uint8Array(
  readFileSync('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm'),
).buffer;

/** What the camera sees from its next start on. */
export async function holdToCamera(
  { context }: Device,
  text: string,
  format: WriterOptions['format'] = 'QRCode',
): Promise<void> {
  prepareZXingModule({ overrides: { wasmBinary } });
  const { svg, error } = await writeBarcode(text, { format, scale: 6 });
  if (error) throw new Error(error);
  const page = await context.newPage();
  await page.setViewportSize({ width: 640, height: 480 });
  await page.setContent(
    `<body style="display: grid; place-content: center; height: 95vh">${svg}</body>`,
  );
  const picture = await page.screenshot({ type: 'jpeg' });
  await page.close();
  // A film has at least two pictures.
  writeFileSync(film, Buffer.concat([picture, picture]));
}
