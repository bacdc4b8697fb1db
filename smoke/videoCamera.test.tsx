import { render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { videoCamera } from '@/platform/video/videoCamera';
import type { RateRange, ReadyCamera } from '@/platform/video/videoCamera.types';

const mockPhone = { camera: undefined as object | undefined, starts: 0 };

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
        startRecording: async (_: unknown, tellFailure: (cause: Error) => void) =>
          tellFailure(new Error('ERROR_INSUFFICIENT_STORAGE')),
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

const shown: { camera?: ReadyCamera | null } = {};

/** Keeps what the camera tells, as the recorder does. */
function Recorder({ isActive = true }) {
  const [rates, setRates] = useState<RateRange[] | null>([]);
  const [camera, setCamera] = useState<ReadyCamera | null>(null);
  shown.camera = camera;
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

test('when the phone gets full, the film stays up to there', async () => {
  mockPhone.camera = { id: '0', supportedFPSRanges: [{ min: 24, max: 60 }] };
  await render(<Recorder />);
  await screen.findByText('Ready');
  const film = await new Promise((resolve, reject) => shown.camera?.record('', resolve, reject));
  expect(film).toMatchObject({ isCutShort: true });
});
