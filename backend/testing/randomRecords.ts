import { type RecordCollection, recordCollections } from '@/data/storage/collections';
import { storeField } from '@/data/store/storedLists';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { SharePermission } from '@/shared/records';
import * as factories from '@/testing/factories';
import type { Device } from './openDevice';

/** A record of any kind, as a device holds it. */
export interface Row {
  id: string;
  user_id?: string | null;
  event_id?: string | null;
  notes?: string | null;
  /** A field that only a newer app knows. */
  remark?: string | null;
  note?: string | null;
  content?: string | null;
  description?: string | null;
  athlete_id?: string | null;
  revision?: number;
  shared_permission?: SharePermission | null;
  is_derived?: boolean;
  weeks?: Week[];
}

export interface Week {
  id: string;
  plannedSessions?: { id: string }[];
}

export const kindOf = (name: RecordCollection): RecordKind => recordKinds[name];

export const collectionOf = (type: string) =>
  recordCollections.find((name) => kindOf(name).type === type)!;

export const rowsOf = ({ storage }: Device, name: RecordCollection): Promise<readonly Row[]> =>
  storage.change((draft) => draft.rows(name));

export const shownRows = ({ state }: Device, name: RecordCollection): readonly Row[] =>
  state[storeField(name)] as readonly Row[];

/** "DiaryEntry", as in `addDiaryEntry` and `makeDiaryEntry`. */
const nameOf = (name: RecordCollection) =>
  kindOf(name).type.replace(/(?:^|_)(.)/g, (_, letter: string) => letter.toUpperCase());

/** What the screens call; all kinds of records have the same operations. */
function operation({ storage }: Device, name: string) {
  const operations = storage as unknown as Record<string, (...values: unknown[]) => Promise<void>>;
  return operations[name]?.bind(storage);
}

export function makeRow(name: RecordCollection, fields: object): Row {
  const makers = factories as unknown as Record<string, (fields: object) => Row>;
  const make =
    name === 'femaleCycleBbt' ? factories.makeBbtReading : makers[`make${nameOf(name)}`]!;
  return { ...make(fields), ...fields };
}

export const addRow = (device: Device, name: RecordCollection, row: Row) =>
  operation(device, `add${nameOf(name)}`)!(row);

export const updateRow = (device: Device, name: RecordCollection, row: Row, changes: object) =>
  operation(device, `update${nameOf(name)}`)!(row.id, changes, row);
