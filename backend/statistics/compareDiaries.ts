import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isSession } from '@/features/diary/model/isSession';
import { computePeriodStats } from '@/features/trainingload/model/periodStats';
import type { DiaryComparisonAthlete } from '@/server/endpoints/diaryStatisticsCalls';
import { lastNDayKeys, parseDate } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import { readEntries } from '../diary/readEntries';
import { limitingAthletes } from '../sync/limitingAthletes';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** In the order of the ids, without those whom the reader doesn't see, or who don't want it. */
export async function compareDiaries(
  sight: Sight,
  ids: readonly string[],
  days: number,
  today: string,
): Promise<DiaryComparisonAthlete[]> {
  const { access } = sight;
  const limiting = await limitingAthletes(sight, ids);
  // Of whoever is seen on a start list alone there is no diary.
  const wanted = [...new Set(ids)].filter(
    (id) => !limiting.has(id) && !access.withheld.has(id) && access.level('athlete', id),
  );
  const athletes = await readRecords<Athlete>(sight, { type: 'athlete', ids: wanted });
  const from = lastNDayKeys(days, parseDate(today))[0]!;
  const athleteIds = athletes.map(({ id }) => id);
  const diary = await readEntries(sight, { athleteIds, from, to: today });
  return athletes
    .sort((a, b) => wanted.indexOf(a.id) - wanted.indexOf(b.id))
    .map((athlete) => {
      const entries = diary.filter(({ athlete_id }) => athlete_id === athlete.id);
      const activities = entries.flatMap((entry) => entry.activities ?? []);
      const stats = computePeriodStats({ entries, activities }, from, today);
      const active = new Set(entries.filter(isSession).map(({ entry_date }) => entry_date));
      return {
        athlete_id: athlete.id,
        name: athleteName(athlete),
        metrics: {
          total_distance: stats.totalDistance,
          total_duration: stats.totalDuration,
          consistency_rate: rounded((active.size / days) * 100),
          session_count: stats.sessionCount,
        },
      };
    });
}
