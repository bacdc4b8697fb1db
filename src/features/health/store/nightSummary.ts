import { toDateString, toTimeString } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import type { SleepAnalysis, SleepStageSample } from './healthStoreTypes';

const isAsleep = ({ value }: SleepStageSample) => value !== 'AWAKE';
const isStage = ({ value }: SleepStageSample) => value !== 'AWAKE' && value !== 'ASLEEP';

const minutesOf = (samples: readonly SleepStageSample[]) =>
  samples.reduce((sum, { startDate, endDate }) => sum + (+endDate - +startDate), 0) / 60_000;

interface Session {
  samples: SleepStageSample[];
  start: number;
  end: number;
  minutes: number;
}

/** Two apps can record one night: of sessions that overlap the one with more counted sleep remains. */
function withoutDoubles(
  samples: readonly SleepStageSample[],
  isCounted: (sample: SleepStageSample) => boolean,
): Session[] {
  const bySession = groupBy(samples, ({ sourceId, id }) => sourceId || id);
  const sessions = [...bySession.values()].map((own) => ({
    samples: own,
    start: Math.min(...own.map(({ startDate }) => +startDate)),
    end: Math.max(...own.map(({ endDate }) => +endDate)),
    minutes: minutesOf(own.filter(isCounted)),
  }));
  const kept: Session[] = [];
  for (const session of sessions.sort((a, b) => b.minutes - a.minutes)) {
    const isApart = ({ start, end }: Session) => session.end <= start || session.start >= end;
    if (kept.every(isApart)) kept.push(session);
  }
  return kept;
}

/** Sleeps that lie closer to each other are one night. */
const BREAK_MS = 7_200_000;

/** The longest sleep with what lies close to it: a nap in the evening sets no bedtime. */
function mainSleep(sessions: readonly Session[]): Session[] {
  const nights: Session[][] = [];
  for (const session of [...sessions].sort((a, b) => a.start - b.start)) {
    const before = nights.at(-1)?.at(-1);
    if (before && session.start - before.end < BREAK_MS) nights.at(-1)!.push(session);
    else nights.push([session]);
  }
  const longest = Math.max(...sessions.map(({ minutes }) => minutes));
  return nights.find((night) => night.some(({ minutes }) => minutes === longest))!;
}

const wholeOrNull = (minutes: number) => (minutes > 0 ? Math.round(minutes) : null);

/** The night that ends on the day, from all that was recorded around it; null without any sleep. */
export function summarizeNight(
  day: Date,
  samples: readonly SleepStageSample[],
): SleepAnalysis | null {
  const asleep = samples.filter(isAsleep);
  if (asleep.length === 0) return null;
  // A watch tells stages. What a phone notes beside it, the whole night as one, says less.
  const isCounted = asleep.some(isStage) ? isStage : isAsleep;
  const sessions = withoutDoubles(samples, isCounted);
  const night = sessions.flatMap((session) => session.samples);
  const counted = night.filter(isCounted);
  const main = mainSleep(sessions.filter(({ minutes }) => minutes > 0))
    .flatMap((session) => session.samples.filter(isCounted))
    .sort((a, b) => +a.startDate - +b.startDate);
  const first = main[0]!;
  const minutesIn = (...stages: string[]) =>
    wholeOrNull(minutesOf(counted.filter(({ value }) => stages.includes(value))));
  const wakeTime = Math.max(...main.map(({ endDate }) => +endDate));
  return {
    date: toDateString(day),
    totalSleepHours: minutesOf(counted) / 60,
    bedtime: toTimeString(first.startDate),
    wakeTime: toTimeString(new Date(wakeTime)),
    deepSleepMinutes: minutesIn('DEEP'),
    remSleepMinutes: minutesIn('REM'),
    lightSleepMinutes: minutesIn('CORE', 'ASLEEP'),
    awakeMinutes: wholeOrNull(minutesOf(night.filter((sample) => !isAsleep(sample)))),
    sourceId: first.sourceId,
    sourceName: first.sourceName,
  };
}
