import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { CycleSettings, FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { countsCycle } from '@/features/health/model/healthSharing';
import { atItsDay } from '@/features/health/model/metricDay';
import { READINESS_METRICS } from '@/features/health/model/readiness';
import { READINESS_LOOKBACK_DAYS } from '@/features/health/model/readinessHistory';
import type { HealthRecords } from '@/features/health/model/recoveryInput';
import { firstDayOfLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, daysBetween, parseDate, toDateString } from '@/shared/days';
import { readEntries } from '../diary/readEntries';
import { formsIn } from '../statistics/loadReports';
import { Access, cycleScope, diaryScope, healthScope, isTrusted, rootScope } from '../sync/access';
import { personsOf } from '../sync/personsOf';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { byAthlete } from './byAthlete';
import type { Diaries } from './diaries';
import { sharersAmong } from './roster';

interface ReadinessRecords {
  /** The day that the readiness is about: where the athlete is it may be tomorrow. */
  day: string;
  records: HealthRecords & { entries: readonly DiaryEntry[] };
  tsbByDay: ReadonlyMap<string, number>;
}

interface Wanted {
  /** The reader's today, or a day that is over everywhere. */
  day: string;
  /** So many, with this one at the end. */
  days: number;
  isOver?: boolean;
  /** Of athletes whom the reader trains alone they are used. */
  diaries?: Diaries;
}

/**
 * What the readiness of the last days rests on, of those athletes who share it with the reader: all that their
 * own phones reckon with, or the two would read different scores. The reader must hear of it only as a score.
 */
export async function readReadinessRecords(
  sight: Sight,
  athletes: readonly Athlete[],
  { day: readersDay, days, isOver = false, diaries }: Wanted,
): Promise<ReadonlyMap<string, ReadinessRecords>> {
  if (sight.access.isHealthPaused) return new Map();
  const sharing = await sharersAmong(sight, 'share_recovery', athletes);
  const shared = athletes.filter(({ id }) => sharing.has(id));
  const aroundDay = (shift: number) => toDateString(addDays(parseDate(readersDay), shift));
  // The athlete's day may be the one before or after.
  const to = aroundDay(1);
  const from = aroundDay(-1 - days - READINESS_LOOKBACK_DAYS);
  const wanted = { athleteIds: sharing, from, to };

  const whole = { ...sight, access: await readingAsThemselves(sight, shared) };
  const nights = await readRecords<DailySleep>(whole, { type: 'daily_sleep', ...wanted });
  const metrics: FitnessMetric[] = [];
  for (const type of READINESS_METRICS) {
    const holding = `"metric_type":"${type}"`;
    const rows = await readRecords<FitnessMetric>(whole, {
      ...{ type: 'fitness_metric', holding },
      ...wanted,
    });
    metrics.push(...rows.map(atItsDay));
  }
  const women = shared.filter(({ gender }) => gender === 'female');
  const settings = await readRecords<CycleSettings & { id: string }>(whole, {
    type: 'cycle_settings',
    athleteIds: women.map(({ id }) => id),
  });
  const settingsOf = new Map(settings.map((each) => [each.id, each]));
  const counted = women.filter(({ id, health_sharing_settings }) =>
    countsCycle(health_sharing_settings, settingsOf.get(id)),
  );
  const cycles = await readRecords<FemaleCycle>(whole, {
    type: 'female_cycle',
    athleteIds: counted.map(({ id }) => id),
  });
  // The reader's own device reckons with these athletes' records, on the reader's day.
  const isOwn = ({ id }: Athlete) => isTrusted(sight.access.level('athlete', id));
  const entries = await readEntries(whole, {
    athleteIds: shared.filter((each) => !diaries || !isOwn(each)).map(({ id }) => id),
    from: firstDayOfLoad(days, parseDate(aroundDay(-1))),
    to,
  });

  const [nightsOf, metricsOf, cyclesOf, entriesOf] = [
    byAthlete(nights),
    byAthlete(metrics),
    byAthlete(cycles),
    byAthlete(entries),
  ];
  const recordsOf = (athlete: Athlete): ReadinessRecords => {
    const { id } = athlete;
    const sleeps = nightsOf(id);
    const diary = diaries && isOwn(athlete) ? diaries.entriesOf(id) : entriesOf(id);
    const day = isOver || isOwn(athlete) ? readersDay : dayThere(sleeps, readersDay);
    return {
      day,
      records: { sleeps, metrics: metricsOf(id), cycles: cyclesOf(id), entries: diary },
      tsbByDay: formsIn(athlete, diary, days, day),
    };
  };
  return new Map(shared.map((athlete) => [athlete.id, recordsOf(athlete)]));
}

/** Sees of the athletes what a readiness is worked out from, as they do themselves, and nothing else. */
async function readingAsThemselves(
  { transaction, access: { userId, consents } }: Sight,
  athletes: readonly Athlete[],
): Promise<Access> {
  const access = new Access(userId, consents, false);
  const persons = await personsOf(
    transaction,
    athletes.map(({ id }) => id),
  );
  const personOf = new Map(persons.map((person) => [person.athleteId, person.userId]));
  for (const { id, user_id } of athletes) {
    const writer = personOf.get(id) ?? String(user_id);
    const scopes = [
      ...['sleep', ...READINESS_METRICS].map((kind) => healthScope(id, kind)),
      cycleScope(id, 'phases'),
      rootScope('athlete', id),
      diaryScope(id, 'coach'),
      diaryScope(id, 'private', writer),
    ];
    for (const scope of scopes) access.grant(scope, 'view');
  }
  return access;
}

/** The day where the phone is that brought the newest night; the reader's when nothing tells. */
function dayThere(nights: readonly DailySleep[], readersDay: string, now = new Date()): string {
  const newest = nights
    .filter(({ timezone_offset_minutes: offset }) => typeof offset === 'number')
    .reduce<DailySleep | null>(
      (last, night) => (last && last.date > night.date ? last : night),
      null,
    );
  if (!newest) return readersDay;
  const there = new Date(+now + newest.timezone_offset_minutes! * 60_000);
  const day = there.toISOString().slice(0, 10);
  return Math.abs(daysBetween(day, readersDay)) <= 1 ? day : readersDay;
}
