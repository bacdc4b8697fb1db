import { render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { videoCamera } from '@/platform/video/videoCamera';
import type { Film, RateRange, ReadyCamera } from '@/platform/video/videoCamera.types';
import { videoEngine } from '@/platform/video/videoEngine';

jest.mock('@/platform/video/videoEngine', () => ({ videoEngine: { probe: jest.fn() } }));

const mockPhone = {
  camera: undefined as object | undefined,
  starts: 0,
  failRecording: (_cause: Error) => {},
};

// The library's own hooks run here, above a native side that finds its cameras after a moment.
jest.mock('react-native-nitro-modules', () => {
  const heard = () => ({ remove() {} });
  const session = {
    configure: async (cameras: object[]) => {
      mockPhone.starts += cameras.length;
      return [{ addSubjectAreaChangedListener: heard, dispose() {} }];
    },
    start: async () => {},
    stop: async () => {},
    addOnStartedListener: (tell: () => void) => {
      setTimeout(tell);
      return { remove() {} };
    },
    addOnStoppedListener: heard,
    addOnErrorListener: heard,
    addOnInterruptionStartedListener: heard,
    addOnInterruptionEndedListener: heard,
  };
  const native = {
    createDeviceFactory: async () => {
      await new Promise((resolve) => setTimeout(resolve, 50));
      const getDefaultCamera = () => mockPhone.camera;
      return { getDefaultCamera, cameraDevices: [], addOnCameraDevicesChangedListener: heard };
    },
    createCameraSession: async () => session,
    createPreviewOutput: () => ({}),
    createVideoOutput: () => ({
      createRecorder: async () => ({
        startRecording: async (_finish: () => void, fail: (cause: Error) => void) => {
          mockPhone.failRecording = fail;
        },
      }),
    }),
    createOrientationManager: () => ({
      startOrientationUpdates() {},
      stopOrientationUpdates() {},
    }),
  };
  return {
    NitroModules: { createHybridObject: () => native },
    callback: (call: unknown) => call,
    getHostComponent: () => 'Preview',
  };
});

let ready: ReadyCamera | null = null;

/** Keeps what the camera tells, as the recorder does. */
function Recorder({ isActive = true }) {
  const [rates, setRates] = useState<RateRange[] | null>([]);
  const [camera, setCamera] = useState<ReadyCamera | null>(null);
  ready = camera;
  if (!rates) return <Text>No camera</Text>;
  return (
    <>
      <Text>{camera ? 'Ready' : 'Starting'}</Text>
      <videoCamera.View
        isActive={isActive}
        width={1280}
        height={720}
        fps={30}
        onRates={setRates}
        onPicture={() => {}}
        onReady={setCamera}
        onFailure={() => {}}
      />
    </>
  );
}

test('the camera starts once, and is missed only when the phone has none', async () => {
  mockPhone.camera = { id: '0', supportedFPSRanges: [{ min: 24, max: 60 }] };
  const { rerender, unmount } = await render(<Recorder />);
  await screen.findByText('Ready');
  expect(mockPhone.starts).toBe(1);

  // Whoever was in front may have taken it.
  await rerender(<Recorder isActive={false} />);
  await screen.findByText('Starting');
  await rerender(<Recorder />);
  await screen.findByText('Ready');
  expect(mockPhone.starts).toBe(2);
  await unmount();

  mockPhone.camera = undefined;
  await render(<Recorder />);
  await screen.findByText('No camera');
});

test.each([
  { phone: 'full', cause: 'ERROR_INSUFFICIENT_STORAGE', isReadable: true, isCutShort: true },
  { phone: 'full from the start', cause: 'ERROR_INSUFFICIENT_STORAGE', isReadable: false },
  { phone: 'at its limits', cause: 'ERROR_ENCODING_FAILED', isReadable: true, isCutShort: false },
])('on a phone that is $phone, what can be read of a film is kept', async (sample) => {
  const { cause, isReadable, isCutShort } = sample;
  mockPhone.camera = { id: '0', supportedFPSRanges: [{ min: 24, max: 60 }] };
  const probing = jest.mocked(videoEngine.probe);
  if (isReadable)
    probing.mockResolvedValue({ width: 1280, height: 720, rotation: 0, durationSec: 3 });
  else probing.mockRejectedValue(new Error('No film'));
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  await render(<Recorder />);
  await screen.findByText('Ready');
  const told = await new Promise<Film | Error>((resolve) => {
    void ready!
      .record(
        '',
        (film) => resolve(film),
        (failure) => resolve(failure as Error),
      )
      .then(() => mockPhone.failRecording(new Error(cause)));
  });
  if (isReadable) expect(told).toEqual({ videoId: expect.any(String), isCutShort });
  else expect(told).toEqual(new Error(cause));
});
