import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { metricDay } from '@/features/health/model/metricDay';
import { readinessHistory } from '@/features/health/model/readinessHistory';
import { readinessState } from '@/features/health/model/recoveryScore';
import type { ReadinessHeatmap, ReadinessState } from '@/features/teams/model/readinessHeatmap';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { byAthlete } from './byAthlete';
import type { Diaries } from './diaries';
import { readReadinessRecords } from './readinessRecords';
import { sharersAmong } from './roster';

export const SHOWN_DAYS = 14;
/** Before a day, that it is compared with. */
const BASELINE_DAYS = 30;
const LEAST_BASELINE_DAYS = 5;

/**
 * How rested the athletes were on the last days, today at the end, by the heart rate variability of those who
 * share it with the reader. Where the reader finds a readiness score on the athlete's page, it is that one: the
 * last column is today wherever an athlete is. With `isOver` the last day is no today, but over everywhere.
 */
export async function readReadiness(
  sight: Sight,
  athletes: readonly Athlete[],
  today: string,
  { diaries, isOver }: { diaries?: Diaries; isOver?: boolean } = {},
): Promise<ReadinessHeatmap> {
  const now = parseDate(today);
  const sharing = await sharersAmong(sight, 'share_hrv', athletes);
  const scored = await readReadinessRecords(sight, athletes, {
    ...{ day: today, days: SHOWN_DAYS, isOver, diaries },
  });
  const days = lastNDayKeys(BASELINE_DAYS + SHOWN_DAYS, now);
  const metrics = await readRecords<FitnessMetric>(sight, {
    type: 'fitness_metric',
    athleteIds: [...sharing].filter((id) => !scored.has(id)),
    from: days[0],
    to: today,
    holding: '"metric_type":"hrv"',
  });
  const measuredOf = byAthlete(metrics);
  const statesOf = ({ id }: Athlete): ReadinessState[] | null => {
    if (!sharing.has(id)) return null;
    const score = scored.get(id);
    if (!score) {
      const measured = measuredOf(id);
      return measured.length > 0 ? hrvStates(dailyMeans(days, measured)) : null;
    }
    const { day, records, tsbByDay } = score;
    if (!records.metrics.some(({ metric_type }) => metric_type === 'hrv')) return null;
    const history = readinessHistory(records, tsbByDay, SHOWN_DAYS, parseDate(day));
    return history.map(({ score }) => readinessState(score));
  };
  const shown = days.slice(BASELINE_DAYS);
  const states = athletes.map(statesOf);
  return {
    shared_count: states.filter((each) => each !== null).length,
    days: shown.map((date) => ({ date, dom: String(Number(date.slice(8))) })),
    rows: athletes.map((athlete, index) => ({
      id: athlete.id,
      name: athleteName(athlete),
      shared: sharing.has(athlete.id),
      cells: shown.map((date, day) => ({ date, state: states[index]?.[day] ?? 'none' })),
    })),
  };
}

function dailyMeans(days: readonly string[], metrics: readonly FitnessMetric[]) {
  const byDay = Map.groupBy(metrics, metricDay);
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
