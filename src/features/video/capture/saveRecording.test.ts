import { useStore } from '@/data/store/useStore';
import { files } from '@/platform/files';
import { videoEngine } from '@/platform/video/videoEngine';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { makeVideoProject } from '@/testing/factories';
import { clipIn, fillSlot, saveRecording } from './saveRecording';

jest.mock('@/platform/video/videoEngine', () => ({ videoEngine: { probe: jest.fn() } }));

const recorded = 'content://kestrova/film';
const asked = { width: 1280, height: 720, fps: 120 };
const turned = { width: 1280, height: 720, rotation: 90, durationSec: 4.1 };

/** What the gallery makes of a film. */
const galleries = {
  missing: null,
  taking: async () => ({ uri: 'content://media/7', playableDuration: 4.2, fileSize: 900 }),
  refusing: () => Promise.reject(new Error('No permission')),
};
const inGallery = {
  videoId: 'content://media/7',
  durationMs: 4200,
  sizeBytes: 900,
  frameCount: 504,
};
const kept = { videoId: recorded, durationMs: 4100, sizeBytes: 4, frameCount: 492 };

test.each([
  { gallery: 'taking', clip: inGallery, left: [] },
  { gallery: 'refusing', clip: kept, left: ['film'] },
  { gallery: 'missing', clip: kept, left: ['film'] },
] as const)('with the gallery $gallery it, a recording is never lost', async (sample) => {
  await files.writeText('videoAnalyzer/clips/film', 'film');
  jest.mocked(videoEngine.probe).mockResolvedValue(turned);
  const saveAsset = galleries[sample.gallery];
  jest
    .spyOn(videoLibrary, 'getCameraRoll')
    .mockReturnValue(saveAsset ? { saveAsset, getPhotos: jest.fn() } : 'missing');
  const { videoId, ...fingerprint } = sample.clip;
  expect(await saveRecording(recorded, asked)).toEqual({
    videoId,
    fingerprint,
    fps: 120,
    width: 720,
    height: 1280,
  });
  expect(await files.list('videoAnalyzer/clips')).toEqual(sample.left);
});

const clip = (videoId: string) => ({ ...makeVideoProject().slots[0]!.video, videoId });
const slot = (videoId: string, referenceFrame?: number) => ({
  ...makeVideoProject().slots[0]!,
  video: clip(videoId),
  referenceFrame,
});
const store = () => useStore.getState();
const clipsOf = (id: string) =>
  store()
    .getVideoProjectById(id)
    ?.slots.map(({ video }) => video.videoId);

test('a film takes its place in the analysis; a new analysis is stored with it', () => {
  const compared = makeVideoProject({
    id: 'compared',
    mode: 'compare',
    slots: [slot('a', 10)],
    alignmentOffset: 5,
  });
  store().setVideoProjects([compared]);
  const [first, second] = [0, 1].map((slotIndex) => ({ projectId: 'compared', slotIndex }));
  fillSlot(clip('b'), second!, clipIn(second!));
  expect(clipsOf('compared')).toEqual(['a', 'b']);
  fillSlot(clip('c'), first!, clipIn(first!));
  expect(clipsOf('compared')).toEqual(['c', 'b']);
  expect(store().getVideoProjectById('compared')?.alignmentOffset).toBeUndefined();

  const draft = makeVideoProject({ id: 'draft', slots: [] });
  fillSlot(clip('d'), { projectId: 'draft', slotIndex: 0, draft });
  expect(clipsOf('draft')).toEqual(['d']);
});

test('a film whose place was taken meanwhile becomes an analysis of its own', () => {
  store().setVideoProjects([makeVideoProject({ id: 'a', slots: [slot('picked')] })]);
  fillSlot(clip('filmed'), { projectId: 'a', slotIndex: 0 }, undefined);
  expect(clipsOf('a')).toEqual(['picked']);
  expect(store().videoProjects[1]?.slots[0]?.video.videoId).toBe('filmed');
});
