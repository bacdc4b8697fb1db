import type { HealthSettings } from '@/features/health/model/healthSettings';
import { recordKinds } from '@/shared/recordKinds';
import { rowsBy } from '../rows';
import type { CollectionRow } from './collections';
import type { Draft } from './draft';
import { STORAGE_KEYS } from './keys';
import { type PendingChange, QUEUE_LIMIT_FOR_IMPORTS } from './pendingChange';
import { patchRecord, putRecord, queueRecord } from './recordChanges';
import type { StorageCore } from './storageCore';

/** The lists that the phone's health store fills. */
const importedLists = ['dailySleeps', 'fitnessMetrics', 'femaleCycleBbt'] as const;

export type ImportedList = (typeof importedLists)[number];

export const isImportedList = (name: string): name is ImportedList =>
  importedLists.includes(name as ImportedList);

type Row<Name extends ImportedList = ImportedList> = CollectionRow<Name>;

export type ImportedRows = { [Name in ImportedList]?: readonly Row<Name>[] };

export interface ImportOptions {
  /** Asked once the import has its turn: what was read may not be wanted any more. */
  isWanted: (settings: Partial<HealthSettings>) => boolean;
  /** What a newer reading changes in a value that was imported before; nothing by default. */
  renew?: {
    [Name in ImportedList]?: (stored: Row<Name>, read: Row<Name>) => Partial<Row<Name>> | null;
  };
}

/** Of a night: the store's own part of the id may hold another date before it. */
const dayOf = (sourceId: string | null | undefined) => sourceId?.match(/\d{4}-\d{2}-\d{2}$/)?.[0];

/**
 * By what a value is known again, though each phone's store gives it another id: nights, temperatures and a
 * day's values by their day, what was measured once by its time, too. In another time zone the same may be of
 * another day.
 */
function keysOf(name: ImportedList, row: Row): string[] {
  const keys = (...parts: (string | false | null | undefined)[]) =>
    parts.flatMap((part) => (part ? `${row.athlete_id} ${part}` : []));
  if (name !== 'fitnessMetrics') {
    const night = row as Row<'dailySleeps'>;
    // A night that was moved to another day still stands for the one on which it was imported.
    const importedFor = dayOf(night.health_source_id);
    return keys(`${name} ${night.date}`, importedFor && `${name} ${importedFor}`);
  }
  const { metric_type: type, health_source_id: id, measured_at } = row as Row<'fitnessMetrics'>;
  if (!id) return [];
  const time = `${type} ${new Date(measured_at).getTime()}`;
  if (type === 'weight' || type === 'body_fat') return keys(`${type} ${id}`, time);
  // Older imports named the day in other ways.
  const [day = id] = id.match(/\d{4}-\d{2}-\d{2}/) ?? [];
  return keys(`${type} ${day}`, type === 'vo2max' && time);
}

export const isImported = (row: Row) =>
  row.source === 'health_connect' || ('health_source_id' in row && Boolean(row.health_source_id));

/** The user, or another device of theirs, has deleted a value: no import brings it back. */
export async function noteDeletedImport(draft: Draft, name: ImportedList, row: Row): Promise<void> {
  if (!isImported(row)) return;
  const noted = await draft.get<string[]>(STORAGE_KEYS.DELETED_IMPORTS, []);
  draft.set(STORAGE_KEYS.DELETED_IMPORTS, [...new Set([...noted, ...keysOf(name, row)])]);
}

/**
 * The night goes to another day. Whatever becomes of it there, no import brings it back on the day on which it
 * was measured, unless it returns to that day.
 */
export async function noteMovedNight(
  draft: Draft,
  night: Row<'dailySleeps'>,
  date: string,
): Promise<void> {
  const measured = dayOf(night.health_source_id) ?? (isImported(night) ? night.date : undefined);
  if (measured !== night.date && measured !== date) return;
  const noted = new Set(await draft.get<string[]>(STORAGE_KEYS.DELETED_IMPORTS, []));
  const ofDay = { ...night, date: measured, health_source_id: null };
  for (const key of keysOf('dailySleeps', ofDay)) {
    if (measured === date) noted.delete(key);
    else noted.add(key);
  }
  draft.set(STORAGE_KEYS.DELETED_IMPORTS, [...noted]);
}

/** Values that another device deleted. What only gave way to another one of its day doesn't count. */
export async function noteDeletedElsewhere(
  draft: Draft,
  name: ImportedList,
  rows: readonly Row[],
): Promise<void> {
  if (rows.length === 0) return;
  const present = new Set((await draft.rows(name)).flatMap((row) => keysOf(name, row)));
  for (const row of rows) {
    if (!keysOf(name, row).some((key) => present.has(key)))
      await noteDeletedImport(draft, name, row);
  }
}

interface ImportOutcome {
  /** The ids of new records. */
  created: string[];
  updated: number;
}

/** Everything that comes from the health store is written here, in one step a call. */
export function healthImports(core: StorageCore) {
  return {
    /** Null when nothing was written, since it was not wanted any more. */
    importHealthRecords(read: ImportedRows, options: ImportOptions): Promise<ImportOutcome | null> {
      return core.change(async (draft) => {
        const settings = await draft.get<Partial<HealthSettings>>(STORAGE_KEYS.HEALTH_SETTINGS, {});
        if (!options.isWanted(settings)) return null;
        const deleted = new Set(await draft.get<string[]>(STORAGE_KEYS.DELETED_IMPORTS, []));
        const queued = await draft.get<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
        const room = () => QUEUE_LIMIT_FOR_IMPORTS - queued.length - draft.changes.length > 0;
        const outcome: ImportOutcome = { created: [], updated: 0 };
        for (const name of importedLists) {
          const rows = read[name] ?? [];
          if (rows.length > 0)
            await importList(draft, name, rows, { options, deleted, room, outcome });
        }
        return outcome;
      });
    },
  };
}

interface Import {
  options: ImportOptions;
  deleted: ReadonlySet<string>;
  /** Whether the queue takes more. */
  room: () => boolean;
  outcome: ImportOutcome;
}

async function importList<Name extends ImportedList>(
  draft: Draft,
  name: Name,
  read: readonly Row<Name>[],
  { options, deleted, room, outcome }: Import,
): Promise<void> {
  const stored = new Map<string, Row<Name>>();
  const rows = (await draft.rows(name)) as readonly Row<Name>[];
  // Of years of values only those that may be met again.
  const field = (name === 'fitnessMetrics' ? 'metric_type' : 'athlete_id') as keyof Row<Name> &
    string;
  for (const value of new Set(read.map((row) => row[field]))) {
    for (const row of rowsBy(rows, field, value)) {
      for (const key of keysOf(name, row)) {
        // Of several the one that was typed or corrected.
        if (stored.get(key)?.source !== 'manual') stored.set(key, row);
      }
    }
  }
  const renew = options.renew?.[name] as
    | ((stored: Row<Name>, read: Row<Name>) => Partial<Row<Name>> | null)
    | undefined;
  for (const row of read) {
    const keys = keysOf(name, row);
    const old = keys.map((key) => stored.get(key)).find(Boolean);
    if (old) {
      const patch = old.source === 'manual' ? null : renew?.(old, row);
      if (!patch) continue;
      await writeRenewed(draft, name, old, patch, room());
      outcome.updated += 1;
    } else if (!keys.some((key) => deleted.has(key))) {
      const { row: written } = await putRecord(draft, name, {
        ...row,
        is_dirty: true,
        synced_at: null,
      });
      if (room()) queueRecord(draft, recordKinds[name].type, 'create', written);
      for (const key of keys) stored.set(key, written);
      outcome.created.push(row.id);
    }
  }
}

/** Without room in the queue the record waits as it is: whatever is edited and unsent is found before a sync. */
async function writeRenewed<Name extends ImportedList>(
  draft: Draft,
  name: Name,
  old: Row<Name>,
  patch: Partial<Row<Name>>,
  isQueued: boolean,
): Promise<void> {
  if (isQueued) {
    await patchRecord(draft, name, old.id, patch as never, {
      updatedAt: () => new Date().toISOString(),
    });
  } else {
    const updated_at = new Date().toISOString();
    await putRecord(draft, name, { ...old, ...patch, is_dirty: true, synced_at: null, updated_at });
  }
}
