/** The longest value, in characters, that is stored whole in one row. */
export const CHUNK_SIZE = 262_144;

export const CHUNK_MARK = '#chunk#';

/** Stands under the key of a value that lies in chunk rows. */
export interface ChunkManifest {
  generation: string;
  count: number;
}

const MANIFEST = /^@@chunked:([a-z0-9]+):(\d+)@@$/;

let generationsMade = 0;

/** Names that never repeat within a process: the time, then a counter. */
export function newGeneration(now = Date.now()): string {
  const generation = now.toString(36) + generationsMade.toString(36);
  generationsMade += 1;
  return generation;
}

export function manifestFor({ generation, count }: ChunkManifest): string {
  return `@@chunked:${generation}:${count}@@`;
}

/** Null for a row that holds a plain value. */
export function parseManifest(row: string | null): ChunkManifest | null {
  const match = row && row.length < 200 ? MANIFEST.exec(row) : null;
  const count = Number(match?.[2]);
  return match && count > 0 ? { generation: match[1]!, count } : null;
}

export function chunkRowKey(key: string, generation: string, index: number): string {
  return `${key}${CHUNK_MARK}${generation}#${index}`;
}

export function logRowKey(key: string, generation: string, index: number): string {
  return `${key}${CHUNK_MARK}${generation}#log${index}`;
}

/** Whose chunk or log row this is; null for any other row. */
export function generationOfRow(row: string): { key: string; generation: string } | null {
  const mark = row.indexOf(CHUNK_MARK);
  if (mark < 0) return null;
  const rest = row.slice(mark + CHUNK_MARK.length);
  const end = rest.indexOf('#');
  return end > 0 ? { key: row.slice(0, mark), generation: rest.slice(0, end) } : null;
}

export function splitIntoChunks(text: string): string[] {
  const chunks: string[] = [];
  let start = 0;
  while (start < text.length) {
    let end = Math.min(start + CHUNK_SIZE, text.length);
    // A character of two units must not be cut apart: half of one can't be stored.
    if (end < text.length && isLeadingSurrogate(text.charCodeAt(end - 1))) end -= 1;
    chunks.push(text.slice(start, end));
    start = end;
  }
  return chunks;
}

function isLeadingSurrogate(unit: number): boolean {
  return unit >= 0xd800 && unit <= 0xdbff;
}

/** A list's JSON text in pieces of some rows each, so that it never stands in memory as a whole. */
export function* jsonPieces(rows: readonly unknown[]): Generator<string> {
  for (let start = 0; start < rows.length; start += 500) {
    const text = JSON.stringify(rows.slice(start, start + 500));
    yield (start === 0 ? '[' : ',') + text.slice(1, -1);
  }
  yield rows.length === 0 ? '[]' : ']';
}
