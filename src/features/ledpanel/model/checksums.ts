/** Both are the usual 32-bit checksums, which differ in their polynomial alone. */
function checksum(reversedPolynomial: number): (bytes: Uint8Array) => number {
  const table = Uint32Array.from({ length: 256 }, (_, byte) => {
    let value = byte;
    for (let bit = 0; bit < 8; bit += 1) {
      value = value & 1 ? reversedPolynomial ^ (value >>> 1) : value >>> 1;
    }
    return value;
  });
  return (bytes) => {
    let value = 0xffffffff;
    for (const byte of bytes) value = table[(value ^ byte) & 0xff]! ^ (value >>> 8);
    return ~value >>> 0;
  };
}

/** Of PNG files and pictures for iPixel panels. */
export const crc32 = checksum(0xedb88320);
/** Of all that iLEDColor panels get. */
export const crc32c = checksum(0x82f63b78);
