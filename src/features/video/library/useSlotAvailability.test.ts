import { renderHook, waitFor } from '@testing-library/react';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { makeVideoProject } from '@/testing/factories';
import { useSlotAvailability } from './useSlotAvailability';

const [slot] = makeVideoProject().slots;
const { sizeBytes } = slot!.video.fingerprint;
const unknownSize = {
  ...slot!,
  video: { ...slot!.video, fingerprint: { ...slot!.video.fingerprint, sizeBytes: 0 } },
};

test.each([
  { file: 'the same', is: 'available', path: 'a', size: sizeBytes, slot },
  { file: 'a little larger', is: 'available', path: 'a', size: sizeBytes * 1.01, slot },
  { file: 'another', is: 'unavailable', path: 'a', size: sizeBytes * 1.03, slot },
  { file: 'missing', is: 'unavailable', path: null, size: 0, slot },
  { file: 'of unknown size', is: 'available', path: 'a', size: 0, slot },
  {
    file: 'there, and nobody knows its size',
    is: 'available',
    path: 'a',
    size: 5,
    slot: unknownSize,
  },
])('a clip whose file is $file is $is', async ({ is, path, size, slot }) => {
  jest.spyOn(videoLibrary, 'resolveLocalVideoPath').mockResolvedValue(path);
  jest.spyOn(videoLibrary, 'sizeOf').mockResolvedValue(size);
  const { result } = renderHook(() => useSlotAvailability(slot));
  expect(result.current).toBe('checking');
  await waitFor(() => expect(result.current).toBe(is));
});
