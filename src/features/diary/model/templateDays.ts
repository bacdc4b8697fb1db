import { addDays, parseDate, toDateString } from '@/shared/days';
import type { DiaryEntry } from './diaryEntry';
import type { DiaryTemplate, DiaryTemplateEntry } from './diaryTemplate';

export interface DatedTemplateDay {
  /** The calendar day on which it falls. */
  date: string;
  day: DiaryTemplateEntry;
}

/** The template's days in order, when it begins on this one. */
export function datedDays(
  { entries = [] }: Pick<DiaryTemplate, 'entries'>,
  startDate: string,
): DatedTemplateDay[] {
  const start = parseDate(startDate);
  return inOrder(entries).map((day) => ({
    date: toDateString(addDays(start, day.day_offset)),
    day,
  }));
}

export function inOrder<Day extends Pick<DiaryTemplateEntry, 'day_offset'>>(
  days: readonly Day[],
): Day[] {
  return [...days].sort((one, other) => one.day_offset - other.day_offset);
}

/** The last calendar day: some templates have days beyond their duration. */
export function templateEnd(
  { entries = [], duration_days }: Pick<DiaryTemplate, 'entries' | 'duration_days'>,
  startDate: string,
): string {
  const length = Math.max(duration_days, ...entries.map(({ day_offset }) => day_offset + 1));
  return toDateString(addDays(parseDate(startDate), length - 1));
}

export const isCheckIn = ({ entry_type }: Pick<DiaryEntry, 'entry_type'>) =>
  entry_type === 'daily_check_in';

/** As a template made it: nobody has written or trained anything yet. */
export const isUntouched = (entry: DiaryEntry): boolean =>
  Boolean(entry.template_entry_id) &&
  // Saved anew after a delete, because somebody had written in it.
  !entry.continues_id &&
  entry.created_at === entry.updated_at &&
  !entry.activities?.length;

/**
 * What applying a template does to an athlete's diary: a day is created where the diary holds nothing
 * but check-ins, and skipped elsewhere.
 */
export function splitTemplateDays(
  template: Pick<DiaryTemplate, 'entries'>,
  startDate: string,
  diary: readonly Pick<DiaryEntry, 'entry_date' | 'entry_type'>[],
): { created: DatedTemplateDay[]; skipped: DatedTemplateDay[] } {
  const taken = new Set(diary.flatMap((entry) => (isCheckIn(entry) ? [] : entry.entry_date)));
  const days = datedDays(template, startDate);
  return {
    created: days.filter(({ date }) => !taken.has(date)),
    skipped: days.filter(({ date }) => taken.has(date)),
  };
}
