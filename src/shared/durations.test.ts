import { i18n } from '@/i18n';
import {
  finishTimeMsToString,
  formatDuration,
  formatDurationClock,
  formatEffortTime,
  formatLapDelta,
  formatLapDuration,
  formatLapText,
  formatPace,
  formatStatsPace,
  formatTimerText,
  formatTimingMs,
  formatTotalDuration,
  getDurationPresetLabel,
} from './durations';

beforeEach(() => i18n.changeLanguage('en'));

test.each([
  [null, '', '0:00', '0m'],
  [0, '', '0:00', '0m'],
  [0.004, '0m', '0:00', '1m'],
  [1.5, '1m 30s', '1:30', '2m'],
  [59.999, '1h', '1:00:00', '1h'],
  [95, '1h 35m', '1:35:00', '1h 35m'],
])('%p minutes are %p, %p or as a sum %p', (minutes, text, clock, total) => {
  expect(formatDuration(minutes)).toBe(text);
  expect(formatDurationClock(minutes)).toBe(clock);
  expect(formatTotalDuration(minutes)).toBe(total);
});

test.each([
  [0, '0:00', '0:00'],
  [299.5, '5:00', '5:00'],
  [3599.6, '60:00', '1:00:00'],
  [3725, '62:05', '1:02:05'],
])('%p seconds are the pace %s and the time %s', (seconds, pace, time) => {
  expect(formatPace(seconds)).toBe(pace);
  expect(formatEffortTime(seconds)).toBe(time);
});

test.each([
  [null, '-'],
  [0, '-'],
  [4.995, '5:00'],
  [12.1, '12:06'],
])('%p minutes for a kilometre read %s', (pace, text) => {
  expect(formatStatsPace(pace)).toBe(text);
});

test.each([
  { ms: 0, lap: '0:00.0', delta: '—', timer: '0:00,0', split: '0,0s' },
  { ms: 150, lap: '0:00.1', delta: '+0.1', timer: '0:00,1', split: '0,1s' },
  { ms: 250, lap: '0:00.2', delta: '+0.3', timer: '0:00,2', split: '0,2s' },
  { ms: 65_432, lap: '1:05.4', delta: '+65.4', timer: '1:05,4', split: '65,4s' },
  { ms: 3_599_999, lap: '59:59.9', delta: '+3,600.0', timer: '59:59,9', split: '3599,9s' },
  { ms: 3_723_456, lap: '1:02:03.4', delta: '+3,723.5', timer: '62:03,4', split: '3723,4s' },
])('$ms ms are a lap of $lap', ({ ms, lap, delta, timer, split }) => {
  expect(formatLapDuration(ms)).toBe(lap);
  expect(finishTimeMsToString(ms)).toBe(lap);
  expect(formatLapDelta(ms)).toBe(delta);
  expect(formatTimerText(ms)).toBe(timer);
  expect(formatLapText(ms)).toBe(split);
});

test('a negative sum is none', () => {
  expect(formatTotalDuration(-1)).toBe('0m');
});

test.each([Number.NaN, -1500])('%p ms are no time', (ms) => {
  expect([formatLapDuration(ms), finishTimeMsToString(ms)]).toEqual(['0:00.0', '']);
});

test.each([
  [999.4, '999ms'],
  [999.5, '1,000ms'],
  [1250, '1.3s'],
  [59_950, '60.0s'],
  [60_000, '1:00.0'],
  [179_960, '3:00.0'],
  [3_600_000, '60:00.0'],
])('%p ms between shots are %s', (milliseconds, text) => {
  expect(formatTimingMs(milliseconds)).toBe(text);
});

test('fractions have the mark of the language', async () => {
  await i18n.changeLanguage('de');
  expect([45, 60, 90].map(getDurationPresetLabel)).toEqual(['45m', '1h', '1,5h']);
  expect([formatTimingMs(1250), formatTimingMs(125_400)]).toEqual(['1,3s', '2:05,4']);
  expect([formatLapDuration(65_432), formatLapDelta(-1500)]).toEqual(['1:05,4', '-1,5']);
});
