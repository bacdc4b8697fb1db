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

const DAY_MS = 86_400_000;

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
  // Nobody sleeps a whole day: such a recording was never stopped.
  const nights = sessions.filter(({ start, end }) => end - start < DAY_MS);
  for (const session of nights.sort((a, b) => b.minutes - a.minutes)) {
    const isApart = ({ start, end }: Session) => session.end <= start || session.start >= end;
    if (kept.every(isApart)) kept.push(session);
  }
  return kept;
}

/** Sleeps that lie closer to each other are one. A shorter one that lies apart from the night is a nap. */
const BREAK_MINUTES = 120;

/** The longest of the sleeps that end late enough, with what else is no nap. */
function withoutNaps(sessions: readonly Session[], earliestEnd: number): Session[] {
  const sleeps: Session[][] = [];
  for (const session of [...sessions].sort((a, b) => a.start - b.start)) {
    const before = sleeps.at(-1)?.at(-1);
    if (before && session.start - before.end < BREAK_MINUTES * 60_000) {
      sleeps.at(-1)!.push(session);
    } else sleeps.push([session]);
  }
  const lengthOf = (sleep: readonly Session[]) =>
    sleep.reduce((sum, { minutes }) => sum + minutes, 0);
  const ofDay = sleeps.filter((sleep) => sleep.at(-1)!.end >= earliestEnd);
  const least = Math.min(BREAK_MINUTES, Math.max(...ofDay.map(lengthOf)));
  return ofDay.filter((sleep) => lengthOf(sleep) >= least).flat();
}

const wholeOrNull = (minutes: number) => (minutes > 0 ? Math.round(minutes) : null);

/** The night that ends on the day, from all that was recorded around it; null without any sleep. */
export function summarizeNight(
  day: Date,
  samples: readonly SleepStageSample[],
): SleepAnalysis | null {
  const earliestEnd = new Date(day).setHours(0, 0, 0, 0);
  const asleep = samples.filter((sample) => isAsleep(sample) && +sample.endDate >= earliestEnd);
  // A watch tells stages. What a phone notes beside it, the whole night as one, says less.
  const isCounted = asleep.some(isStage) ? isStage : isAsleep;
  const sessions = withoutDoubles(samples, isCounted).filter(({ minutes }) => minutes > 0);
  const night = withoutNaps(sessions, earliestEnd).flatMap((session) => session.samples);
  const counted = night.filter(isCounted).sort((a, b) => +a.startDate - +b.startDate);
  const [first] = counted;
  const wakeTime = Math.max(...counted.map(({ endDate }) => +endDate));
  // Until the night itself is there, a nap of the evening before would stand for it.
  if (!first || wakeTime < earliestEnd) return null;
  const minutesIn = (...stages: string[]) =>
    wholeOrNull(minutesOf(counted.filter(({ value }) => stages.includes(value))));
  return {
    date: toDateString(day),
    totalSleepHours: minutesOf(counted) / 60,
    bedtime: toTimeString(new Date(+first.startDate + first.aheadAtStart)),
    wakeTime: toTimeString(new Date(wakeTime)),
    deepSleepMinutes: minutesIn('DEEP'),
    remSleepMinutes: minutesIn('REM'),
    lightSleepMinutes: minutesIn('CORE', 'ASLEEP'),
    awakeMinutes: wholeOrNull(minutesOf(night.filter((sample) => !isAsleep(sample)))),
    sourceId: first.sourceId,
    sourceName: first.sourceName,
  };
}
