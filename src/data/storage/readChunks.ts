import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { type ChunkManifest, chunkRowKey, logRowKey, manifestFor } from './chunks';

/** A value as it lies on the device: its text, and the edits logged beside a chunked list. */
export interface StoredText {
  text: string | null;
  log: string[];
  /** Something was stored and can't be read any more. */
  isLost?: boolean;
}

// Logs are short; a longer one is read on, block by block.
const LOG_BLOCK = 32;

/** Null when a chunk is missing, because it is lost or because a newer value has come. */
export async function readChunks(
  rows: KeyValueStore,
  key: string,
  manifest: ChunkManifest,
): Promise<StoredText | null> {
  const { generation, count } = manifest;
  const logBlock = (first: number) =>
    Array.from({ length: LOG_BLOCK }, (_, index) => logRowKey(key, generation, first + index));
  const chunkKeys = Array.from({ length: count }, (_, index) =>
    chunkRowKey(key, generation, index),
  );
  const read = await rows.multiGet([...chunkKeys, ...logBlock(0)]);
  const chunks = read.slice(0, count).map(([, text]) => text);
  if (chunks.includes(null)) return null;
  const log: string[] = [];
  let block = read.slice(count);
  for (;;) {
    for (const [, edits] of block) if (edits !== null) log.push(edits);
    if (block.some(([, edits]) => edits === null)) break;
    block = await rows.multiGet(logBlock(log.length));
  }
  // While the log was read on, the value may have been written anew and the log's end removed.
  const isStale = log.length >= LOG_BLOCK && (await rows.getItem(key)) !== manifestFor(manifest);
  return isStale ? null : { text: chunks.join(''), log };
}
