export const littleEndian = (value: number, size: 2 | 4) =>
  Array.from({ length: size }, (_, byte) => (value >>> (8 * byte)) & 0xff);
export const bigEndian = (value: number, size: 2 | 4) => littleEndian(value, size).reverse();

export const readBigEndian = (bytes: ArrayLike<number>, at: number, size: 2 | 4) =>
  Array.from({ length: size }, (_, byte) => bytes[at + byte]!).reduce(
    (value, byte) => value * 256 + byte,
    0,
  );

export function slices(bytes: Uint8Array, size: number): Uint8Array[] {
  const count = Math.ceil(bytes.length / size);
  return Array.from({ length: count }, (_, index) => bytes.slice(index * size, (index + 1) * size));
}

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

export function toBase64(bytes: Uint8Array): string {
  let text = '';
  for (let at = 0; at < bytes.length; at += 3) {
    const group = (bytes[at]! << 16) | ((bytes[at + 1] ?? 0) << 8) | (bytes[at + 2] ?? 0);
    const letters = [18, 12, 6, 0].map((shift) => ALPHABET[(group >>> shift) & 63]!);
    text += letters.slice(0, bytes.length - at + 1).join('');
  }
  return text.padEnd(Math.ceil(text.length / 4) * 4, '=');
}

/** Never fails: what no base64 text holds counts as "A". */
export function fromBase64(text: string): Uint8Array {
  const letters = text.replaceAll('=', '');
  const bytes = new Uint8Array(Math.floor((3 * letters.length) / 4));
  const valueAt = (at: number) => Math.max(0, ALPHABET.indexOf(letters[at] ?? 'A'));
  for (let at = 0; at < bytes.length; at += 1) {
    const [letter, shift] = [Math.floor((at * 4) / 3), 2 * ((at % 3) + 1)];
    bytes[at] = (valueAt(letter) << shift) | (valueAt(letter + 1) >>> (6 - shift));
  }
  return bytes;
}
