import type { Access } from './access';
import type { Unstamped } from './changeSet';
import { isSameContent } from './contents';
import { editOfTwin, fillEmptyFields } from './joinFields';
import type { KindRules, PushContext } from './kinds/kindRules';
import { rulesOf } from './kinds/rulesOf';
import type { Item, RecordKind } from './recordKinds';
import type { StoredRecord } from './records';
import { refusalFor } from './rights';
import { giveUp } from './takeIn';

/** Two devices can each make the same thing, each under an id of its own: one of the two stays. */

const parentColumns = ['parent_id', 'second_parent_id'] as const;

/** What somebody else keeps in a private entry, or withholds, is theirs: whoever makes the same leaves it alone. */
function isOpenTo(access: Access, record: StoredRecord): boolean {
  const level = access.levelOn(record);
  return level !== undefined && level !== 'paused';
}

const joinTwins = (kind: RecordKind, kept: StoredRecord['data'], other: StoredRecord['data']) =>
  (rulesOf(kind).joinTwins ?? fillEmptyFields)(kept, other);

/** The record itself, or the one that has taken it in. */
async function findFirst({ records }: PushContext, type: string, id: unknown) {
  let first = records.find(type, id);
  const passed = new Set<unknown>();
  // Devices could once write this field: in live records it says nothing, and in others it may lead in a circle.
  while (first?.deleted_at && typeof first.data.taken_in_by === 'string' && !passed.has(first)) {
    passed.add(first);
    const next = first.data.taken_in_by;
    if (!records.find(type, next)) await records.load([next]);
    first = records.find(type, next);
  }
  return first;
}

/** What a device has added to a record that another one has taken in belongs to that one. */
async function withFirstParents(push: PushContext, { parents }: RecordKind, sent: Item) {
  const item = { ...sent };
  for (const { type, field } of parents) {
    const parent = await findFirst(push, type, sent[field]);
    if (parent && !parent.deleted_at && push.access.sees(parent)) item[field] = parent.id;
  }
  return item;
}

/** An edit of a record that another one has taken in, or stands for since, belongs to that one. */
export async function editOfFirst(push: PushContext, kind: RecordKind, sent: Item): Promise<Item> {
  const { records, access } = push;
  const { type } = kind;
  let first = await findFirst(push, type, sent.id);
  if (first?.deleted_at && !sent.deleted && rulesOf(kind).comesBack) {
    const alike = await records.alike(first, parentColumns);
    first = alike.find((other) => !refusalFor(kind, access, other, other));
  }
  if (!first || first.id === sent.id || first.deleted_at || sent.deleted) {
    return withFirstParents(push, kind, sent);
  }
  const { id, revision, parent_id, second_parent_id } = first;
  // The device can't have named them.
  await records.load([parent_id, second_parent_id].flatMap((parent) => parent ?? []));
  // The refusal holds what is sent here: nothing of a record that may have gone out of the user's sight.
  if (refusalFor(kind, access, first, first)) return { ...sent, id, revision };
  // What the server has lost counts as a whole: nobody knows how much of it the other one holds.
  if (sent.former && !sent.is_sent_again) {
    return { ...sent, ...editOfTwin(first.data, sent), id, revision };
  }
  return { ...joinTwins(kind, first.data, sent), id, revision };
}

/** Whether another night of the same day stays. One entered by hand beats an import. */
export async function givesWay(
  { records, access }: PushContext,
  record: Unstamped,
  isSameThing: NonNullable<KindRules['isSameThing']>,
): Promise<boolean> {
  const alike = await records.alike(record, ['athlete_id', 'lookup']);
  // In this order: of a day's values there may be thousands, and most are other things.
  const others = alike.filter((other) => isSameThing(record, other) && isOpenTo(access, other));
  const isImport = record.data.source !== 'manual';
  if (isImport && others.some(({ data }) => data.source === 'manual')) return true;
  await records.bury(...others.map(asGivenWay));
  return false;
}

/** Nobody wanted it deleted: the health store may bring it back. */
export const asGivenWay = (record: StoredRecord): StoredRecord => ({
  ...record,
  data: { ...record.data, gave_way: true },
});

/** Whether another entry of the athlete in the event takes this one in; mostly the first one stays. */
export async function isTakenIn(
  push: PushContext,
  kind: RecordKind,
  record: Unstamped,
): Promise<boolean> {
  if (!kind.isOneOnly || kind.isOneADay) return false;
  const { records, access } = push;
  const likeness = record.lookup ? (['athlete_id', 'lookup'] as const) : parentColumns;
  const alike = await records.alike(record, likeness);
  const first = alike.find((other) => isOpenTo(access, other));
  if (!first) return false;
  if (await rulesOf(kind).replacesFirst?.(push, record, first)) {
    record.data = joinTwins(kind, record.data, first.data);
    giveUp(push, first, record.id);
    return false;
  }
  const data = joinTwins(kind, first.data, record.data);
  if (!isSameContent(data, first.data)) {
    // The next one may be measured by when the later of these was made.
    const times = [first.data.updated_at, record.data.updated_at].map(String).sort();
    const owner_id = push.ownerOf(kind, first);
    const joined = records.put({
      ...first,
      owner_id,
      person_id: record.person_id ?? first.person_id,
      data: { ...data, updated_at: times[1] },
    });
    records.noteUnseen(joined);
    if (first.owner_id !== owner_id) records.noteLoss(first);
  }
  giveUp(push, record, first.id);
  return true;
}
