import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeVideoProject } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { configureVideoAnalyzerNative, type VideoExporter } from '../engine/registry';
import { VideoExportScreen } from './VideoExportScreen';

const Stack = createNativeStackNavigator();
const [slot] = makeVideoProject().slots;
const video = { ...slot!.video, fps: 30 };
const project = makeVideoProject({
  slots: [{ ...slot!, video, trimStartFrame: 60, trimEndFrame: 179 }],
});
const exporter: jest.Mocked<VideoExporter> = {
  isSupported: jest.fn(() => true),
  export: jest.fn(),
  snapshotFrame: jest.fn(),
  exportCompare: jest.fn(),
};

const open = (params: { frameIndex?: number; speed?: number }) =>
  renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen
          name="VideoExport"
          component={VideoExportScreen}
          initialParams={{ projectId: project.id, slotIndex: 0, ...params }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
const press = (name: string) =>
  act(async () => void fireEvent.click(screen.getByRole('button', { name })));

beforeEach(() => {
  configureVideoAnalyzerNative({ exporter });
  appStore.setState({ videoProjects: [project] });
});
afterEach(cleanup);

test.each([
  { frameIndex: 45, frame: 60, label: 'Captures: f. 1 · 00:02.00', isMoved: true },
  { frameIndex: 120.4, frame: 120, label: 'Captures: f. 61 · 00:04.00', isMoved: false },
  { frameIndex: undefined, frame: 60, label: 'Captures: f. 1 · 00:02.00', isMoved: false },
])('from frame $frameIndex the trimmed clip gives frame $frame', async (asked) => {
  const { frameIndex, frame, label, isMoved } = asked;
  exporter.snapshotFrame.mockResolvedValue('file:///films/1.jpg');
  await open({ frameIndex });
  expect(screen.getByText(label)).toBeTruthy();
  expect(screen.queryByText(/outside the trimmed range/) !== null).toBe(isMoved);
  await press('Export frame snapshot');
  expect(exporter.snapshotFrame).toHaveBeenLastCalledWith(
    expect.objectContaining({ width: video.width, trimStartFrame: 60 }),
    frame,
  );
});

test('a film is made at the speed that was watched, and a failure says why and leaves the last one', async () => {
  exporter.export.mockResolvedValueOnce('file:///films/1.mp4');
  await open({ speed: 0.25 });
  expect(screen.getByText(/you were watching/)).toBeTruthy();
  await press('Export mp4');
  expect(exporter.export.mock.lastCall![0]).toMatchObject({ speed: 0.25, frameRate: 30 });
  await screen.findByText('Export complete');

  const noRoom = Object.assign(new Error('Disk'), { name: 'QuotaExceededError' });
  exporter.export.mockRejectedValueOnce(noRoom);
  jest.spyOn(console, 'error').mockImplementation(() => {});
  await press('Export mp4');
  await screen.findByText(/^Export failed: There is no room for this video/);
  expect(screen.getByRole('button', { name: 'Share' })).toBeTruthy();

  await press('Playback speed ½×');
  expect(screen.queryByText(/you were watching/)).toBeNull();
});

test('whoever leaves the screen stops its film', async () => {
  const telling = jest.spyOn(console, 'error').mockClear();
  const stopped = jest.fn();
  exporter.export.mockImplementationOnce(
    (_request, _onProgress, signal) =>
      new Promise((_resolve, reject) => {
        signal!.addEventListener('abort', () => {
          stopped();
          reject(new Error('Stopped'));
        });
      }),
  );
  await open({});
  await press('Export mp4');
  expect(stopped).not.toHaveBeenCalled();
  await act(async () => cleanup());
  expect(stopped).toHaveBeenCalled();
  expect(telling).not.toHaveBeenCalled();
});
