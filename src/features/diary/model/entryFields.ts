import { formatTime } from '@/shared/dateFormat';
import { generateId } from '@/shared/ids';
import type { DiaryActivity } from './diaryActivity';
import type { DiaryEntry, DiaryVisibility, EntryType } from './diaryEntry';
import type { EntryCopy } from './earlierEntries';
import { entryEventIds } from './entryEventIds';
import { isRestDay } from './entryWizard';
import type { PlanStatuses } from './plannedCheckIns';
import { type DiaryWizardResult, wizardActivitiesToDiaryActivities } from './wizardResult';

const RATINGS = ['mood', 'energy_level', 'muscle_soreness', 'stress_level'] as const;
const TEXTS = ['title', 'content', 'goals', 'went_well', 'to_improve'] as const;
const CONDITIONS = ['temperature', 'humidity', 'weather', 'wind_conditions'] as const;

type Rated = Record<(typeof RATINGS)[number], number | null>;
type Written = Record<(typeof TEXTS)[number], string>;
type Conditions = { [Field in (typeof CONDITIONS)[number]]: NonNullable<DiaryEntry[Field]> | null };

/** What the full form holds of an entry. */
export interface EntryFields extends Rated, Written, Conditions {
  entry_date: string;
  /** "HH:MM", or empty. */
  entry_time: string;
  entry_type: EntryType;
  visibility: DiaryVisibility;
  event_ids: string[];
  /** Those of the entry itself; others hang on its activities. */
  shooting_session_ids: string[];
  activities: DiaryActivity[];
  planStatuses: PlanStatuses;
}

/** What was told in the wizard, for a user who goes on in the full form. */
export function entryFieldsOfWizard(result: DiaryWizardResult): Partial<EntryFields> {
  const { entryId, entryDate, entryTime, activities, notes, mood, energy, weather } = result;
  return {
    entry_date: entryDate,
    entry_time: entryTime,
    entry_type: isRestDay(activities) ? 'rest_day' : 'training',
    content: notes,
    mood,
    energy_level: energy,
    weather,
    temperature: result.temperatureC,
    humidity: result.humidityPercent,
    activities: wizardActivitiesToDiaryActivities(activities, entryId),
  };
}

/** All that can be edited of an activity, so that a value typed and taken back leaves no trace. */
const emptyActivity = {
  custom_activity_name: null,
  intensity: null,
  distance_km: null,
  duration_minutes: null,
  elevation_gain_m: null,
  heart_rate_avg: null,
  heart_rate_max: null,
  calories: null,
  is_dry_firing: null,
  shots_count: null,
  shooting_session_ids: null,
  zone_splits: null,
  zone_split_mode: null,
  km_segments: null,
  notes: null,
} satisfies Partial<DiaryActivity>;

export function newActivity(sort_order: number): DiaryActivity {
  return {
    id: generateId(),
    diary_entry_id: '',
    activity_type: 'running',
    ...emptyActivity,
    sort_order,
    synced_at: null,
    is_dirty: true,
  };
}

const pick = <Field extends string, Value>(
  fields: readonly Field[],
  read: (field: Field) => Value,
) => Object.fromEntries(fields.map((field) => [field, read(field)]));

interface Defaults {
  entry_date: string;
  visibility: DiaryVisibility;
}

export function entryFieldsOf(
  entry: DiaryEntry | undefined,
  activities: readonly DiaryActivity[],
  defaults: Defaults,
): EntryFields {
  const attached = new Set(attachedSessionIds(activities));
  return {
    entry_date: entry?.entry_date ?? defaults.entry_date,
    entry_time: formatTime(entry?.entry_time),
    entry_type: entry?.entry_type ?? 'training',
    visibility: entry?.visibility ?? defaults.visibility,
    ...(pick(RATINGS, (field) => entry?.[field] || null) as Rated),
    ...(pick(TEXTS, (field) => entry?.[field] ?? '') as Written),
    ...(pick(CONDITIONS, (field) => entry?.[field] ?? null) as Conditions),
    event_ids: entry ? entryEventIds(entry) : [],
    shooting_session_ids: (entry?.shooting_session_ids ?? []).filter((id) => !attached.has(id)),
    activities: activities.map((activity) => ({ ...emptyActivity, ...activity })),
    planStatuses: {},
  };
}

export function entryValuesOf(fields: EntryFields, athlete_id: string) {
  const { activities, planStatuses, entry_time, event_ids, ...values } = fields;
  return {
    athlete_id,
    ...values,
    entry_time: entry_time || null,
    ...pick(TEXTS, (field) => fields[field] || null),
    event_ids,
    event_id: event_ids[0] ?? null,
    shooting_session_ids: linkedSessionIds(fields),
  };
}

/** What was shot in the activities; nobody shoots at a target in a dry one. */
function attachedSessionIds(activities: readonly DiaryActivity[]): string[] {
  return activities.flatMap(({ activity_type, is_dry_firing, shooting_session_ids }) =>
    activity_type === 'shooting' && !is_dry_firing ? (shooting_session_ids ?? []) : [],
  );
}

type Linking = Pick<EntryFields, 'shooting_session_ids' | 'activities'>;

/** All shooting sessions of the entry, each once. */
export function linkedSessionIds({ shooting_session_ids, activities }: Linking): string[] {
  return [...new Set([...shooting_session_ids, ...attachedSessionIds(activities)])];
}

/** Takes the session from the entry, wherever in it it stands. */
export function unlinkSession({ shooting_session_ids, activities }: Linking, id: string): Linking {
  return {
    shooting_session_ids: shooting_session_ids.filter((other) => other !== id),
    activities: activities.map((activity) => {
      if (!activity.shooting_session_ids?.includes(id)) return activity;
      const rest = activity.shooting_session_ids.filter((other) => other !== id);
      return { ...activity, shooting_session_ids: rest.length > 0 ? rest : null };
    }),
  };
}

/** The key of the text that says what is missing. */
export function missingInEntry({ entry_type, title, content, activities }: EntryFields) {
  const hasTitle = title.trim() !== '';
  switch (entry_type) {
    case 'daily_check_in':
      return null;
    case 'rest_day':
    case 'note':
      return hasTitle || content.trim() ? null : 'diary.validation.requireTitleOrContent';
    default:
      return hasTitle || activities.length > 0 ? null : 'diary.validation.requireTitleOrActivity';
  }
}

/** From the fewest readers to the most. */
const byReaders: readonly DiaryVisibility[] = ['private', 'coach', 'team'];

/**
 * Lays a copy over a new entry: what it lacks stays as the user wrote it, but for how they felt. Nobody else
 * gets to read what has been written already.
 */
export function withCopy(
  fields: EntryFields,
  copy: EntryCopy,
  isBegun: boolean,
): Partial<EntryFields> {
  const copied = copy.visibility || fields.visibility;
  const isWider = byReaders.indexOf(copied) > byReaders.indexOf(fields.visibility);
  return {
    entry_time: formatTime(copy.entry_time) || fields.entry_time,
    title: copy.title || fields.title,
    content: copy.content || fields.content,
    goals: copy.goals || fields.goals,
    entry_type: copy.entry_type,
    visibility: isBegun && isWider ? fields.visibility : copied,
    ...(pick(RATINGS, (field) => copy[field] || null) as Rated),
    // 0 counts as not noted.
    temperature: copy.temperature || fields.temperature,
    humidity: copy.humidity || fields.humidity,
    weather: copy.weather ?? null,
    wind_conditions: copy.wind_conditions ?? null,
    ...(copy.activities.length > 0 && {
      activities: copy.activities.map((activity) => ({ ...emptyActivity, ...activity })),
    }),
  };
}
