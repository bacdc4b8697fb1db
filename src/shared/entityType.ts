import type { RecordType } from './recordKinds';

/** Names for types of records: those of the squad and of health. */
export const EntityType = {
  ATHLETE: 'athlete',
  SHOOTING_SESSION: 'shooting_session',
  EVENT: 'event',
  EVENT_ATHLETE: 'event_athlete',
  EQUIPMENT: 'equipment',
  ATHLETE_EQUIPMENT: 'athlete_equipment',
  EQUIPMENT_MAINTENANCE: 'equipment_maintenance',
  TEAM: 'team',
  ATHLETE_TEAM: 'athlete_team',
  ZEROING_GROUP: 'zeroing_group',
  ZEROING_CELL: 'zeroing_cell',
  DAILY_SLEEP: 'daily_sleep',
  FITNESS_METRIC: 'fitness_metric',
  FEMALE_CYCLE: 'female_cycle',
  FEMALE_CYCLE_BBT: 'female_cycle_bbt',
} as const satisfies Record<string, RecordType>;
