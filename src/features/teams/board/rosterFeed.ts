import type { EntryType } from '@/features/diary/model/diaryEntry';
import { withQuery } from '@/server/endpoints/withQuery';
import { toDateString } from '@/shared/days';
import { addMonths } from '@/shared/monthGrid';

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

export const todayMonth = (): string => toDateString(new Date()).slice(0, 7);

export const shiftMonth = addMonths;

/** "March 2026"; what is no month stays as it is. */
export function monthLabel(month: string, locale?: string): string {
  const first = new Date(`${month}-01T12:00:00`);
  if (Number.isNaN(first.getTime())) return month;
  return first.toLocaleDateString(locale, { month: 'long', year: 'numeric' });
}

/** `month` is "YYYY-MM". */
export function ROSTER_FEED_PATH(choice: { month?: string; athleteId?: string | null } = {}) {
  const { month, athleteId } = choice;
  return withQuery('/diary-entries/roster-feed', { month, athlete_id: athleteId });
}
