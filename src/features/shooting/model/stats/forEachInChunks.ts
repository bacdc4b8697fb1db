import { yieldToEventLoop } from '@/platform/yieldToEventLoop';

/** One item after the other; between two chunks, whatever waits has the thread. */
export async function forEachInChunks<Item>(
  items: readonly Item[],
  chunkSize: number,
  handle: (item: Item, index: number) => void,
): Promise<void> {
  for (const [index, item] of items.entries()) {
    if (index > 0 && index % chunkSize === 0) await yieldToEventLoop();
    handle(item, index);
  }
}
