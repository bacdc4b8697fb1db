import { keyValueStore } from '@/platform/keyValueStore';
import { type DraftPlace, loadDraft, removeDraft, storeDraft } from './drafts';

const place: DraftPlace = { form: 'quick', athleteId: 'ida', date: '2026-01-10' };
const entry = { notes: 'Easy hour', mood: 4 };

afterEach(() => jest.useRealTimers());

test.each([
  { age: 23.9, of: {}, found: entry },
  { age: 24, of: {}, found: null },
  { age: 0, of: { date: '2026-01-11' }, found: null },
  { age: 0, of: { form: 'wizard' as const }, found: null },
])('after $age hours the draft for $of is $found', async ({ age, of, found }) => {
  jest.useFakeTimers({ now: 0, doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await storeDraft(place, entry);
  jest.setSystemTime(age * 60 * 60 * 1000);
  expect(await loadDraft({ ...place, ...of })).toEqual(found);
});

test('a draft that is removed while it is written leaves nothing', async () => {
  await Promise.all([storeDraft(place, entry), removeDraft(place)]);
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});
