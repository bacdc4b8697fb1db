import { delMany, get, getMany, keys, promisifyRequest, set, type UseStore } from 'idb-keyval';
import type { Files } from './files.types';
import { openRows } from './openRows.web';
import { yieldToEventLoop } from './yieldToEventLoop.web';

interface StoredFile {
  content: Blob;
  modifiedAt: Date;
}

/** Its content lies in other files, which go with it. */
interface JoinedFile {
  parts: string[];
  modifiedAt: Date;
}

const database = openRows('kestrova-files', 'files');
let running = 0;

/** Chromium calls it so only when a page's share is used up, and not when the disk is full. */
const asQuotaError = (error: unknown) =>
  /Failed to write blobs|NO_SPACE/.test(String(error))
    ? new DOMException(String(error), 'QuotaExceededError')
    : error;

const rows: UseStore = async (mode, use) => {
  running += 1;
  try {
    return await database(mode, use);
  } catch (error) {
    throw asQuotaError(error);
  } finally {
    running -= 1;
  }
};

/** Completes when nothing is read or written, also not by the next step of a save. */
export async function filesAreQuiet(): Promise<void> {
  do await get('', database);
  while (running > 0);
}

/** No real address: the browser can't open it, but it tells our files from others. */
const documentsUri = 'file:///documents/';

async function storedFile(path: string): Promise<StoredFile | undefined> {
  const file = await get<StoredFile | JoinedFile>(path, rows);
  if (!file || 'content' in file) return file;
  const parts = await getMany<StoredFile>(file.parts, rows);
  const contents = parts.flatMap((part) => part?.content ?? []);
  return { ...file, content: new Blob(contents, { type: contents[0]?.type }) };
}

/** By its path, or by the address that begins with `documentsUri`. It isn't held in memory. */
export async function readFile(path: string): Promise<Blob> {
  const file = await storedFile(path.replace(documentsUri, ''));
  if (!file) throw new Error(`No such file: ${path}`);
  return file.content;
}

export function writeFile(path: string, content: Blob): Promise<void> {
  return set(path, { content, modifiedAt: new Date() } satisfies StoredFile, rows);
}

/** Makes one file of several without copying them, since there may be no room left, and deletes another one. */
export function joinFiles(parts: string[], path: string, deleted: string): Promise<void> {
  return rows('readwrite', (store) => {
    store.put({ parts, modifiedAt: new Date() } satisfies JoinedFile, path);
    store.delete(deleted);
    return promisifyRequest(store.transaction);
  });
}

/** A blob within another one costs the browser a message to its main process, and text has to be written anew. */
const PARTS_A_BLOB = 14;
/** To pack megabytes of text takes as long as many frames of the screen. */
const STEP_MS = 8;
let packedBefore: { parts: readonly string[]; blob: Blob }[] = [];

async function packed(parts: readonly string[]): Promise<Blob> {
  const now: typeof packedBefore = [];
  let start = performance.now();
  for (let from = 0; from < parts.length; from += PARTS_A_BLOB) {
    const few = parts.slice(from, from + PARTS_A_BLOB);
    const before = packedBefore[now.length];
    const isSame =
      before?.parts.length === few.length && few.every((part, at) => part === before.parts[at]);
    now.push(isSame ? before : { parts: few, blob: new Blob(few) });
    if (performance.now() - start < STEP_MS) continue;
    await yieldToEventLoop();
    start = performance.now();
  }
  packedBefore = now;
  return new Blob(now.map(({ blob }) => blob));
}

function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^.*?,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}

export const files: Files = {
  documentsUri,
  info: async (path) => {
    const file = await storedFile(path);
    return file ? { size: file.content.size, modifiedAt: file.modifiedAt } : null;
  },
  list: async (folder) => {
    const paths = await keys<string>(rows);
    const inside = paths.filter((path) => path.startsWith(`${folder}/`));
    return [...new Set(inside.map((path) => path.slice(folder.length + 1).split('/')[0]!))];
  },
  readText: async (path) => (await readFile(path)).text(),
  readBase64: async (path) => toBase64(await readFile(path)),
  writeText: async (path, text) => {
    running += 1;
    try {
      await writeFile(path, typeof text === 'string' ? new Blob([text]) : await packed(text));
    } finally {
      running -= 1;
    }
  },
  copyFrom: async (sourceUri, path) => {
    const isOurs = sourceUri.startsWith(documentsUri);
    const content = isOurs ? await readFile(sourceUri) : await (await fetch(sourceUri)).blob();
    await writeFile(path, content);
  },
  move: async (from, to) => {
    const content = await readFile(from);
    await rows('readwrite', (store) => {
      store.put({ content, modifiedAt: new Date() } satisfies StoredFile, to);
      store.delete(from);
      return promisifyRequest(store.transaction);
    });
  },
  delete: async (path) => {
    const file = await get<StoredFile | JoinedFile>(path, rows);
    await delMany([path, ...(file && 'parts' in file ? file.parts : [])], rows);
  },
};
