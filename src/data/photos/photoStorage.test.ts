import { files } from '@/testing/memoryFiles';
import {
  cleanupOrphanedPhotos,
  deleteLocalPhoto,
  getPhotoInfo,
  localPhotoExists,
  readPhotoAsBase64,
  saveAthletePhotoLocally,
  saveEquipmentPhotoLocally,
} from './photoStorage';

const athletes = 'photos/athletes';
const equipment = 'photos/equipment';
const picked = 'file:///cache/picked.jpg';

beforeEach(() => files.placeOutside(picked, 'snow'));

test('a saved photo is a copy that lives until it is deleted', async () => {
  const uri = await saveAthletePhotoLocally('klara-1', picked);
  expect(await getPhotoInfo(uri)).toEqual({ size: 4, modifiedAt: expect.any(Date) });
  expect(await readPhotoAsBase64(uri)).toBe(btoa('snow'));
  await deleteLocalPhoto(uri);
  expect(await localPhotoExists(uri)).toBe(false);
  await expect(saveAthletePhotoLocally('klara-1', 'file:///cache/gone.jpg')).rejects.toThrow();
});

test.each([
  { id: 'rifle-1', source: 'file:///cache/IMG.2026.PNG', name: /^rifle-1_\d{13}\.png$/ },
  { id: 'rifle-1', source: 'https://host.example/a.JPG?size=2', name: /^rifle-1_\d{13}\.jpg$/ },
  { id: 'rifle-1', source: 'content://media/external/12', name: /^rifle-1_\d{13}\.jpg$/ },
  { id: '../../rows_1', source: picked, name: /^rows1_\d{13}\.jpg$/ },
])('$source of $id is kept as $name', async ({ id, source, name }) => {
  files.placeOutside(source, 'snow');
  await saveEquipmentPhotoLocally(id, source);
  expect(await files.list(equipment)).toEqual([expect.stringMatching(name)]);
});

test.each([
  'rows.json',
  'photos/rows.json',
  'photos/equipment/../../rows.json',
  'photos/equipment/%2e%2e/rows.json',
])('%s is no photo, whatever a shared record says', async (path) => {
  await files.writeText(path, 'secret');
  const uri = files.documentsUri + path;
  expect(await localPhotoExists(uri)).toBe(false);
  expect(await getPhotoInfo(uri)).toBeNull();
  await expect(readPhotoAsBase64(uri)).rejects.toThrow();
  await deleteLocalPhoto(uri);
  expect(await files.readText(path)).toBe('secret');
});

test('only photos whose record is gone are cleaned up', async () => {
  const names = ['klara_1.jpg', 'jana_1.jpg', 'jana.jpg', 'rows1_1.jpg'];
  for (const name of names) {
    await files.writeText(`${athletes}/${name}`, '');
    await files.writeText(`${equipment}/${name}`, '');
  }
  await cleanupOrphanedPhotos(['klara', 'rows_1'], ['jana']);
  expect(await files.list(athletes)).toEqual(['klara_1.jpg', 'rows1_1.jpg']);
  expect(await files.list(equipment)).toEqual(['jana_1.jpg']);
});
