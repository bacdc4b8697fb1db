import { type Parent, recordKinds } from '@/shared/recordKinds';
import type { SyncedRecord } from '@/shared/records';
import { rowsBy } from './rows';
import { collectionOfType, type RecordCollection, type RecordOf } from './storage/collections';
import { storeField } from './store/storedLists';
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
  const [link]: readonly Parent[] = recordKinds[name].parents;
  const list = link && collectionOfType.get(link.type);
  const parentId = link && Reflect.get(record as object, link.field);
  const parents = list ? (state[storeField(list)] as readonly Owned[]) : [];
  const [parent] = rowsBy(parents, 'id', parentId);
  if (parentId && !parent) return false;
  // A diary is the athlete's, whoever made the entry in which she has written.
  if (name === 'diaryEntries' && isConnected(state, parentId)) return true;
  // A service belongs to whom the rifle belongs to.
  const owner = (record as Owned).user_id ?? parent?.user_id;
  return String(owner) === String(state.user?.id);
}

const isConnected = ({ athleteConnections }: AppState, athleteId: unknown): boolean =>
  rowsBy(athleteConnections, 'athlete_id', athleteId as string).some(
    ({ status }) => status === 'accepted',
  );

interface Owned {
  id: string;
  user_id?: string | null;
}

const leftOut: { [Field in keyof SyncedRecord | 'activities' | 'is_made_by_log']-?: true } = {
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
  // What somebody keeps is no longer a log's alone, which would take it away again.
  is_made_by_log: true,
};

/** What a new record takes over from the lost one. */
export function contentOf<Row extends SyncedRecord>(record: Row): Partial<Row> {
  const content = Object.entries(record).filter(([field]) => !(field in leftOut));
  return Object.fromEntries(content) as Partial<Row>;
}

/** Of a new record in the place of the lost one: the comments on a diary entry lie on the server alone, and follow it. */
export const continuing = (name: RecordCollection, { id }: SyncedRecord, user_id?: string) =>
  name === 'diaryEntries' ? { continues_id: id, user_id } : {};
