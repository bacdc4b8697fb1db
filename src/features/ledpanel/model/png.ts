import { zlibSync } from 'fflate';
import { bigEndian } from './bytes';
import { crc32 } from './checksums';

const SIGNATURE = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a];
/** Eight bits a colour, red, green and blue, not interlaced. */
const PICTURE_FORM = [8, 2, 0, 0, 0];

function createChunk(type: string, data: ArrayLike<number>): number[] {
  const content = [...[...type].map((letter) => letter.charCodeAt(0)), ...Array.from(data)];
  return [
    ...bigEndian(data.length, 4),
    ...content,
    ...bigEndian(crc32(Uint8Array.from(content)), 4),
  ];
}

/** Of three bytes an LED. */
export function createSimplePng(rgb: Uint8Array, width: number, height: number): Uint8Array {
  // A zero before each row says that it is stored as it is.
  const rows = new Uint8Array(height * (1 + width * 3));
  for (let row = 0; row < height; row += 1) {
    rows.set(rgb.subarray(row * width * 3, (row + 1) * width * 3), row * (1 + width * 3) + 1);
  }
  return Uint8Array.from([
    ...SIGNATURE,
    ...createChunk('IHDR', [...bigEndian(width, 4), ...bigEndian(height, 4), ...PICTURE_FORM]),
    ...createChunk('IDAT', zlibSync(rows, { level: 9 })),
    ...createChunk('IEND', []),
  ]);
}
