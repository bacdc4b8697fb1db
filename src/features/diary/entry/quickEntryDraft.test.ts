import { keyValueStore } from '@/platform/keyValueStore';
import { emptyQuickEntry, loadDraft, storeDraft } from './quickEntryDraft';

const day = '2026-01-10';
const entry = { ...emptyQuickEntry, notes: 'Easy hour', mood: 4 };

afterEach(() => jest.useRealTimers());

test.each([
  { age: 23.9, of: day, found: entry },
  { age: 24, of: day, found: null },
  { age: 0, of: '2026-01-11', found: null },
])('after $age hours the draft for $of is $found', async ({ age, of, found }) => {
  jest.useFakeTimers({ now: 0, doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await storeDraft('ida', day, entry);
  jest.setSystemTime(age * 60 * 60 * 1000);
  expect(await loadDraft('ida', of)).toEqual(found);
});

test('an entry that was emptied again leaves no draft', async () => {
  await Promise.all([
    storeDraft('ida', day, entry),
    storeDraft('ida', day, { ...emptyQuickEntry }),
  ]);
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});
