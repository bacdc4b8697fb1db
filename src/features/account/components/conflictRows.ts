import { differingFields, readField } from '@/server/recordDifferences';
import { belongingsIn } from '@/server/sync/deletedElsewhere';
import { writtenHere } from '@/server/sync/keepRefused';
import { groupBy } from '@/shared/groupBy';
import type { SyncConflict } from '@/shared/syncConflict';
import { isSilent } from '../records/fieldTexts';
import {
  fieldLabel,
  fieldValue,
  kindName,
  type Row,
  type TextContext,
} from '../records/recordTexts';
import { weekTexts } from '../records/weekTexts';

export interface ConflictRow {
  field: string;
  label: string;
  local: string;
  server: string;
}

/** Where the record was deleted: that state has no values to compare with, and whoever "keeps" it deletes. */
export function deletedSide({ reason, local }: SyncConflict): 'local' | 'server' | null {
  if (reason === 'deleted') return 'server';
  return local?.deleted ? 'local' : null;
}

/** Both versions of what the user has to decide about; nothing else of the record. */
export function conflictRows(conflict: SyncConflict, context: TextContext): ConflictRow[] {
  const { type, server = {} } = conflict;
  // A deletion travels without what the record held.
  const local = conflict.local?.deleted ? {} : (conflict.local ?? {});
  const { weeks } = Object(local.former) as { weeks?: { id: string }[] };
  const edited = weeks && new Set(weeks.map(({ id }) => id));
  const rows = contestedFields(conflict)
    .filter((field) => !isSilent(field))
    .map((field) => {
      const textOf = (record: Row, other: Row) =>
        field === 'weeks'
          ? weekTexts(context, record, other, edited)
          : fieldValue(context, type, field, withoutCommon(field, record, other));
      const label = fieldLabel(context.t, type, field);
      return { field, label, local: textOf(local, server), server: textOf(server, local) };
    })
    .filter((row) => row.local || row.server);
  if (conflict.reason !== 'deleted') return rows;
  const lost = lostWith(conflict, context);
  const areActivitiesShown = lost.some(({ field }) => field === 'diary_activity');
  return [...rows.filter(({ field }) => !areActivitiesShown || !inOneLine.has(field)), ...lost];
}

/** An entry's own line counts only without activities, and may be older than they are. */
const inOneLine: ReadonlySet<string> = new Set([
  'activity_type',
  'distance_km',
  'duration_minutes',
  'heart_rate_avg',
  'heart_rate_max',
  'calories',
]);

/** The activities of a diary entry, the members of a team: they were deleted with it. */
function lostWith(conflict: SyncConflict, context: TextContext): ConflictRow[] {
  const { t, state } = context;
  const textOf = (type: string, row: Row) =>
    wholeOf(type, row)
      .filter((field) => !isSilent(field))
      .map((field) => ({
        label: fieldLabel(t, type, field),
        value: fieldValue(context, type, field, row),
      }))
      .map((text) => t('common.labelled', text))
      .join('\n') || fieldValue(context, type, 'athlete_id', row);
  return [...groupBy(belongingsIn(state, conflict), ({ type }) => type)]
    .map(([type, members]) => {
      const texts = members.map(({ row }) => textOf(type, { ...row })).filter(Boolean);
      const local = texts.join(texts.some((text) => text.includes('\n')) ? '\n\n' : '\n');
      return { field: type, label: kindName(t, type), local, server: '' };
    })
    .filter(({ local }) => local);
}

function contestedFields({ type, fields, local = {}, server }: SyncConflict): string[] {
  if (fields) return fields;
  // Deleted there: what was written here is at stake.
  if (!server || server.deleted_at) return wholeOf(type, local);
  // Deleted here: the same of what stands there.
  if (local.deleted) return wholeOf(type, server);
  return differingFields(type, local, server);
}

/** But its place among others, which says nothing by itself. */
const wholeOf = (type: string, data: Row) =>
  Object.keys(writtenHere({ type, action: 'create', data })).filter(
    (name) => name !== 'sort_order',
  );

/** Of a field that holds several values, like an item's details, only those that differ. */
function withoutCommon(field: string, record: Row, other: Row): Row {
  const [value, present] = [record, other].map((side) => readField(side, field));
  if (!isGroup(value) || !isGroup(present)) return record;
  const differing = Object.entries(value).filter(
    ([name, item]) => JSON.stringify(item) !== JSON.stringify(present[name]),
  );
  return { ...record, [field]: Object.fromEntries(differing) };
}

const isGroup = (value: unknown): value is Row =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
