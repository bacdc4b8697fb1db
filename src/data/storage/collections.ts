import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryEntryShootingSession } from '@/features/diary/model/diaryEntryShootingSession';
import type { DiaryTemplate } from '@/features/diary/model/diaryTemplate';
import type { AthleteEquipment } from '@/features/equipment/model/athleteEquipment';
import type { Equipment } from '@/features/equipment/model/equipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import type { Event } from '@/features/events/model/event';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { ZeroingCell, ZeroingGroup } from '@/features/events/model/zeroingBoard';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { BbtReading, FemaleCycle } from '@/features/health/model/femaleCycle';
import type { FitnessAggregate, FitnessMetric } from '@/features/health/model/fitnessMetric';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import type {
  AthleteShare,
  EquipmentShare,
  EventShare,
  TeamShare,
} from '@/features/sharing/model/shares';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import { STORAGE_KEYS } from './keys';

/** The lists that can be written together, by the names that the store gives them too. */
export interface Collections {
  athletes: Athlete;
  shootingSessions: ShootingSession;
  shots: Shot;
  events: Event;
  eventAthletes: EventAthlete;
  equipment: Equipment;
  athleteEquipment: AthleteEquipment;
  equipmentMaintenance: EquipmentMaintenance;
  teams: Team;
  athleteTeams: AthleteTeam;
  zeroingGroups: ZeroingGroup;
  zeroingCells: ZeroingCell;
  athleteShares: AthleteShare;
  eventShares: EventShare;
  teamShares: TeamShare;
  equipmentShares: EquipmentShare;
  athleteConnections: AthleteConnection;
  diaryEntries: DiaryEntry;
  diaryEntryShootingSessions: DiaryEntryShootingSession;
  diaryActivities: DiaryActivity;
  diaryTemplates: DiaryTemplate;
  trainingPlans: TrainingPlan;
  planCompletions: PlanCompletion;
  athleteAvailabilities: AthleteAvailability;
  dailySleeps: DailySleep;
  fitnessMetrics: FitnessMetric;
  fitnessAggregates: FitnessAggregate;
  femaleCycles: FemaleCycle;
  femaleCycleBbt: BbtReading;
}

export type CollectionName = keyof Collections;
export type CollectionRow<Name extends CollectionName> = Collections[Name];

/** In the order in which they are written. */
export const collectionKeys: Record<CollectionName, string> = {
  athletes: STORAGE_KEYS.ATHLETES,
  shootingSessions: STORAGE_KEYS.SHOOTING_SESSIONS,
  shots: STORAGE_KEYS.SHOTS,
  events: STORAGE_KEYS.EVENTS,
  eventAthletes: STORAGE_KEYS.EVENT_ATHLETES,
  equipment: STORAGE_KEYS.EQUIPMENT,
  athleteEquipment: STORAGE_KEYS.ATHLETE_EQUIPMENT,
  equipmentMaintenance: STORAGE_KEYS.EQUIPMENT_MAINTENANCE,
  teams: STORAGE_KEYS.TEAMS,
  athleteTeams: STORAGE_KEYS.ATHLETE_TEAMS,
  zeroingGroups: STORAGE_KEYS.ZEROING_GROUPS,
  zeroingCells: STORAGE_KEYS.ZEROING_CELLS,
  athleteShares: STORAGE_KEYS.ATHLETE_SHARES,
  eventShares: STORAGE_KEYS.EVENT_SHARES,
  teamShares: STORAGE_KEYS.TEAM_SHARES,
  equipmentShares: STORAGE_KEYS.EQUIPMENT_SHARES,
  athleteConnections: STORAGE_KEYS.ATHLETE_CONNECTIONS,
  diaryEntries: STORAGE_KEYS.DIARY_ENTRIES,
  diaryEntryShootingSessions: STORAGE_KEYS.DIARY_ENTRY_SHOOTING_SESSIONS,
  diaryActivities: STORAGE_KEYS.DIARY_ACTIVITIES,
  diaryTemplates: STORAGE_KEYS.DIARY_TEMPLATES,
  trainingPlans: STORAGE_KEYS.TRAINING_PLANS,
  planCompletions: STORAGE_KEYS.PLAN_COMPLETIONS,
  athleteAvailabilities: STORAGE_KEYS.ATHLETE_AVAILABILITIES,
  dailySleeps: STORAGE_KEYS.DAILY_SLEEPS,
  fitnessMetrics: STORAGE_KEYS.FITNESS_METRICS,
  fitnessAggregates: STORAGE_KEYS.FITNESS_AGGREGATES,
  femaleCycles: STORAGE_KEYS.FEMALE_CYCLES,
  femaleCycleBbt: STORAGE_KEYS.FEMALE_CYCLE_BBT,
};

/** Lists whose plain writes keep rows with equal ids; everywhere else an id stands once. */
export const collectionsWithRepeatedIds: ReadonlySet<CollectionName> = new Set([
  'trainingPlans',
  'planCompletions',
  'athleteAvailabilities',
  'dailySleeps',
  'fitnessMetrics',
  'fitnessAggregates',
]);
