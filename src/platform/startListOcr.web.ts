import { createWorker, OEM, type Page, type Worker } from 'tesseract.js';
import { version } from 'tesseract.js/package.json';
import type { OcrReading } from '@/features/events/startlist/model/straightenPage';
import { logger } from '@/shared/logger';
import { legible, shrinkPhoto } from './imagePicker';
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

async function recognize(photoUri: string): Promise<OcrReading[] | 'missing'> {
  // The copy is of a kind that the reader knows, too, and lies as one sees it.
  const photo = await shrinkPhoto({ uri: photoUri, name: '', type: '' }, legible);
  let reader: Promise<Worker> | undefined;
  let limit: ReturnType<typeof setTimeout> | undefined;
  let isLoaded = false;
  try {
    return await new Promise((resolve, reject) => {
      const fail = (cause: unknown) => {
        if (isLoaded) return reject(cause);
        logger.warn('[StartListOcr] The photo reader could not be loaded:', cause);
        resolve('missing');
      };
      const waitOn = () => {
        clearTimeout(limit);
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
        return readBothWays(worker, photo.uri);
      };
      reader.then(read).then(resolve, fail);
    });
  } finally {
    clearTimeout(limit);
    reader?.then((worker) => worker.terminate()).catch(() => {});
    URL.revokeObjectURL(photo.uri);
  }
}

/** Neither way is always the better one: turned level by the reader, or as it lies. */
async function readBothWays(reader: Worker, photoUri: string): Promise<OcrReading[]> {
  // Else it writes to the console.
  await reader.setParameters({ debug_file: '/dev/null' });
  const readings: OcrReading[] = [];
  for (const rotateAuto of [true, false]) {
    const { data } = await reader.recognize(photoUri, { rotateAuto }, { blocks: true });
    readings.push(readingOf(data));
  }
  return readings;
}

function readingOf({ blocks }: Page): OcrReading {
  const lines = (blocks ?? []).flatMap(({ paragraphs }) =>
    paragraphs.flatMap(({ lines }) => lines),
  );
  return {
    words: lines.flatMap(({ words }) =>
      words.map(({ text, bbox: { x0, y0, x1, y1 } }) => ({
        text,
        x: x0,
        y: y0,
        w: x1 - x0,
        h: y1 - y0,
      })),
    ),
    baselines: lines.map(({ baseline: { x0, y0, x1, y1 } }) => [x0, y0, x1, y1]),
  };
}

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
