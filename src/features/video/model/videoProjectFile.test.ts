import { files } from '@/platform/files';
import { makeVideoProject } from '@/testing/factories';
import type { VideoProject } from './videoProject';
import { loadVideoProjects, saveVideoProjects } from './videoProjectFile';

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

test('saves follow one another, a failed one stops none, and a load waits for them', async () => {
  jest.spyOn(files, 'writeText').mockRejectedValueOnce(new Error('disk full'));
  const saves = [[second], [first, second], [first]].map(saveVideoProjects);
  expect(await loadVideoProjects()).toEqual([first]);
  await Promise.all(saves);
  expect(await storedIds()).toEqual(['first']);
});
