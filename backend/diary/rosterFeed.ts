import { athleteName } from '@/features/athletes/model/athleteName';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { isSession } from '@/features/diary/model/isSession';
import type { RosterFeed } from '@/features/teams/board/rosterFeed';
import { readRoster } from '../coach/roster';
import type { Sight } from '../sync/readAsUser';
import { readEntries } from './readEntries';

interface Wanted {
  /** "YYYY-MM". */
  month: string;
  athleteId?: string;
}

/** What the reader's athletes wrote in a month, newest day first; in a day by athlete. */
export async function readRosterFeed(
  sight: Sight,
  { month, athleteId }: Wanted,
  today: string,
): Promise<RosterFeed> {
  const athletes = (await readRoster(sight)).map((athlete) => ({
    id: athlete.id,
    name: athleteName(athlete),
  }));
  const chosen = athletes.filter(({ id }) => !athleteId || id === athleteId);
  const lastDay = `${month}-31`;
  const diary = await readEntries(sight, {
    athleteIds: chosen.map(({ id }) => id),
    from: `${month}-01`,
    to: today < lastDay ? today : lastDay,
  });
  const byAthlete = Map.groupBy(diary, ({ athlete_id }) => athlete_id);
  const entries = chosen.flatMap(({ id, name }) =>
    (byAthlete.get(id) ?? []).sort(byTime).map((entry) => ({ entry, athlete_name: name })),
  );
  const byDay = [...Map.groupBy(entries, ({ entry }) => entry.entry_date)];
  const countDays = (isWanted: (entry: DiaryEntry) => boolean) =>
    byDay.filter(([, ofDay]) => ofDay.some(({ entry }) => isWanted(entry))).length;
  return {
    days: byDay
      .sort(([one], [other]) => other.localeCompare(one))
      .map(([date, ofDay]) => ({
        date,
        count: ofDay.length,
        entries: ofDay.map(({ entry, athlete_name }) => ({
          id: entry.id,
          athlete_id: entry.athlete_id,
          athlete_name,
          title: entry.title ?? null,
          entry_type: entry.entry_type,
        })),
      })),
    stats: {
      total_entries: entries.length,
      active_days: byDay.length,
      training_days: countDays(isSession),
      rest_days: countDays(({ entry_type }) => entry_type === 'rest_day'),
    },
    athletes,
  };
}

const byTime = (one: DiaryEntry, other: DiaryEntry) =>
  (one.entry_time ?? '').localeCompare(other.entry_time ?? '');
