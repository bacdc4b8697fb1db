import type { OcrWord } from '@/features/events/startlist/model/ocrLines';

/** In pixels, of the longer side: lines of print still stand apart. */
const SIDE = 800;

/** Of 255. Print in a shadow has it, the grain of wood hardly. */
const CONTRAST = 24;

/** In pixels. What goes on for longer is a line of the table, or a board below the paper. */
const LONGEST = 12;

/** So many tell how the lines run. */
const ENOUGH = 6000;

/** Where something dark and narrow ends above something light, as letters do on the line that they stand on. */
export function findLetterFeet(photo: ImageBitmap): OcrWord[] {
  const scale = Math.max(photo.width, photo.height) / SIDE;
  const [width, height] = [Math.round(photo.width / scale), Math.round(photo.height / scale)];
  const context = new OffscreenCanvas(width, height).getContext('2d')!;
  context.imageSmoothingQuality = 'high';
  context.drawImage(photo, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  // Green is nearly the lightness.
  const lightness = (x: number, y: number) => data[4 * (y * width + x) + 1]!;
  const feet: OcrWord[] = [];
  /** How far each edge goes on to the left, by its height. */
  let lengths = new Uint16Array(height + 1);
  for (let x = 0; x < width; x++) {
    const here = new Uint16Array(height + 1);
    for (let y = 1; y < height - 1; y++) {
      if (lightness(x, y + 1) - lightness(x, y) < CONTRAST) continue;
      here[y] = 1 + Math.max(lengths[y - 1]!, lengths[y]!, lengths[y + 1]!);
      if (here[y]! > LONGEST) continue;
      feet.push({ text: '', x: x * scale, y: y * scale, w: 0, h: 4 * scale });
    }
    lengths = here;
  }
  const each = Math.ceil(feet.length / ENOUGH);
  return feet.filter((_, index) => index % each === 0);
}
