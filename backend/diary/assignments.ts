import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryTemplate, DiaryTemplateAssignment } from '@/features/diary/model/diaryTemplate';
import {
  type DatedTemplateDay,
  datedDays,
  isCheckIn,
  isUntouched,
  templateEnd,
} from '@/features/diary/model/templateDays';
import { daysBetween } from '@/shared/days';
import { fullName } from '../connections/readConnections';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { readEntries } from './readEntries';

/** How far the athletes are with the template, as far as the user sees them and their diaries. */
export async function readAssignments(
  sight: Sight,
  template: DiaryTemplate,
  today: string,
): Promise<DiaryTemplateAssignment[]> {
  const rows = await sight.transaction
    .selectFrom('diary_template_assignments')
    .select(['id', 'athlete_id', 'start_date'])
    .where('template_id', '=', template.id)
    .orderBy('start_date')
    .orderBy('id')
    .execute();
  const ids = rows.map(({ athlete_id }) => athlete_id);
  const athletes = new Map(
    (await readRecords<Athlete>(sight, { type: 'athlete', ids })).map((row) => [row.id, row]),
  );
  const assignments: DiaryTemplateAssignment[] = [];
  for (const row of rows) {
    const athlete = athletes.get(row.athlete_id);
    if (!athlete) continue;
    const end_date = templateEnd(template, row.start_date);
    const diary = await readEntries(sight, {
      athleteIds: [row.athlete_id],
      from: row.start_date,
      to: end_date,
    });
    assignments.push({
      ...row,
      athlete_name: fullName(athlete) || null,
      end_date,
      progress: progressOf(template, row.start_date, diary, today),
    });
  }
  return assignments;
}

export function progressOf(
  template: DiaryTemplate,
  startDate: string,
  diary: readonly DiaryEntry[],
  today: string,
): NonNullable<DiaryTemplateAssignment['progress']> {
  const ids = new Set(template.entries.map(({ id }) => id));
  const isPlan = (entry: DiaryEntry) =>
    ids.has(entry.template_entry_id ?? '') && isUntouched(entry);
  const done = new Set(
    diary.flatMap((entry) => (isCheckIn(entry) || isPlan(entry) ? [] : entry.entry_date)),
  );
  const days = datedDays(template, startDate);
  const isCompleted = ({ date, day }: DatedTemplateDay) =>
    day.entry_type === 'rest_day' ? date < today : date <= today && done.has(date);
  const completed_days = days.filter(isCompleted).length;
  const end = templateEnd(template, startDate);
  const length = daysBetween(startDate, end, true);
  return {
    percentage: Math.round((completed_days / Math.max(days.length, 1)) * 100),
    completed_days,
    total_days: days.length,
    is_on_track: days.every((each) => each.date >= today || isCompleted(each)),
    /** With today. */
    days_remaining: Math.min(Math.max(daysBetween(today, end, true), 0), length),
  };
}
