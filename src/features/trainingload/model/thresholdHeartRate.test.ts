/*
 * Checks where a threshold heart rate comes from, how it is kept for past days and when a measured
 * maximum is suggested. The tests of changes feed the result of stampZoneChange back in as the
 * next athlete, because each change builds on the history left by the one before.
 */
import { lastNDayKeys, parseDate } from '@/shared/days';
import { getPersonalizedDefaultSettings } from './heartRateLimits';
import type { HrZoneSettings } from './hrZoneSettings';
import { suggestMeasuredMaxHr } from './measuredMaxHr';
import {
  deriveThresholdOn,
  deriveThresholdWithSource,
  stampZoneChange,
} from './thresholdHeartRate';

const settings = (changes: Partial<HrZoneSettings> = {}): HrZoneSettings => ({
  ...getPersonalizedDefaultSettings(null),
  ...changes,
});
const withThreshold = (zone4_max: number, changes: Partial<HrZoneSettings> = {}) => ({
  hr_zone_settings: settings({ zone4_max, ...changes }),
});
/**
 * Born on 1 January, so the age is 20 on any day of the current year.
 */
const twenty = `${new Date().getFullYear() - 20}-01-01`;

// A zone4_max above 0 is the threshold itself. With 0 it is nine tenths of the maximum: 171 from
// 190, and 174.6 from the 194 predicted at the age of 20.
test.each([
  { athlete: withThreshold(175), hr: 175, source: 'zones' },
  { athlete: withThreshold(175, { max_hr_source: 'manual' }), hr: 175, source: 'manual' },
  {
    athlete: withThreshold(0, { max_hr_source: 'measured', manual_max_hr: 190 }),
    hr: 171,
    source: 'measured',
  },
  { athlete: { birth_date: twenty, ...withThreshold(0) }, hr: 174.6, source: 'age' },
  { athlete: { birth_date: null }, hr: null, source: null },
  { athlete: undefined, hr: null, source: null },
])('a threshold of $hr from $source', ({ athlete, hr, source }) => {
  expect(deriveThresholdWithSource(athlete)).toEqual({ hr, source });
});

test('days before a change keep their threshold, even when there was none', () => {
  const changed = withThreshold(175, {
    zone_history: [
      { until: '2024-03-01', threshold_hr: 170 },
      { until: '2024-01-01', threshold_hr: null },
      { until: 'soon', threshold_hr: 1 },
    ],
  });
  // A threshold in the history holds up to the day before its "until": 29 February still has 170,
  // 1 March the present 175. The entry with "soon" is passed over.
  const on = (day: string) => deriveThresholdOn(changed, day);
  expect(on('2023-12-31')).toEqual({ hr: null, source: 'history' });
  expect(on('2024-02-29')).toEqual({ hr: 170, source: 'history' });
  expect(on('2024-03-01')).toEqual({ hr: 175, source: 'zones' });
});

test('a second change on one day leaves the past as it was', () => {
  let athlete = withThreshold(170);
  // Neither 180 nor the repeated 175 enters the history, as only 170 was in force before that day.
  for (const threshold of [180, 175, 175]) {
    const next = settings({ zone4_max: threshold });
    athlete = { hr_zone_settings: stampZoneChange(athlete, next, '2026-01-10') };
  }
  expect(athlete.hr_zone_settings).toMatchObject({
    effective_from: '2026-01-10',
    zone_history: [{ until: '2026-01-10', threshold_hr: 170 }],
  });
});

test('the oldest of 25 changes is forgotten', () => {
  let athlete = withThreshold(150);
  for (const day of lastNDayKeys(25, parseDate('2026-01-25'))) {
    // The thresholds run from 151 to 175. The first change stores 150 until 1 January, and that
    // entry is the one to go, which leaves 151 until 2 January in front.
    const next = settings({ zone4_max: 150 + Number(day.slice(-2)) });
    athlete = { hr_zone_settings: stampZoneChange(athlete, next, day) };
  }
  const history = athlete.hr_zone_settings.zone_history!;
  expect(history).toHaveLength(24);
  expect(history[0]).toEqual({ until: '2026-01-02', threshold_hr: 151 });
});

test.each([
  { recorded: [200, 201, 199, 198, 190, 180, 170, 160], observed: 201 },
  { recorded: [207, 201, 199, 198, 190, 180, 170, 160, 150, 140], observed: 201 },
  { recorded: [200, 201, 199, 198, 190, 180, 170, 215, 119], observed: undefined },
  { recorded: [198, 198, 198, 198, 198, 198, 198, 198], observed: undefined },
])('of $recorded a maximum of $observed is suggested', ({ recorded, observed }) => {
  // Twenty years old, which predicts 194.
  const athlete = { birth_date: '2006-01-01' };
  // All were recorded on one day, exactly a year before the first question. A day later they are
  // too old, and nothing is suggested.
  const observations = recorded.map((heart_rate_max) => ({ date: '2025-06-01', heart_rate_max }));
  const suggestion = suggestMeasuredMaxHr(athlete, observations, '2026-06-01');
  // Without a suggestion the chain gives undefined, which the last two rows expect. In the second
  // row the highest value, 207, isn't the one suggested.
  expect(suggestion?.settings.manual_max_hr).toBe(observed);
  expect(suggestMeasuredMaxHr(athlete, observations, '2026-06-02')).toBeNull();
});
