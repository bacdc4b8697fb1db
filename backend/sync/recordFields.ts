import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { isDayKey } from '@/shared/days';
import type { RecordType } from '@/shared/recordKinds';
import { LONGEST_CODE, LONGEST_LINE } from '@/shared/textLimits';
import {
  type Check,
  either,
  isBounded,
  isFlag,
  listOf,
  numberTo,
  oneOf,
  optional,
  prose,
  row,
  textTo,
  valuesOf,
} from './fieldChecks';

const line = textTo(LONGEST_LINE);
/** A newer app may know more of them than the server. */
const choice = textTo(LONGEST_CODE);
const id = textTo(100);
const ids = listOf(id);
/** Also as somebody typed it, or with seconds. */
const time = textTo(40);
const day: Check = (value) => isDayKey(value) && isRealDay(value);
/** Some records hold an instant. */
const moment: Check = (value) => time(value) && isRealDay(String(value).slice(0, 10));
const number = numberTo(1e12);
/** Older diaries hold some as texts. */
const amount = either(number, (value) => time(value) && Number.isFinite(Number(value)));
/** Screens draw as many places. */
const place = numberTo(1000);

/** Screens go from one day of a record to the other: there must not be too many between them. */
function isRealDay(key: string): boolean {
  const date = new Date(`${key}T00:00Z`);
  const year = date.getUTCFullYear();
  return year >= 1900 && year < 2200 && date.toISOString().startsWith(key);
}

const maybe = <Name extends string>(check: Check, ...names: readonly Name[]) =>
  Object.fromEntries(names.map((name) => [name, optional(check)]));

const stamps = maybe(time, 'created_at', 'updated_at', 'deleted_at', 'synced_at');

const plannedSession = row({
  ...stamps,
  session_type: choice,
  day_of_week: place,
  ...maybe(time, 'planned_time'),
  ...maybe(number, 'duration_minutes', 'distance_km', 'intensity', 'sort_order'),
  ...maybe(line, 'title'),
  ...maybe(prose, 'description', 'coach_notes'),
  zones: optional(listOf(row(maybe(number, 'zone', 'duration_minutes')))),
  shooting_targets: optional(valuesOf(number)),
});

const week = row({
  ...stamps,
  week_number: place,
  ...maybe(line, 'name', 'focus'),
  ...maybe(choice, 'intensity', 'volume'),
  ...maybe(prose, 'notes'),
  targets: optional(valuesOf(number)),
  planned_sessions: optional(listOf(plannedSession)),
});

const shot = row({
  target_number: place,
  shot_number: place,
  position_x: number,
  position_y: number,
  ...maybe(choice, 'stance'),
  ...maybe(number, 'wind', 'wind_horizontal', 'wind_vertical', 'split_ms'),
});

const zoneSettings = row({
  ...maybe(choice, 'max_hr_source', 'effective_from'),
  ...maybe(number, 'manual_max_hr', 'zone1_max', 'zone2_max', 'zone3_max', 'zone4_max'),
  zone_history: optional(
    listOf(row({ ...maybe(time, 'until'), ...maybe(number, 'threshold_hr') })),
  ),
});

const measured = [
  'distance_km',
  'duration_minutes',
  'heart_rate_avg',
  'heart_rate_max',
  'elevation_gain_m',
  'calories',
] as const;

const fields: Record<RecordType, Record<string, Check>> = {
  team: { name: line, ...maybe(prose, 'description'), ...maybe(choice, 'color') },
  equipment: {
    type: choice,
    name: line,
    ...maybe(line, 'brand', 'model', 'serial_number', 'barcode'),
    ...maybe(prose, 'description'),
    ...maybe(time, 'purchase_date', 'retired_at'),
    ...maybe(number, 'purchase_price', 'correction_click_mm', 'service_interval_rounds'),
    custom_fields: optional(valuesOf(either(prose, number, isFlag))),
  },
  event: {
    name: line,
    event_date: moment,
    event_type: choice,
    ...maybe(moment, 'end_date'),
    ...maybe(line, 'location'),
    ...maybe(prose, 'notes'),
  },
  athlete: {
    firstname: line,
    lastname: line,
    ...maybe(choice, 'gender', 'tshirt_size', 'trousers_size', 'icon_id'),
    ...maybe(moment, 'birth_date'),
    ...maybe(number, 'weight', 'height'),
    ...maybe(line, 'email', 'phone'),
    ...maybe(prose, 'notes'),
    ...maybe(time, 'archived_at'),
    ...maybe(isFlag, 'is_guest'),
    links: optional(listOf(row({ url: line, ...maybe(line, 'platform', 'label') }))),
    target_order: optional(valuesOf(listOf(number))),
    team_ids: optional(ids),
    hr_zone_settings: optional(zoneSettings),
    health_sharing_settings: optional(valuesOf(isFlag)),
  },
  event_athlete: {
    ...maybe(line, 'bib_number'),
    ...maybe(time, 'start_time'),
    ...maybe(number, 'finish_time_ms', 'rank'),
    ...maybe(isFlag, 'is_finished'),
    ...maybe(prose, 'notes'),
  },
  zeroing_group: { name: line, rows: place, columns: place, ...maybe(number, 'sort_order') },
  zeroing_cell: { row: place, column: place, athlete_ids: optional(ids) },
  shooting_session: {
    type: choice,
    session_date: moment,
    ...maybe(time, 'session_time', 'event_date'),
    ...maybe(line, 'event_name', 'event_location', 'weather_conditions'),
    ...maybe(prose, 'notes'),
    ...maybe(number, 'temperature', 'correction_horizontal', 'correction_vertical', 'wind'),
    ...maybe(choice, 'stance'),
    dry_fire_results: optional(listOf(row({ target_number: place, hits: listOf(isFlag) }))),
    shots: optional(listOf(shot)),
  },
  athlete_equipment: { ...maybe(time, 'assigned_date'), ...maybe(prose, 'notes') },
  equipment_maintenance: {
    service_date: time,
    service_type: line,
    ...maybe(time, 'next_due_date'),
    ...maybe(isFlag, 'resets_rounds'),
    ...maybe(prose, 'notes'),
    ...maybe(number, 'cost'),
  },
  athlete_team: {},
  diary_entry: {
    entry_date: moment,
    entry_type: choice,
    // It decides who reads the entry.
    visibility: oneOf('private', 'coach', 'team'),
    ...maybe(time, 'entry_time'),
    ...maybe(line, 'title'),
    ...maybe(prose, 'content', 'goals', 'went_well', 'to_improve'),
    ...maybe(choice, 'activity_type', 'weather', 'wind_conditions', 'template_entry_id'),
    ...maybe(amount, ...measured, 'mood', 'energy_level', 'sleep_quality', 'muscle_soreness'),
    ...maybe(amount, 'stress_level', 'sleep_hours', 'temperature', 'humidity'),
    ...maybe(ids, 'event_ids', 'shooting_session_ids'),
    event_id: optional(either(id, number)),
    ...maybe(id, 'continues_id'),
    ...maybe(isFlag, 'is_made_by_log'),
    activities: optional(listOf(isBounded)),
  },
  diary_entry_shooting_session: {},
  diary_activity: {
    activity_type: choice,
    ...maybe(line, 'custom_activity_name', 'health_source_id'),
    ...maybe(amount, ...measured, 'intensity', 'shots_count', 'sort_order'),
    ...maybe(isFlag, 'is_dry_firing'),
    ...maybe(ids, 'shooting_session_ids'),
    ...maybe(choice, 'zone_split_mode'),
    ...maybe(prose, 'notes'),
    ...maybe(listOf(valuesOf(number)), 'zone_splits', 'km_segments'),
    ...maybe(listOf(valuesOf(either(number, prose))), 'laps'),
  },
  training_plan: {
    name: line,
    type: choice,
    status: choice,
    ...maybe(moment, 'start_date', 'end_date', 'ended_at'),
    ...maybe(prose, 'description'),
    ...maybe(listOf(prose), 'goals'),
    ...maybe(isFlag, 'is_template', 'is_public'),
    ...maybe(id, 'source_template_id'),
    ...maybe(listOf(week), 'weeks'),
    ...maybe(listOf(row({ from: moment, until: moment })), 'pauses'),
  },
  plan_completion: {
    completed_date: moment,
    status: choice,
    ...maybe(number, 'actual_duration_minutes', 'actual_distance_km', 'rpe'),
    ...maybe(number, 'shots_hit', 'shots_total', 'penalties'),
    ...maybe(prose, 'notes', 'athlete_notes'),
    ...maybe(id, 'diary_entry_id', 'shooting_session_id'),
  },
  athlete_availability: {
    state: choice,
    starts_on: day,
    ...maybe(day, 'ends_on'),
    ...maybe(prose, 'note'),
    ...maybe(id, 'created_by'),
  },
  daily_sleep: {
    date: day,
    sleep_hours: number,
    source: choice,
    ...maybe(number, 'sleep_quality', 'deep_sleep_minutes', 'rem_sleep_minutes'),
    ...maybe(number, 'light_sleep_minutes', 'awake_minutes', 'timezone_offset_minutes'),
    ...maybe(time, 'bedtime', 'wake_time'),
    ...maybe(line, 'health_source_id', 'timezone'),
    ...maybe(prose, 'notes'),
  },
  fitness_metric: {
    // It decides who reads the value.
    metric_type: oneOf(...ALL_METRIC_TYPES),
    value: number,
    unit: choice,
    measured_at: moment,
    source: choice,
    ...maybe(line, 'health_source_id'),
    ...maybe(prose, 'notes'),
  },
  female_cycle: {
    start_date: day,
    ...maybe(day, 'period_end_date', 'end_date', 'ovulation_date'),
    ...maybe(number, 'cycle_length', 'period_length'),
    ...maybe(isFlag, 'ovulation_confirmed'),
    ...maybe(choice, 'current_phase'),
  },
  female_cycle_bbt: {
    date: day,
    temperature: number,
    source: choice,
    ...maybe(time, 'measurement_time'),
  },
  cycle_settings: maybe(isFlag, 'share_phases_with_coach'),
};

/**
 * What each kind of record has to hold, so that all devices can show it: fields without `maybe` or
 * `optional` must be there, and others may come from newer apps. Parents are checked when they are looked up.
 */
export const recordFields = Object.fromEntries(
  Object.entries(fields).map(([type, own]) => [type, { ...stamps, ...own }]),
) as typeof fields;
