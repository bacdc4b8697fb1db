import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { READINESS_LOOKBACK_DAYS } from '@/features/health/model/readinessHistory';
import { firstDayOfLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { readEntries } from '../diary/readEntries';
import type { Sight } from '../sync/readAsUser';
import { byAthlete } from './byAthlete';
import { sharersAmong } from './roster';

export interface Diaries {
  /** Athletes of whom the reader may know load and form. */
  loaded: ReadonlySet<string>;
  entriesOf: (athleteId: string) => readonly DiaryEntry[];
}

/** As much as the load and the readiness of the last days rest on: most of what a squad's reports read. */
export async function readDiaries(
  sight: Sight,
  athletes: readonly Athlete[],
  days: number,
  today: string,
): Promise<Diaries> {
  const now = parseDate(today);
  const loaded = await sharersAmong(sight, 'share_training_load', athletes);
  const others = athletes.flatMap(({ id }) => (loaded.has(id) ? [] : id));
  const recent = toDateString(addDays(now, -days - READINESS_LOOKBACK_DAYS));
  const entries = [
    ...(await readEntries(sight, {
      ...{ athleteIds: [...loaded], from: firstDayOfLoad(days, now), to: today },
    })),
    ...(await readEntries(sight, { athleteIds: others, from: recent, to: today })),
  ];
  return { loaded, entriesOf: byAthlete(entries) };
}
