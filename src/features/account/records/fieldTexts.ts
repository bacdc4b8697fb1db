import type { TFunction } from 'i18next';
import { EQUIPMENT_TEMPLATES } from '@/features/equipment/model/equipmentTemplates';
import { planWeekdays } from '@/features/plans/model/planWeekdays';
import { sessionTypeLabel } from '@/features/plans/model/sessionTypes';
import { boardText } from '@/features/shooting/model/dryFireBoard';
import type { DryFireResult } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { countHits } from '@/features/shooting/model/targetGeometry';
import { describeWeather } from '@/features/shooting/model/weather';
import type { TextKey } from '@/i18n/textKey';
import { formatDate, formatTimeOfDay } from '@/shared/dateFormat';
import { isDayKey } from '@/shared/days';
import { finishTimeMsToString, formatDuration, formatDurationClock } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import {
  translateEquipmentType,
  translateEventType,
  translateGender,
  translateSessionType,
} from '@/shared/translate';

type Row = Record<string, unknown>;
type Write = (value: never, t: TFunction, record: Row) => string;

interface FieldText {
  label: TextKey;
  /** As the app's screens write the value; without it the value is the text. */
  write?: Write;
}

const day: Write = (value: string) =>
  // What is no day would read as today.
  isDayKey(value.slice(0, 10)) ? formatDate(value) : value;
const clock: Write = (value: string) => formatTimeOfDay(value);
const number: Write = (value: number) => formatNumber(value);
const minutes: Write = (value: number) => formatDuration(value);
const hours: Write = (value: number) => formatDuration(value * 60);
const withUnit =
  (unit: string): Write =>
  (value: number) =>
    `${formatNumber(value)} ${unit}`;
/** Of a feeling or an effort. */
const outOf =
  (best: number): Write =>
  (value: number) =>
    `${value}/${best}`;
/** A code from a newer version shows as it is stored. */
const coded =
  (group: string): Write =>
  (value: string, t) =>
    t(`${group}.${value}` as TextKey, { defaultValue: String(value) });
const translated =
  (translate: (t: TFunction, value: string) => string): Write =>
  (value: string, t) =>
    translate(t, value);
const list =
  (write: (row: never) => string): Write =>
  (rows: never[]) =>
    rows.map(write).join(' · ');

/** By field, and where a kind of record means something else by it, by type and field. */
const fieldTexts: Partial<Record<string, FieldText>> = {
  name: { label: 'common.name' },
  title: { label: 'diary.titleField' },
  description: { label: 'equipment.description' },
  notes: { label: 'common.notes' },
  note: { label: 'common.notes' },
  content: { label: 'common.notes' },
  date: { label: 'common.date', write: day },
  location: { label: 'events.location' },
  deleted: { label: 'records.fields.deleted' },
  sort_order: { label: 'records.fields.order', write: number },
  athlete_id: { label: 'common.athlete' },
  athlete_ids: { label: 'navigation.athletes' },
  event_id: { label: 'events.event' },
  event_ids: { label: 'events.events' },
  equipment_id: { label: 'equipment.title' },
  team_id: { label: 'records.kinds.team' },

  firstname: { label: 'athletes.firstName' },
  lastname: { label: 'athletes.lastName' },
  birth_date: { label: 'athletes.birthDate', write: day },
  gender: { label: 'athletes.gender', write: translated(translateGender) },
  weight: { label: 'athletes.weight' },
  height: { label: 'athletes.height' },
  email: { label: 'athletes.email' },
  phone: { label: 'athletes.phone' },
  tshirt_size: { label: 'athletes.tshirtSize' },
  trousers_size: { label: 'athletes.trousersSize' },
  archived_at: { label: 'athletes.archived', write: day },
  links: { label: 'athletes.links', write: list(({ url }: { url: string }) => url) },
  icon_id: { label: 'icons.athleteIcon', write: (value: string) => value.split(':').pop()! },
  target_order: { label: 'athletes.targetOrder.title' },
  hr_zone_settings: { label: 'records.fields.hr_zone_settings' },
  health_sharing_settings: { label: 'records.fields.health_sharing_settings' },

  session_date: { label: 'shooting.date', write: day },
  session_time: { label: 'shooting.time', write: clock },
  'shooting_session.type': { label: 'shooting.type', write: translated(translateSessionType) },
  'shooting_session.equipment_id': { label: 'equipment.types.rifle' },
  stance: { label: 'shooting.stance', write: coded('shooting.stances') },
  shots: { label: 'records.fields.shots', write: hitsOf },
  wind: { label: 'shooting.wind' },
  weather_conditions: {
    label: 'shooting.weather',
    write: (stored: string, t) => describeWeather(stored, (known) => t(`weather.${known}`)) ?? '',
  },
  correction_horizontal: { label: 'records.fields.correction_horizontal' },
  correction_vertical: { label: 'records.fields.correction_vertical' },
  dry_fire_results: {
    label: 'shooting.quickTallyTitle',
    write: list(({ hits }: DryFireResult) => boardText(hits)),
  },

  'event.name': { label: 'events.eventName' },
  event_date: { label: 'events.date', write: day },
  event_type: { label: 'events.eventType', write: translated(translateEventType) },
  bib_number: { label: 'events.bibNumber' },
  start_time: { label: 'events.startTime', write: clock },
  finish_time_ms: { label: 'events.finishTime', write: (ms: number) => finishTimeMsToString(ms) },
  finish_time_includes_penalty: { label: 'records.fields.finish_time_includes_penalty' },
  rank: { label: 'events.rank' },
  is_finished: { label: 'events.finished' },
  discipline: { label: 'records.fields.discipline' },
  relay_leg: { label: 'records.fields.relay_leg' },
  shooting_bouts: { label: 'records.fields.shooting_bouts' },
  rows: { label: 'zeroing.rows' },
  columns: { label: 'zeroing.columns' },
  row: { label: 'zeroing.wave', write: (row: number) => `${row + 1}` },
  column: { label: 'shooting.quickTallyTarget', write: (column: number) => `${column + 1}` },

  'equipment.type': { label: 'equipment.type', write: translated(translateEquipmentType) },
  brand: { label: 'equipment.brand' },
  model: { label: 'equipment.model' },
  serial_number: { label: 'equipment.serialNumber' },
  barcode: { label: 'equipment.barcode' },
  purchase_date: { label: 'equipment.purchaseDate', write: day },
  purchase_price: { label: 'equipment.purchasePrice' },
  correction_click_mm: { label: 'equipment.correctionClickMm' },
  service_interval_rounds: { label: 'equipment.serviceIntervalRounds', write: number },
  custom_fields: { label: 'equipment.detailsSection' },
  retired_at: { label: 'equipment.retired', write: day },
  service_date: { label: 'equipment.serviceDate', write: day },
  service_type: { label: 'equipment.serviceType' },
  next_due_date: { label: 'equipment.nextDue', write: day },
  resets_rounds: { label: 'equipment.resetsRounds' },
  cost: { label: 'equipment.cost' },
  assigned_date: { label: 'records.fields.assigned_date', write: day },
  'team.name': { label: 'teams.name' },
  'team.description': { label: 'teams.description' },
  color: { label: 'teams.color' },

  entry_date: { label: 'diary.date', write: day },
  entry_time: { label: 'diary.time', write: clock },
  entry_type: { label: 'diary.entryType', write: coded('diary.entryTypes') },
  visibility: { label: 'diary.visibility', write: coded('diary.visibilityOptions') },
  activity_type: { label: 'diary.activityType', write: coded('diary.activityTypes') },
  custom_activity_name: { label: 'diary.activityName' },
  distance_km: { label: 'diary.distance', write: withUnit('km') },
  duration_minutes: { label: 'diary.duration', write: minutes },
  elevation_gain_m: { label: 'diary.elevation', write: withUnit('m') },
  heart_rate_avg: { label: 'diary.heartRateAvg' },
  heart_rate_max: { label: 'diary.heartRateMax' },
  calories: { label: 'diary.calories', write: number },
  intensity: { label: 'diary.intensity', write: outOf(10) },
  mood: { label: 'diary.mood', write: outOf(5) },
  energy_level: { label: 'diary.energyLevel', write: outOf(5) },
  sleep_quality: { label: 'diary.sleepQuality', write: outOf(5) },
  muscle_soreness: { label: 'diary.muscleSoreness', write: outOf(5) },
  stress_level: { label: 'diary.stressLevel', write: outOf(5) },
  sleep_hours: { label: 'diary.sleepHours', write: hours },
  temperature: { label: 'diary.temperature', write: withUnit('°C') },
  humidity: { label: 'diary.humidity', write: (value: number) => formatPercent(value) },
  weather: { label: 'diary.weather', write: coded('diary.weatherOptions') },
  wind_conditions: { label: 'diary.windConditions', write: coded('diary.windOptions') },
  goals: { label: 'diary.goals' },
  went_well: { label: 'diary.wentWell' },
  to_improve: { label: 'diary.toImprove' },
  is_dry_firing: { label: 'diary.dryFiring' },
  shots_count: { label: 'diary.shotsCount', write: number },
  zone_splits: {
    label: 'diary.zones',
    write: list((split: { zone: number; duration_minutes?: number; distance_km?: number }) => {
      const { duration_minutes: duration, distance_km: distance } = split;
      const kilometres = distance || !duration ? `${formatNumber(distance ?? 0)} km` : '';
      return [`Z${split.zone}`, formatDuration(duration), kilometres].filter(Boolean).join(' ');
    }),
  },
  laps: {
    label: 'diary.lapTimes',
    write: list((lap: { lap_time_ms: number }) => formatDurationClock(lap.lap_time_ms / 60_000)),
  },
  km_segments: {
    label: 'diary.wizard.kmSegments',
    write: list(({ duration_seconds: seconds }: { duration_seconds: number | null }) =>
      seconds === null ? '–' : formatDurationClock(seconds / 60),
    ),
  },

  'training_plan.type': {
    label: 'trainingPlans.wizard.planType',
    write: coded('trainingPlans.types'),
  },
  'training_plan.status': { label: 'security.status', write: coded('trainingPlans.status') },
  start_date: { label: 'trainingPlans.startDate', write: day },
  end_date: { label: 'events.endDate', write: day },
  weeks: { label: 'trainingPlans.weeks' },
  focus: { label: 'trainingPlans.focus' },
  'training_week.intensity': {
    label: 'trainingPlans.intensityLabel',
    write: coded('trainingPlans.intensity'),
  },
  session_type: {
    label: 'trainingPlans.wizard.sessionType',
    write: (type: never, t) => sessionTypeLabel(t, type),
  },
  day_of_week: {
    label: 'records.fields.day_of_week',
    write: (weekday: number, t) => t(`diary.weekdays.${planWeekdays[weekday - 1] ?? 'mon'}`),
  },
  planned_time: { label: 'diary.time', write: clock },
  completed_date: { label: 'common.date', write: day },
  'plan_completion.status': {
    label: 'security.status',
    write: coded('diary.plannedSession.status'),
  },
  actual_duration_minutes: { label: 'diary.duration', write: minutes },
  actual_distance_km: { label: 'diary.distance', write: withUnit('km') },
  rpe: { label: 'diary.intensity', write: outOf(10) },
  shots_hit: { label: 'shooting.hits' },
  shots_total: { label: 'trainingPlans.sessionCompletion.shots' },
  penalties: { label: 'trainingPlans.sessionCompletion.penalties' },

  state: { label: 'availability.title', write: coded('availability.states') },
  starts_on: { label: 'availability.from', write: day },
  ends_on: { label: 'availability.until', write: day },
  bedtime: { label: 'records.fields.bedtime', write: clock },
  wake_time: { label: 'records.fields.wake_time', write: clock },
  deep_sleep_minutes: { label: 'records.fields.deep_sleep_minutes', write: minutes },
  rem_sleep_minutes: { label: 'records.fields.rem_sleep_minutes', write: minutes },
  light_sleep_minutes: { label: 'records.fields.light_sleep_minutes', write: minutes },
  awake_minutes: { label: 'records.fields.awake_minutes', write: minutes },
  metric_type: { label: 'records.fields.metric_type', write: metricName },
  value: {
    label: 'records.fields.value',
    write: (value: number, _, { unit }) => `${formatNumber(value)} ${unit ?? ''}`.trim(),
  },
  measured_at: { label: 'common.date', write: day },
  'female_cycle.start_date': { label: 'availability.from', write: day },
  'female_cycle.end_date': { label: 'availability.until', write: day },
  period_end_date: { label: 'records.fields.period_end_date', write: day },
  cycle_length: { label: 'records.fields.cycle_length' },
  period_length: { label: 'records.fields.period_length' },
  ovulation_date: { label: 'records.fields.ovulation_date', write: day },
  ovulation_confirmed: { label: 'records.fields.ovulation_confirmed' },
  measurement_time: { label: 'diary.time', write: clock },
  share_phases_with_coach: { label: 'records.fields.share_phases_with_coach' },

  // Within the fields that hold several values.
  prone: { label: 'shooting.prone' },
  standing: { label: 'shooting.standing' },
  manual_max_hr: { label: 'diary.heartRateMax' },
  zone1_max: { label: 'zones.zone1' },
  zone2_max: { label: 'zones.zone2' },
  zone3_max: { label: 'zones.zone3' },
  zone4_max: { label: 'zones.zone4' },
  share_sleep: { label: 'health.sleep.title' },
  share_recovery: { label: 'teamAnalytics.readiness' },
  share_hrv: { label: 'diary.stats.wellness.metrics.hrv' },
  share_resting_hr: { label: 'health.metrics.restingHr' },
  share_weight: { label: 'health.metrics.weight' },
  share_vo2max: { label: 'diary.stats.wellness.metrics.vo2max' },
  share_training_load: { label: 'teamAnalytics.trainingLoad' },
  ...Object.fromEntries(
    Object.values(EQUIPMENT_TEMPLATES)
      .flat()
      .map(({ key, labelKey }) => [`detail.${key}`, { label: labelKey }]),
  ),
};

/** What the app keeps for itself, and links to records that have no name. */
const silentFields =
  /^(id|source|unit|timezone.*|zone_split_mode|max_hr_source|effective_from|zone_history|(health_source|diary_entry|shooting_session|zeroing_group|planned_session|training_week|training_plan|cycle|continues)_ids?)$/;

export const isSilent = (field: string) => silentFields.test(field);

export const fieldText = (type: string, field: string): FieldText | undefined =>
  fieldTexts[`${type}.${field}`] ?? fieldTexts[field];

/** "8/10" */
function hitsOf(shots: Shot[], _: TFunction, { stance }: Row): string {
  const present = shots.filter((shot) => !shot.deleted);
  return `${countHits(present, stance as Shot['stance'])}/${present.length}`;
}

const metricNames: Partial<Record<string, TextKey>> = {
  weight: 'health.metrics.weight',
  vo2max: 'diary.stats.wellness.metrics.vo2max',
  resting_hr: 'health.metrics.restingHr',
  hrv: 'diary.stats.wellness.metrics.hrv',
};

function metricName(metric: string, t: TFunction): string {
  const known = metricNames[metric];
  return known ? t(known) : t(`records.metrics.${metric}` as TextKey, { defaultValue: metric });
}
