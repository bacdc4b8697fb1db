import type { SyncedRecord } from '@/app/shared/records';
import { rowsBy } from './rows';
import type { RecordCollection, RecordOf } from './storage/recordChanges';
import type { AppState } from './store/useStore';

/** Their deletion took along what hangs on them, or was decided for the whole event. */
const goneForGood: ReadonlySet<RecordCollection> = new Set([
  'athletes',
  'events',
  'eventAthletes',
  'zeroingGroups',
  'zeroingCells',
]);

/**
 * Whether a record that was deleted elsewhere, while the user edited it, may be saved under a new
 * id: the user's own, while what it belongs to stands. A copy of a shared one would outlive the share.
 */
export function mayBeMadeAnew<Name extends RecordCollection>(
  state: AppState,
  name: Name,
  record: RecordOf<Name>,
): boolean {
  if (goneForGood.has(name) || record.is_shared) return false;
  const { user_id, athlete_id, equipment_id } = record as References;
  const isOfEquipment = name === 'equipmentMaintenance';
  const parent = isOfEquipment
    ? rowsBy(state.equipment, 'id', equipment_id)[0]
    : rowsBy(state.athletes, 'id', athlete_id)[0];
  if ((athlete_id || isOfEquipment) && !parent) return false;
  return String(user_id ?? parent?.user_id) === String(state.user?.id);
}

interface References {
  user_id?: string | null;
  athlete_id?: string | null;
  equipment_id?: string | null;
}

const leftOut: { [Field in keyof SyncedRecord]-?: true } & { activities: true } = {
  id: true,
  is_dirty: true,
  synced_at: true,
  created_at: true,
  updated_at: true,
  deleted_at: true,
  is_shared: true,
  shared_permission: true,
  owner_name: true,
  revision: true,
  // Copies, which a diary entry carries.
  activities: true,
};

/** What a new record takes over from the lost one. */
export function contentOf<Row extends SyncedRecord>(record: Row): Partial<Row> {
  const content = Object.entries(record).filter(([field]) => !(field in leftOut));
  return Object.fromEntries(content) as Partial<Row>;
}
