import { fireEvent, screen, waitFor } from '@testing-library/react';
import { files } from '@/platform/files';
import { videoEngine } from '@/platform/video/videoEngine';
import { videoLibrary } from '@/platform/video/videoLibrary';
import type { LibraryAccess, LibraryVideo } from '@/platform/video/videoLibrary.types';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { VideoLibraryPicker } from './VideoLibraryPicker';

jest.mock('@/platform/video/videoEngine', () => ({ videoEngine: { probe: jest.fn() } }));

const film = (number: number): LibraryVideo => ({
  uri: `content://media/${number}`,
  width: 1080,
  height: 1920,
  fileSize: 1_048_576,
  playableDuration: 2.5,
  subTypes: number === 1 ? ['VideoHighFrameRate'] : undefined,
});

/** A phone with that many videos. */
function hasVideos(count: number, access: LibraryAccess = 'granted') {
  const all = Array.from({ length: count }, (_, index) => film(index + 1));
  const getPhotos = jest.fn(async ({ first, after = '0' }: { first: number; after?: string }) => {
    const end = Number(after) + first;
    return {
      videos: all.slice(Number(after), end),
      hasNextPage: end < count,
      endCursor: String(end),
    };
  });
  jest.spyOn(videoLibrary, 'getCameraRoll').mockReturnValue({ getPhotos, saveAsset: jest.fn() });
  jest.spyOn(videoLibrary, 'ensureAccess').mockResolvedValue(access);
  jest.spyOn(videoLibrary, 'pictureOf').mockReturnValue(new Promise(() => {}));
  return getPhotos;
}

const onSelect = jest.fn();
const onClose = jest.fn();
async function openPicker() {
  await renderInApp(
    <>
      <VideoLibraryPicker visible onClose={onClose} onSelect={onSelect} />
      <DialogHost />
    </>,
  );
}
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

afterEach(() => {
  jest.restoreAllMocks();
  jest.clearAllMocks();
});

test('a large library comes in pages', async () => {
  hasVideos(130);
  await openPicker();
  for (const count of [60, 120, 130]) {
    await waitFor(() =>
      expect(screen.getAllByRole('button', { name: 'Video' })).toHaveLength(count),
    );
    if (count < 130) press('Load more');
  }
  expect(screen.queryByRole('button', { name: 'Load more' })).toBeNull();
});

test('a slow-motion clip is handed over at the rate at which it was filmed', async () => {
  hasVideos(2);
  await openPicker();
  fireEvent.click((await screen.findAllByRole('button', { name: 'Video' }))[0]!);
  await screen.findByText(/slow-motion clip/);
  press('Close');
  expect(await screen.findAllByRole('button', { name: 'Video' })).toHaveLength(2);
  expect(onSelect).not.toHaveBeenCalled();

  fireEvent.click(screen.getAllByRole('button', { name: 'Video' })[0]!);
  fireEvent.click(await screen.findByRole('button', { name: '240 frames per second' }));
  expect(onSelect).toHaveBeenCalledWith({
    videoId: 'content://media/1',
    fingerprint: { durationMs: 2500, sizeBytes: 1_048_576, frameCount: 600 },
    fps: 240,
    width: 1080,
    height: 1920,
  });
  expect(onClose).toHaveBeenCalled();
});

test('a clip whose length the phone doesn’t know is read for it', async () => {
  const getPhotos = hasVideos(1);
  getPhotos.mockResolvedValue({
    videos: [{ ...film(2), playableDuration: 0 }],
    hasNextPage: false,
    endCursor: '1',
  });
  jest.spyOn(videoLibrary, 'resolveLocalVideoPath').mockResolvedValue('film.mp4');
  jest
    .mocked(videoEngine.probe)
    .mockResolvedValue({ width: 1080, height: 1920, rotation: 0, durationSec: 2 });
  await openPicker();
  fireEvent.click(await screen.findByRole('button', { name: 'Video' }));
  fireEvent.click(await screen.findByRole('button', { name: '60 frames per second' }));
  const fingerprint = { durationMs: 2000, sizeBytes: 1_048_576, frameCount: 120 };
  expect(onSelect).toHaveBeenCalledWith(expect.objectContaining({ fingerprint }));
});

test.each([
  { what: 'a refused permission', access: 'blocked', fault: null, asks: 0 },
  { what: 'a query that is refused', access: 'unavailable', fault: 'No ACCESS', asks: 1 },
] as const)('$what leads to the settings', async ({ access, fault, asks }) => {
  const getPhotos = hasVideos(1, access);
  if (fault) getPhotos.mockRejectedValue(new Error(fault));
  await openPicker();
  await screen.findByText(/needs access to your photos/);
  expect(screen.getByRole('button', { name: 'Open Settings' })).toBeTruthy();
  expect(getPhotos).toHaveBeenCalledTimes(asks);
});

const clip = 'content://kestrova/picked';
const picksFile = async () => {
  hasVideos(0);
  await files.writeText('videoAnalyzer/clips/picked', 'film');
  jest.spyOn(videoLibrary, 'pictureOf').mockResolvedValue('');
  jest.spyOn(videoLibrary, 'pickFile').mockResolvedValue({ uri: clip, sizeBytes: 4 });
};

test('a picked file is known by its picture as shown; unless it is used, nothing of it stays', async () => {
  await picksFile();
  jest
    .mocked(videoEngine.probe)
    .mockResolvedValue({ width: 1920, height: 1080, rotation: 90, durationSec: 2 });
  await openPicker();
  press('Browse files…');
  fireEvent.click(await screen.findByRole('button', { name: '60 frames per second' }));
  expect(onSelect).toHaveBeenCalledWith({
    videoId: clip,
    fingerprint: { durationMs: 2000, sizeBytes: 4, frameCount: 120 },
    fps: 60,
    width: 1080,
    height: 1920,
  });

  press('Browse files…');
  await screen.findByRole('button', { name: '60 frames per second' });
  press('Close');
  await waitFor(async () => expect(await files.list('videoAnalyzer/clips')).toEqual([]));
});

test('a file that can’t be decoded is refused, and nothing of it stays', async () => {
  await picksFile();
  jest.mocked(videoEngine.probe).mockRejectedValue(new Error('Unknown codec'));
  await openPicker();
  press('Browse files…');
  await screen.findByText('The video could not be decoded.');
  await waitFor(async () => expect(await files.list('videoAnalyzer/clips')).toEqual([]));
  expect(screen.queryByRole('button', { name: '60 frames per second' })).toBeNull();
});
