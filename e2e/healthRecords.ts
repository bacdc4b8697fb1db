import { addDays } from '@/shared/days';

const watch = 'com.example.watch';
/** It notes the same nights and lets them begin when the screen went dark. */
const phone = 'com.example.phone';

/** The client's own numbers. */
const exercise = { running: 56, skiing: 61, strength: 70 };
const segment = { pause: 39, running: 46 };

type Row = Record<string, unknown>;

/** A time of the day that lies so many days back, on the local clock. */
function at(day: number, hour: number, minute = 0): string {
  const time = addDays(new Date(), -day);
  time.setHours(hour, minute, 0, 0);
  return time.toISOString();
}

const record = (recordType: string, dataOrigin: string, day: number, fields: Row): Row => ({
  recordType,
  ...fields,
  metadata: {
    id: `${recordType}-${dataOrigin}-${fields.startTime ?? fields.time}-${day}`,
    dataOrigin,
  },
});

function workout(day: number, hour: number, exerciseType: number, title?: string): Row[] {
  const [startTime, endTime] = [at(day, hour), at(day, hour + 1)];
  const samples = Array.from({ length: 60 }, (_, minute) => ({
    time: at(day, hour, minute),
    beatsPerMinute: 120 + minute,
  }));
  return [
    record('ExerciseSession', watch, day, { startTime, endTime, exerciseType, title }),
    record('HeartRate', watch, day, { startTime, endTime, samples }),
  ];
}

/** An hour's run of 8 km with a rest of 15 minutes in it. */
function runWithPause(day: number): Row[] {
  const [session, heartRate] = workout(day, 9, exercise.running);
  const segments = [
    { startTime: at(day, 9), endTime: at(day, 9, 30), segmentType: segment.running },
    { startTime: at(day, 9, 30), endTime: at(day, 9, 45), segmentType: segment.pause },
    { startTime: at(day, 9, 45), endTime: at(day, 10), segmentType: segment.running },
  ];
  const { startTime, endTime } = session!;
  const distance = { inMeters: 8000 };
  return [
    { ...session, segments },
    heartRate!,
    record('Distance', watch, day, { startTime, endTime, distance }),
  ];
}

/**
 * So many days up to this one, as Android's health store returns them: each night by two apps, pulse, weight and
 * steps. Today has three workouts, and tonight's sleep has begun.
 */
export function healthFile(days: number, stepRecords = 1) {
  const records = Array.from({ length: days }, (_, day) => [
    record('SleepSession', watch, day, { startTime: at(day + 1, 22), endTime: at(day, 6) }),
    record('SleepSession', phone, day, { startTime: at(day + 1, 21, 30), endTime: at(day, 5) }),
    record('RestingHeartRate', watch, day, { time: at(day, 5), beatsPerMinute: 48 }),
    // Past at any hour at which the journeys run: what is typed in them comes later.
    record('Weight', watch, day, { time: at(day, 0), weight: { inKilograms: 61.5 } }),
    ...Array.from({ length: stepRecords }, (_, hour) => {
      const time = { startTime: at(day, hour), endTime: at(day, hour, 59) };
      return [
        record('Steps', watch, day, { ...time, count: 9000 / stepRecords }),
        record('Steps', phone, day, { ...time, count: 7000 / stepRecords }),
      ];
    }).flat(),
  ]).flat();
  records.push(
    record('SleepSession', watch, 0, { startTime: at(0, 22), endTime: at(0, 23) }),
    ...runWithPause(0),
    ...workout(0, 14, exercise.skiing, 'Abendrunde Langlauf'),
    ...workout(0, 17, exercise.strength),
  );
  return fileOf(records);
}

const fileOf = (records: Row[]) => ({
  name: 'records.json',
  mimeType: 'application/json',
  buffer: Buffer.from(JSON.stringify(records)),
});
export type HealthFile = ReturnType<typeof fileOf>;

/** Two weeks of nights and mornings, the last two of somebody who falls ill. */
export function feverFile(): HealthFile {
  const records = Array.from({ length: 14 }, (_, day) => {
    const isIll = day < 2;
    return [
      record('SleepSession', watch, day, { startTime: at(day + 1, 22), endTime: at(day, 6) }),
      record('RestingHeartRate', watch, day, { time: at(day, 5), beatsPerMinute: isIll ? 60 : 48 }),
      record('HeartRateVariabilityRmssd', watch, day, {
        time: at(day, 5),
        heartRateVariabilityMillis: isIll ? 45 : 70,
      }),
      record('Weight', watch, day + 1, {
        time: at(day + 1, 6),
        weight: { inKilograms: 61.5 + day },
      }),
    ];
  });
  return fileOf(records.flat());
}
