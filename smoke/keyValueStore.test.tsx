import { DatabaseSync } from 'node:sqlite';
import { keyValueStore } from '@/platform/keyValueStore';
import { broken, files } from './phoneSqlite';

const file = '/data/user/0/app.kestrova.mobile/databases/RKStorage';

test('what earlier releases stored is there, also after a start that could not open it', async () => {
  const earlier = new DatabaseSync(':memory:');
  earlier.exec('CREATE TABLE catalystLocalStorage (key TEXT PRIMARY KEY, value TEXT NOT NULL)');
  earlier.exec(`INSERT INTO catalystLocalStorage VALUES ('queue', 'unsent')`);
  files.set(file, earlier);
  broken.times = 1;
  await expect(keyValueStore.getItem('queue')).rejects.toThrow('unable to open');
  expect(await keyValueStore.getItem('queue')).toBe('unsent');
});

test('rows are written, found by their beginning and removed, many at once', async () => {
  await keyValueStore.clear();
  const odd = `"Ski", 'Öl' \\ 🎿\n`;
  await keyValueStore.multiSet([
    ['diary.2025', 'old'],
    ['diary.2026', odd],
    ['diary.2025', 'new'],
    ['diary', ''],
    ['diarz', 'another'],
  ]);
  await keyValueStore.setItem('%', '1');
  expect(await keyValueStore.multiGet(['diary.2026', 'none', 'diary.2025', 'diary'])).toEqual([
    ['diary.2026', odd],
    ['none', null],
    ['diary.2025', 'new'],
    ['diary', ''],
  ]);
  expect(await keyValueStore.getAllKeys('diary.')).toEqual(['diary.2025', 'diary.2026']);
  await keyValueStore.removeAll('diary.');
  await keyValueStore.multiRemove(['%', 'none']);
  expect(await keyValueStore.getAllKeys()).toEqual(['diary', 'diarz']);
});
