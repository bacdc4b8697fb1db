import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { useStore } from './useStore';

const initial = useStore.getInitialState();
beforeEach(() => useStore.setState(initial, true));

const entry = makeDiaryEntry({ title: 'stored' });
const news = makeDiaryEntry({ title: 'news', entry_time: undefined });
const titles = () => useStore.getState().diaryEntries.map(({ title }) => title);

test.each([
  { source: 'server' as const, is_dirty: false, shown: ['news', 'new'] },
  { source: 'server' as const, is_dirty: true, shown: ['stored', 'new'] },
  { source: 'fill' as const, is_dirty: false, shown: ['stored', 'new'] },
])(
  'rows to $source an entry with is_dirty $is_dirty show $shown',
  ({ source, is_dirty, shown }) => {
    const store = useStore.getState();
    store.setDiaryEntries([{ ...entry, is_dirty }]);
    store.mergeDiaryEntries([news, makeDiaryEntry({ id: 'new', title: 'new' })], [], source);
    expect(titles()).toEqual(shown);
  },
);

test('the server replaces an entry whole, and the last of two equal ids counts', () => {
  const store = useStore.getState();
  store.setDiaryEntries([{ ...entry, notes: 'only here' } as typeof entry]);
  store.mergeDiaryEntries([makeDiaryEntry({ title: 'earlier' }), news], [], 'server');
  expect(useStore.getState().diaryEntries).toEqual([news]);
});

test('rows without an id of text are left out', () => {
  const broken = [null, { ...entry, id: undefined }, { ...entry, id: 7 }] as never;
  useStore.getState().mergeDiaryEntries(broken, broken, 'server');
  expect(useStore.getState()).toBe(initial);
});

const activity = (id: string, sort_order?: number, diary_entry_id = entry.id) =>
  makeDiaryActivity({ id, sort_order, diary_entry_id });
const ids = (activities: readonly DiaryActivity[] = []) => activities.map(({ id }) => id);

test('an entry that comes without activities gets its own, in their order', () => {
  const store = useStore.getState();
  const other = makeDiaryEntry({ id: 'other' });
  store.setDiaryEntries([other]);
  store.setDiaryActivities([activity('of other', 0, 'other')]);
  const activities = [activity('second', 1), activity('first'), activity('third', 2)];
  store.mergeDiaryEntries([entry], activities, 'server');

  const { diaryEntries, diaryActivities } = useStore.getState();
  expect(diaryEntries[0]).toBe(other);
  expect(ids(diaryEntries[1]!.activities)).toEqual(['first', 'second', 'third']);
  expect(ids(diaryActivities)).toEqual(['of other', 'second', 'first', 'third']);
});

test('the activities of an edited entry stay as they are, without new ones', () => {
  const store = useStore.getState();
  const mine = activity('mine');
  store.setDiaryEntries([{ ...entry, is_dirty: true }]);
  store.setDiaryActivities([mine]);
  const incoming = [{ ...mine, notes: 'theirs' }, activity('new'), activity('else', 0, 'else')];
  store.mergeDiaryEntries([news], incoming as DiaryActivity[], 'server');
  expect(useStore.getState().diaryActivities).toEqual([mine, incoming[2]]);
});

test('fetching the same diary again tells nobody', () => {
  const own = [activity('first', 0), activity('second', 1)];
  const answer = JSON.stringify([{ ...entry, activities: own }]);
  const show = (entries: DiaryEntry[]) => {
    const activities = entries.flatMap((each) => each.activities!);
    useStore.getState().mergeDiaryEntries(entries, activities, 'server');
  };
  show(JSON.parse(answer));
  const before = useStore.getState();
  expect(before.diaryActivities).toEqual(own);
  show(JSON.parse(answer));
  expect(useStore.getState()).toBe(before);
});

test('the shortcuts offer the kinds of activity that the athlete used last, each once', () => {
  const used = ['running', 'running', 'skiing', 'shooting', 'cycling', 'swimming'] as const;
  const store = useStore.getState();
  store.setDiaryEntries([
    makeDiaryEntry({ id: 'older', entry_date: '2025-12-31' }),
    entry,
    makeDiaryEntry({ id: 'else', athlete_id: 'else' }),
  ]);
  store.setDiaryActivities([
    makeDiaryActivity({ activity_type: 'walking', diary_entry_id: 'older' }),
    makeDiaryActivity({ activity_type: 'strength', diary_entry_id: 'else' }),
    ...used.map((activity_type) => makeDiaryActivity({ id: activity_type, activity_type })),
  ]);
  expect(store.getRecentActivityTypes(entry.athlete_id, 4)).toEqual([
    'running',
    'skiing',
    'shooting',
    'cycling',
  ]);
});
