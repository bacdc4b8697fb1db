import { randomUUID } from 'node:crypto';
import { isSameContent } from './contents';
import type { Item } from './recordKinds';

/** Rows that travel inside their record: shots, and the weeks and sessions of a plan. */
export type Row = Record<string, unknown> & { id: string };

export function rowsOf(value: unknown): Row[] {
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

/** Ids of shots that were removed: a device that hasn't heard of it may still send them. */
export function removedShots(stored: Record<string, unknown> | undefined, sent: unknown): unknown {
  const known = Array.isArray(stored?.removed_shots) ? stored.removed_shots : [];
  const gone = rowsOf(sent).flatMap(({ id, deleted }) => (deleted ? id : []));
  const live = new Set(rowsOf(sent).flatMap(({ id, deleted }) => (deleted ? [] : id)));
  const removed = [...new Set([...known, ...gone])].filter((id) => !live.has(id));
  return removed.length > 0 ? removed : undefined;
}

/** The server has lost what it knew of the removals, and the device has kept it. */
export function withRemovedShots({ shots, removed_shots }: Item): Row[] {
  const live = new Set(rowsOf(shots).flatMap(({ id, deleted }) => (deleted ? [] : id)));
  // Some may have come back since, with the older copy.
  const removed = (Array.isArray(removed_shots) ? removed_shots : []).filter((id) => !live.has(id));
  return [...removed.map((id) => ({ id: String(id), deleted: true })), ...rowsOf(shots)];
}

/** What was sent of shots that the session never had. */
export function newShots(stored: Record<string, unknown>, sent: unknown): Row[] {
  const known = new Set(rowsOf(stored.shots).map(({ id }) => id));
  for (const id of (stored.removed_shots as string[] | null) ?? []) known.add(id);
  return rowsOf(sent).filter(({ id, deleted }) => !deleted && !known.has(id));
}

/** The server's own shots first, since shots carry no time; the others take the numbers after them, and their stance. */
export function joinShots(stored: Record<string, unknown>, sent: unknown): Row[] {
  const shots = rowsOf(stored.shots);
  const added = newShots(stored, sent).sort(
    (one, other) => Number(one.shot_number) - Number(other.shot_number),
  );
  const stances = new Map(shots.map(({ target_number, stance }) => [target_number, stance]));
  const last = new Map<unknown, number>();
  const lastOn = (target: unknown) => last.get(target) ?? 0;
  for (const { target_number: target, shot_number } of shots) {
    last.set(target, Math.max(lastOn(target), Number(shot_number)));
  }
  for (const shot of added) {
    const shot_number = lastOn(shot.target_number) + 1;
    last.set(shot.target_number, shot_number);
    const stance = stances.get(shot.target_number) ?? shot.stance;
    shots.push({ ...withoutStamps(shot), shot_number, stance });
  }
  return shots;
}

/** As those of another session. Removed ones stay marked: other devices may still send them. */
export function withSession(shots: unknown, shooting_session_id: string): Row[] {
  return rowsOf(shots).map((shot) =>
    shot.shooting_session_id === shooting_session_id ? shot : { ...shot, shooting_session_id },
  );
}

/** Whether the device neither moved nor removed any shot that the server has. */
export function onlyAddsShots(stored: Record<string, unknown>, sent: unknown): boolean {
  const known = new Map(rowsOf(stored.shots).map((shot) => [shot.id, shot]));
  return rowsOf(sent).every((shot) => {
    const own = known.get(shot.id);
    // Its number may come from a join that the device hasn't heard of.
    const sent = { ...withoutStamps(shot), shot_number: own?.shot_number };
    return !own || (!shot.deleted && isSameContent(own, sent));
  });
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
