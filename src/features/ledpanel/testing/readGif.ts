/** The indices and colours of a GIF's one picture, by the format's rules and not by our encoder's. */
export function readGif(gif: Uint8Array): number[][] {
  const colors = 2 ** ((gif[10]! & 7) + 1);
  const palette = Array.from({ length: colors }, (_, index) => [
    ...gif.slice(13 + index * 3, 16 + index * 3),
  ]);
  let at = 13 + colors * 3 + 10;
  const codeSize = gif[at]!;
  const data: number[] = [];
  for (at += 1; gif[at] !== 0; at += gif[at]! + 1)
    data.push(...gif.slice(at + 1, at + 1 + gif[at]!));

  const clear = 2 ** codeSize;
  const start = () => Array.from({ length: clear + 2 }, (_, code) => [code]);
  let table = start();
  let width = codeSize + 1;
  let previous: number[] | null = null;
  const indices: number[] = [];
  let bit = 0;
  const next = () => {
    let code = 0;
    for (let index = 0; index < width; index += 1, bit += 1) {
      code |= ((data[bit >> 3]! >> (bit & 7)) & 1) << index;
    }
    return code;
  };
  for (let code = next(); code !== clear + 1; code = next()) {
    if (code === clear) {
      table = start();
      width = codeSize + 1;
      previous = null;
      continue;
    }
    const known: number[] | undefined = table[code];
    const entry: number[] = known ?? [...previous!, previous![0]!];
    indices.push(...entry);
    if (previous && table.length < 4096) table.push([...previous, entry[0]!]);
    if (table.length === 2 ** width && width < 12) width += 1;
    previous = entry;
  }
  return indices.map((index) => palette[index]!);
}
