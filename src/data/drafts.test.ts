import { keyValueStore } from '@/platform/keyValueStore';
import { makeAthlete, makeDiaryEntry } from '@/testing/factories';
import { type DraftPlace, loadDraft, removeDraft, storeDraft, waitingEntries } from './drafts';
import { storage } from './storage/storage';
import { appStore } from './store/appStore';

const place: DraftPlace = { form: 'quick', athleteId: 'ida', date: '2026-01-10' };
const entry = { notes: 'Easy hour', mood: 4 };

const dayInMs = 24 * 60 * 60 * 1000;

afterEach(() => jest.useRealTimers());

test.each([
  { form: 'full' as const, age: 29.9, of: {}, found: entry },
  { form: 'full' as const, age: 30, of: {}, found: null },
  { form: 'quick' as const, age: 0.9, of: {}, found: entry },
  { form: 'quick' as const, age: 1, of: {}, found: null },
  { form: 'quick' as const, age: 0, of: { date: '2026-01-11' }, found: null },
  { form: 'quick' as const, age: 0, of: { form: 'wizard' as const }, found: null },
])('after $age days the draft of $form for $of is $found', async ({ form, age, of, found }) => {
  jest.useFakeTimers({ now: 0, doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  await storeDraft({ ...place, form }, entry);
  jest.setSystemTime(age * dayInMs);
  expect(await loadDraft({ ...place, form, ...of })).toEqual(found);
});

test('each day has its own draft, offered by the entry’s day until it is finished or a month old', async () => {
  jest.useFakeTimers({ now: 0, doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  const before = { ...place, form: 'wizard' as const };
  const after = { ...before, date: '2026-01-11' };
  const ofEarlierDay = { ...entry, answers: { entryDate: '2026-01-08' } };
  await storeDraft(before, ofEarlierDay);
  await storeDraft({ ...before, form: 'comment' }, entry);
  jest.setSystemTime(dayInMs);
  await storeDraft(after, { notes: 'Next day' });
  expect(await loadDraft(before)).toEqual(ofEarlierDay);
  const waiting = [
    { ...after, day: '2026-01-11' },
    { ...before, day: '2026-01-08' },
  ];
  expect(await waitingEntries()).toEqual(waiting);
  jest.setSystemTime(30 * dayInMs);
  expect(await waitingEntries()).toEqual([waiting[0]]);
  await removeDraft(after);
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});

test('the draft of an entry that has arrived is over', async () => {
  const ofWizard = { ...place, form: 'wizard' as const };
  await storeDraft(ofWizard, { ...entry, entryId: 'run' });
  expect(await waitingEntries()).toHaveLength(1);
  appStore.setState({ diaryEntries: [makeDiaryEntry({ id: 'run' })] });
  expect(await loadDraft(ofWizard)).toBeNull();
  expect(await waitingEntries()).toEqual([]);
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});

test('of an edited entry nothing stays on the device once that is gone from it', async () => {
  const ofEdit = { form: 'edit' as const, athleteId: 'run', date: '' };
  await storeDraft(ofEdit, { shown: entry });
  appStore.setState({ diaryEntries: [], areRecordsLoaded: false });
  await waitingEntries();
  expect(await loadDraft(ofEdit)).toEqual({ shown: entry });
  appStore.setState({ areRecordsLoaded: true });
  await waitingEntries();
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});

test('what was written in an entry that somebody deletes meanwhile stays readable', async () => {
  const shown = makeDiaryEntry({ id: 'run', athlete_id: 'ida', entry_date: '2026-01-10' });
  const run = { id: 'legs', notes: 'Stiff' };
  const jog = { id: 'jog', notes: 'Easy', sort_order: 1 };
  const edit = {
    shown,
    fieldsBefore: { title: 'Run', content: 'Slow', mood: null, activities: [run, jog] },
    fields: {
      title: 'Run',
      content: 'Slow, but fun',
      mood: 4,
      // Whoever moves one has written nothing.
      activities: [
        { ...jog, sort_order: 0 },
        { ...run, notes: '' },
      ],
    },
  };
  const ofEdit = { form: 'edit' as const, athleteId: 'run', date: '' };
  appStore.setState({ athletes: [makeAthlete({ id: 'ida' })], diaryEntries: [] });
  await storeDraft(ofEdit, edit);
  await storeDraft(
    { ...ofEdit, athleteId: 'other' },
    { ...edit, shown: { ...shown, athlete_id: 'somebody who has ended the access' } },
  );
  appStore.setState({ areRecordsLoaded: true });
  expect(await waitingEntries()).toEqual([]);
  expect(await waitingEntries()).toEqual([]);
  expect(await storage.getRejectedChangesArchive()).toMatchObject([
    {
      type: 'diary_entry',
      id: 'run',
      day: '2026-01-10',
      data: { content: 'Slow, but fun', mood: 4 },
    },
  ]);
});

test('a draft that is removed while it is written leaves nothing', async () => {
  await Promise.all([storeDraft(place, entry), removeDraft(place)]);
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});
