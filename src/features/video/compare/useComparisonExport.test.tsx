import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { Button } from 'react-native';
import { appStore } from '@/data/store/appStore';
import { shareFile } from '@/platform/shareFile';
import { makeVideoProject } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { configureVideoAnalyzerNative, type VideoExporter } from '../engine/registry';
import { useComparisonExport } from './useComparisonExport';

jest.mock('@/platform/shareFile', () => ({ shareFile: jest.fn(async () => {}) }));
// It would keep the test open until the film's time is over.
jest.mock('@/platform/video/films', () => ({ films: { discard: () => {} } }));
jest.mock('../engine/bootstrap', () => ({ ensureVideoAnalyzerNative: async () => {} }));

const [slot] = makeVideoProject().slots;
const project = makeVideoProject({ mode: 'compare', slots: [slot!, slot!] });
const Stack = createNativeStackNavigator();

function Comparison() {
  const { start } = useComparisonExport(project, false);
  return <Button title="Export" onPress={start} />;
}

test.each([
  { name: 'its screen is left', change: () => {}, isShared: true },
  {
    name: 'it is deleted',
    change: () => appStore.getState().deleteVideoProject(project.id),
    isShared: false,
  },
  { name: 'its user signs out', change: () => appStore.getState().logout(), isShared: false },
])('a comparison whose film is being made when $name: shared is $isShared', async (leaving) => {
  jest.mocked(shareFile).mockClear();
  const telling = jest.spyOn(console, 'error').mockClear();
  let finish = () => {};
  const exportCompare: VideoExporter['exportCompare'] = (_request, _onProgress, signal) =>
    new Promise((resolve, reject) => {
      signal?.addEventListener('abort', () => reject(new Error('Stopped')));
      finish = () => resolve('file:///films/1.mp4');
    });
  const never = () => new Promise<never>(() => {});
  configureVideoAnalyzerNative({
    exporter: { isSupported: () => true, export: never, snapshotFrame: never, exportCompare },
  });
  appStore.setState({ videoProjects: [project] });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Comparison" component={Comparison} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Export' })));
  await act(async () => cleanup());
  await act(async () => {
    leaving.change();
    finish();
  });
  expect(jest.mocked(shareFile).mock.calls.length > 0).toBe(leaving.isShared);
  expect(telling).not.toHaveBeenCalled();
});
