import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryEntryShootingSession } from '@/features/diary/model/diaryEntryShootingSession';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import type { Event } from '@/features/events/model/event';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { Team } from '@/features/teams/model/team';
import type { SyncedRecord } from '@/shared/records';

/** `_others` are those that no user decides about: a new field has to stand in one of the lists. */
const fieldsOf =
  <Row>() =>
  <Field extends keyof Row & string>(
    fields: readonly Field[],
    _others: Record<Exclude<keyof Row, Field | Bookkeeping>, 0>,
  ): readonly string[] =>
    fields;
type Bookkeeping =
  keyof SyncedRecord | 'user_id' | 'is_shared' | 'shared_permission' | 'owner_name';

/**
 * What users decide about a record. The server computes or passes on further fields of these types,
 * which may differ without any user's doing. Types that are missing here are compared in every field.
 */
export const comparedFields: Partial<Record<string, readonly string[]>> = {
  athlete: fieldsOf<Athlete>()(
    [
      'firstname',
      'lastname',
      'birth_date',
      'gender',
      'weight',
      'height',
      'notes',
      'email',
      'phone',
      'tshirt_size',
      'trousers_size',
      'archived_at',
      'target_order',
      'links',
      'icon_id',
      'hr_zone_settings',
      'health_sharing_settings',
    ],
    {
      photo_url: 0,
      team_ids: 0,
      is_guest: 0,
      guest_event_id: 0,
      is_owner: 0,
      has_account: 0,
      has_full_access: 0,
      is_withheld: 0,
      is_limited: 0,
      is_me: 0,
      share_revoked: 0,
    },
  ),
  shooting_session: fieldsOf<ShootingSession>()(
    [
      'session_date',
      'session_time',
      'type',
      'notes',
      'stance',
      'event_id',
      'weather_conditions',
      'correction_horizontal',
      'correction_vertical',
      'wind',
      'dry_fire_results',
      'equipment_id',
    ],
    { athlete_id: 0, event_name: 0, event_location: 0, event_date: 0, temperature: 0 },
  ),
  event: fieldsOf<Event>()(
    ['name', 'location', 'event_date', 'end_date', 'event_type', 'notes', 'discipline'],
    { is_derived: 0, derived_athlete_ids: 0, share_revoked: 0 },
  ),
  event_athlete: fieldsOf<EventAthlete>()(
    [
      'bib_number',
      'notes',
      'is_finished',
      'rank',
      'finish_time_ms',
      'discipline',
      'relay_leg',
      'shooting_bouts',
      'finish_time_includes_penalty',
      'start_time',
    ],
    { event_id: 0, athlete_id: 0 },
  ),
  equipment: fieldsOf<Equipment>()(
    [
      'name',
      'type',
      'brand',
      'model',
      'description',
      'serial_number',
      'barcode',
      'purchase_date',
      'purchase_price',
      'correction_click_mm',
      'custom_fields',
      'retired_at',
      'service_interval_rounds',
    ],
    { photo_url: 0, photo_local_path: 0, photo_pending_upload: 0 },
  ),
  equipment_maintenance: fieldsOf<EquipmentMaintenance>()(
    [
      'equipment_id',
      'service_date',
      'service_type',
      'resets_rounds',
      'notes',
      'cost',
      'next_due_date',
    ],
    {},
  ),
  team: fieldsOf<Team>()(['name', 'description', 'color'], {}),
  diary_entry: fieldsOf<DiaryEntry>()(
    [
      'entry_date',
      'entry_time',
      'title',
      'content',
      'entry_type',
      'visibility',
      'activity_type',
      'distance_km',
      'duration_minutes',
      'heart_rate_avg',
      'heart_rate_max',
      'calories',
      'mood',
      'energy_level',
      'sleep_quality',
      'muscle_soreness',
      'stress_level',
      'sleep_hours',
      'temperature',
      'humidity',
      'weather',
      'wind_conditions',
      'goals',
      'went_well',
      'to_improve',
      'event_ids',
    ],
    {
      athlete_id: 0,
      event_id: 0,
      shooting_session_ids: 0,
      template_entry_id: 0,
      continues_id: 0,
      is_made_by_log: 0,
      activities: 0,
    },
  ),
  diary_activity: fieldsOf<DiaryActivity>()(
    [
      'diary_entry_id',
      'activity_type',
      'intensity',
      'distance_km',
      'duration_minutes',
      'heart_rate_avg',
      'heart_rate_max',
      'calories',
      'notes',
      'sort_order',
      'custom_activity_name',
      'is_dry_firing',
      'shots_count',
      'shooting_session_ids',
      'zone_splits',
      'zone_split_mode',
      'laps',
      'health_source_id',
      'elevation_gain_m',
      'km_segments',
    ],
    {},
  ),
  diary_entry_shooting_session: fieldsOf<DiaryEntryShootingSession>()(
    ['diary_entry_id', 'shooting_session_id'],
    {},
  ),
  athlete_availability: fieldsOf<AthleteAvailability>()(
    ['athlete_id', 'state', 'starts_on', 'ends_on', 'note'],
    { created_by: 0 },
  ),
  training_plan: fieldsOf<TrainingPlan>()(
    ['name', 'description', 'type', 'start_date', 'end_date', 'status', 'goals', 'weeks'],
    {
      athlete_id: 0,
      ended_at: 0,
      pauses: 0,
      settings: 0,
      is_template: 0,
      is_public: 0,
      source_template_id: 0,
    },
  ),
  plan_completion: fieldsOf<PlanCompletion>()(
    [
      'status',
      'completed_date',
      'diary_entry_id',
      'shooting_session_id',
      'actual_duration_minutes',
      'actual_distance_km',
      'rpe',
      'notes',
      'shots_hit',
      'shots_total',
      'penalties',
    ],
    { planned_session_id: 0 },
  ),
};

export const comparedShotFields = [
  'target_number',
  'shot_number',
  'position_x',
  'position_y',
  'stance',
  'wind',
  'wind_horizontal',
  'wind_vertical',
  'split_ms',
] as const satisfies (keyof Shot)[];

/** Who may see a record, and when it was changed or sent, is nothing that two edits can differ in. */
export const bookkeepingFields: ReadonlySet<string> = new Set([
  'created_at',
  'updated_at',
  'synced_at',
  'is_dirty',
  'revision',
  'former',
  'deleted_at',
  'removed_shots',
  'user_id',
  'is_shared',
  'shared_permission',
  'owner_name',
]);
