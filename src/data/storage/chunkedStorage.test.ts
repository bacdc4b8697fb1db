import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { ChunkedStorage } from './chunkedStorage';
import { CHUNK_SIZE, parseManifest } from './chunks';

const long = (mark: string, length = CHUNK_SIZE + 1) => mark.repeat(length);

let rows: KeyValueStore;
let storage: ChunkedStorage;

beforeEach(() => {
  rows = createMemoryKeyValueStore();
  storage = new ChunkedStorage(rows);
});

test.each([
  { length: 0, storedRows: 1 },
  { length: CHUNK_SIZE, storedRows: 1 },
  { length: CHUNK_SIZE + 1, storedRows: 3 },
  { length: 3 * CHUNK_SIZE, storedRows: 4 },
])('$length characters lie in $storedRows rows and come back', async ({ length, storedRows }) => {
  await storage.setItem('key', long('x', length));
  expect(await rows.getAllKeys()).toHaveLength(storedRows);
  expect(await storage.getAllKeys()).toEqual(['key']);
  expect(await new ChunkedStorage(rows).getItem('key')).toBe(long('x', length));
});

test('a character of two units is never cut apart', async () => {
  const text = `${long('x', CHUNK_SIZE - 1)}🎯${long('y')}`;
  await storage.setItem('key', text);
  const stored = await rows.multiGet(await rows.getAllKeys());
  expect(stored.every(([, row]) => row!.isWellFormed())).toBe(true);
  expect(await storage.getItem('key')).toBe(text);
});

test.each([
  '@@chunked:abc1:2',
  '@@chunked:ABC:2@@',
  '@@chunked:abc:0@@',
  '@@chunked::2@@',
  '[]',
  null,
])('%s is a plain value', (row) => expect(parseManifest(row)).toBeNull());

test('edits logged beside a long list are part of what readers see', async () => {
  const list = Array.from({ length: 3 }, (_, id) => ({ id, note: long('n', CHUNK_SIZE / 2) }));
  await storage.setItem('key', JSON.stringify(list));
  for (let id = 3; id < 50; id += 1) {
    const edits = JSON.stringify([[id, 0, [{ id }]]]);
    await storage.writes.run(() => storage.write({ log: [['key', edits]] }));
  }
  const read = JSON.parse((await new ChunkedStorage(rows).getItem('key'))!);
  expect(read.map((row: { id: number }) => row.id)).toEqual(
    Array.from({ length: 50 }, (_, i) => i),
  );
});

describe('a process that ends in the middle of a write', () => {
  const before = JSON.stringify([long('a')]);
  const logged = JSON.stringify([[1, 0, ['b']]]);
  const changes: Record<
    string,
    { change: (to: ChunkedStorage) => Promise<void>; after: string | null }
  > = {
    'long by long': { change: (to) => to.setItem('key', long('c')), after: long('c') },
    'long by short': { change: (to) => to.setItem('key', 'c'), after: 'c' },
    'long by nothing': { change: (to) => to.removeItem('key'), after: null },
    'long with a log': {
      change: (to) => to.writes.run(() => to.write({ log: [['key', logged]] })),
      after: JSON.stringify([long('a'), 'b']),
    },
  };

  test.each(Object.keys(changes))(
    '%s: the next one reads the old value or the new',
    async (name) => {
      const { change, after } = changes[name]!;
      for (let lastWrite = 0; ; lastWrite += 1) {
        rows = createMemoryKeyValueStore();
        await new ChunkedStorage(rows).setItem('key', before);
        let isOver = false;
        const dying = new ChunkedStorage(
          withFaults(rows, {
            beforeWrite: (number) => {
              isOver ||= number > lastWrite;
              if (isOver) throw new Error('killed');
            },
          }),
        );
        await dying.getItem('key');
        await change(dying).catch(() => {});

        const next = new ChunkedStorage(rows);
        expect([before, after]).toContain(await next.getItem('key'));
        await next.setItem('key', long('z'));
        expect(await rows.getAllKeys()).toHaveLength(3);
        if (!isOver) return;
      }
    },
  );
});

test('a reader overtaken by two writes gets the newest value', async () => {
  await storage.setItem('key', long('a'));
  let overtaken = 0;
  const slow = new ChunkedStorage({
    ...rows,
    multiGet: async (keys) => {
      if (keys.length > 1 && overtaken < 2) {
        overtaken += 1;
        await storage.setItem('key', long(String(overtaken)));
      }
      return rows.multiGet(keys);
    },
  });
  expect(await slow.getItem('key')).toBe(long('2'));
});

test('a save that overtakes a reader keeps the edits that follow', async () => {
  let overtake = async () => {};
  storage = new ChunkedStorage({
    ...rows,
    multiGet: async (keys) => {
      const read = await rows.multiGet(keys);
      if (keys.length > 1) await overtake();
      return read;
    },
  });
  await new ChunkedStorage(rows).setItem('key', JSON.stringify([long('a')]));
  overtake = () => storage.setItem('key', JSON.stringify([long('b')]));
  await storage.getItem('key');
  await storage.writes.run(() => storage.write({ log: [['key', '[[1,0,["c"]]]']] }));
  expect(await new ChunkedStorage(rows).getItem('key')).toBe(JSON.stringify([long('b'), 'c']));
});

test('a reader of a long log that is folded meanwhile gets all of it', async () => {
  const list: unknown[] = [long('a')];
  await storage.setItem('key', JSON.stringify(list));
  for (let index = 1; index < 50; index += 1) {
    list.push(index);
    const edits = JSON.stringify([[index, 0, [index]]]);
    await storage.writes.run(() => storage.write({ log: [['key', edits]] }));
  }
  let reads = 0;
  const slow = new ChunkedStorage({
    ...rows,
    multiGet: async (keys) => {
      reads += 1;
      if (reads === 3) await storage.setItem('key', JSON.stringify(list));
      return rows.multiGet(keys);
    },
  });
  expect(JSON.parse((await slow.getItem('key'))!)).toEqual(list);
});

test('an unreadable row is removed and reported, the others are read', async () => {
  await storage.multiSet([
    ['a', '1'],
    ['b', '2'],
  ]);
  const dropped: string[] = [];
  const limited = new ChunkedStorage({
    ...rows,
    multiGet: async (keys) => {
      if (keys.includes('b')) throw new Error('Row too big to fit into CursorWindow');
      return rows.multiGet(keys);
    },
  });
  limited.setUnreadableRowDroppedHandler((key) => void dropped.push(key));
  expect(await limited.multiGet(['a', 'b'])).toEqual([
    ['a', '1'],
    ['b', null],
  ]);
  expect(dropped).toEqual(['b']);
  expect(await rows.getAllKeys()).toEqual(['a']);
});

test('a value whose chunks are lost reads as absent and is reported', async () => {
  await storage.setItem('key', long('a'));
  const chunk = (await rows.getAllKeys()).find((key) => key.includes('#'))!;
  await rows.removeItem(chunk);
  const dropped: string[] = [];
  storage.setUnreadableRowDroppedHandler((key) => void dropped.push(key));
  expect(await storage.getItem('key')).toBeNull();
  expect(dropped).toEqual(['key']);
});
