import { makeVideoProject } from '@/testing/factories';
import {
  fingerprintMatches,
  losesWork,
  putSlot,
  releasableSafUris,
  resolvePickedSlot,
  retimeComparison,
  retimeSlot,
  retimeVideo,
} from './slotIdentity';
import type { VideoRef, VideoSlot } from './videoProject';

const makeVideo = (video: Partial<VideoRef> = {}): VideoRef => ({
  videoId: 'content://a',
  fingerprint: { durationMs: 4000, sizeBytes: 100_000_000, frameCount: 120 },
  fps: 30,
  width: 1920,
  height: 1080,
  ...video,
});
const slot: VideoSlot = {
  video: makeVideo(),
  annotations: [],
  annotationSpace: 'video',
  trimStartFrame: 30,
  trimEndFrame: 59,
  referenceFrame: 45,
};

test.each([
  { sizes: [100, 98], durations: [10_000, 11_000], same: true },
  { sizes: [100, 97.9], durations: [10_000, 10_000], same: false },
  { sizes: [100, 100], durations: [10_000, 11_001], same: false },
  { sizes: [0, 0], durations: [10_000, 10_000], same: false },
])('files of $sizes MB and $durations ms are the same: $same', ({ sizes, durations, same }) => {
  const [a, b] = sizes.map((size, index) => ({
    sizeBytes: size * 1e6,
    durationMs: durations[index]!,
    frameCount: 1,
  }));
  expect(fingerprintMatches(a!, b!)).toBe(same);
});

test('another frame rate moves the frames to the same moments, and back', () => {
  const fast = retimeSlot(slot, 240);
  expect(fast).toMatchObject({ trimStartFrame: 240, trimEndFrame: 479, referenceFrame: 360 });
  expect(fast.video.fingerprint.frameCount).toBe(960);
  expect(retimeSlot(fast, 30)).toEqual(slot);
  expect(retimeVideo(makeVideo(), 0).fps).toBe(30);
});

test('the same clip chosen again at another rate keeps what was made on it, at the same moments', () => {
  const slow = retimeVideo(makeVideo({ videoId: 'content://copy' }), 240);
  const picked = resolvePickedSlot(slot, slow);
  expect(picked).toEqual({ ...retimeSlot(slot, 240), video: slow });
});

const sent = { width: 848, height: 480 };
test.each([
  { name: 'a smaller copy', durationMs: 4040, ...sent, isSame: true },
  { name: 'a longer film', durationMs: 4600, ...sent, isSame: false },
  { name: 'an upright film', durationMs: 4000, width: 480, height: 848, isSame: false },
])('$name chosen in its place keeps what was made: $isSame', ({ isSame, name, ...film }) => {
  const { durationMs, ...size } = film;
  const fingerprint = { durationMs, sizeBytes: 5_000_000, frameCount: 120 };
  const picked = makeVideo({ videoId: 'content://b', fingerprint, ...size });
  expect(losesWork(slot, picked)).toBe(!isSame);
  expect(losesWork({ video: slot.video, annotations: [] }, picked)).toBe(false);
  expect(resolvePickedSlot(slot, picked)).toEqual(
    isSame
      ? { ...slot, video: picked }
      : { video: picked, annotations: [], annotationSpace: 'video' },
  );
});

test('a new rate of one clip keeps both aligned', () => {
  const marked = [
    { ...slot, referenceFrame: 10 },
    { ...slot, referenceFrame: 25 },
  ];
  expect(retimeComparison(marked, 1, 60).alignmentOffset).toBe(40);
  expect(
    retimeComparison([{ ...slot, referenceFrame: undefined }, slot], 1, 60),
  ).not.toHaveProperty('alignmentOffset');
});

test('a clip put into a comparison leaves no gap, and takes the alignment of a marked one with it', () => {
  const { referenceFrame: _, ...unmarked } = slot;
  expect(putSlot([], 1, unmarked).slots).toEqual([unmarked]);
  const marked = { ...slot, referenceFrame: 10 };
  expect(putSlot([marked, marked], 1, unmarked)).toEqual({
    slots: [marked, unmarked],
    alignmentOffset: undefined,
  });
  expect(putSlot([marked, unmarked], 1, { ...slot, referenceFrame: 25 }).alignmentOffset).toBe(15);
});

test('a deleted analysis gives back the files that no other one uses', () => {
  const of = (id: string, ...videoIds: string[]) =>
    makeVideoProject({
      id,
      slots: videoIds.map((videoId) => ({ ...slot, video: makeVideo({ videoId }) })),
    });
  const deleted = of('a', 'content://1', 'content://1');
  expect(releasableSafUris(deleted, [deleted, of('b', 'content://2')])).toEqual(['content://1']);
  const shared = of('c', 'content://2', 'file:///3');
  expect(releasableSafUris(shared, [shared, of('b', 'content://2')])).toEqual([]);
});
