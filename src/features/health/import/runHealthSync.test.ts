import { SleepStageType } from 'react-native-health-connect/lib/module/constants';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { StoredHealthRecord } from '@/platform/healthRecords';
import { addDays, toDateString } from '@/shared/days';
import { makeUser } from '@/testing/factories';
import { setTimeZone } from '@/testing/inTimeZones';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { healthService } from '../store/healthService';
import { runHealthSync } from './runHealthSync';
import { runHistoricalImport } from './runHistoricalImport';
import { getLastSyncError, resetSyncState, shouldSyncDataType } from './syncEngine';

const today = new Date();
const at = (daysAgo: number, hour: number) => {
  const time = addDays(today, -daysAgo);
  time.setHours(hour, 0, 0, 0);
  return time.toISOString();
};
const addMinutes = (time: string, minutes: number) =>
  new Date(Date.parse(time) + minutes * 60_000).toISOString();
const dayKey = (daysAgo: number) => toDateString(addDays(today, -daysAgo));

function measured(daysAgo: number): StoredHealthRecord[] {
  const metadata = (kind: string) => ({ id: `${kind}${daysAgo}`, dataOrigin: 'watch' });
  const pulse = (hour: number, beatsPerMinute: number) => ({
    recordType: 'RestingHeartRate',
    time: at(daysAgo, hour),
    beatsPerMinute,
    metadata: metadata(`rhr${hour}-`),
  });
  return [
    {
      recordType: 'SleepSession',
      startTime: at(daysAgo + 1, 22),
      endTime: at(daysAgo, 6),
      metadata: metadata('night'),
    },
    pulse(5, 50),
    pulse(7, 53),
    // This watch writes its steps twice.
    ...['steps', 'steps again'].map((kind) => ({
      recordType: 'Steps',
      startTime: at(daysAgo, 0),
      endTime: at(daysAgo, 1),
      count: 8000,
      metadata: metadata(kind),
    })),
  ];
}

const athlete = 'ida';
const run = (force = true) => runHealthSync(athlete, 'jana', force, at(400, 0));
const nights = async () => (await storage.getDailySleeps()).map(({ date }) => date).sort();

beforeEach(async () => {
  resetSyncState();
  await storage.clearAll({ includeDeviceLocal: true });
  useStore.getState().logout();
  useStore.getState().setUser(makeUser({ id: 'jana' }));
  useStore.getState().updateConsent('health_data', true);
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at: at(0, 0) });
  await storage.setOfflineOnlyMode(true);
  fillHealthStore([...measured(1), ...measured(2), ...measured(200)]);
});

test('all that was measured comes once, and what is corrected stays', async () => {
  expect(await run()).toEqual({ sleepRecords: 3, bbtRecords: 0, pendingMetrics: 0 });
  const metrics = await storage.getFitnessMetrics();
  const values = metrics.map(({ metric_type, value }) => `${metric_type} ${value}`).sort();
  expect(values).toEqual([...Array(3).fill('resting_hr 51.5'), ...Array(3).fill('steps 8000')]);
  const [night] = await storage.getDailySleeps();
  await storage.updateDailySleep(night!.id, { sleep_hours: 6, source: 'manual' });
  await run();
  expect(await storage.getFitnessMetrics()).toHaveLength(6);
  expect(await storage.getDailySleeps()).toContainEqual(
    expect.objectContaining({ sleep_hours: 6 }),
  );
  expect(await nights()).toEqual([dayKey(200), dayKey(2), dayKey(1)].sort());
});

test('a night that was read before it was over is read again, and only grows', async () => {
  const doNotFake = ['setTimeout', 'clearTimeout', 'setImmediate', 'nextTick', 'queueMicrotask'];
  const readAt = async (hour: number, sleptUntil: number) => {
    jest.setSystemTime(Date.parse(at(0, hour)));
    const [night] = measured(0);
    fillHealthStore([{ ...night!, endTime: at(0, sleptUntil) }]);
    resetSyncState();
    await run(false);
    return (await storage.getDailySleeps()).map(({ sleep_hours }) => sleep_hours);
  };
  jest.useFakeTimers({ doNotFake: doNotFake as 'setTimeout'[] });
  try {
    expect(await readAt(3, 2)).toEqual([4]);
    expect(await readAt(8, 6)).toEqual([8]);
    expect(await readAt(13, 7)).toEqual([9]);
    expect(await readAt(15, 8)).toEqual([10]);
    expect(await readAt(16, 6)).toEqual([10]);
  } finally {
    jest.useRealTimers();
  }
});

test('the next import is due in time, also on a phone whose clock was set back by a day', async () => {
  const now = jest.spyOn(Date, 'now');
  await run(false);
  expect(shouldSyncDataType('sleep')).toBe(false);
  now.mockReturnValue(Date.now() - 24 * 60 * 60_000);
  expect(shouldSyncDataType('sleep')).toBe(true);
  now.mockRestore();
});

test('what the watch hands in late of a night counts: its stages, and its second part', async () => {
  const [phone] = measured(1);
  const day = { startTime: at(2, 23), endTime: at(1, 5) };
  const stages = [{ startTime: at(2, 23), endTime: at(1, 4), stage: SleepStageType.DEEP }];
  const metadata = { id: 'late', dataOrigin: 'ring' };
  const read = async (...records: StoredHealthRecord[]) => {
    fillHealthStore(records);
    resetSyncState();
    await run(false);
    return (await storage.getDailySleeps()).map(({ sleep_hours }) => sleep_hours);
  };
  expect(await read(phone!)).toEqual([8]);
  // A shorter one without stages says no more.
  expect(await read({ recordType: 'SleepSession', ...day, metadata })).toEqual([8]);
  const late = { recordType: 'SleepSession', ...day, stages, metadata };
  expect(await read(phone!, late)).toEqual([5]);
  // Who got up has two parts, and the watch may hand in the second one a day later.
  const again = [{ startTime: at(1, 5), endTime: at(1, 7), stage: SleepStageType.LIGHT }];
  const part = { startTime: at(1, 5), endTime: at(1, 7), stages: again };
  const second = { recordType: 'SleepSession', ...part, metadata: { ...metadata, id: 'second' } };
  expect(await read(late, second)).toEqual([7]);
  expect(await read(late)).toEqual([7]);
});

test('the night takes the place of an evening nap that was stored for it', async () => {
  await run();
  const [night] = await storage.getDailySleeps();
  const nap = { sleep_hours: 0.75, bedtime: '18:30', wake_time: '19:15' };
  await storage.updateDailySleep(night!.id, nap);
  await run();
  expect(await storage.getDailySleeps()).toContainEqual({
    ...night,
    updated_at: expect.any(String),
  });
});

test('later imports read the last month alone, but all of a kind that was off, or of another athlete', async () => {
  await storage.updateHealthSettings({ sync_steps: false });
  await run(false);
  // As after a start of the app: what may be read isn't known yet.
  fillHealthStore([], [], { getGrantedPermissions: () => Promise.reject(new Error('Not now')) });
  await healthService.beginRun();
  const asked: [string, string][] = [];
  const note = async (
    type: string,
    { timeRangeFilter }: { timeRangeFilter: { startTime: string } },
  ) => {
    asked.push([type, timeRangeFilter.startTime]);
    return { records: [] };
  };
  fillHealthStore([], ['RestingHeartRate', 'SleepSession', 'Steps'], { readRecords: note });
  const firstDay = (type: string) =>
    asked.flatMap(([each, start]) => (each === type ? toDateString(start) : [])).sort()[0];
  resetSyncState();
  await run(false);
  expect(firstDay('RestingHeartRate')).toBe(dayKey(31));
  await storage.updateHealthSettings({ sync_steps: true });
  resetSyncState();
  await run(false);
  expect(firstDay('Steps')).toBe(dayKey(401));
  expect(firstDay('RestingHeartRate')).toBe(dayKey(31));
  expect(firstDay('SleepSession')).toBe(dayKey(31));
  // Nor does it wait until the first one's would be due again.
  await runHealthSync('eva', 'jana', false, at(400, 0));
  expect(firstDay('SleepSession')).toBe(dayKey(401));
});

test('a night of the window’s first day keeps its samples from before midnight', async () => {
  const variability = (daysAgo: number, hour: number, heartRateVariabilityMillis: number) => ({
    recordType: 'HeartRateVariabilityRmssd',
    time: at(daysAgo, hour),
    heartRateVariabilityMillis,
    metadata: { id: `hrv${daysAgo}-${hour}`, dataOrigin: 'watch' },
  });
  const nightsOf = [30, 31].flatMap((daysAgo) => [
    measured(daysAgo)[0]!,
    variability(daysAgo + 1, 23, 100),
    variability(daysAgo, 5, 50),
  ]);
  fillHealthStore(nightsOf);
  const values = async () => (await storage.getFitnessMetrics()).map(({ value }) => value);
  await run();
  expect(await values()).toEqual([75, 75]);
  resetSyncState();
  await run(false);
  expect(await values()).toEqual([75, 75]);
});

test('a value that nobody can have spoils no day', async () => {
  const record = (recordType: string, dataOrigin: string, hour: number, fields: object) => ({
    ...{ recordType, time: at(3, hour), startTime: at(3, hour), endTime: at(3, hour + 1) },
    ...fields,
    metadata: { id: `${recordType}${hour}`, dataOrigin },
  });
  fillHealthStore([
    record('OxygenSaturation', 'watch', 1, { percentage: 97 }),
    record('OxygenSaturation', 'watch', 2, { percentage: 96 }),
    record('OxygenSaturation', 'watch', 3, { percentage: 0 }),
    record('Steps', 'watch', 9, { count: 8000 }),
    record('Steps', 'phone', 10, { count: 900_000 }),
    record('ActiveCaloriesBurned', 'watch', 9, { energy: { inKilocalories: 0.6 } }),
    record('ActiveCaloriesBurned', 'watch', 10, { energy: { inKilocalories: 0.8 } }),
  ]);
  await run();
  const values = await storage.getFitnessMetrics();
  expect(values.map(({ metric_type, value }) => `${metric_type} ${value}`).sort()).toEqual([
    'active_energy 1.4',
    'spo2 96.5',
    'steps 8000',
  ]);
});

describe('far from home', () => {
  afterEach(() => setTimeZone(undefined));

  type Offset = { totalSeconds: number };
  const sleep = (startTime: string, endTime: string, offset: Offset, endZoneOffset = offset) => ({
    ...{ recordType: 'SleepSession', startTime, endTime, startZoneOffset: offset, endZoneOffset },
    metadata: { id: `sleep until ${endTime}`, dataOrigin: 'watch' },
  });
  const variability = (time: string, heartRateVariabilityMillis: number, zoneOffset: Offset) => ({
    ...{ recordType: 'HeartRateVariabilityRmssd', time, heartRateVariabilityMillis, zoneOffset },
    metadata: { id: time, dataOrigin: 'watch' },
  });

  /**
   * Nights from 23:00 to 7:00 with a variability of 70, which is 20 by day; and what is to be known of them. On the
   * day between them the watch was worn for a nap alone.
   */
  function recordIn(zone: string, hoursAhead: number) {
    setTimeZone(zone);
    const offset = { id: zone, totalSeconds: hoursAhead * 3600 };
    const nights = [7, 6, 4, 3];
    fillHealthStore([
      sleep(at(5, 14), at(5, 15), offset),
      ...nights.flatMap((daysAgo) => [
        sleep(at(daysAgo + 1, 23), at(daysAgo, 7), offset),
        ...[1, 3, 6].map((hour) => variability(at(daysAgo, hour), 70, offset)),
        ...[10, 14, 18, 21].map((hour) => variability(at(daysAgo, hour), 20, offset)),
      ]),
    ]);
    return nights.flatMap((daysAgo) => {
      const day = dayKey(daysAgo);
      return [`${day} 23:00 07:00`, `hrv_${day} 70`];
    });
  }
  const found = async () => [
    ...(await storage.getDailySleeps()).map((night) =>
      [night.date, night.bedtime, night.wake_time].join(' '),
    ),
    ...(await storage.getFitnessMetrics()).map((row) => `${row.health_source_id} ${row.value}`),
  ];

  test.each([
    ['Asia/Tokyo', 9],
    ['America/Phoenix', -7],
  ])('nights and their days are those of %s', async (zone, hoursAhead) => {
    const recorded = recordIn(zone, hoursAhead);
    setTimeZone('Africa/Lagos');
    await run();
    expect((await found()).sort()).toEqual(recorded.sort());
  });

  test('a VO2max keeps its moment, whichever device reads it, and its day there', async () => {
    setTimeZone('Africa/Lagos');
    const time = at(3, 23);
    const zoneOffset = { id: 'Africa/Lagos', totalSeconds: 3600 };
    const value = {
      vo2MillilitersPerMinuteKilogram: 60,
      metadata: { id: 'v', dataOrigin: 'watch' },
    };
    fillHealthStore([{ recordType: 'Vo2Max', time, zoneOffset, ...value }]);
    const expected = { measured_at: time, health_source_id: `vo2max_${dayKey(3)}` };
    setTimeZone('America/Phoenix');
    await run();
    expect(await storage.getFitnessMetrics()).toMatchObject([expected]);
  });

  test.each([
    { from: 'Toronto', hoursAhead: -5, daysAgo: 3, hour: 4, times: '04:00 12:00' },
    { from: 'Beijing', hoursAhead: 8, daysAgo: 4, hour: 19, times: '19:00 03:00' },
  ])('the variability of a night on the plane from $from counts as a whole', async (flight) => {
    setTimeZone('Africa/Lagos');
    const [there, here] = [{ totalSeconds: flight.hoursAhead * 3600 }, { totalSeconds: 3600 }];
    const after = (hours: number) => addMinutes(at(flight.daysAgo, flight.hour), hours * 60);
    fillHealthStore([
      sleep(after(0), after(8), there, here),
      variability(after(1), 90, there),
      variability(after(6), 60, there),
      variability(after(7), 60, here),
      variability(at(3, 18), 20, here),
    ]);
    await run();
    expect(await found()).toEqual([`${dayKey(3)} ${flight.times}`, `hrv_${dayKey(3)} 70`]);
  });

  test('a value that the watch hands in late comes between those of its neighbours', async () => {
    const estimate = (daysAgo: number) => ({
      ...{ recordType: 'Vo2Max', time: at(daysAgo, 9 + daysAgo) },
      vo2MillilitersPerMinuteKilogram: 60,
      metadata: { id: `v${daysAgo}`, dataOrigin: 'watch' },
    });
    const handedIn = [measured(3), measured(5), estimate(3), estimate(5)].flat();
    fillHealthStore(handedIn);
    await run();
    fillHealthStore([...handedIn, ...measured(4), estimate(4)]);
    await run();
    const days = (await storage.getFitnessMetrics()).map(
      ({ health_source_id }) => health_source_id,
    );
    const types = ['resting_hr', 'steps', 'vo2max'];
    expect(days).toEqual(expect.arrayContaining(types.map((type) => `${type}_${dayKey(4)}`)));
  });

  test('an import changes nothing of home', async () => {
    const recorded = recordIn('Africa/Lagos', 1);
    const dayBetween = dayKey(5);
    await run();
    for (const zone of ['Asia/Tokyo', 'America/Phoenix']) {
      setTimeZone(zone);
      resetSyncState();
      await run(false);
      expect(await found()).toEqual(expect.arrayContaining(recorded));
      expect(await nights()).toHaveLength(4);
      expect((await found()).filter((text) => text.includes(dayBetween))).toEqual([]);
    }
  });

  test('a day’s value without a time zone grows only where it was read first', async () => {
    const walk = (hour: number, count: number) => ({
      ...{ recordType: 'Steps', startTime: at(3, hour), endTime: at(3, hour + 1), count },
      metadata: { id: `walk at ${hour}`, dataOrigin: 'watch' },
    });
    const steps = async () => {
      resetSyncState();
      await run(false);
      const ofDay = `steps_${dayKey(3)}`;
      const metrics = await storage.getFitnessMetrics();
      return metrics.find(({ health_source_id }) => health_source_id === ofDay)?.value;
    };
    setTimeZone('Africa/Lagos');
    const walks = [walk(9, 4000), walk(20, 3000)];
    fillHealthStore(walks);
    expect(await steps()).toBe(7000);
    setTimeZone('Asia/Tokyo');
    expect(await steps()).toBe(7000);
    setTimeZone('Africa/Lagos');
    fillHealthStore([...walks, walk(12, 500)]);
    expect(await steps()).toBe(7500);
  });
});

test('one night that can’t be read keeps no older one away', async () => {
  const records = measured(200).slice(0, 1);
  const readRecords = async (
    _: string,
    { timeRangeFilter }: { timeRangeFilter: { startTime: string; endTime: string } },
  ) => {
    const { startTime, endTime } = timeRangeFilter;
    if (startTime < at(5, 6) && endTime > at(5, 6)) throw new Error('Broken record');
    return {
      records: records.filter((each) => startTime < each.endTime! && endTime > each.startTime!),
    };
  };
  fillHealthStore([], ['SleepSession'], { readRecords });
  const { unreadNights, error } = await run();
  expect({ unreadNights, error }).toEqual({ unreadNights: [dayKey(5)], error: undefined });
  expect(await nights()).toEqual([dayKey(200)]);
  expect(await storage.getHealthSettings()).toMatchObject({ last_sleep_sync: expect.any(String) });
  resetSyncState();
  fillHealthStore([], ['SleepSession'], {
    readRecords: () => Promise.reject(Error('Broken store')),
  });
  expect(await run()).toMatchObject({ error: { message: 'Broken store' } });
});

test('temperatures from before the consent to cycle data come with it', async () => {
  const temperature = {
    recordType: 'BasalBodyTemperature',
    time: at(200, 6),
    temperature: { inCelsius: 36.5 },
    metadata: { id: 'bbt', dataOrigin: 'thermometer' },
  };
  fillHealthStore([temperature]);
  await run(false);
  useStore.getState().updateConsent('cycle_data', true);
  resetSyncState();
  expect(await run(false)).toMatchObject({ bbtRecords: 1 });
});

test('what was measured while the store was disconnected comes with the next connection', async () => {
  await run(false);
  await storage.updateHealthSettings({
    health_enabled: false,
    last_sleep_sync: at(100, 0),
    last_metrics_check: at(100, 0),
  });
  await run();
  fillHealthStore([...measured(1), ...measured(60)]);
  await storage.updateHealthSettings({ health_enabled: true });
  resetSyncState();
  await run(false);
  expect(await nights()).toContain(dayKey(60));
});

test('a withdrawn permission brings the connect button back', async () => {
  fillHealthStore(measured(1), []);
  expect(await run()).toMatchObject({ error: { type: 'PERMISSION_DENIED' } });
  expect(await storage.getHealthSettings()).toMatchObject({ health_connected_at: null });
  expect(getLastSyncError()).toMatchObject({ type: 'PERMISSION_DENIED' });
});

test('a store that refuses further reads ends the import, which is not complete then', async () => {
  let reads = 0;
  const readRecords = async () => {
    reads += 1;
    throw new Error('Request rejected. Rate limited request quota has been exceeded.');
  };
  fillHealthStore([], ['SleepSession', 'Steps'], { readRecords });
  expect(await run()).toMatchObject({ sleepRecords: 0, error: { type: 'SERVICE_UNAVAILABLE' } });
  expect(reads).toBe(1);
  expect(await storage.getHealthSettings()).toMatchObject({ last_sleep_sync: null });
});

test('an import cut off by a sign-out writes nothing', async () => {
  let signOut = () => {};
  const readRecords = async () => {
    signOut();
    return { records: measured(1).slice(0, 1) };
  };
  fillHealthStore([], ['SleepSession'], { readRecords });
  signOut = () => useStore.getState().logout();
  await run();
  expect(await nights()).toEqual([]);
  expect(await storage.getHealthSettings()).toMatchObject({ last_sleep_sync: null });
});

test('years back come in steps that can be told', async () => {
  const steps: string[] = [];
  const result = await runHistoricalImport(athlete, 'jana', addDays(today, -59), (progress) =>
    steps.push(`${progress.currentStep}/${progress.totalSteps} ${progress.phase}`),
  );
  expect(result).toEqual({ sleepRecords: 2, fitnessMetrics: 4, bbtRecords: 0 });
  const nights = 'Importing sleep data';
  expect(steps).toEqual([`1/4 ${nights}`, `2/4 ${nights}`, '3/4 Importing fitness metrics']);
});

test('ten years of nights stay far below what the store answers in a quarter of an hour', async () => {
  await storage.updateHealthSettings({ sync_steps: false });
  let reads = 0;
  const readRecords = async () => {
    reads += 1;
    return { records: [] };
  };
  fillHealthStore([], ['SleepSession'], { readRecords });
  await runHistoricalImport(athlete, 'jana', addDays(today, -3650));
  expect(reads).toBeLessThan(150);
});
