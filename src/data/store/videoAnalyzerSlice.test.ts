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
