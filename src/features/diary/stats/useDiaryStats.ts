import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useVisibleHealth } from '@/features/health/visible/useVisibleHealth';
import { computePeriodStats } from '@/features/trainingload/model/periodStats';
import { getPeriodDateRange, type StatsPeriod } from '@/features/trainingload/model/statsPeriod';
import { computeStatsRecords } from '@/features/trainingload/model/statsRecords';
import { deriveThresholdHr } from '@/features/trainingload/model/thresholdHeartRate';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { entriesOfType } from '../feed/feedItems';
import type { ActivityType } from '../model/diaryActivity';
import type { EntryType } from '../model/diaryEntry';

interface Choices {
  athleteId: string;
  entryType: EntryType | null;
  period: StatsPeriod;
  /** Empty for all. */
  activityTypes: readonly ActivityType[];
}

/** What an athlete's diary adds up to in a period, and in the one before it. */
export function useDiaryStats({ athleteId, entryType, period, activityTypes }: Choices) {
  const diary = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const allActivities = useSeenState((state) => state.diaryActivities);
  const { nights: dailySleeps, metrics, sees } = useVisibleHealth(athleteId);
  const means = useSeenState((state) => rowsBy(state.fitnessAggregates, 'athlete_id', athleteId));
  const fitnessAggregates = useMemo(
    () => means.filter(({ metric_type }) => sees(metric_type)),
    [means, sees],
  );
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const today = useToday();
  const entries = useMemo(() => entriesOfType(diary, entryType), [diary, entryType]);
  const activities = useMemo(
    () => entries.flatMap(({ id }) => rowsBy(allActivities, 'diary_entry_id', id)),
    [entries, allActivities],
  );
  const range = useMemo(() => getPeriodDateRange(period, today), [period, today]);
  const hrThresholdBpm = deriveThresholdHr(athlete);
  const [currentStats, previousStats] = useMemo(() => {
    const input = {
      entries,
      activities,
      dailySleeps,
      fitnessMetrics: [...metrics].reverse(),
      fitnessAggregates,
      hrThresholdBpm,
      activityTypeFilter: activityTypes,
    };
    return [
      computePeriodStats(input, range.start, range.end),
      computePeriodStats(input, range.prevStart, range.prevEnd),
    ];
  }, [
    entries,
    activities,
    dailySleeps,
    metrics,
    fitnessAggregates,
    hrThresholdBpm,
    activityTypes,
    range,
  ]);
  const records = useMemo(
    () => computeStatsRecords(activities, new Map(entries.map((entry) => [entry.id, entry]))),
    [activities, entries],
  );
  return { entries, range, currentStats, previousStats, records };
}
