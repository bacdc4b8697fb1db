import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { appStore } from './appStore';

const entry = makeDiaryEntry();

test('the shortcuts offer what was added to a fetched entry', () => {
  const [fetched, added] = (['running', 'skiing'] as const).map((activity_type) =>
    makeDiaryActivity({ id: activity_type, activity_type }),
  );
  const store = appStore.getState();
  store.setDiaryEntries([{ ...entry, activities: [fetched!] }]);
  store.setDiaryActivities([added!]);
  expect(store.getRecentActivityTypes(entry.athlete_id)).toEqual(['skiing', 'running']);
});

test('the shortcuts offer the kinds of activity that the athlete used last, each once', () => {
  const used = ['running', 'running', 'skiing', 'shooting', 'cycling', 'swimming'] as const;
  const store = appStore.getState();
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
