import { logger } from '@/app/shared/logger';
import { files } from '@/platform/files';
import { migrateSlotAnnotationSpace } from './annotationSpace';
import { type VideoProject, VideoProjectSchema } from './videoProject';

const projectsPath = 'videoAnalyzer/projects.json';
/** A save that was cut short may leave only this one. */
const temporaryPath = `${projectsPath}.tmp`;

let lastSave: Promise<void> = Promise.resolve();

/** Saves run one after another, each with the list it was given. Failures are logged. */
export function saveVideoProjects(projects: readonly VideoProject[]): Promise<void> {
  lastSave = lastSave.then(() => write(projects));
  return lastSave;
}

async function write(projects: readonly VideoProject[]): Promise<void> {
  try {
    const valid = projects.filter((project) => {
      const { success } = VideoProjectSchema.safeParse(project);
      if (!success) {
        logger.error('[VideoStorage] Refusing to persist invalid project:', project.id);
      }
      return success;
    });
    await files.writeText(temporaryPath, JSON.stringify(valid));
    await files.move(temporaryPath, projectsPath);
  } catch (error) {
    logger.error('[VideoStorage] Failed to save projects:', error);
  }
}

/** The projects that are in order; an empty list when there are none or they can't be read. */
export async function loadVideoProjects(): Promise<VideoProject[]> {
  // A list read during a save would bring back what the save is about to replace.
  await lastSave;
  for (const path of [projectsPath, temporaryPath]) {
    const stored = await readList(path);
    if (!stored) continue;
    if (path === temporaryPath) {
      logger.warn('[VideoStorage] recovered projects from the interrupted-save temp file');
    }
    return checked(stored);
  }
  return [];
}

async function readList(path: string): Promise<unknown[] | null> {
  const uri = files.documentsUri + path;
  try {
    if (!(await files.info(path))) return null;
    const stored: unknown = JSON.parse(await files.readText(path));
    if (Array.isArray(stored)) return stored;
    logger.error(`[VideoStorage] ${uri} is not an array; trying the next candidate`);
  } catch (error) {
    logger.error(`[VideoStorage] Failed to load projects from ${uri}:`, error);
  }
  return null;
}

function checked(stored: unknown[]): VideoProject[] {
  const projects = stored.flatMap((value) => {
    const { data } = VideoProjectSchema.safeParse(value);
    return data ? [{ ...data, slots: data.slots.map(migrateSlotAnnotationSpace) }] : [];
  });
  const refused = stored.length - projects.length;
  if (refused > 0) {
    logger.error(`[VideoStorage] Dropped ${refused} invalid project(s); kept ${projects.length}`);
  }
  return projects;
}
