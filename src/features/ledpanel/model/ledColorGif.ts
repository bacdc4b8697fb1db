import { littleEndian } from './bytes';
import { type PanelPixel, pixelsByPlace } from './panelFrames';

const MOST_COLORS = 256;
const MOST_CODES = 4096;
const BLOCK = 255;

/** Packs codes of changing width, the lowest bit first. */
class BitWriter {
  private readonly bytes: number[] = [];
  private waiting = 0;
  private count = 0;

  write(code: number, bits: number): void {
    this.waiting |= code << this.count;
    this.count += bits;
    while (this.count >= 8) {
      this.bytes.push(this.waiting & 0xff);
      this.waiting >>>= 8;
      this.count -= 8;
    }
  }

  /** The data as blocks, each behind its length, and a zero at the end. */
  finish(): number[] {
    if (this.count > 0) this.bytes.push(this.waiting & 0xff);
    const blocks: number[] = [];
    for (let at = 0; at < this.bytes.length; at += BLOCK) {
      const block = this.bytes.slice(at, at + BLOCK);
      blocks.push(block.length, ...block);
    }
    return [...blocks, 0];
  }
}

export function lzwCompress(indices: ArrayLike<number>, colors: number): number[] {
  const codeSize = Math.max(2, Math.ceil(Math.log2(Math.max(2, colors))));
  const clear = 2 ** codeSize;
  const bits = new BitWriter();
  let codes = new Map<number, number>();
  let width = codeSize + 1;
  let next = clear + 2;
  bits.write(clear, width);
  let prefix = indices[0] ?? 0;
  for (let at = 1; at < indices.length; at += 1) {
    const index = indices[at]!;
    const pair = prefix * MOST_COLORS + index;
    const known = codes.get(pair);
    if (known !== undefined) {
      prefix = known;
      continue;
    }
    bits.write(prefix, width);
    codes.set(pair, next);
    next += 1;
    if (2 ** width < next && width < 12) width += 1;
    else if (next >= MOST_CODES) {
      bits.write(clear, width);
      codes = new Map();
      width = codeSize + 1;
      next = clear + 2;
    }
    prefix = index;
  }
  bits.write(prefix, width);
  bits.write(clear + 1, width);
  return [codeSize, ...bits.finish()];
}

/** One still picture. Colours beyond the 256th are black. */
export function encodeIledColorGif(
  pixels: readonly PanelPixel[],
  width: number,
  height: number,
): Uint8Array {
  const byPlace = pixelsByPlace(pixels, width, height);
  const palette = [[0, 0, 0]];
  const known = new Map([['0,0,0', 0]]);
  const indices = Array.from({ length: width * height }, (_, place) => {
    const color = byPlace.get(place);
    if (!color) return 0;
    const rgb = [color.r, color.g, color.b];
    const name = rgb.join();
    let index = known.get(name);
    if (index === undefined) {
      index = palette.length < MOST_COLORS ? palette.push(rgb) - 1 : 0;
      known.set(name, index);
    }
    return index;
  });
  const tableBits = Math.max(1, Math.ceil(Math.log2(palette.length)));
  const size = [...littleEndian(width, 2), ...littleEndian(height, 2)];
  return Uint8Array.from([
    ...[...'GIF89a'].map((letter) => letter.charCodeAt(0)),
    ...size,
    0x80 + 17 * (tableBits - 1),
    0,
    0,
    ...Array.from({ length: 2 ** tableBits }, (_, index) => palette[index] ?? [0, 0, 0]).flat(),
    0x2c,
    0,
    0,
    0,
    0,
    ...size,
    0,
    ...lzwCompress(indices, 2 ** tableBits),
    0x3b,
  ]);
}
