import { createWorker, OEM, type Page, type Worker } from 'tesseract.js';
import { version } from 'tesseract.js/package.json';
import { findLineSlopes } from '@/features/events/startlist/model/lineSlopes';
import { median, type OcrReading } from '@/features/events/startlist/model/ocrLines';
import { logger } from '@/shared/logger';
import { eraseTableLines } from './eraseTableLines';
import { findLetterFeet } from './findLetterFeet';
import { legible, shrinkPhoto } from './imagePicker';
import { levelPhoto } from './levelPhoto';
import type { StartListOcr } from './startListOcr.types';

/** `scripts/readerFiles.ts` puts the files there. */
const folder = `/photo-reader-${version}`;
const workerPath = `${folder}/worker.min.js`;
const corePath = `${folder}/tesseract-core-simd-lstm.wasm.js`;

/** It tells of its progress all the time; where something keeps it from working, it says nothing at all. */
const SILENCE_LIMIT_MS = 60_000;

const files = [workerPath, corePath, `${folder}/eng.traineddata.gz`];

/** The service worker answers from what is kept here: `scripts/serviceWorker.ts`. */
const openKept = () => caches.open('photo-reader');

async function keepFiles(): Promise<void> {
  const kept = await openKept();
  for (const file of files) {
    if (!(await kept.match(file))) await kept.add(file);
  }
  // Of an older version.
  const old = (await kept.keys()).filter(({ url }) => !url.includes(`${folder}/`));
  await Promise.all(old.map((file) => kept.delete(file)));
}

async function recognize(photoUri: string, signal?: AbortSignal): Promise<OcrReading | 'missing'> {
  // The copy is of a kind that the reader knows, too, and lies as one sees it.
  const photo = await shrinkPhoto({ uri: photoUri, name: '', type: '' }, legible);
  let reader: Promise<Worker> | undefined;
  let limit: ReturnType<typeof setTimeout> | undefined;
  let isLoaded = false;
  try {
    return await new Promise((resolve, reject) => {
      signal?.throwIfAborted();
      signal?.addEventListener('abort', () => reject(signal.reason));
      const fail = (cause: unknown) => {
        if (isLoaded) return reject(cause);
        logger.warn('[StartListOcr] The photo reader could not be loaded:', cause);
        resolve('missing');
      };
      const waitOn = () => {
        clearTimeout(limit);
        if (signal?.aborted) return;
        limit = setTimeout(fail, SILENCE_LIMIT_MS, new Error('The photo reader is silent'));
      };
      waitOn();
      reader = createWorker('eng', OEM.LSTM_ONLY, {
        workerPath,
        corePath,
        langPath: folder,
        workerBlobURL: false,
        cacheMethod: 'none',
        logger: waitOn,
        errorHandler: fail,
      });
      const read = (worker: Worker) => {
        isLoaded = true;
        return readLevelled(worker, photo.uri);
      };
      reader.then(read).then(resolve, fail);
    });
  } finally {
    clearTimeout(limit);
    reader?.then((worker) => worker.terminate()).catch(() => {});
    URL.revokeObjectURL(photo.uri);
  }
}

/** In percent. The boxes of words that it is less sure of lie where it took a line to be. */
const SURE = 60;

const longerOf = (words: readonly ReadWord[]) =>
  words.filter(({ text, confidence }) => confidence > SURE && text.length > 2);

/** On a page that lies on its side it is sure of some short words, and of hardly any longer one. */
const isUpright = (words: readonly ReadWord[]) => longerOf(words).length >= 8;

/** They are read as letters, and can hide most of the words. */
const hasTableLines = (words: readonly ReadWord[]) =>
  words.filter(({ text }) => /^[|[\]]|[|[\]]$/.test(text)).length * 10 > words.length;

/** In pixels down for each one across. So little disturbs nobody. */
const LEVEL = 0.02;

/** Lines that lean are read badly, if at all: the page is set level by its letters' feet before. */
async function readLevelled(reader: Worker, photoUri: string): Promise<OcrReading> {
  await reader.setParameters({
    // Else it writes to the console.
    debug_file: '/dev/null',
    // Sauvola's: it tells letters from paper in shadows, too.
    thresholding_method: '2',
  });
  const read = async (page: OffscreenCanvas) => {
    const { data } = await reader.recognize(page, {}, { blocks: true });
    return wordsOf(data);
  };
  const photo = await createImageBitmap(await (await fetch(photoUri)).blob());
  const page = levelPhoto(photo, findLineSlopes(findLetterFeet(photo)));
  photo.close();
  const words = await read(page);
  const longer = longerOf(words);
  const hasLines = longer.length > 0 && hasTableLines(words);
  if (!isUpright(words) && !hasLines) return { words: [] };

  const readAgain = async () => {
    if (hasLines) {
      eraseTableLines(page, median(longer.map(({ text, w }) => w / text.length)));
      return read(page);
    }
    // Where something else was taken for letters, the words know better.
    const slopes = findLineSlopes(words.filter(({ confidence }) => confidence > SURE));
    const ends = [slopes.atTop, slopes.atTop + slopes.growth * page.height];
    return ends.every((slope) => Math.abs(slope) < LEVEL) ? [] : read(levelPhoto(page, slopes));
  };
  const again = await readAgain();
  const better = longerOf(again).length > longer.length ? again : words;
  return { words: isUpright(better) ? better : [] };
}

type ReadWord = ReturnType<typeof wordsOf>[number];

const wordsOf = ({ blocks }: Page) =>
  (blocks ?? [])
    .flatMap(({ paragraphs }) => paragraphs.flatMap(({ lines }) => lines))
    .flatMap(({ words }) => words)
    .map(({ text, confidence, bbox: { x0, y0, x1, y1 } }) => ({
      text,
      confidence,
      x: x0,
      y: y0,
      w: x1 - x0,
      h: y1 - y0,
    }));

export const startListOcr: StartListOcr = {
  // Some windows keep nothing. Without a network the next opening tries again.
  prepare: () => void keepFiles().catch(() => {}),
  isPrepared: async () => {
    try {
      const kept = await openKept();
      const found = await Promise.all(files.map((file) => kept.match(file)));
      return found.every(Boolean);
    } catch {
      return false;
    }
  },
  recognize,
};
