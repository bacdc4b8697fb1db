import { keyValueStore } from '@/platform/keyValueStore';
import { formatLapTime, formatStopwatchTime } from '@/shared/durations';
import { displaySizes } from './displaySizes';
import { lapDelta } from './lapDelta';
import { Stopwatch } from './stopwatch';
import { lapFigures } from './stopwatchState';
import {
  forgetStopwatchNotes,
  loadStopwatchSettings,
  loadStopwatchState,
  saveStopwatchState,
} from './stopwatchStorage';

const start = new Date(2026, 0, 10, 23, 50).getTime();
let now: number;
let shown: (() => void)[] = [];

/** As the screen does. */
async function open(): Promise<Stopwatch> {
  const stopwatch = new Stopwatch();
  shown.push(stopwatch.show());
  await stopwatch.loadState();
  return stopwatch;
}

function wait(ms: number): number {
  jest.advanceTimersByTime(ms);
  now += ms;
  return now;
}

const lapTimes = (stopwatch: Stopwatch) =>
  stopwatch.getState().laps.map(({ lap_time_ms, total_time_ms }) => [lap_time_ms, total_time_ms]);

beforeEach(async () => {
  jest.useFakeTimers({ now: start });
  now = start;
  await keyValueStore.clear();
});
afterEach(() => {
  for (const hide of shown) hide();
  shown = [];
});

test('paused time counts nowhere, and laps count from when the finger came down', async () => {
  const stopwatch = await open();
  stopwatch.start(now);
  stopwatch.lap(wait(10_000) - 180);
  stopwatch.pause(wait(5000));
  expect(stopwatch.elapsedMs).toBe(15_000);
  stopwatch.lap(now);
  stopwatch.start(wait(60_000));
  stopwatch.lap(wait(1000));
  expect(lapTimes(stopwatch)).toEqual([
    [9820, 9820],
    [6180, 16_000],
  ]);
});

test('it counts on while the app is closed, over midnight, and ends with a reset', async () => {
  const first = await open();
  first.start(now);
  first.lap(wait(5000));
  shown.pop()!();
  wait(3_600_000);

  const second = await open();
  expect(formatStopwatchTime(second.elapsedMs)).toBe('1:00:05.0');
  wait(100);
  expect(second.elapsedMs).toBe(3_605_100);
  const { id } = second.getState();
  second.updateLapNote(1, 'uphill');
  second.pause(now);

  const third = await open();
  expect(third.getState()).toMatchObject({ id, status: 'paused', laps: [{ note: 'uphill' }] });
  third.reset();
  expect(await loadStopwatchState()).toBeNull();
  third.start(now);
  expect(third.getState().id).not.toBe(id);
});

test('a press that comes before the stored stopwatch was read counts after it', async () => {
  const first = await open();
  first.start(now);
  wait(20_000);
  const second = new Stopwatch();
  second.start(now);
  second.lap(now);
  wait(300);
  await second.loadState();
  expect(lapTimes(second)).toEqual([[20_000, 20_000]]);
});

test('a clock that was set back makes no lap negative, and the time goes on', async () => {
  const stopwatch = await open();
  stopwatch.start(now);
  stopwatch.lap(wait(10_000));
  jest.setSystemTime(start - 3_600_000);
  now = start - 3_600_000;
  stopwatch.lap(wait(2000));
  stopwatch.pause(wait(1000));
  const [, [lap, total]] = lapTimes(stopwatch) as [number[], [number, number]];
  // The first tick after it notices.
  expect(lap).toBeGreaterThanOrEqual(1900);
  expect(stopwatch.elapsedMs).toBe(total + 1000);
});

test('a start from idle drops the laps that an older record left', async () => {
  const lap = { lap_number: 1, lap_time_ms: 9000, total_time_ms: 9000, created_at: start };
  const state = { id: 'old', started_at: null, accumulated_ms: 0, laps: [lap] };
  await saveStopwatchState({ ...state, status: 'idle' });
  const stopwatch = await open();
  expect([stopwatch.getState().laps.length, stopwatch.elapsedMs]).toEqual([1, 0]);
  stopwatch.start(now);
  stopwatch.lap(wait(100));
  expect(lapTimes(stopwatch)).toEqual([[100, 100]]);
});

test('times that a full device does not keep say so, until it does', async () => {
  const stopwatch = await open();
  const error = jest.spyOn(console, 'error').mockImplementation();
  const write = jest.spyOn(keyValueStore, 'setItem').mockRejectedValueOnce(new Error('Full'));
  stopwatch.start(now);
  await jest.advanceTimersByTimeAsync(0);
  expect(stopwatch.isKept).toBe(false);
  stopwatch.lap(now);
  await jest.advanceTimersByTimeAsync(0);
  expect(stopwatch.isKept).toBe(true);
  for (const mock of [write, error]) mock.mockRestore();
});

test('another user finds the times without the notes', async () => {
  const stopwatch = await open();
  stopwatch.start(now);
  stopwatch.lap(wait(1000));
  stopwatch.updateLapNote(1, 'knee hurts');
  await forgetStopwatchNotes();
  const laps = (await loadStopwatchState())!.laps;
  expect(laps).toEqual([
    { lap_number: 1, lap_time_ms: 1000, total_time_ms: 1000, created_at: now },
  ]);
});

test('settings of an older app get the defaults, and damaged records are none', async () => {
  await keyValueStore.setItem('@stopwatch_settings', '{"largeDisplay":true}');
  expect(await loadStopwatchSettings()).toMatchObject({ largeDisplay: true, showLapTime: true });
  const error = jest.spyOn(console, 'error').mockImplementation();
  await keyValueStore.setItem('@stopwatch_state', '{"id":"x","status":"running"}');
  expect(await loadStopwatchState()).toBeNull();
  expect(error).toHaveBeenCalledTimes(1);
});

test('an average is rounded; without laps there are no figures', () => {
  const laps = [10, 11, 11].map((time, index) => ({
    lap_number: index + 1,
    lap_time_ms: time,
    total_time_ms: 0,
    created_at: 0,
  }));
  expect(lapFigures(laps)).toEqual({ bestLapMs: 10, worstLapMs: 11, averageLapMs: 11 });
  expect(lapFigures([]).averageLapMs).toBeNull();
});

test.each([
  [65_400, '-'],
  [77_700, '+12.3'],
  [70_000, '+4.6'],
  [125_350, '+59.9'],
  [130_800, '+1:05.4'],
])('a lap that ends at %d ms is %s behind the first', (total, text) => {
  expect(lapDelta(total, 65_400)).toBe(text);
});

test.each([
  {
    window: 400,
    room: { width: 368, height: Number.POSITIVE_INFINITY },
    total: '0:12.3',
    large: [90, 46],
  },
  {
    window: 400,
    room: { width: 368, height: Number.POSITIVE_INFINITY },
    total: '1:02:12.3',
    large: [68, 35],
  },
  { window: 720, room: { width: 300, height: 140 }, total: '59:12.3', large: [69, 36] },
])('$total fits into $room', ({ window, room, total, large }) => {
  const sizes = displaySizes(room, window, true, { total, lap: formatLapTime(12_300) });
  expect([sizes.total, sizes.lap]).toEqual(large);
});
