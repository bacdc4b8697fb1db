import { files } from '@/platform/files';
import { keptVideos } from '@/platform/video/keptVideos';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { logger } from '@/shared/logger';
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

const DAMAGED = 'damaged-';
/** The file could not be read, or not all of it: it is laid aside before it is replaced. */
let isDamaged = false;

/** The file lacks something of the list where a project is not in order, or where nothing could be written. */
export type VideoSave = 'saved' | 'refused' | 'failed';

/** Saves run one after another. */
export function saveVideoProjects(projects: readonly VideoProject[]): Promise<VideoSave> {
  newest = projects;
  const save = lastSave.then(() => (newest === projects ? write(projects) : 'saved'));
  lastSave = save;
  return save;
}

async function write(projects: readonly VideoProject[]): Promise<VideoSave> {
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
    const separated = [...valid.values()].flatMap((text) => [',', text]).slice(1);
    await files.writeText(temporaryPath, ['[', ...separated, ']']);
    await files.move(temporaryPath, projectsPath);
    written = valid;
    return isWhole ? 'saved' : 'refused';
  } catch (error) {
    logger.error('[VideoStorage] Failed to save projects:', error);
    return 'failed';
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
  const copy = `${folder}/${DAMAGED}${new Date().toISOString().replaceAll(':', '-')}.json`;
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

const usersFolder = `${folder}/users`;
const folderOf = (userId: string) => `${usersFolder}/${encodeURIComponent(userId)}`;

/** The lists in a folder: the one in use, one that a save left, and damaged ones. */
async function listsIn(place: string): Promise<string[]> {
  return (await files.list(place)).filter((name) => /\.(json|tmp)$/.test(name));
}

async function moveLists(from: string, to: string): Promise<void> {
  for (const name of await listsIn(from)) await files.move(`${from}/${name}`, `${to}/${name}`);
}

/** Another user has the device: they find their own analyses, and none of the last one's. */
export async function handOverVideoProjects(lastUserId: string, userId: string): Promise<void> {
  await lastSave;
  await moveLists(folder, folderOf(lastUserId));
  await moveLists(folderOf(userId), folder);
  written = new Map();
}

/** The texts of all lists on this device, also of users who are not signed in. */
async function readAllLists({ withDamaged }: { withDamaged: boolean }): Promise<string[]> {
  await lastSave;
  const texts: string[] = [];
  const users = (await files.list(usersFolder)).map((name) => `${usersFolder}/${name}`);
  for (const place of [folder, ...users]) {
    for (const name of await listsIn(place)) {
      if (withDamaged || !name.startsWith(DAMAGED)) {
        texts.push(await files.readText(`${place}/${name}`));
      }
    }
  }
  return texts;
}

const names = (list: string, videoId: string) => list.includes(JSON.stringify(videoId));

/** Gives back the access to clips, unless an analysis on this device still has them. */
export async function releaseClips(videoIds: string[]): Promise<void> {
  const lists = await readAllLists({ withDamaged: false });
  for (const videoId of videoIds) {
    if (!lists.some((list) => names(list, videoId))) await videoLibrary.releaseFile(videoId);
  }
}

const DAY_MS = 24 * 60 * 60 * 1000;

/**
 * Deletes the clips in the app's folder that nobody's analysis has, nor a damaged list. It rejects when a
 * list can't be read, since that may have any of them.
 */
export async function deleteForgottenClips(): Promise<void> {
  const old: string[] = [];
  for (const videoId of await keptVideos.list()) {
    const info = await files.info(keptVideos.pathOf(videoId)!);
    // A new one may not be in its analysis yet.
    if (info && Date.now() - info.modifiedAt.getTime() > DAY_MS) old.push(videoId);
  }
  if (old.length === 0) return;
  const lists = await readAllLists({ withDamaged: true });
  for (const list of lists) JSON.parse(list);
  for (const videoId of old) {
    if (!lists.some((list) => names(list, videoId))) await videoLibrary.releaseFile(videoId);
  }
}

/** With the account go its analyses, and the clips that only they had. */
export async function deleteVideoProjectFile(): Promise<void> {
  await lastSave;
  const videoIds = new Set<string>();
  for (const name of await listsIn(folder)) {
    const list = await files.readText(`${folder}/${name}`);
    for (const [, videoId] of list.matchAll(/"videoId":"(content:[^"]+)"/g)) videoIds.add(videoId!);
    await files.delete(`${folder}/${name}`);
  }
  written = new Map();
  await releaseClips([...videoIds]);
}
