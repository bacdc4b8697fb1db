import { randomUUID } from 'node:crypto';
import type { Item } from './recordKinds';

/** Rows that travel inside their record: shots, and the weeks and sessions of a plan. */
type Row = Record<string, unknown> & { id: string };

function rowsOf(value: unknown): Row[] {
  return Array.isArray(value) ? value.filter((row) => typeof row?.id === 'string') : [];
}

const withoutStamps = ({ is_dirty, synced_at, deleted, ...row }: Row): Row => row;

/** The live shots sent take their places; a shot goes only when the device says that it removed it. */
export function mergeShots(stored: unknown, sent: unknown): Row[] {
  const shots = new Map(rowsOf(stored).map((shot) => [shot.id, shot]));
  for (const shot of rowsOf(sent)) {
    if (shot.deleted) shots.delete(shot.id);
    else shots.set(shot.id, withoutStamps(shot));
  }
  return [...shots.values()];
}

/** Weeks and sessions that are no longer sent were removed; devices that have them need to hear it. */
export function mergeWeeks(stored: unknown, sent: unknown, deletedAt: string): Row[] {
  const before = new Map(rowsOf(stored).map((week) => [week.id, week]));
  const weeks = rowsOf(sent).map((week) => {
    const old = before.get(week.id);
    before.delete(week.id);
    const planned_sessions = withTombstones(
      rowsOf(old?.planned_sessions),
      rowsOf(week.planned_sessions),
      deletedAt,
    );
    return { ...withoutStamps(week), planned_sessions };
  });
  return [...weeks, ...[...before.values()].map((week) => buried(week, deletedAt))];
}

function withTombstones(before: readonly Row[], sent: readonly Row[], deletedAt: string): Row[] {
  const ids = new Set(sent.map((row) => row.id));
  const gone = before.filter((row) => !ids.has(row.id)).map((row) => buried(row, deletedAt));
  return [...sent.map(withoutStamps), ...gone];
}

const buried = (row: Row, deletedAt: string): Row =>
  row.deleted_at ? row : { ...row, deleted_at: deletedAt };

export function liveSessionIds(plan: Item | Record<string, unknown>): string[] {
  return rowsOf(plan.weeks)
    .filter((week) => !week.deleted_at)
    .flatMap((week) => rowsOf(week.planned_sessions))
    .filter((session) => !session.deleted_at)
    .map((session) => session.id);
}

/** The rows get ids of their own, too, and what refers to them or to `newIds` follows. */
export function copyWithNewIds(
  data: Record<string, unknown>,
  newIds: Record<string, string>,
): Record<string, unknown> {
  const ids = new Map(Object.entries(newIds));
  const rows = [data.shots, data.weeks, ...rowsOf(data.weeks).map((week) => week.planned_sessions)];
  for (const { id } of rows.flatMap(rowsOf)) ids.set(id, randomUUID());
  return JSON.parse(JSON.stringify(data), (_, value) => ids.get(value) ?? value);
}
