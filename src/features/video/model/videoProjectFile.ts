import { logger } from '@/app/shared/logger';
import { files } from '@/platform/files';
import { migrateSlotAnnotationSpace } from './annotationSpace';
import { type VideoProject, VideoProjectSchema } from './videoProject';

const folder = 'videoAnalyzer';
/** The present user's. Those of others who use the device lie aside. */
const projectsPath = `${folder}/projects.json`;
/** A save that was cut short may leave only this one. */
const temporaryPath = `${projectsPath}.tmp`;

let lastSave: Promise<unknown> = Promise.resolve();
/** Of all saves that wait, only the newest list is written. */
let newest: readonly VideoProject[] = [];

/** What the file holds of each project, so that a drawn line writes out one of them and not all. */
let written = new Map<string, string>();
/** Null for a project that is not in order. Untouched ones keep their identity. */
const texts = new WeakMap<VideoProject, string | null>();

/** The file could not be read, or not all of it: it is laid aside before it is replaced. */
let isDamaged = false;

/** Saves run one after another. False when the file lacks something of this list. */
export function saveVideoProjects(projects: readonly VideoProject[]): Promise<boolean> {
  newest = projects;
  const save = lastSave.then(() => newest !== projects || write(projects));
  lastSave = save;
  return save;
}

async function write(projects: readonly VideoProject[]): Promise<boolean> {
  try {
    const valid = new Map<string, string>();
    let isWhole = true;
    for (const project of projects) {
      const text = textOf(project);
      if (text === null) isWhole = false;
      // A refused project stays as it was when it was last in order.
      const kept = text ?? written.get(project.id);
      if (kept) valid.set(project.id, kept);
    }
    await layDamagedAside();
    await files.writeText(temporaryPath, `[${[...valid.values()].join()}]`);
    await files.move(temporaryPath, projectsPath);
    written = valid;
    return isWhole;
  } catch (error) {
    logger.error('[VideoStorage] Failed to save projects:', error);
    return false;
  }
}

function textOf(project: VideoProject): string | null {
  const known = texts.get(project);
  if (known !== undefined) return known;
  const { success } = VideoProjectSchema.safeParse(project);
  if (!success) logger.error('[VideoStorage] Refusing to persist invalid project:', project.id);
  const text = success ? JSON.stringify(project) : null;
  texts.set(project, text);
  return text;
}

async function layDamagedAside(): Promise<void> {
  if (!isDamaged) return;
  const copy = `${folder}/damaged-${new Date().toISOString().replaceAll(':', '-')}.json`;
  if (await files.info(projectsPath)) await files.copyFrom(files.documentsUri + projectsPath, copy);
  isDamaged = false;
}

/** The projects that are in order; an empty list when there are none or they can't be read. */
export async function loadVideoProjects(): Promise<VideoProject[]> {
  // A list read during a save would bring back what the save is about to replace.
  await lastSave;
  isDamaged = false;
  for (const path of [projectsPath, temporaryPath]) {
    const stored = await readList(path);
    if (!stored) continue;
    if (path === temporaryPath) {
      logger.warn('[VideoStorage] recovered projects from the interrupted-save temp file');
    }
    const projects = checked(stored);
    written = new Map(projects.map((project) => [project.id, textOf(project) ?? '']));
    return projects;
  }
  written = new Map();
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
  if (path === projectsPath) isDamaged = true;
  return null;
}

function checked(stored: unknown[]): VideoProject[] {
  const projects = stored.flatMap((value) => {
    const { data } = VideoProjectSchema.safeParse(value);
    return data ? [{ ...data, slots: data.slots.map(migrateSlotAnnotationSpace) }] : [];
  });
  const refused = stored.length - projects.length;
  if (refused > 0) {
    isDamaged = true;
    logger.error(`[VideoStorage] Dropped ${refused} invalid project(s); kept ${projects.length}`);
  }
  return projects;
}

const pathAside = (userId: string, path: string) =>
  `${folder}/users/${encodeURIComponent(userId)}/${path.slice(folder.length + 1)}`;

/** Another user has the device: they find their own analyses, and none of the last one's. */
export async function handOverVideoProjects(lastUserId: string, userId: string): Promise<void> {
  await lastSave;
  for (const path of [projectsPath, temporaryPath]) {
    if (await files.info(path)) await files.move(path, pathAside(lastUserId, path));
    const own = pathAside(userId, path);
    if (await files.info(own)) await files.move(own, path);
  }
  written = new Map();
}

/** Of users who are not signed in: their clips are still needed. Null when one of the lists can't be read. */
export async function readListsAside(): Promise<VideoProject[] | null> {
  const projects: VideoProject[] = [];
  for (const userId of await files.list(`${folder}/users`)) {
    for (const name of await files.list(`${folder}/users/${userId}`)) {
      const stored = await readList(`${folder}/users/${userId}/${name}`);
      if (!stored) return null;
      projects.push(...checked(stored));
    }
  }
  return projects;
}

/** With the account go its analyses. */
export async function deleteVideoProjectFile(): Promise<void> {
  await lastSave;
  await Promise.all([projectsPath, temporaryPath].map(files.delete));
  written = new Map();
}
