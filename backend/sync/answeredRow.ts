import type { Tables } from '../database/tables';
import type { StoredRecord } from './records';

type Row = Pick<Tables['records'], 'revision' | 'changed_at' | 'owner_id' | 'deleted_at' | 'data'>;

/**
 * A record as JSON text, the way devices store it. The stored text is not parsed: a squad has tens of
 * thousands of these.
 */
export function answeredRow(row: Row, viewersFields: object = {}): string {
  const stamps = {
    revision: row.revision,
    synced_at: row.changed_at,
    user_id: row.owner_id,
    ...(row.deleted_at && { deleted_at: row.deleted_at }),
    ...viewersFields,
  };
  return `${JSON.stringify(stamps).slice(0, -1)},${row.data.slice(1)}`;
}

/** For a device that has everything else. */
export function briefRow({ id, revision, changed_at, owner_id, data }: StoredRecord): string {
  return JSON.stringify({
    id,
    is_brief: true,
    revision,
    synced_at: changed_at,
    user_id: owner_id,
    created_at: data.created_at,
    updated_at: data.updated_at,
  });
}
