/*
 * Turns a template into what the form edits and back into what the server gets. `templateFieldsOf`
 * fills in the gaps, `dayAfter` offers the next day, `problemInTemplate` judges the fields and
 * `templateContentOf` builds the content. Run the check before building: only it makes sure that
 * there is a duration.
 */
import type { DiaryTemplateContent } from '@/server/endpoints/diaryTemplateCalls';
import { generateId } from '@/shared/ids';
import {
  type DiaryTemplate,
  type DiaryTemplateActivity,
  type DiaryTemplateEntry,
  MAX_TEMPLATE_DAYS,
} from '../model/diaryTemplate';
import { inOrder } from '../model/templateDays';

/** What the form holds; its texts are never null. */
export interface TemplateFields {
  name: string;
  description: string;
  /** In days; null for an empty field. */
  duration: number | null;
  days: DiaryTemplateEntry[];
}

export const newActivity = (): DiaryTemplateActivity => ({
  id: generateId(),
  activity_type: 'running',
  intensity: null,
  duration_minutes: null,
  distance_km: null,
  notes: '',
});

const newDay = (day_offset: number): DiaryTemplateEntry => ({
  id: generateId(),
  day_offset,
  entry_type: 'training',
  notes: '',
  goals: '',
  activities: [],
});

/**
 * Without a template it gives one training day at offset 0 and a length of 7, which also stands in
 * for a duration of 0. A template with an empty list of entries keeps it empty.
 */
export function templateFieldsOf(template?: DiaryTemplate): TemplateFields {
  return {
    name: template?.name ?? '',
    description: template?.description ?? '',
    duration: template?.duration_days || 7,
    days: inOrder(template?.entries ?? [newDay(0)]).map((day) => ({
      ...day,
      notes: day.notes ?? '',
      goals: day.goals ?? '',
      activities: (day.activities ?? []).map((activity) => ({
        ...activity,
        distance_km: activity.distance_km ?? null,
        notes: activity.notes ?? '',
      })),
    })),
  };
}

/** Behind the last one; null when the template is full. Free days before it stay free. */
export function dayAfter({ days, duration }: TemplateFields): DiaryTemplateEntry | null {
  // The -1 makes an empty list start at 0. Offsets 0 and 2 give 3.
  const next = Math.max(-1, ...days.map(({ day_offset }) => day_offset)) + 1;
  // A null duration sets no limit, so days can be added while that field is empty.
  return duration && next >= duration ? null : newDay(next);
}

/** Why the template can't be saved; the name of a text. */
export function problemInTemplate({ name, duration, days }: TemplateFields) {
  if (!name.trim()) return 'nameRequired';
  // Catches null and 0 alike.
  if (!duration || duration > MAX_TEMPLATE_DAYS) return 'invalidDuration';
  return days.length === 0 ? 'entriesRequired' : null;
}

/**
 * Names each field instead of spreading, so that whatever else the server's objects carry isn't
 * sent back. The days go out in the order of `fields.days`; nothing sorts them here.
 */
export function templateContentOf(id: string, fields: TemplateFields): DiaryTemplateContent {
  return {
    id,
    name: fields.name.trim(),
    description: textOrNull(fields.description),
    duration_days: fields.duration!,
    entries: fields.days.map((day) => ({
      id: day.id,
      day_offset: day.day_offset,
      entry_type: day.entry_type,
      notes: textOrNull(day.notes),
      goals: textOrNull(day.goals),
      activities: day.activities.map((activity) => ({
        id: activity.id,
        activity_type: activity.activity_type,
        intensity: activity.intensity,
        duration_minutes: activity.duration_minutes,
        distance_km: activity.distance_km,
        notes: textOrNull(activity.notes),
      })),
    })),
  };
}

/**
 * Blank text counts as none: `' '` becomes null, `' Easy '` becomes `'Easy'`.
 */
const textOrNull = (text: string | null) => text?.trim() || null;
