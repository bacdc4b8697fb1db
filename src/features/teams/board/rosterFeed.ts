import type { EntryType } from '@/features/diary/model/diaryEntry';
import { withQuery } from '@/server/endpoints/withQuery';

export interface RosterFeedEntry {
  id: string;
  athlete_id: string;
  athlete_name: string;
  title?: string | null;
  entry_type: EntryType;
}

interface RosterFeedDay {
  /** Day key. */
  date: string;
  count: number;
  entries: RosterFeedEntry[];
}

/** A month of the whole squad's diaries, newest day first. */
export interface RosterFeed {
  days: RosterFeedDay[];
  /** Calendar days, but for the entries. */
  stats: {
    total_entries: number;
    active_days: number;
    training_days: number;
    rest_days: number;
  };
  /** The whole roster, also when the feed tells of one athlete. */
  athletes: { id: string; name: string }[];
}

/** `month` is "YYYY-MM". */
export function ROSTER_FEED_PATH(choice: { month?: string; athleteId?: string | null } = {}) {
  const { month, athleteId } = choice;
  return withQuery('/diary-entries/roster-feed', { month, athlete_id: athleteId });
}
