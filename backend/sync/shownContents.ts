import type { Tables } from '../database/tables';
import { type Access, reasonScope } from './access';

type Row = Pick<Tables['records'], 'type' | 'scope' | 'athlete_id' | 'owner_id'>;

/** What a start list tells of an athlete, besides the stamps. */
const listedFields = new Set([
  'id',
  'firstname',
  'lastname',
  'gender',
  'icon_id',
  'created_at',
  'updated_at',
]);

/** Why athletes can't train is between them and whoever recorded it; all others see only that they can't. */
const knowsReason = (access: Access, { athlete_id, owner_id }: Row) =>
  owner_id === access.userId || access.scopes.has(reasonScope(athlete_id!));

const isAbsence = ({ type }: Pick<Row, 'type'>) => type === 'athlete_availability';

const isWholeFor = (access: Access, row: Row) =>
  !access.hidesNotes(row) &&
  !access.hidesWeight(row) &&
  !access.isListed(row) &&
  (!isAbsence(row) || knowsReason(access, row));

/** Devices lay rows over those that they have, so what is hidden has to be empty. */
function asListed<Data extends Record<string, unknown>>(data: Data): Data {
  const fields = Object.entries(data).map(([field, value]) => [
    field,
    listedFields.has(field) ? value : null,
  ]);
  // No roster lists guests.
  return { ...Object.fromEntries(fields), is_guest: true };
}

/** The contents of any record, as far as they are meant for the user. */
export function shownTo<Data extends Record<string, unknown>>(
  access: Access,
  row: Row,
  data: Data,
): Data {
  if (isWholeFor(access, row)) return data;
  if (access.isListed(row)) return asListed(data);
  if (access.hidesWeight(row)) {
    return {
      ...data,
      weight: null,
      ...(access.hidesSharing(row) && { health_sharing_settings: null }),
    };
  }
  if (access.hidesNotes(row)) {
    return { ...data, notes: null, ...('athlete_notes' in data && { athlete_notes: null }) };
  }
  const { state } = data;
  return state === 'ill' || state === 'injured'
    ? { ...data, state: 'unavailable', note: null }
    : data;
}

/** The same for the stored text, which is not parsed without need. */
export function textShownTo(access: Access, row: Row & Pick<Tables['records'], 'data'>): string {
  if (isWholeFor(access, row)) return row.data;
  return JSON.stringify(shownTo(access, row, JSON.parse(row.data)));
}
