import { addDays, parseDate, toDateString } from '@/app/shared/days';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { READINESS_METRICS } from '@/features/trainingload/model/readiness';
import { READINESS_LOOKBACK_DAYS } from '@/features/trainingload/model/readinessHistory';
import type { HealthRecords } from '@/features/trainingload/model/recoveryInput';
import { firstDayOfLoad } from '@/features/trainingload/model/trainingLoad';
import { readEntries } from '../diary/readEntries';
import { formsByDay } from '../statistics/loadReports';
import { Access, cycleScope, healthScope } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { byAthlete } from './byAthlete';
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
): Promise<ReadonlyMap<string, ReadinessRecords>> {
  const sharing = await sharersAmong(sight, 'share_recovery', athletes);
  // Whoever restricts the synchronisation of health data keeps what they have, and gets nothing new.
  if (sight.access.isHealthPaused || sharing.size === 0) return new Map();
  const ids = [...sharing];
  const now = parseDate(today);
  const from = toDateString(addDays(now, -days - READINESS_LOOKBACK_DAYS));

  const measured = { ...sight, access: readingMeasured(sight.access, ids) };
  const sleeps = await readRecords<DailySleep>(measured, {
    ...{ type: 'daily_sleep', athleteIds: ids, from, to: today },
  });
  const metrics: FitnessMetric[] = [];
  for (const type of READINESS_METRICS) {
    const holding = `"metric_type":"${type}"`;
    const wanted = { type: 'fitness_metric', athleteIds: ids, from, to: today, holding };
    metrics.push(...(await readRecords<FitnessMetric>(measured, wanted)));
  }
  const cycles = await readRecords<FemaleCycle>(sight, {
    type: 'female_cycle',
    athleteIds: athletes
      .filter(({ id, gender }) => gender === 'female' && sharing.has(id))
      .filter(({ id }) => sight.access.scopes.has(cycleScope(id, 'phases')))
      .map(({ id }) => id),
  });
  const loaded = await sharersAmong(sight, 'share_training_load', athletes);
  const entries = [
    ...(await readEntries(sight, {
      athleteIds: ids.filter((id) => loaded.has(id)),
      from: firstDayOfLoad(days, now),
      to: today,
    })),
    ...(await readEntries(sight, {
      athleteIds: ids.filter((id) => !loaded.has(id)),
      ...{ from, to: today },
    })),
  ];

  const [sleepsOf, metricsOf, cyclesOf, entriesOf] = [
    byAthlete(sleeps),
    byAthlete(metrics),
    byAthlete(cycles),
    byAthlete(entries),
  ];
  return new Map(
    athletes
      .filter(({ id }) => sharing.has(id))
      .map((athlete) => {
        const { id } = athlete;
        const diary = entriesOf(id);
        return [
          id,
          {
            records: {
              ...{ sleeps: sleepsOf(id), metrics: metricsOf(id) },
              ...{ cycles: cyclesOf(id), entries: diary },
            },
            tsbByDay: loaded.has(id) ? formsByDay(athlete, diary, days, today) : new Map(),
          },
        ];
      }),
  );
}

/** Sees of the athletes what a readiness is worked out from, and nothing else. */
function readingMeasured({ userId, consents }: Access, athleteIds: readonly string[]): Access {
  const access = new Access(userId, consents, false);
  for (const id of athleteIds) {
    for (const kind of ['sleep', ...READINESS_METRICS]) access.grant(healthScope(id, kind), 'view');
  }
  return access;
}
