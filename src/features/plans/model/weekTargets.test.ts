import { i18n } from '@/i18n';
import type { WeekTargets } from './trainingPlan';
import {
  buildWeekTargets,
  formatWeekTargetsSummary,
  hasWeekTargets,
  parsePositiveDecimal,
  parsePositiveInt,
} from './weekTargets';

test.each([
  ['2x', 2],
  ['x2', null],
  ['-3', null],
  ['0', null],
  ['12.7', 12],
  [' 12 min', 12],
  [' ', null],
  [undefined, null],
])('%j is the whole number %j', (text, number) => expect(parsePositiveInt(text)).toBe(number));

test.each([
  ['12,5', 12.5],
  ['1,5,3', 1.5],
  ['1.5 km', 1.5],
  ['12.345', 12.35],
  ['0.004', 0],
  ['0', null],
  ['1e999', null],
  ['', null],
])('%j is the distance %j', (text, number) => expect(parsePositiveDecimal(text)).toBe(number));

const none = {
  total_duration_minutes: null,
  total_distance_km: null,
  shooting_sessions: null,
  strength_sessions: null,
};

test('targets are set and taken away, and what else is stored with them stays', () => {
  const stored = { total_duration_minutes: 300, rest_days: 2 } as WeekTargets;
  for (const shooting_sessions of [2, '2x']) {
    const typed = { ...none, total_distance_km: '0', shooting_sessions };
    expect(buildWeekTargets(stored, typed)).toEqual({ shooting_sessions: 2, rest_days: 2 });
  }
  expect(buildWeekTargets({ total_duration_minutes: 300 }, none)).toBeNull();
});

test('the summary names what is set', () => {
  const targets = { total_duration_minutes: 600, total_distance_km: 120.5, shooting_sessions: 4 };
  expect(formatWeekTargetsSummary(targets, i18n.t)).toBe('600 min · 120.5 km · 4× shooting');
  expect(formatWeekTargetsSummary({ total_distance_km: 0 }, i18n.t)).toBeNull();
  expect(hasWeekTargets({ total_distance_km: 0 })).toBe(true);
  expect(hasWeekTargets({})).toBe(false);
});
