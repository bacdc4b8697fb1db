import { type ClockLine, clockLines } from './clockDisplay';
import { type ClockSettings, defaultClockSettings } from './clockSettings';
import { clockSizes } from './clockSizes';
import { clockSoundAt } from './clockSound';
import { onSeconds } from './onSeconds';
import { proposedStart, startFrom } from './startTime';

const at = (time: string) => new Date(`2026-12-24T${time}`).getTime();
const start = at('10:00:00');

/** The seconds from the start on which something sounds. */
function heard(changes: Partial<ClockSettings>, startAt: number | null, from: number, to: number) {
  const settings = { ...defaultClockSettings, ...changes };
  const found: Record<string, number[]> = {};
  for (let second = from; second <= to; second += 1) {
    const sound = clockSoundAt(start + second * 1000, startAt, settings);
    if (sound) found[sound] = [...(found[sound] ?? []), second];
  }
  return found;
}

test.each([
  {
    name: 'each minute, without a start',
    settings: { selectedInterval: 60 },
    startAt: null,
    sounds: { start: [0, 60], warning: [50], countdown: [55, 56, 57, 58, 59] },
  },
  {
    name: 'every five seconds',
    settings: { selectedInterval: 5 },
    startAt: null,
    to: 6,
    sounds: { start: [0, 5], countdown: [2, 3, 4] },
  },
  {
    name: 'a start alone',
    settings: {},
    startAt: start,
    from: -20,
    sounds: { start: [0], countdown: [-5, -4, -3, -2, -1] },
  },
  {
    name: 'three times twenty seconds',
    settings: { selectedInterval: 20, intervalRepeats: 3 },
    startAt: start,
    from: -20,
    to: 200,
    sounds: {
      start: [0, 20, 40, 60],
      warning: [-10, 10, 30, 50],
      countdown: [-5, 15, 35, 55].flatMap((first) => [0, 1, 2, 3, 4].map((more) => first + more)),
    },
  },
  {
    name: 'off',
    settings: { selectedInterval: 5, beepEnabled: false },
    startAt: start,
    sounds: {},
  },
])('beeps: $name', ({ settings, startAt, from = 0, to = 60, sounds }) => {
  expect(heard(settings, startAt, from, to)).toEqual(sounds);
});

test.each([
  { seconds: -65, repeats: null, shown: ['Start in', '00:01:05', '09:58:55'] },
  { seconds: 45, repeats: null, shown: ['00:00:45', '00:15', '10:00:45'] },
  { seconds: 60, repeats: 3, shown: ['00:01:00', '00:00', '3/3', '10:01:00'] },
  { seconds: 61, repeats: 3, shown: ['00:01:01', '-00:01', '3/3', '10:01:01'] },
  { seconds: 80, repeats: 3, shown: ['00:01:20', '3/3', '10:01:20'] },
])('$seconds s after the start it shows $shown', ({ seconds, repeats, shown }) => {
  const lines = clockLines(start + seconds * 1000, start, 20, repeats, 'Start in');
  expect(lines.map(({ text }) => text)).toEqual(shown);
});

test('without a start it shows the time of day and when the next beep comes', () => {
  const texts = (time: string) => clockLines(at(time), null, 60, null, '').map(({ text }) => text);
  expect(texts('23:59:59')).toEqual(['23:59:59', '00:01']);
  expect(texts('00:00:00')).toEqual(['00:00:00', '00:00']);
});

test.each([
  { now: '23:50:12', picked: '00:10:12', day: 25, starts: '00:10:00' },
  // The proposal there is the next day's midnight.
  { now: '23:59:30', picked: '23:58:00', day: 24, starts: '23:58:00' },
  { now: '10:00:30', picked: '10:00:30', day: 24, starts: '10:00:00' },
  { now: '10:00:30', picked: '08:00:30', day: 24, starts: '08:00:00' },
])('at $now a start at $picked is on the $day', ({ now, picked, day, starts }) => {
  const expected = new Date(`2026-12-${day}T${starts}`).getTime();
  expect(startFrom(new Date(`2026-12-25T${picked}`), at(now))).toBe(expected);
});

test('it proposes the next whole minute', () => {
  expect(proposedStart(at('23:59:01')).getTime()).toBe(new Date('2026-12-25T00:00:00').getTime());
});

test('a timer that fires early tells no second twice', () => {
  jest.useFakeTimers({ now: 500 });
  const seconds: number[] = [];
  const stop = onSeconds(100, (second) => seconds.push(second));
  // As if the device's clock lagged behind the timers.
  for (let round = 0; round < 5; round += 1) {
    jest.advanceTimersToNextTimer();
    jest.setSystemTime(Date.now() - 1);
  }
  stop();
  jest.useRealTimers();
  expect(seconds).toEqual([1000, 2000, 3000, 4000, 5000]);
});

test('all lines fit into a low room, and the digits are never larger than a share of the window', () => {
  const lines: ClockLine[] = [
    { kind: 'time', text: '00:01:00' },
    { kind: 'countdown', text: '-00:01' },
    { kind: 'repeats', text: '3/3' },
    { kind: 'timeOfDay', text: '10:01:00' },
  ];
  const low = clockSizes(lines, { width: 700, height: 230 }, 844);
  expect(low.reduce((sum, size) => sum + size * 1.2, 0)).toBeLessThanOrEqual(230);
  expect(clockSizes(lines, { width: 2000, height: 2000 }, 480)[0]).toBe(85);
});
