import type { RecordType } from '@/shared/recordKinds';
import type { Tables } from '../database/tables';
import { type Access, diaryScope, healthScope, isTrusted, reasonScope } from './access';
import type { StoredRecord } from './records';

type Row = Pick<Tables['records'], 'type' | 'scope' | 'athlete_id' | 'owner_id'>;
type Data = StoredRecord['data'];

interface HiddenFields {
  type: RecordType;
  /** Whoever sees this scope of the athlete gets them. */
  scopeOf?: (athleteId: string) => string;
  /** Whether the user gets them in any case. */
  isOpen?: (access: Access, row: Row) => boolean;
  /** What the others get: devices lay rows over those that they have, so something has to stand there. */
  instead: (data: Data) => Data;
}

/** What a start list tells of an athlete, besides the stamps. */
const listed = ['id', 'firstname', 'lastname', 'gender', 'icon_id', 'created_at', 'updated_at'];

/**
 * Fields that not everybody gets who sees the record. By this table answers leave them out, devices hear when they come
 * into sight or go, and edits by those who don't get them leave them as they are.
 */
export const hiddenFields: readonly HiddenFields[] = [
  {
    type: 'athlete',
    isOpen: (access, row) => !access.isListed(row),
    instead: (data) => {
      const hidden = Object.keys(data).filter((field) => !listed.includes(field));
      // No roster lists guests.
      return { ...Object.fromEntries(hidden.map((field) => [field, null])), is_guest: true };
    },
  },
  // The profile tells what the scales said: only to those who may read the scales.
  {
    type: 'athlete',
    scopeOf: (id) => healthScope(id, 'weight'),
    isOpen: (access, { scope }) => isTrusted(access.scopes.get(scope)),
    instead: () => ({ weight: null }),
  },
  // What she chose to share before would read as if it were shared.
  {
    type: 'athlete',
    isOpen: (access, row) => !access.withheld.has(athleteOf(row)!),
    instead: () => ({ health_sharing_settings: null }),
  },
  // Why athletes can't train is between them and whoever recorded it; all others see only that they can't.
  {
    type: 'athlete_availability',
    scopeOf: reasonScope,
    isOpen: (access, { owner_id }) => owner_id === access.userId,
    instead: ({ state }) => (state === 'away' ? {} : { state: 'unavailable', note: null }),
  },
  // Athletes wrote them for their coaches, and the event's coach for those who share it.
  {
    type: 'plan_completion',
    scopeOf: (id) => diaryScope(id, 'coach'),
    instead: () => ({ notes: null, athlete_notes: null }),
  },
  {
    type: 'event_athlete',
    isOpen: (access, { scope }) => access.scopes.get(scope) !== 'derived',
    instead: () => ({ notes: null }),
  },
];

const athleteOf = ({ type, scope, athlete_id }: Row) =>
  type === 'athlete' ? scope.slice('athlete:'.length) : athlete_id;

const hiddenIn = (access: Access, row: Row) =>
  hiddenFields.filter(({ type, scopeOf, isOpen }) => {
    if (type !== row.type || isOpen?.(access, row)) return false;
    const athleteId = athleteOf(row);
    return !scopeOf || (athleteId !== null && !access.scopes.has(scopeOf(athleteId)));
  });

/** What the user gets in place of hidden fields of any record. */
export const standIns = (access: Access, row: Row, data: Data): Data =>
  Object.assign({}, ...hiddenIn(access, row).map(({ instead }) => instead(data)));

/** The contents of any record, as far as they are meant for the user. */
export const shownTo = (access: Access, row: Row, data: Data): Data => ({
  ...data,
  ...standIns(access, row, data),
});

/** The same for the stored text, which is not parsed without need. */
export function textShownTo(access: Access, row: Row & Pick<Tables['records'], 'data'>): string {
  if (hiddenIn(access, row).length === 0) return row.data;
  return JSON.stringify(shownTo(access, row, JSON.parse(row.data)));
}
