import { askToKeepStorage } from '@/platform/askToKeepStorage';
import { files } from '@/platform/files';
import { joinFiles, writeFile } from '@/platform/files.web';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { CutRecording, FindCutRecordings } from './cutRecordings.types';
import type { Film } from './videoCamera.types';
import { keepVideo } from './videoLibrary.web';

const FOLDER = 'videoAnalyzer/recordings';
const NOTE = 'note';
/** This page still films or saves them. */
const present = new Set<string>();

const noteOf = (id: string) => `${FOLDER}/${id}/${NOTE}`;

async function partsOf(id: string): Promise<string[]> {
  const names = (await files.list(`${FOLDER}/${id}`)).filter((name) => name !== NOTE).sort();
  return names.map((name) => `${FOLDER}/${id}/${name}`);
}

/** Its parts stay where they are. Without its note a recording is none. */
async function toClip(id: string): Promise<string> {
  const parts = await partsOf(id);
  return keepVideo((path) => joinFiles(parts, path, noteOf(id)));
}

async function discard(id: string): Promise<void> {
  for (const path of [...(await partsOf(id)), noteOf(id)]) await files.delete(path);
}

/** Keeps a film's parts as they come, until one finds no room. */
export function recordParts(note: string, onLost: () => void) {
  // The recording itself may fill the disk.
  void askToKeepStorage();
  const id = generateId();
  present.add(id);
  let count = 0;
  let failure: unknown;
  let lastWrite = Promise.resolve();
  const write = (path: string, content: Blob) => {
    lastWrite = lastWrite.then(async () => {
      // Those after a lost one would leave a gap.
      if (failure) return;
      try {
        await writeFile(path, content);
      } catch (error) {
        logger.warn('[VideoAnalyzer] A part was not kept:', error);
        failure = error;
        onLost();
      }
    });
  };
  write(noteOf(id), new Blob([note]));
  return {
    add: (part: Blob) => {
      count += 1;
      write(`${FOLDER}/${id}/${String(count).padStart(6, '0')}`, part);
    },
    /** What fails here is found as a cut recording once there is room. */
    finish: async (): Promise<Film> => {
      await lastWrite;
      try {
        if (failure && (await partsOf(id)).length === 0) throw failure;
        return { videoId: await toClip(id), isCutShort: failure !== undefined };
      } finally {
        present.delete(id);
      }
    },
  };
}

export const findCutRecordings: FindCutRecordings = async () => {
  const found: CutRecording[] = [];
  for (const id of await files.list(FOLDER)) {
    const info = present.has(id) ? null : await files.info(noteOf(id));
    if (!info) continue;
    found.push({
      note: await files.readText(noteOf(id)),
      startedAt: info.modifiedAt,
      keep: () => toClip(id),
      discard: () => discard(id),
    });
  }
  return found;
};
