import { files } from '@/platform/files';
import { makeVideoProject } from '@/testing/factories';
import type { VideoProject } from './videoProject';
import {
  deleteForgottenClips,
  deleteVideoProjectFile,
  handOverVideoProjects,
  loadVideoProjects,
  releaseClips,
  saveVideoProjects,
} from './videoProjectFile';

const path = 'videoAnalyzer/projects.json';
const first = makeVideoProject({ id: 'first' });
const second = makeVideoProject({ id: 'second', alignmentOffset: -12 });

const storedIds = async () =>
  JSON.parse(await files.readText(path)).map((project: VideoProject) => project.id);

afterEach(() => jest.restoreAllMocks());

test('projects come back as they were saved, without a file there are none', async () => {
  expect(await loadVideoProjects()).toEqual([]);
  await saveVideoProjects([first, second]);
  expect(await loadVideoProjects()).toEqual([first, second]);
  expect(await files.list('videoAnalyzer')).toEqual(['projects.json']);
});

const both = JSON.stringify([first, second]);
const one = JSON.stringify([first]);

test.each([
  { state: 'both files', saved: one, temporary: both, ids: ['first'] },
  { state: 'a file without projects', saved: '[]', temporary: both, ids: [] },
  { state: 'no file', saved: null, temporary: both, ids: ['first', 'second'] },
  { state: 'a file that is no list', saved: '{}', temporary: one, ids: ['first'] },
  { state: 'half a file', saved: '[{"id":', temporary: one, ids: ['first'] },
  { state: 'half a file alone', saved: '[{"id":', temporary: null, ids: [] },
])('a save that was cut short left $state', async ({ saved, temporary, ids }) => {
  if (saved !== null) await files.writeText(path, saved);
  if (temporary !== null) await files.writeText(`${path}.tmp`, temporary);
  expect((await loadVideoProjects()).map((project) => project.id)).toEqual(ids);
});

const [slot] = first.slots;
const withSlot = (change: object) => ({ ...first, slots: [{ ...slot, ...change }] });
const point = (x: number) => ({
  id: 'a',
  kind: 'text',
  keyframes: [{ t: 0, points: [{ x, y: 0 }] }],
  style: { color: '#E6F54A', strokeWidth: 3 },
});

test.each([
  { fault: 'three slots', project: { ...first, slots: [slot, slot, slot] } },
  { fault: 'half a frame', project: withSlot({ trimEndFrame: 2.5 }) },
  { fault: 'null as a frame', project: withSlot({ referenceFrame: null }) },
  { fault: 'no frame rate', project: withSlot({ video: { ...slot!.video, fps: 0 } }) },
  { fault: 'no file', project: withSlot({ video: { ...slot!.video, videoId: '' } }) },
  {
    fault: 'a drawing without keyframes',
    project: withSlot({ annotations: [{ ...point(0), keyframes: [] }] }),
  },
  { fault: 'a point beside the picture', project: withSlot({ annotations: [point(1.0001)] }) },
])('a project with $fault is neither read nor written', async ({ project }) => {
  await files.writeText(path, JSON.stringify([project, second]));
  expect(await loadVideoProjects()).toEqual([second]);
  await saveVideoProjects([project as VideoProject, second]);
  expect(await storedIds()).toEqual(['second']);
});

test('older projects get the lists they lack, and their drawings move to the picture', async () => {
  const { annotationSpace, annotations, ...olderSlot } = slot!;
  const { slots, ...draft } = second;
  await files.writeText(path, JSON.stringify([{ ...first, slots: [olderSlot], extra: 1 }, draft]));
  expect(await loadVideoProjects()).toEqual([first, { ...second, slots: [] }]);
});

test('of the saves that wait only the newest is written, and a load waits for it', async () => {
  const write = jest.spyOn(files, 'writeText');
  const saves = [[second], [first, second], [first]].map(saveVideoProjects);
  expect(await loadVideoProjects()).toEqual([first]);
  expect(await Promise.all(saves)).toEqual(['saved', 'saved', 'saved']);
  expect(write).toHaveBeenCalledTimes(1);
});

test('a failed save says so, and the next one works', async () => {
  jest.spyOn(files, 'writeText').mockRejectedValueOnce(new Error('disk full'));
  expect(await saveVideoProjects([first])).toBe('failed');
  expect(await saveVideoProjects([first, second])).toBe('saved');
  expect(await storedIds()).toEqual(['first', 'second']);
});

test('a project that gets out of order stays in the file as it was before', async () => {
  await saveVideoProjects([first, second]);
  const broken = { ...first, name: 'New', alignmentOffset: 0.5 };
  expect(await saveVideoProjects([broken, { ...second, name: 'Other' }])).toBe('refused');
  const names = (await loadVideoProjects()).map(({ name }) => name);
  expect(names).toEqual([first.name, 'Other']);
});

test.each(['[{"id":', JSON.stringify([{ id: 'from a newer app' }, second])])(
  'a file that can’t be read whole is laid aside before it is replaced: %s',
  async (damaged) => {
    await files.writeText(path, damaged);
    const projects = await loadVideoProjects();
    await saveVideoProjects([...projects, first]);
    await saveVideoProjects([first]);
    const copies = (await files.list('videoAnalyzer')).filter((name) => name !== 'projects.json');
    expect(copies).toHaveLength(1);
    expect(await files.readText(`videoAnalyzer/${copies[0]}`)).toBe(damaged);
  },
);

test('each user of a device finds their own analyses', async () => {
  await saveVideoProjects([first]);
  await handOverVideoProjects('jana', 'petr');
  expect(await loadVideoProjects()).toEqual([]);
  await saveVideoProjects([second]);
  await handOverVideoProjects('petr', 'jana');
  expect(await loadVideoProjects()).toEqual([first]);
  await handOverVideoProjects('jana', 'petr');
  expect(await loadVideoProjects()).toEqual([second]);
});

describe('clips in the app’s folder', () => {
  const clips = { own: 'own', shared: 'shared', others: 'others', forgotten: 'forgotten' };
  const idOf = (name: string) => `content://kestrova/${name}`;
  const having = (id: string, ...names: string[]) =>
    makeVideoProject({
      id,
      slots: names.map((name) => ({ ...slot!, video: { ...slot!.video, videoId: idOf(name) } })),
    });
  const left = async () => (await files.list('videoAnalyzer/clips')).sort();

  beforeEach(async () => {
    for (const name of Object.values(clips))
      await files.writeText(`videoAnalyzer/clips/${name}`, '');
    await saveVideoProjects([having('a', clips.others, clips.shared)]);
    await handOverVideoProjects('jana', 'petr');
    await saveVideoProjects([having('b', clips.own, clips.shared)]);
  });
  afterEach(() => jest.useRealTimers());

  const daysLater = (days: number) =>
    jest.useFakeTimers({ now: Date.now() + days * 24 * 60 * 60 * 1000, doNotFake: ['nextTick'] });

  test('are deleted a day after the last analysis has lost them', async () => {
    await deleteForgottenClips();
    expect(await left()).toEqual(['forgotten', 'others', 'own', 'shared']);
    daysLater(2);
    await deleteForgottenClips();
    expect(await left()).toEqual(['others', 'own', 'shared']);
  });

  test('stay while a list can’t be read, which may have them', async () => {
    await files.writeText('videoAnalyzer/users/eva/damaged-2026.json', '[{"id":');
    daysLater(2);
    await expect(deleteForgottenClips()).rejects.toThrow();
    expect(await left()).toHaveLength(4);
  });

  test('are given back unless an analysis has them, also that of another user', async () => {
    await releaseClips([clips.own, clips.others, clips.forgotten].map(idOf));
    expect(await left()).toEqual(['others', 'own', 'shared']);
  });

  test('go with the account of their only user', async () => {
    await deleteVideoProjectFile();
    expect(await left()).toEqual(['forgotten', 'others', 'shared']);
    expect(await files.list('videoAnalyzer')).not.toContain('projects.json');
  });
});
