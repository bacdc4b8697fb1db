import { asciiJson } from '@/app/shared/asciiJson';
import type { Tables } from '../database/tables';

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
  return asciiJson(`${JSON.stringify(stamps).slice(0, -1)},${row.data.slice(1)}`);
}

/** For a device that has everything else. */
export function briefRow(row: Row & Pick<Tables['records'], 'id'>): string {
  const { created_at, updated_at } = JSON.parse(row.data);
  return JSON.stringify({
    id: row.id,
    is_brief: true,
    revision: row.revision,
    synced_at: row.changed_at,
    user_id: row.owner_id,
    created_at,
    updated_at,
  });
}
