import type { User } from '@/features/account/model/user';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryEntryShootingSession } from '@/features/diary/model/diaryEntryShootingSession';
import type { AthleteEquipment } from '@/features/equipment/model/athleteEquipment';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import type { Event } from '@/features/events/model/event';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { ZeroingCell, ZeroingGroup } from '@/features/events/model/zeroingBoard';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { BbtReading, FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type {
  PlannedSession,
  TrainingPlan,
  TrainingWeek,
} from '@/features/plans/model/trainingPlan';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import type { VideoProject } from '@/features/video/model/videoProject';
import type { SyncedRecord } from '@/shared/records';

// One Saturday of one squad, already known to the server. The records fit together: the shot is of
// the session, which the athlete shot, who is in the team. A second record of a kind needs an id.

function factory<Item extends object>(defaults: Item) {
  return (overrides: Partial<Item> = {}): Item => ({ ...defaults, ...overrides });
}

function synced(number: number): SyncedRecord {
  const id = `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`;
  const saved = '2026-01-10T15:30:00.000Z';
  return { id, is_dirty: false, synced_at: saved, created_at: saved, updated_at: saved };
}

const day = '2026-01-10';
const coach = { user_id: synced(1).id };
const athlete = { athlete_id: synced(2).id };

export const makeUser = factory<User>({
  id: coach.user_id,
  name: 'Jana Horáková',
  email: 'jana@example.org',
  my_athlete_id: null,
  language: 'en',
  week_start_day: 'monday',
  diary_default_visibility: 'coach',
  email_verified: true,
  needs_setup: false,
  created_at: '2025-05-01T08:00:00.000Z',
});

export const makeAthlete = factory<Athlete>({
  ...synced(2),
  ...coach,
  firstname: 'Klára',
  lastname: 'Nováková',
  gender: 'female',
  birth_date: '2004-03-18',
  weight: 61.5,
  height: 170,
  team_ids: [],
  is_guest: false,
  archived_at: null,
});

export const makeShootingSession = factory<ShootingSession>({
  ...synced(3),
  ...coach,
  ...athlete,
  event_id: null,
  type: 'training',
  session_date: day,
  session_time: '10:15',
  notes: null,
  weather_conditions: '{"temperature":-6,"conditions":"snow"}',
  correction_horizontal: 0,
  correction_vertical: 0,
  wind: null,
  stance: 'prone',
  dry_fire_results: null,
  equipment_id: null,
});

/** A hit in the centre. Shots have no times of their own. */
export const makeShot = factory<Shot>({
  id: synced(4).id,
  is_dirty: false,
  synced_at: synced(4).synced_at,
  shooting_session_id: synced(3).id,
  target_number: 1,
  shot_number: 1,
  position_x: 50,
  position_y: 50,
  stance: 'prone',
  wind: null,
  split_ms: null,
});

export const makeDiaryEntry = factory<DiaryEntry>({
  ...synced(5),
  ...coach,
  ...athlete,
  entry_date: day,
  entry_time: '18:40',
  title: 'Roller skis and shooting',
  entry_type: 'training',
  visibility: 'coach',
  event_ids: [],
  event_id: null,
  shooting_session_ids: [],
  activities: [],
});

export const makeDiaryActivity = factory<DiaryActivity>({
  ...synced(6),
  diary_entry_id: synced(5).id,
  activity_type: 'skiing',
  intensity: 5,
  distance_km: 18.4,
  duration_minutes: 75,
  sort_order: 0,
});

export const makeDiaryEntryShootingSession = factory<DiaryEntryShootingSession>({
  ...synced(7),
  diary_entry_id: synced(5).id,
  shooting_session_id: synced(3).id,
});

export const makeEvent = factory<Event>({
  ...synced(8),
  ...coach,
  name: 'Winter cup, sprint',
  location: 'Vysočina',
  event_date: day,
  end_date: null,
  event_type: 'competition',
  notes: null,
});

export const makeEventAthlete = factory<EventAthlete>({
  ...synced(9),
  ...athlete,
  event_id: synced(8).id,
  bib_number: '27',
  start_time: '10:13:30',
  notes: null,
});

export const makeZeroingGroup = factory<ZeroingGroup>({
  ...synced(10),
  event_id: synced(8).id,
  name: 'Lanes 1-5',
  rows: 2,
  columns: 5,
  sort_order: 0,
});

export const makeZeroingCell = factory<ZeroingCell>({
  ...synced(11),
  zeroing_group_id: synced(10).id,
  row: 0,
  column: 0,
  athlete_ids: [athlete.athlete_id],
});

export const makeEquipment = factory<Equipment>({
  ...synced(12),
  ...coach,
  type: 'rifle',
  name: 'Race rifle',
  correction_click_mm: 4.5,
  custom_fields: null,
  retired_at: null,
  service_interval_rounds: null,
});

export const makeAthleteEquipment = factory<AthleteEquipment>({
  ...synced(13),
  ...athlete,
  equipment_id: synced(12).id,
  assigned_date: '2025-10-01',
  notes: null,
});

export const makeEquipmentMaintenance = factory<EquipmentMaintenance>({
  ...synced(14),
  equipment_id: synced(12).id,
  service_date: '2025-11-20',
  next_due_date: null,
  service_type: 'Cleaning',
  resets_rounds: false,
  notes: null,
  cost: null,
});

export const makeTeam = factory<Team>({
  ...synced(15),
  ...coach,
  name: 'Juniors',
  description: null,
  color: '#28A745',
});

export const makeAthleteTeam = factory<AthleteTeam>({
  ...synced(16),
  ...athlete,
  team_id: synced(15).id,
});

export const makePlannedSession = factory<PlannedSession>({
  ...synced(17),
  training_week_id: synced(18).id,
  session_type: 'endurance_lsd',
  day_of_week: 6,
  duration_minutes: 90,
  distance_km: null,
  intensity: 3,
  title: null,
  sort_order: 0,
  completions: [],
});

export const makeTrainingWeek = factory<TrainingWeek>({
  ...synced(18),
  training_plan_id: synced(19).id,
  week_number: 1,
  intensity: 'medium',
  volume: 'moderate',
  targets: null,
  plannedSessions: [makePlannedSession()],
});

/** Of the week that holds the Saturday. */
export const makeTrainingPlan = factory<TrainingPlan>({
  ...synced(19),
  // Before it begins: nobody misses what was planned earlier.
  created_at: '2026-01-04T15:30:00.000Z',
  ...coach,
  ...athlete,
  name: 'January build-up',
  description: null,
  type: 'build',
  status: 'active',
  start_date: '2026-01-05',
  end_date: '2026-01-11',
  is_template: false,
  is_public: false,
  weeks: [makeTrainingWeek()],
});

export const makePlanCompletion = factory<PlanCompletion>({
  ...synced(20),
  planned_session_id: synced(17).id,
  completed_date: day,
  status: 'completed',
  actual_duration_minutes: 85,
  actual_distance_km: null,
  rpe: 4,
  notes: null,
  diary_entry_id: null,
  shooting_session_id: null,
});

export const makeAthleteAvailability = factory<AthleteAvailability>({
  ...synced(21),
  ...athlete,
  state: 'ill',
  starts_on: day,
  ends_on: null,
  note: null,
  created_by: null,
});

export const makeDailySleep = factory<DailySleep>({
  ...synced(22),
  ...coach,
  ...athlete,
  date: day,
  sleep_hours: 8.25,
  sleep_quality: 4,
  bedtime: '22:10',
  wake_time: '06:40',
  source: 'health_connect',
  health_source_id: `night::${day}`,
  notes: null,
});

export const makeFitnessMetric = factory<FitnessMetric>({
  ...synced(23),
  ...coach,
  ...athlete,
  metric_type: 'resting_hr',
  value: 48,
  unit: 'bpm',
  measured_at: `${day}T11:00:00.000Z`,
  source: 'health_connect',
  health_source_id: `resting_hr_${day}`,
  notes: null,
});

export const makeFemaleCycle = factory<FemaleCycle>({
  ...synced(24),
  user_id: null,
  ...athlete,
  start_date: '2026-01-02',
  period_end_date: '2026-01-06',
  end_date: null,
  cycle_length: null,
  period_length: 5,
  ovulation_date: null,
  ovulation_confirmed: false,
});

export const makeBbtReading = factory<BbtReading>({
  ...synced(25),
  ...athlete,
  cycle_id: synced(24).id,
  date: day,
  temperature: 36.45,
  measurement_time: '06:45',
  source: 'manual',
});

export const makeVideoProject = factory<VideoProject>({
  id: synced(26).id,
  name: 'Double poling, flat',
  mode: 'single',
  slots: [
    {
      video: {
        videoId: 'content://media/video/27',
        fingerprint: { durationMs: 12_000, sizeBytes: 18_400_000, frameCount: 720 },
        fps: 60,
        width: 1920,
        height: 1080,
      },
      annotations: [],
      annotationSpace: 'video',
    },
  ],
  createdAt: `${day}T16:00:00.000Z`,
  updatedAt: `${day}T16:00:00.000Z`,
});
