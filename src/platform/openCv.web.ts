import { version } from '@techstark/opencv-js/package.json';
import {
  DEFAULT_EXTRACT_OPTIONS,
  failedExtraction,
} from '@/features/tools/shotdetection/model/extraction';
import { TaskChain } from '@/shared/taskChain';
import type { OpenCv } from './openCv.types';
import type { OpenCvAnswer, OpenCvTask } from './openCvWorker.types';

// `scripts/readerFiles.ts` puts both there.
const workerPath = '/openCvWorker.js';
const library = `/opencv-${version}/opencv.js`;

let worker: Worker | undefined;
let tasks = new TaskChain();

/** One after the other: the worker's answers don't say what they answer. */
function ask<Answer extends OpenCvAnswer>(task: Omit<OpenCvTask, 'library'>): Promise<Answer> {
  return tasks.run(() => {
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
    tasks = new TaskChain();
  },
};
