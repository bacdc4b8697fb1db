/** What a pushed item holds; only the fields that a rule reads are named. */
export type Item = { id: string; deleted?: boolean; revision?: number } & Record<string, unknown>;

export interface Parent {
  field: string;
  type: string;
  /** What the device is told when there is no such record. */
  reason: string;
  isOptional?: boolean;
  /** Once the parent is deleted, the record goes on without it. */
  isOutlived?: boolean;
}

export interface RecordKind {
  /** The list of a request and of an answer that holds these records. */
  list: string;
  type: string;
  /** The first one decides who sees the record. */
  parents: Parent[];
  /** The field with its calendar day. Without one, a record lies on the day of its first parent, if that has any. */
  day?: string;
  consent?: 'health_data' | 'cycle_data';
  /** An athlete has one for each day: a second one under another id gives way or replaces it. */
  isOneADay?: boolean;
  /** Keeping two versions side by side makes no sense. */
  isOneOnly?: boolean;
}

/** Owned, shared and seen by themselves; all other records go with one of them. */
export const rootTypes: ReadonlySet<string> = new Set(['athlete', 'event', 'equipment', 'team']);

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

/** In the order of applying them: parents first. */
export const recordKinds: readonly RecordKind[] = [
  { list: 'teams', type: 'team', parents: [] },
  { list: 'equipment', type: 'equipment', parents: [] },
  { list: 'events', type: 'event', parents: [] },
  {
    list: 'athletes',
    type: 'athlete',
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
  {
    list: 'event_athletes',
    type: 'event_athlete',
    parents: [event, athlete],
    isOneOnly: true,
  },
  { list: 'zeroing_groups', type: 'zeroing_group', parents: [event] },
  {
    list: 'zeroing_cells',
    type: 'zeroing_cell',
    parents: [
      { field: 'zeroing_group_id', type: 'zeroing_group', reason: 'zeroing_group_not_found' },
    ],
  },
  {
    list: 'shooting_sessions',
    type: 'shooting_session',
    parents: [
      athlete,
      { ...event, isOptional: true, isOutlived: true },
      { ...equipment, isOptional: true, isOutlived: true },
    ],
    day: 'session_date',
  },
  {
    list: 'athlete_equipment',
    type: 'athlete_equipment',
    parents: [equipment, athlete],
    isOneOnly: true,
  },
  { list: 'equipment_maintenance', type: 'equipment_maintenance', parents: [equipment] },
  { list: 'athlete_teams', type: 'athlete_team', parents: [team, athlete], isOneOnly: true },
  { list: 'diary_entries', type: 'diary_entry', parents: [athlete], day: 'entry_date' },
  {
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
  },
  { list: 'diary_activities', type: 'diary_activity', parents: [entry] },
  {
    list: 'training_plans',
    type: 'training_plan',
    parents: [{ ...athlete, isOptional: true }],
  },
  {
    list: 'plan_completions',
    type: 'plan_completion',
    parents: [
      { field: 'planned_session_id', type: 'planned_session', reason: 'planned_session_not_found' },
    ],
    day: 'completed_date',
  },
  { list: 'athlete_availabilities', type: 'athlete_availability', parents: [athlete] },
  {
    list: 'daily_sleeps',
    type: 'daily_sleep',
    parents: [athlete],
    day: 'date',
    consent: 'health_data',
    isOneADay: true,
    isOneOnly: true,
  },
  {
    list: 'fitness_metrics',
    type: 'fitness_metric',
    parents: [athlete],
    day: 'measured_at',
    consent: 'health_data',
  },
  { list: 'female_cycles', type: 'female_cycle', parents: [athlete], consent: 'cycle_data' },
  {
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
  },
  {
    list: 'cycle_settings',
    type: 'cycle_settings',
    parents: [athlete],
    consent: 'cycle_data',
    isOneOnly: true,
  },
];

export const kindOfType = new Map(recordKinds.map((kind) => [kind.type, kind]));

/** Planned sessions travel inside their plan and so have no kind. */
export const parentTypes = (type: string): string[] =>
  kindOfType.get(type)?.parents.map((parent) => parent.type) ?? ['training_plan'];
