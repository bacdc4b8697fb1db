import type { EntryType } from '@/features/diary/model/diaryEntry';

export interface RosterFeedEntry {
  id: string;
  athlete_id: string;
  athlete_name: string;
  title?: string | null;
  entry_type: EntryType;
}

export interface RosterFeedDay {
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
export function ROSTER_FEED_PATH({
  month,
  athleteId,
}: {
  month?: string;
  athleteId?: string;
} = {}) {
  const query = [
    month && `month=${encodeURIComponent(month)}`,
    athleteId && `athlete_id=${encodeURIComponent(athleteId)}`,
  ].filter(Boolean);
  return `/diary-entries/roster-feed${query.length > 0 ? `?${query.join('&')}` : ''}`;
}
