import { planEnd } from '@/features/plans/model/buildAttachedPlan';
import { groupBy } from '@/shared/groupBy';
import { isSameContent } from './contents';
import { joinShots, type Row, rowsOf } from './nestedRows';

/** Where a row stands follows from the others. Nobody is asked about that, nor about stamps. */
const unasked = new Set([
  'week_number',
  'sort_order',
  'shot_number',
  // Shots copy them from their session, about which the user is asked.
  'wind',
  'wind_horizontal',
  'wind_vertical',
  // That of their target: see `inOneStance`.
  'stance',
  'created_at',
  'updated_at',
]);

interface JoinedRows {
  /** What the device has changed, each row as it shall stand; a removed one is `deleted`. */
  changes: Row[];
  /** Somebody else has changed the same, or changed what was removed here, or the other way round. */
  isContested: boolean;
}

const byId = (rows: readonly Row[]) => new Map(rows.map((row) => [row.id, row]));
const isLive = ({ deleted, deleted_at }: Row) => !deleted && !deleted_at;

/** A shot that was moved in one direction alone was moved: else two moves would lead to where nobody saw it. */
function withWholePlace(edit: Row, mine: Row | undefined): Row {
  if (!mine || !('position_x' in edit || 'position_y' in edit)) return edit;
  const { position_x, position_y } = mine;
  return { position_x, position_y, ...edit };
}

/**
 * What a device did to the rows of a record: `former` names those alone that it has added, changed or
 * removed, once for each edit. `gone` are ids that were removed before. `keepsContested` leaves alone what the
 * user has yet to decide about.
 */
export function joinRows(
  stored: readonly Row[],
  sent: readonly Row[],
  former: unknown,
  gone: ReadonlySet<unknown>,
  keepsContested = false,
): JoinedRows {
  const [present, next] = [byId(stored), byId(sent.filter(isLive))];
  const edits = groupBy(rowsOf(former), ({ id }) => id);
  const joined: JoinedRows = { changes: [], isContested: false };
  for (const [id, values] of edits) {
    const [own, mine] = [present.get(id), next.get(id)];
    const isNew = values.some((edit) => Object.keys(edit).length === 1);
    const known = Map.groupBy(
      values.flatMap((edit) => Object.entries(withWholePlace(edit, mine))),
      ([field]) => field,
    );
    if (own) {
      const isOld = (field: string) =>
        (known.get(field) ?? [[field, null]]).some(([, value]) => isSameContent(value, own[field]));
      const isForeign = (field: string) =>
        !unasked.has(field) && !isOld(field) && !(mine && isSameContent(mine[field], own[field]));
      const foreign = [...(mine ? known.keys() : Object.keys(own))].filter(isForeign);
      joined.isContested ||= foreign.length > 0;
      const left = new Set(keepsContested ? foreign : []);
      if (mine) {
        const taken = [...known.keys()].filter((field) => !left.has(field));
        const values = taken.map((field) => [field, mine[field]]);
        joined.changes.push({ ...own, ...Object.fromEntries(values) });
      } else if (left.size === 0) joined.changes.push({ ...own, deleted: true });
    } else if (mine && !(isNew && gone.has(id))) {
      // Removed elsewhere, while here only its place has changed, or what it copies.
      const isEdited = [...known.keys()].some((field) => field !== 'id' && !unasked.has(field));
      if (!isNew && !isEdited) continue;
      joined.isContested ||= !isNew;
      if (isNew || !keepsContested) joined.changes.push(mine);
    }
  }
  return joined;
}

type Fields = Record<string, unknown>;

/** The shots that a device has changed, numbered among those that others have added meanwhile. */
export function changedShots(stored: Fields, sent: unknown, former: unknown): JoinedRows {
  if (rowsOf(former).length === 0) return { changes: [], isContested: false };
  const gone = new Set((stored.removed_shots as string[] | null) ?? []);
  const own = rowsOf(stored.shots);
  const joined = joinRows(own, rowsOf(sent), former, gone);
  const changes = byId(joined.changes);
  const after = new Map([...byId(own), ...changes]);
  const counts = new Map<unknown, number>();
  const live = [...after.values()].filter(isLive);
  for (const shot of inPlaces(live, 'shot_number')) {
    const shot_number = (counts.get(shot.target_number) ?? 0) + 1;
    counts.set(shot.target_number, shot_number);
    if (shot.shot_number !== shot_number) changes.set(shot.id, { ...shot, shot_number });
  }
  const present = live.map((shot) => changes.get(shot.id) ?? shot);
  for (const shot of inOneStance(present, own, rowsOf(sent).filter(isLive), former)) {
    changes.set(shot.id, shot);
  }
  return { ...joined, changes: [...changes.values()] };
}

/**
 * What counts of a device's shots while the user has yet to decide about some: nobody questions a new one, or the
 * stance of a target.
 */
export function unquestionedShots(
  stored: Fields,
  changes: readonly Row[],
  sent: unknown,
  former: unknown,
): Row[] {
  const shots = joinShots(stored, changes);
  const mine = rowsOf(sent).filter(isLive);
  const turned = byId(inOneStance(shots, rowsOf(stored.shots), mine, former));
  return shots.map((shot) => turned.get(shot.id) ?? shot);
}

/**
 * All shots of a target are of one stance. Where one device changed it while the other went on shooting, the
 * new shots follow. Gives the shots that do.
 */
function inOneStance(
  shots: readonly Row[],
  stored: readonly Row[],
  sent: readonly Row[],
  former: unknown,
): Row[] {
  const turned = new Set(rowsOf(former).flatMap((edit) => ('stance' in edit ? edit.id : [])));
  const targetOf = ({ target_number }: Row) => target_number;
  const [before, mine] = [groupBy(stored, targetOf), groupBy(sent, targetOf)];
  return [...groupBy(shots, targetOf)].flatMap(([target, own]) => {
    const isTurned = own.some(({ id }) => turned.has(id));
    const there = (isTurned ? mine : before).get(target) ?? [];
    const [stance, ...others] = new Set(there.map((shot) => shot.stance));
    if (!stance || others.length > 0) return [];
    return own.flatMap((shot) => (shot.stance === stance ? [] : { ...shot, stance }));
  });
}

const inPlaces = (rows: readonly Row[], field: string) =>
  [...rows].sort((one, other) => Number(one[field] ?? 0) - Number(other[field] ?? 0));

/** The weeks of a plan and their sessions, each naming the week that it stands in. */
function partsOf(weeks: unknown): Row[] {
  return rowsOf(weeks).flatMap(({ planned_sessions, ...week }) => [
    week,
    ...rowsOf(planned_sessions).map((session) => ({
      ...session,
      training_week_id: week.id,
      ...(week.deleted_at ? { deleted_at: week.deleted_at } : null),
    })),
  ]);
}

const isSession = (part: Row) => 'training_week_id' in part;

interface JoinedWeeks {
  weeks: Row[];
  isContested: boolean;
  /** One side has removed a week with which the other went on. */
  hasLostWeek: boolean;
}

/** A plan's weeks with those changes laid over them that a device has made; see `joinRows`. */
export function joinWeeks(
  stored: unknown,
  sent: unknown,
  former: unknown,
  keepsContested = false,
): JoinedWeeks {
  const [before, mine] = [partsOf(stored), partsOf(sent)];
  const own = before.filter(isLive);
  const gone = new Set(before.filter((part) => !isLive(part)).map(({ id }) => id));
  const { changes, isContested } = joinRows(own, mine, former, gone, keepsContested);
  let hasLostWeek = false;
  const [myParts, changed] = [byId(mine), new Set(changes)];
  const myWeeks = groupBy(mine, ({ id, training_week_id }): unknown => training_week_id ?? id);
  const parts = new Map([...byId(own), ...byId(changes)]);
  for (const { id } of changes.filter((part) => !isLive(part))) parts.delete(id);
  for (const part of [...parts.values()].filter(isSession)) {
    if (parts.has(part.training_week_id as string)) continue;
    hasLostWeek = true;
    // Others have moved it into a week that this device has removed: it stays where the device has it.
    const place = myParts.get(part.id)?.training_week_id;
    if (parts.has(place as string)) {
      parts.set(part.id, { ...part, training_week_id: place });
      continue;
    }
    // One side has removed the week, while the other went on with it.
    const { training_week_id: weekId } = part;
    const week = myWeeks.get(weekId) ?? [];
    if (week.length === 0 || !changed.has(part)) parts.delete(part.id);
    else for (const each of week) if (!parts.has(each.id)) parts.set(each.id, each);
  }
  const sessions = inPlaces([...parts.values()].filter(isSession), 'sort_order');
  const weeks = weekOrder(own, mine, rowsOf(former)).flatMap((id) => parts.get(id) ?? []);
  return {
    isContested: isContested || hasLostWeek,
    hasLostWeek,
    weeks: weeks.map((week, place) => ({
      ...week,
      week_number: place + 1,
      planned_sessions: sessions.filter((session) => session.training_week_id === week.id),
    })),
  };
}

/** The ids in the order of whoever has changed it; new weeks follow the one that they were put behind. */
function weekOrder(stored: readonly Row[], sent: readonly Row[], former: readonly Row[]): string[] {
  const idsOf = (rows: readonly Row[]) =>
    inPlaces(
      rows.filter((part) => !isSession(part)),
      'week_number',
    ).map(({ id }) => id);
  const [theirs, mine] = [idsOf(stored), idsOf(sent)];
  const common = new Set(theirs.filter((id) => mine.includes(id)));
  const numbers = new Map(
    former
      .flatMap((row) => ('week_number' in row ? [[row.id, row.week_number]] : []))
      .reverse() as [string, unknown][],
  );
  const seen = idsOf(
    sent.map((week) => ({ ...week, week_number: numbers.get(week.id) ?? week.week_number })),
  );
  const inCommon = (ids: readonly string[]) => ids.filter((id) => common.has(id));
  const isMoved = inCommon(seen).join() !== inCommon(mine).join();
  const order = inCommon(isMoved ? mine : theirs);
  for (const ids of [mine, theirs]) {
    for (const [place, id] of ids.entries()) {
      if (!order.includes(id)) order.splice(order.indexOf(ids[place - 1] ?? '') + 1, 0, id);
    }
  }
  return order;
}

/** An athlete's plan ends with its last week. */
export function endOfPlan({ is_template, start_date, end_date, weeks }: Fields): unknown {
  if (is_template || typeof start_date !== 'string') return end_date;
  const count = rowsOf(weeks).filter(isLive).length;
  return count > 0 ? planEnd(start_date, count) : null;
}
