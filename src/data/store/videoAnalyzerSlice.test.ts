import { waitFor } from '@testing-library/react-native';
import { files } from '@/platform/files';
import { useDialogs } from '@/shared/dialogs';
import { makeVideoProject } from '@/testing/factories';
import { useStore } from './useStore';

const ids = () => useStore.getState().videoProjects.map(({ id }) => id);

test('projects come back from their file, but not one that is deleted while it is read', async () => {
  const store = useStore.getState();
  store.setVideoProjects([makeVideoProject({ id: 'a' }), makeVideoProject({ id: 'b' })]);
  store.logout();
  expect(ids()).toEqual([]);
  await store.hydrateVideoProjects();
  expect(ids()).toEqual(['a', 'b']);

  const reading = store.hydrateVideoProjects();
  store.deleteVideoProject('a');
  await reading;
  expect(ids()).toEqual(['b']);
  await store.hydrateVideoProjects();
  expect(ids()).toEqual(['b']);
});

test('edits that could not be saved are saved at the next opening, not lost to the older file', async () => {
  const store = useStore.getState();
  store.setVideoProjects([makeVideoProject({ id: 'a' })]);
  await store.hydrateVideoProjects();
  const write = jest.spyOn(files, 'writeText').mockRejectedValue(new Error('disk full'));
  store.addVideoProject(makeVideoProject({ id: 'b' }));
  await waitFor(() => expect(useStore.getState().videoSave).toBe('failed'));
  store.updateVideoProject('b', { name: 'Standing' });
  await store.areVideoProjectsSaved();
  expect(useDialogs.getState().map(({ message }) => message)).toEqual(['Failed to save']);
  await store.hydrateVideoProjects();
  expect(ids()).toEqual(['a', 'b']);
  write.mockRestore();
  await store.hydrateVideoProjects();
  expect(useStore.getState().videoSave).toBe('saved');
  await store.hydrateVideoProjects();
  expect(ids()).toEqual(['a', 'b']);
});

test('a stroke that found no room stays, and is saved with the next one', async () => {
  const store = useStore.getState();
  store.setVideoProjects([makeVideoProject({ id: 'a' })]);
  await store.areVideoProjectsSaved();
  jest.spyOn(files, 'writeText').mockRejectedValueOnce(new Error('disk full'));
  store.updateVideoProject('a', { name: 'First' });
  expect(await store.areVideoProjectsSaved()).toBe(false);
  store.addVideoProject(makeVideoProject({ id: 'b' }));
  expect(await store.areVideoProjectsSaved()).toBe(true);
  store.logout();
  await store.hydrateVideoProjects();
  expect(useStore.getState().videoProjects.map(({ name }) => name)).toContain('First');
  expect(ids()).toEqual(['a', 'b']);
});

test('what a full disk refused is saved once there is room, without another edit', async () => {
  const store = useStore.getState();
  const write = jest.spyOn(files, 'writeText').mockRejectedValue(new Error('disk full'));
  jest.useFakeTimers({ advanceTimers: true });
  store.setVideoProjects([makeVideoProject({ id: 'drawn' })]);
  expect(await store.areVideoProjectsSaved()).toBe(false);
  await jest.advanceTimersByTimeAsync(6000);
  expect(await store.areVideoProjectsSaved()).toBe(false);
  write.mockRestore();
  await jest.advanceTimersByTimeAsync(6000);
  expect(await store.areVideoProjectsSaved()).toBe(true);
  jest.useRealTimers();
  await store.hydrateVideoProjects();
  expect(ids()).toEqual(['drawn']);
});

test('an analysis that its file refuses is told once, and not tried again until it is edited', async () => {
  const store = useStore.getState();
  const write = jest.spyOn(files, 'writeText');
  const told = useDialogs.getState().length;
  jest.useFakeTimers({ advanceTimers: true });
  store.setVideoProjects([makeVideoProject({ id: 'a', alignmentOffset: 0.5 })]);
  expect(await store.areVideoProjectsSaved()).toBe(false);
  expect(useDialogs.getState()).toHaveLength(told + 1);
  expect(write).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(write).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
  store.updateVideoProject('a', { alignmentOffset: 1 });
  expect(await store.areVideoProjectsSaved()).toBe(true);
});
