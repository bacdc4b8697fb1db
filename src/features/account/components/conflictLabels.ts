import type { TextKey } from '@/i18n/textKey';
/** By type and field: what the dialog always shows, in this order. */
export const mainFields: Partial<Record<string, Record<string, TextKey>>> = {
  athlete: {
    firstname: 'athletes.firstName',
    lastname: 'athletes.lastName',
    birth_date: 'athletes.birthDate',
    gender: 'athletes.gender',
    weight: 'athletes.weight',
    height: 'athletes.height',
    notes: 'athletes.notes',
  },
  shooting_session: {
    session_date: 'shooting.date',
    session_time: 'shooting.time',
    type: 'shooting.type',
    notes: 'shooting.notes',
  },
  event: {
    name: 'events.eventName',
    location: 'events.location',
    event_date: 'events.date',
    event_type: 'events.eventType',
    notes: 'events.notes',
  },
  equipment: {
    name: 'equipment.name',
    type: 'equipment.type',
    brand: 'equipment.brand',
    model: 'equipment.model',
    serial_number: 'equipment.serialNumber',
  },
  team: { name: 'teams.name', description: 'teams.description', color: 'teams.color' },
};

/** What tells a record that has no name from its neighbours. */
export const tellingFields = [
  'name',
  'title',
  'athlete_id',
  'event_id',
  'equipment_id',
  'team_id',
  'date',
  'entry_date',
  'start_date',
  'starts_on',
  'service_date',
  'measured_at',
  'metric_type',
];

/** Of all other fields that have a text; the others go by their own names. */
export const fieldLabels: Partial<Record<string, TextKey>> = {
  id: 'common.id',
  name: 'common.name',
  title: 'common.name',
  notes: 'common.notes',
  note: 'common.notes',
  content: 'common.notes',
  date: 'common.date',
  entry_date: 'common.date',
  athlete_id: 'common.athlete',
  athlete_ids: 'navigation.athletes',
  event_id: 'calendar.events',
  event_ids: 'calendar.events',
  equipment_id: 'equipment.title',
  team_id: 'teams.title',
  location: 'events.location',
  description: 'teams.description',
  shots: 'shooting.hits',
  deleted: 'common.delete',
};

export const typeLabels: Partial<Record<string, TextKey>> = {
  athlete: 'navigation.athletes',
  shooting_session: 'shooting.shootings',
  event: 'calendar.events',
  equipment: 'equipment.title',
  team: 'teams.title',
};

export const reasonLabels: Partial<Record<string, TextKey>> = {
  event_readonly: 'sync.conflictReasons.eventReadonly',
  unauthorized: 'sync.conflictReasons.unauthorized',
  unauthorized_event: 'sync.conflictReasons.unauthorized',
  unauthorized_athlete: 'sync.conflictReasons.unauthorized',
  not_found: 'sync.conflictReasons.notFound',
  modified: 'sync.conflictReasons.modified',
  modified_on_server: 'sync.conflictReasons.modified',
  deleted: 'sync.conflictReasons.deleted',
  zeroing_group_not_found: 'sync.conflictReasons.parentDeleted',
  event_not_found: 'sync.conflictReasons.parentDeleted',
  athlete_not_found: 'sync.conflictReasons.parentDeleted',
};
