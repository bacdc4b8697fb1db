import { SleepStageType } from 'react-native-health-connect/lib/module/constants';
import type { StoredHealthRecord } from '@/platform/healthRecords';
import { dayAfter, parseDate } from '@/shared/days';
import { setTimeZone } from '@/testing/inTimeZones';
import { fillHealthStore, removeHealthStore } from '@/testing/memoryHealthConnect';
import { HealthServiceAndroid } from './healthService';

const at = (day: number, hour: number, minute = 0) => new Date(2026, 0, day, hour, minute);
const iso = (day: number, hour: number, minute = 0) => at(day, hour, minute).toISOString();
const by = (dataOrigin: string, id?: string) => ({ metadata: { id, dataOrigin } });

const { LIGHT, DEEP, REM, AWAKE } = SleepStageType;

function night(app: string, id: string, start: [number, number], stages: [number, number][] = []) {
  let from = at(...start);
  const intervals = stages.map(([stage, minutes]) => {
    const startTime = from.toISOString();
    from = new Date(+from + minutes * 60_000);
    return { startTime, endTime: from.toISOString(), stage };
  });
  return {
    recordType: 'SleepSession',
    startTime: iso(...start),
    ...by(app, id),
    stages: intervals,
  };
}

const watchNight = {
  ...night(
    'watch',
    'w',
    [4, 23],
    [
      [LIGHT, 240],
      [AWAKE, 20],
      [DEEP, 90],
      [REM, 100],
    ],
  ),
  endTime: iso(5, 6, 30),
};

let service: HealthServiceAndroid;
beforeEach(() => {
  service = new HealthServiceAndroid();
});
afterEach(() => setTimeZone(undefined));

test('of two apps that recorded one night one counts, and the night belongs to its morning', async () => {
  const phone = { ...night('phone', 'p', [4, 22]), endTime: iso(5, 7) };
  const ring = { ...night('ring', 'r', [4, 23], [[LIGHT, 300]]), endTime: iso(5, 4) };
  fillHealthStore([phone, ring, watchNight]);
  expect(await service.analyzeSleepForDate(at(5, 15))).toEqual({
    date: '2026-01-05',
    totalSleepHours: 430 / 60,
    bedtime: '23:00',
    wakeTime: '06:30',
    deepSleepMinutes: 90,
    remSleepMinutes: 100,
    lightSleepMinutes: 240,
    awakeMinutes: 20,
    sourceId: 'w',
    sourceName: 'watch',
  });
  expect(await service.analyzeSleepForDate(at(4, 15))).toBeNull();
  const nap = { ...night('watch', 'nap', [4, 18], [[LIGHT, 30]]), endTime: iso(4, 18, 30) };
  const dozing = { ...night('watch', 'd', [5, 7], [[LIGHT, 30]]), endTime: iso(5, 7, 30) };
  fillHealthStore([nap, watchNight, dozing]);
  expect(await service.analyzeSleepForDate(at(5, 15))).toMatchObject({
    totalSleepHours: 460 / 60,
    bedtime: '23:00',
    wakeTime: '07:30',
  });
});

const slept = (id: string, start: [number, number], end: [number, number]) => ({
  ...night('phone', id, start),
  endTime: iso(...end),
});
const evening = slept('nap', [4, 19], [4, 20]);

test.each([
  { of: 'a nap alone', sleeps: [evening], hours: undefined },
  { of: 'an hour after a nap', sleeps: [evening, slept('a', [5, 4], [5, 5])], hours: 1 },
  {
    of: 'three hours after an afternoon in bed',
    sleeps: [slept('ill', [4, 12], [4, 17]), slept('a', [5, 3], [5, 6])],
    hours: 3,
  },
  { of: 'a long sleep from the afternoon on', sleeps: [slept('a', [4, 16], [5, 6])], hours: 14 },
  {
    of: 'an early night in two parts',
    sleeps: [slept('a', [4, 17], [5, 1]), slept('b', [5, 4], [5, 6])],
    hours: 10,
  },
  {
    of: 'one app beside another that was never stopped, and one without an end',
    sleeps: [
      slept('endless', [4, 21], [6, 5]),
      { ...slept('broken', [4, 23], [5, 6]), endTime: 'soon' },
      slept('a', [4, 22], [5, 6]),
    ],
    hours: 8,
  },
  {
    of: 'two parts, and a nap after them',
    sleeps: [slept('a', [4, 22], [5, 1]), slept('b', [5, 4], [5, 7]), slept('c', [5, 10], [5, 11])],
    hours: 6,
  },
])('the night of $of', async ({ sleeps, hours }) => {
  fillHealthStore(sleeps);
  expect((await service.analyzeSleepForDate(at(5, 15)))?.totalSleepHours).toBe(hours);
});

const changes = ['2026-03-08', '2026-03-29', '2026-10-25', '2026-11-01'];

test.each(
  ['Europe/Prague', 'America/Vancouver', 'Africa/Lagos'].flatMap((there) =>
    ['Europe/Prague', 'America/Vancouver', 'Asia/Tokyo'].map((here) => ({ there, here })),
  ),
)(
  'clocks that change in the night leave its times as they were in $there, read in $here',
  async (zones) => {
    for (const date of changes) {
      setTimeZone(zones.there);
      const [start, end] = [new Date(`${dayAfter(date, -1)}T23:00`), new Date(`${date}T07:00`)];
      const offset = (time: Date) => ({ totalSeconds: -time.getTimezoneOffset() * 60 });
      const sleep = {
        startTime: start.toISOString(),
        endTime: end.toISOString(),
        ...by('watch', 'w'),
      };
      const places = { startZoneOffset: offset(start), endZoneOffset: offset(end) };
      setTimeZone(zones.here);
      fillHealthStore([{ recordType: 'SleepSession', ...sleep, ...places }]);
      expect(await service.analyzeSleepForDate(parseDate(date))).toMatchObject({
        ...{ date, bedtime: '23:00', wakeTime: '07:00' },
        totalSleepHours: (+end - +start) / 3_600_000,
      });
    }
  },
);

test('a night without stages counts as light sleep, and time awake alone is no night', async () => {
  fillHealthStore([{ ...night('phone', 'p', [4, 22]), endTime: iso(5, 6) }]);
  expect(await service.analyzeSleepForDate(at(5, 0))).toMatchObject({
    totalSleepHours: 8,
    lightSleepMinutes: 480,
    deepSleepMinutes: null,
  });
  fillHealthStore([{ ...night('watch', 'w', [4, 23], [[AWAKE, 60]]), endTime: iso(5, 0) }]);
  expect(await service.analyzeSleepForDate(at(5, 0))).toBeNull();
});

const weight = (day: number, inKilograms: unknown, id = `kg${day}`) => ({
  recordType: 'Weight',
  time: iso(day, 7),
  weight: { inKilograms },
  ...by('scale', id),
});

test('values come whole however many there are, without those that are none', async () => {
  const steps = Array.from({ length: 2500 }, (_, minute) => ({
    recordType: 'Steps',
    startTime: iso(1, 0, minute),
    endTime: iso(1, 0, minute + 1),
    count: 10,
    ...by('watch', `s${minute}`),
  }));
  fillHealthStore([...steps, weight(1, 70), weight(2, '71'), weight(3, 0), weight(40, 72, '')]);
  expect(await service.getStepsSamples(at(1, 0), at(30, 0))).toHaveLength(2500);
  expect(await service.getWeightSamples(at(1, 0), at(60, 0))).toMatchObject([
    { id: 'kg1', value: 70, sourceName: 'scale', sourceId: 'kg1' },
    { id: `weight-${iso(40, 7)}`, value: 72, sourceId: '' },
  ]);
  expect(service.readFailure).toBeNull();
});

test('what was refused is passed over, and what fails is no day without data', async () => {
  fillHealthStore([weight(1, 70)], ['Steps']);
  await service.beginRun();
  expect(await service.getWeightSamples(at(1, 0), at(2, 0))).toEqual([]);
  expect(service.readFailure).toBeNull();

  fillHealthStore([weight(1, 70)], []);
  await service.beginRun();
  expect(service.readFailure).toMatchObject({ message: expect.stringMatching(/denied/) });

  const failure = new Error('Request quota exceeded');
  fillHealthStore([], ['Weight'], { readRecords: () => Promise.reject(failure) });
  await service.beginRun();
  expect(await service.getWeightSamples(at(1, 0), at(2, 0))).toEqual([]);
  expect(service.readFailure).toBe(failure);
});

const run: StoredHealthRecord = {
  recordType: 'ExerciseSession',
  startTime: iso(5, 10),
  endTime: iso(5, 11),
  exerciseType: 56,
  ...by('watch', 'run'),
};
const heart = (app: string, minute: number, beatsPerMinute: number) => ({
  recordType: 'HeartRate',
  startTime: iso(5, 10, minute),
  endTime: iso(5, 10, minute + 1),
  samples: [
    { time: iso(5, 10, minute), beatsPerMinute },
    { time: iso(5, 12), beatsPerMinute: 200 },
  ],
  ...by(app, `${app}${minute}`),
});

test('refused workouts are no day without any, also after an import', async () => {
  fillHealthStore([run], ['Steps']);
  await service.beginRun();
  expect(await service.getWorkoutsForDate(at(5, 0))).toEqual([]);
  expect(service.readFailure).toMatchObject({ message: expect.stringMatching(/denied/) });
  fillHealthStore([run]);
  expect(await service.getWorkoutsForDate(at(5, 0))).toHaveLength(1);
});

test('a workout comes without the heart rate that can’t be read, and with it once that is allowed', async () => {
  const records = [run, heart('watch', 1, 140)];
  const rates = async () => {
    const workouts = await service.getWorkoutsWithHRSamples(at(5, 0), at(6, 0));
    return workouts.map(({ heartRateAvg }) => heartRateAvg);
  };
  fillHealthStore(records, ['ExerciseSession']);
  await service.beginRun();
  expect(await rates()).toEqual([null]);
  fillHealthStore(records);
  expect(await rates()).toEqual([140]);
  // Not known to be refused, it fails.
  fillHealthStore(records, ['ExerciseSession'], { getGrantedPermissions: () => Promise.reject() });
  expect(await rates()).toEqual([null]);
  expect(service.readFailure).toBeNull();
});

test('a workout has its pauses taken off, and the heart rate that another app wrote', async () => {
  const segments = [
    { startTime: iso(5, 10), endTime: iso(5, 10, 40), segmentType: 0 },
    { startTime: iso(5, 10, 40), endTime: iso(5, 10, 50), segmentType: 39 },
    { startTime: iso(5, 10, 50), endTime: iso(5, 11), segmentType: 0 },
  ];
  const distance = { recordType: 'Distance', startTime: iso(5, 10), endTime: iso(5, 11) };
  fillHealthStore([
    { ...run, segments, title: 'Evening with Jana' },
    { ...distance, distance: { inMeters: 5230 }, ...by('watch', 'd') },
    { ...distance, distance: { inMeters: 5100 }, ...by('phone', 'd too') },
    heart('strap', 1, 140),
    heart('strap', 2, 161),
    heart('strap', 45, 90),
    // It had lost the skin.
    heart('strap', 51, 0),
    heart('strap', 52, 255),
  ]);
  expect(await service.getWorkoutsWithHRSamples(at(5, 0), at(6, 0))).toMatchObject([
    {
      id: 'run',
      type: 'Running',
      title: 'Evening with Jana',
      duration: 50,
      distance: 5.23,
      calories: null,
      heartRateAvg: 151,
      heartRateMax: 161,
    },
  ]);
});

test('a workout belongs to its day there, at the time that the clock showed', async () => {
  const here = -at(6, 2).getTimezoneOffset() * 60;
  const startZoneOffset = { totalSeconds: here - 8 * 3600 };
  fillHealthStore([{ ...run, startTime: iso(6, 2), endTime: iso(6, 3), startZoneOffset }]);
  const evening = { startDate: at(6, 2), localStart: at(5, 18) };
  expect(await service.getWorkoutsForDate(at(5, 0))).toMatchObject([evening]);
  expect(await service.getWorkoutsForDate(at(6, 0))).toEqual([]);
});

test('without a store there is nothing, and it says so', async () => {
  removeHealthStore();
  expect(await service.getDetailedStatus()).toMatchObject({ available: false, status: 'error' });
  expect(await service.requestPermissions()).toBe(false);
  expect(await service.getWorkoutsForDate(at(5, 0))).toEqual([]);
});
