import { version } from '@techstark/opencv-js/package.json';
import {
  DEFAULT_EXTRACT_OPTIONS,
  failedExtraction,
} from '@/features/tools/shotdetection/model/extraction';
import type { OpenCv } from './openCv.types';
import type { OpenCvAnswer, OpenCvTask } from './openCvWorker.types';

// `scripts/readerFiles.ts` puts both there.
const workerPath = '/openCvWorker.js';
const library = `/opencv-${version}/opencv.js`;

let worker: Worker | undefined;
let last: Promise<unknown> = Promise.resolve();

/** One after the other: the worker's answers don't say what they answer. */
function ask<Answer extends OpenCvAnswer>(task: Omit<OpenCvTask, 'library'>): Promise<Answer> {
  const answer = last.then(() => {
    worker ??= new Worker(workerPath);
    const asked = worker;
    return new Promise<Answer>((resolve, reject) => {
      asked.onmessage = ({ data }) => resolve(data);
      // Its file can't be loaded.
      asked.onerror = ({ message }) => {
        openCv.release();
        reject(new Error(message || `${workerPath} failed`));
      };
      asked.postMessage({ library, ...task });
    });
  });
  last = answer.catch(() => {});
  return answer;
}

export const openCv: OpenCv = {
  extractContours: async (photoUri, foreground, options = DEFAULT_EXTRACT_OPTIONS) => {
    try {
      const file = await (await fetch(photoUri)).blob();
      return await ask({ photo: { file, foreground, options } });
    } catch (error) {
      return failedExtraction(error);
    }
  },
  probe: async () => {
    try {
      return await ask({});
    } catch (error) {
      return { ok: false, message: failedExtraction(error).error! };
    }
  },
  release: () => {
    worker?.terminate();
    worker = undefined;
    last = Promise.resolve();
  },
};
