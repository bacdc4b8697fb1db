import type { Athlete } from '@/features/athletes/model/athlete';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import { thresholdResolverFor } from '@/features/trainingload/model/thresholdHeartRate';
import { buildDailyTss, type DailyTss } from '@/features/trainingload/model/trainingLoad';
import { parseDate } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import { sharersAmong } from '../coach/roster';
import { readEntries } from '../diary/readEntries';
import type { Sight } from '../sync/readAsUser';

/** An athlete's training in a period. */
export interface AthleteLoad {
  dailyTss: DailyTss;
  /** Whole TSS. */
  total: number;
  km: number;
}

/** By athlete, of those who share their load with the reader. */
export async function readLoads(
  sight: Sight,
  athletes: readonly Athlete[],
  days: readonly string[],
  today: string,
): Promise<ReadonlyMap<string, AthleteLoad>> {
  const sharing = await sharersAmong(sight, 'share_training_load', athletes);
  const entries = await readEntries(sight, {
    athleteIds: [...sharing],
    from: days[0],
    to: today,
  });
  const byAthlete = Map.groupBy(entries, ({ athlete_id }) => athlete_id);
  return new Map(
    athletes
      .filter(({ id }) => sharing.has(id))
      .map((athlete) => {
        const own = byAthlete.get(athlete.id) ?? [];
        const dailyTss = buildDailyTss(own, thresholdResolverFor(athlete, parseDate(today)));
        const activities = own.flatMap((entry) => entry.activities ?? []);
        const load = {
          dailyTss,
          total: rounded(sumNumbers([...dailyTss.values()])),
          km: sumNumbers(activities.map(({ distance_km }) => distance_km)),
        };
        return [athlete.id, load];
      }),
  );
}
