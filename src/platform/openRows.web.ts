import { createStore, get, type UseStore } from 'idb-keyval';
import { logger } from '@/shared/logger';

/** Whoever has not answered by then never will: a slow device takes a second. */
const ANSWER_LIMIT_MS = 8000;

/** Decided by the first look into any of the stores. */
let isKept: Promise<boolean> | undefined;

/** Some browsers refuse a page its database, and some never answer. */
export async function isStoreKept(): Promise<boolean> {
  return isKept ?? true;
}

/** Rows that the browser keeps, or that last as long as the page where it keeps nothing. */
export function openRows(database: string, name: string): UseStore {
  const [kept, passing] = [createStore(database, name), createStore(database, name)];
  return async (mode, use) => {
    isKept ??= findOut(kept);
    return ((await isKept) ? kept : passing)(mode, use);
  };
}

async function findOut(rows: UseStore): Promise<boolean> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The database does not answer')), ANSWER_LIMIT_MS);
  });
  try {
    await Promise.race([get('', rows), limit]);
    return true;
  } catch (error) {
    logger.warn('[Storage] Nothing will be kept:', error);
    // It takes the place of the browser's own.
    // @ts-expect-error Its types are not where the package says.
    await import('fake-indexeddb/auto');
    return false;
  } finally {
    clearTimeout(timer);
  }
}
