import { files } from '@/platform/files';
import { readFile, writeFile } from '@/platform/files.web';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { CutRecording, FindCutRecordings } from './cutRecordings.types';
import { keepVideo } from './videoLibrary.web';

const FOLDER = 'videoAnalyzer/recordings';
const NOTE = 'note';
/** This page still films or saves them. */
const present = new Set<string>();

const join = (parts: Blob[]) => new Blob(parts, { type: parts[0]?.type });

async function discard(id: string): Promise<void> {
  // Without its note a recording is none: that goes last.
  const names = (await files.list(`${FOLDER}/${id}`)).sort();
  for (const name of names) await files.delete(`${FOLDER}/${id}/${name}`);
}

/** Keeps a film's parts as they come. */
export function recordParts(note: string) {
  const id = generateId();
  present.add(id);
  const parts: Blob[] = [];
  let lastWrite = Promise.resolve();
  const write = (name: string, content: Blob) => {
    lastWrite = lastWrite
      .then(() => writeFile(`${FOLDER}/${id}/${name}`, content))
      .catch((error) => logger.warn('[VideoAnalyzer] A part was not kept:', error));
  };
  write(NOTE, new Blob([note]));
  return {
    add: (part: Blob) => {
      parts.push(part);
      write(String(parts.length).padStart(6, '0'), part);
    },
    /** The whole film as a clip. */
    finish: async (): Promise<string> => {
      await lastWrite;
      const film = join(parts);
      try {
        return await keepVideo(film);
      } catch {
        // There may be room for the film, but not for its parts as well.
        await discard(id);
        return await keepVideo(film);
      } finally {
        await discard(id);
        present.delete(id);
      }
    },
  };
}

export const findCutRecordings: FindCutRecordings = async () => {
  const found: CutRecording[] = [];
  for (const id of await files.list(FOLDER)) {
    if (present.has(id)) continue;
    const folder = `${FOLDER}/${id}`;
    const info = await files.info(`${folder}/${NOTE}`);
    if (!info) {
      await discard(id);
      continue;
    }
    found.push({
      note: await files.readText(`${folder}/${NOTE}`),
      startedAt: info.modifiedAt,
      keep: async () => {
        const names = (await files.list(folder)).filter((name) => name !== NOTE).sort();
        const parts = await Promise.all(names.map((name) => readFile(`${folder}/${name}`)));
        const videoId = await keepVideo(join(parts));
        await discard(id);
        return videoId;
      },
      discard: () => discard(id),
    });
  }
  return found;
};
