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
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import type { SyncReason } from './syncConflict';

/** What the lists hold, by the names that the storage and the store give them. */
export interface RecordRows {
  teams: Team;
  equipment: Equipment;
  events: Event;
  athletes: Athlete;
  eventAthletes: EventAthlete;
  zeroingGroups: ZeroingGroup;
  zeroingCells: ZeroingCell;
  shootingSessions: ShootingSession;
  athleteEquipment: AthleteEquipment;
  equipmentMaintenance: EquipmentMaintenance;
  athleteTeams: AthleteTeam;
  diaryEntries: DiaryEntry;
  diaryEntryShootingSessions: DiaryEntryShootingSession;
  diaryActivities: DiaryActivity;
  trainingPlans: TrainingPlan;
  planCompletions: PlanCompletion;
  athleteAvailabilities: AthleteAvailability;
  dailySleeps: DailySleep;
  fitnessMetrics: FitnessMetric;
  femaleCycles: FemaleCycle;
  femaleCycleBbt: BbtReading;
}

export interface Parent {
  field: string;
  type: string;
  /** What the device is told when there is no such record. */
  reason: SyncReason;
  isOptional?: boolean;
  /** Once the parent is deleted, the record goes on without it. */
  isOutlived?: boolean;
}

interface Bond {
  fields: readonly string[];
  /** Holds them together: where it is empty, each stands for itself. */
  by?: string;
}

export interface RecordKind {
  /** The list of a request and of an answer that holds these records; the device's key is named after it. */
  list: string;
  type: string;
  /** The first one decides who sees the record. */
  parents: readonly Parent[];
  /** The field with its calendar day. Without one, a record lies on the day of its first parent, if that has any. */
  day?: string;
  /** Grows with the years: the app stands before such a list is read. */
  isLong?: boolean;
  consent?: 'health_data' | 'cycle_data';
  /** All others have ids of their own, which no record of another type has. */
  hasAthletesId?: boolean;
  /** An athlete has one for each day: a second one under another id gives way or replaces it. */
  isOneADay?: boolean;
  /**
   * There is one for the same parents, or an athlete has one with the same start: a second one, made on another device,
   * fills the first one's empty fields and is gone. Keeping two versions side by side makes no sense.
   */
  isOneOnly?: boolean;
  /** Several people write in one at the same time: a change names its fields, with their former values. */
  isSharedByField?: boolean;
  /** Fields that only make sense together: a change of one is a change of all. */
  inseparable?: readonly Bond[];
  /**
   * Whoever may edit the athlete can change these in somebody else's record, and nothing else there. A
   * change of any of them names its former value.
   */
  openFields?: readonly string[];
  /**
   * The app works these out from other records. Of two values the later one stands, nobody is asked about them,
   * and a change of them alone is no edit that stands against another one or a delete.
   */
  derivedFields?: readonly string[];
}

const athlete: Parent = { field: 'athlete_id', type: 'athlete', reason: 'athlete_not_found' };
const event: Parent = { field: 'event_id', type: 'event', reason: 'event_not_found' };
const equipment: Parent = {
  field: 'equipment_id',
  type: 'equipment',
  reason: 'equipment_not_found',
};
const team: Parent = { field: 'team_id', type: 'team', reason: 'team_not_found' };
const entry: Parent = {
  field: 'diary_entry_id',
  type: 'diary_entry',
  reason: 'diary_entry_not_found',
};

/**
 * Every kind of record that is synchronised, parents first: app and server read, write, send and delete
 * by this table.
 */
export const recordKinds = {
  teams: { list: 'teams', type: 'team', parents: [], isSharedByField: true },
  equipment: { list: 'equipment', type: 'equipment', parents: [], isSharedByField: true },
  events: {
    list: 'events',
    type: 'event',
    parents: [],
    isSharedByField: true,
    inseparable: [{ fields: ['event_date', 'end_date'] }],
  },
  athletes: {
    list: 'athletes',
    type: 'athlete',
    isSharedByField: true,
    parents: [
      {
        field: 'guest_event_id',
        type: 'event',
        reason: 'guest_event_not_accessible',
        isOptional: true,
        isOutlived: true,
      },
    ],
  },
  eventAthletes: {
    list: 'event_athletes',
    type: 'event_athlete',
    parents: [event, athlete],
    isOneOnly: true,
    isSharedByField: true,
  },
  zeroingGroups: { list: 'zeroing_groups', type: 'zeroing_group', parents: [event] },
  zeroingCells: {
    list: 'zeroing_cells',
    type: 'zeroing_cell',
    parents: [
      { field: 'zeroing_group_id', type: 'zeroing_group', reason: 'zeroing_group_not_found' },
    ],
    isSharedByField: true,
    isLong: true,
  },
  shootingSessions: {
    list: 'shooting_sessions',
    type: 'shooting_session',
    parents: [
      athlete,
      { ...event, isOptional: true, isOutlived: true },
      { ...equipment, isOptional: true, isOutlived: true },
    ],
    isSharedByField: true,
    day: 'session_date',
    isLong: true,
  },
  athleteEquipment: {
    list: 'athlete_equipment',
    type: 'athlete_equipment',
    parents: [equipment, athlete],
    isOneOnly: true,
  },
  equipmentMaintenance: {
    list: 'equipment_maintenance',
    type: 'equipment_maintenance',
    parents: [equipment],
  },
  athleteTeams: {
    list: 'athlete_teams',
    type: 'athlete_team',
    parents: [team, athlete],
    isOneOnly: true,
  },
  diaryEntries: {
    list: 'diary_entries',
    type: 'diary_entry',
    isSharedByField: true,
    parents: [athlete],
    day: 'entry_date',
    isLong: true,
  },
  diaryEntryShootingSessions: {
    list: 'diary_entry_shooting_sessions',
    type: 'diary_entry_shooting_session',
    parents: [
      entry,
      {
        field: 'shooting_session_id',
        type: 'shooting_session',
        reason: 'shooting_session_not_found',
      },
    ],
    isOneOnly: true,
    isLong: true,
  },
  diaryActivities: {
    list: 'diary_activities',
    type: 'diary_activity',
    isSharedByField: true,
    // The zones have minutes and kilometres.
    inseparable: [
      {
        fields: ['duration_minutes', 'distance_km', 'zone_splits', 'zone_split_mode'],
        by: 'zone_splits',
      },
    ],
    parents: [entry],
    isLong: true,
  },
  trainingPlans: {
    list: 'training_plans',
    type: 'training_plan',
    parents: [{ ...athlete, isOptional: true }],
    isSharedByField: true,
    openFields: ['status', 'ended_at', 'pauses'],
  },
  planCompletions: {
    list: 'plan_completions',
    type: 'plan_completion',
    parents: [
      { field: 'planned_session_id', type: 'planned_session', reason: 'planned_session_not_found' },
    ],
    day: 'completed_date',
    isOneOnly: true,
    isSharedByField: true,
  },
  athleteAvailabilities: {
    list: 'athlete_availabilities',
    type: 'athlete_availability',
    parents: [athlete],
  },
  dailySleeps: {
    list: 'daily_sleeps',
    type: 'daily_sleep',
    parents: [athlete],
    day: 'date',
    consent: 'health_data',
    isOneADay: true,
    isOneOnly: true,
    isLong: true,
  },
  fitnessMetrics: {
    list: 'fitness_metrics',
    type: 'fitness_metric',
    parents: [athlete],
    day: 'measured_at',
    consent: 'health_data',
    isLong: true,
  },
  femaleCycles: {
    list: 'female_cycles',
    type: 'female_cycle',
    parents: [athlete],
    consent: 'cycle_data',
    isOneOnly: true,
    isSharedByField: true,
    derivedFields: ['end_date', 'cycle_length', 'period_length'],
  },
  femaleCycleBbt: {
    list: 'female_cycle_bbt',
    type: 'female_cycle_bbt',
    parents: [
      athlete,
      {
        field: 'cycle_id',
        type: 'female_cycle',
        reason: 'cycle_not_found',
        isOptional: true,
        isOutlived: true,
      },
    ],
    day: 'date',
    consent: 'cycle_data',
    isOneADay: true,
    isOneOnly: true,
    isLong: true,
  },
  cycleSettings: {
    list: 'cycle_settings',
    type: 'cycle_settings',
    parents: [athlete],
    hasAthletesId: true,
    consent: 'cycle_data',
    isOneOnly: true,
  },
} as const satisfies Record<keyof RecordRows | 'cycleSettings', RecordKind>;

/** Changes and conflicts name their records by type. */
export const kindOfType: ReadonlyMap<string, RecordKind> = new Map(
  Object.values<RecordKind>(recordKinds).map((kind) => [kind.type, kind]),
);

type Kind = (typeof recordKinds)[keyof typeof recordKinds];
export type RecordType = Kind['type'];
/** By which a request and an answer name a list. */
export type WireList = Kind['list'];
