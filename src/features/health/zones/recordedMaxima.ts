import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { MaxHrObservation } from '@/features/trainingload/model/measuredMaxHr';

type Diary = Pick<AppState, 'diaryEntries' | 'diaryActivities'>;

/** The highest heart rates of an athlete's trainings; an entry's own counts where no activity has one. */
export function recordedMaxima(
  { diaryEntries, diaryActivities }: Diary,
  athleteId: string,
): MaxHrObservation[] {
  return rowsBy(diaryEntries, 'athlete_id', athleteId).flatMap((entry) => {
    const stored = rowsBy(diaryActivities, 'diary_entry_id', entry.id);
    const activities = stored.length > 0 ? stored : (entry.activities ?? []);
    const maxima = activities.flatMap(({ heart_rate_max }) => heart_rate_max || []);
    return (maxima.length > 0 ? maxima : [entry.heart_rate_max ?? 0])
      .filter((bpm) => bpm > 0)
      .map((heart_rate_max) => ({ date: entry.entry_date, heart_rate_max }));
  });
}
