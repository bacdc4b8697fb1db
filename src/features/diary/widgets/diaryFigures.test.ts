import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { consistencyOf, heatmapTotals, heatmapWeeks, monthMarks } from './heatmap';
import { intensityDistribution } from './intensityDistribution';
import { moodAndEnergy } from './moodAndEnergy';
import { getPrimaryEntryType } from './primaryEntryType';
import {
  DEFAULT_SECTIONS,
  inPlaces,
  moveSection,
  readWeekSections,
  shownSections,
} from './statsSections';

// A Wednesday.
const now = new Date(2026, 5, 3, 12);
const on = (entry_date: string, fields = {}) => makeDiaryEntry({ entry_date, ...fields });

test.each([
  { startsOnMonday: true, first: '2026-05-25', toCome: 4 },
  { startsOnMonday: false, first: '2026-05-24', toCome: 3 },
])('the heatmap ends with the current week: $first', ({ startsOnMonday, first, toCome }) => {
  const days = ['2026-06-03', '2026-06-03', '2026-06-04', '2026-05-01', '2026-05-31'];
  const weeks = heatmapWeeks(
    days.map((day) => on(day)),
    2,
    startsOnMonday,
    now,
  );
  expect(weeks[0]![0]!.date).toBe(first);
  expect(weeks[1]!.filter(({ count }) => count === -1)).toHaveLength(toCome);
  expect(heatmapTotals(weeks)).toEqual({ totalEntries: 3, activeDays: 2, rate: 14 });
  expect(monthMarks(weeks)).toEqual([{ column: 1, date: '2026-06-01' }]);
});

test.each([
  [80, 'excellent'],
  [79, 'good'],
  [59, 'moderate'],
  [39, 'needs_work'],
])('%i percent of the days are %s', (rate, type) => expect(consistencyOf(rate)).toBe(type));

test.each([
  { minutes: [74, 26, 0], shares: [74, 26, 0], recommendation: 'increase_easy' },
  { minutes: [75, 10, 15], shares: [75, 10, 15], recommendation: 'balanced' },
  { minutes: [86, 0, 14], shares: [86, 0, 14], recommendation: 'too_easy' },
  // Two halves.
  { minutes: [101, 99, 0], shares: [51, 49, 0], recommendation: 'increase_easy' },
])('$minutes minutes are $recommendation', ({ minutes, shares, recommendation }) => {
  const activities = [4, null, 8].map((intensity, index) =>
    // As older diaries hold them.
    makeDiaryActivity({ intensity, duration_minutes: String(minutes[index]) as never }),
  );
  const found = intensityDistribution(activities)!;
  expect(Object.values(found.shares)).toEqual(shares);
  expect(found.recommendation).toBe(recommendation);
});

test('a day has the mean mood of those of its entries that tell one', () => {
  const entries = [
    on('2026-06-03', { mood: 4, energy_level: null }),
    on('2026-06-03', { mood: 2, energy_level: null }),
    on('2026-06-01', { mood: null, energy_level: 5 }),
  ];
  expect(moodAndEnergy(entries, 3, now)).toEqual([
    { date: '2026-06-01', mood: null, energy: 5 },
    { date: '2026-06-02', mood: null, energy: null },
    { date: '2026-06-03', mood: 3, energy: null },
  ]);
});

test('one race stands for a day full of trainings', () => {
  const types = ['training', 'note', 'race', 'training'] as const;
  expect(getPrimaryEntryType(types.map((entry_type) => on('2026-06-03', { entry_type })))).toBe(
    'race',
  );
  expect(getPrimaryEntryType([])).toBeNull();
});

test('sections change places, and the list that was given stays as it is', () => {
  const moved = moveSection(DEFAULT_SECTIONS, 'load', -1);
  expect(
    inPlaces(moved)
      .slice(0, 3)
      .map(({ id }) => id),
  ).toEqual(['load', 'volume', 'dailyActivity']);
  expect(moved.map(({ id }) => id)).toEqual(DEFAULT_SECTIONS.map(({ id }) => id));
  expect(moveSection(moved, 'load', -1)).toEqual(moved);
});

test('of stored sections only those show that are surely enabled', () => {
  const stored = [
    { id: 'wellness', enabled: true, order: 1 },
    { id: 'load', enabled: 'true', order: 0 },
    null,
    { id: 'volume', enabled: true },
  ];
  expect(shownSections(stored)).toEqual(['volume', 'wellness']);
  expect(shownSections(undefined)).toHaveLength(11);
});

test('a week has its five sections, whatever was stored', () => {
  const stored = [
    null,
    { id: 'load', enabled: false },
    { id: 'wellness', enabled: true, order: -1 },
  ];
  const shown = ['wellness', 'volume', 'dailyActivity', 'activityMix'];
  expect(shownSections(readWeekSections(stored))).toEqual(shown);
  expect(shownSections(readWeekSections('broken'))).toHaveLength(5);
});
