import { lastNDayKeys, parseDate } from '@/app/shared/days';
import { meanOf } from '@/app/shared/mean';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { ReadinessHeatmap, ReadinessState } from '@/features/teams/reports/readinessHeatmap';
import { readinessHistory } from '@/features/trainingload/model/readinessHistory';
import { readinessState } from '@/features/trainingload/model/recoveryScore';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { readReadinessRecords } from './readinessRecords';
import { sharersAmong } from './roster';

const SHOWN_DAYS = 14;
/** Before a day, that it is compared with. */
const BASELINE_DAYS = 30;
const LEAST_BASELINE_DAYS = 5;

/**
 * How rested the athletes were on the last days, today at the end, by the heart rate variability of those who
 * share it with the reader. Where the reader finds a readiness score on the athlete's page, it is that one.
 */
export async function readReadiness(
  sight: Sight,
  athletes: readonly Athlete[],
  today: string,
): Promise<ReadinessHeatmap> {
  const sharing = await sharersAmong(sight, 'share_hrv', athletes);
  const days = lastNDayKeys(BASELINE_DAYS + SHOWN_DAYS, parseDate(today));
  const metrics = await readRecords<FitnessMetric>(sight, {
    type: 'fitness_metric',
    athleteIds: sharing,
    from: days[0],
    to: today,
    holding: '"metric_type":"hrv"',
  });
  const scored = await readReadinessRecords(sight, athletes, SHOWN_DAYS, today);
  const byAthlete = Map.groupBy(metrics, ({ athlete_id }) => athlete_id);
  const shown = days.slice(BASELINE_DAYS);
  return {
    shared_count: byAthlete.size,
    days: shown.map((date) => ({ date, dom: String(Number(date.slice(8))) })),
    rows: athletes.map((athlete) => {
      const values = byAthlete.get(athlete.id) ?? [];
      const found = values.length > 0 ? scored.get(athlete.id) : undefined;
      const states = found
        ? readinessHistory(found.records, found.tsbByDay, SHOWN_DAYS, parseDate(today)).map(
            ({ score }) => readinessState(score),
          )
        : hrvStates(dailyMeans(days, values));
      return {
        id: athlete.id,
        name: athleteName(athlete),
        shared: sharing.has(athlete.id),
        cells: shown.map((date, index) => ({ date, state: states[index]! })),
      };
    }),
  };
}

function dailyMeans(days: readonly string[], metrics: readonly FitnessMetric[]) {
  const byDay = Map.groupBy(metrics, ({ measured_at }) => measured_at.slice(0, 10));
  return days.map((day) => meanOf((byDay.get(day) ?? []).map(({ value }) => value)));
}

/**
 * From the heart rate variability of successive days, null where there is none. The first days only serve
 * the later ones as their baseline.
 */
export function hrvStates(days: readonly (number | null)[]): ReadinessState[] {
  return days.slice(BASELINE_DAYS).map((value, index) => {
    const before = days.slice(index, index + BASELINE_DAYS).filter((each) => each !== null);
    const baseline = meanOf(before);
    if (value === null || !baseline || before.length < LEAST_BASELINE_DAYS) return 'none';
    const percent = (value * 100) / baseline;
    if (percent >= 90) return 'ready';
    return percent >= 80 ? 'caution' : 'rest';
  });
}
