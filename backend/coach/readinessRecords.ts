import type { Athlete } from '@/features/athletes/model/athlete';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { READINESS_METRICS } from '@/features/health/model/readiness';
import { READINESS_LOOKBACK_DAYS } from '@/features/health/model/readinessHistory';
import type { HealthRecords } from '@/features/health/model/recoveryInput';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { formsByDay } from '../statistics/loadReports';
import { Access, cycleScope, healthScope } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { byAthlete } from './byAthlete';
import { type Diaries, readDiaries } from './diaries';
import { sharersAmong } from './roster';

interface ReadinessRecords {
  records: HealthRecords;
  tsbByDay: ReadonlyMap<string, number>;
}

/**
 * What the readiness of the last days rests on, of those athletes who share it with the reader. Form and
 * cycles count only where they are shared, too. Nights and values count in any case, and the reader must
 * hear of them only as a score.
 */
export async function readReadinessRecords(
  sight: Sight,
  athletes: readonly Athlete[],
  days: number,
  today: string,
  diaries?: Diaries,
): Promise<ReadonlyMap<string, ReadinessRecords>> {
  const sharing = await sharersAmong(sight, 'share_recovery', athletes);
  // Whoever restricts the synchronisation of health data keeps what they have, and gets nothing new.
  if (sight.access.isHealthPaused || sharing.size === 0) return new Map();
  const shared = athletes.filter(({ id }) => sharing.has(id));
  const from = toDateString(addDays(parseDate(today), -days - READINESS_LOOKBACK_DAYS));
  const wanted = { athleteIds: sharing, from, to: today };

  const measured = { ...sight, access: readingMeasured(sight.access, sharing) };
  const nights = await readRecords<DailySleep>(measured, { type: 'daily_sleep', ...wanted });
  const metrics: FitnessMetric[] = [];
  for (const type of READINESS_METRICS) {
    const holding = `"metric_type":"${type}"`;
    metrics.push(
      ...(await readRecords<FitnessMetric>(measured, {
        type: 'fitness_metric',
        ...wanted,
        holding,
      })),
    );
  }
  const cycles = await readRecords<FemaleCycle>(sight, {
    type: 'female_cycle',
    athleteIds: shared
      .filter(({ gender }) => gender === 'female')
      .filter(({ id }) => sight.access.scopes.has(cycleScope(id, 'phases')))
      .map(({ id }) => id),
  });
  const { loaded, entriesOf } = diaries ?? (await readDiaries(sight, shared, days, today));

  const [nightsOf, metricsOf, cyclesOf] = [
    byAthlete(nights),
    byAthlete(metrics),
    byAthlete(cycles),
  ];
  const recordsOf = (athlete: Athlete): ReadinessRecords => {
    const { id } = athlete;
    const entries = entriesOf(id);
    return {
      records: { sleeps: nightsOf(id), metrics: metricsOf(id), cycles: cyclesOf(id), entries },
      tsbByDay: loaded.has(id) ? formsByDay(athlete, entries, days, today) : new Map(),
    };
  };
  return new Map(shared.map((athlete) => [athlete.id, recordsOf(athlete)]));
}

/** Sees of the athletes what a readiness is worked out from, and nothing else. */
function readingMeasured({ userId, consents }: Access, athleteIds: ReadonlySet<string>): Access {
  const access = new Access(userId, consents, false);
  for (const id of athleteIds) {
    for (const kind of ['sleep', ...READINESS_METRICS]) access.grant(healthScope(id, kind), 'view');
  }
  return access;
}
