import { isForbidden } from '@/shared/syncConflict';
import { asFilledIn } from './joinFields';
import { withRemovedShots } from './nestedRows';
import type { Push, Refusal } from './push';
import type { Item, RecordKind } from './recordKinds';
import { recordKey, type StoredRecord } from './records';
import { restartAfter } from './restarts';

/**
 * A state that the server has lost, see `restarts.ts`, with what was edited in it since (`former`). Over an older one
 * it counts as a whole.
 */
export async function applyLost(
  push: Push,
  kind: RecordKind,
  sent: Item,
  revision: number,
  isSentAgain = false,
): Promise<Refusal | null> {
  if (sent.shots) sent.shots = withRemovedShots(sent);
  const { former, ...item } = sent;
  const isEdited = !former || Object.keys(former).length > 0;
  const restart = (await restartAfter(push.transaction, revision)) ?? 0;
  if (!restart && !isSentAgain) return push.apply(kind, sent);
  const stored = push.find(kind, item.id);
  const present = stored?.revision ?? 0;
  // Its owner's device makes it anew, or nobody would know whose it is.
  const isOthers = item.user_id && item.user_id !== push.session.userId;
  if (!stored && (restart || isSentAgain) && isOthers) return { reason: 'unauthorized' };
  // Another device has brought a later one already.
  if (present > revision && present < restart) return push.apply(kind, sent);
  if (stored && restart && present <= revision) await takeOverPlan(push, kind, item, stored);
  const isJoined = present > revision && kind.isSharedByField && !item.shots && !item.weeks;
  const edit: Item = isJoined ? { ...item, former: { ...asFilledIn(item), ...former } } : item;
  const refusal = await push.apply(kind, edit);
  // It names the fields that are in question, on the device and when its user decides. Without it the whole record is.
  if (refusal?.reason === 'modified_on_server') sent.former = edit.former;
  if (isEdited) return refusal;
  // Who only sees it has nothing to send. What its owner wrote while he still might stays with him.
  const isOthersInSight =
    stored && stored.owner_id !== push.session.userId && push.access.levelOn(stored);
  if (refusal && isForbidden(refusal.reason) && isOthersInSight) {
    push.shown.add(recordKey(kind.type, item.id));
    return null;
  }
  if (!refusal && restart && present <= revision)
    push.records.dateBack(kind.type, item.id, revision);
  return refusal;
}

/**
 * Its author had left it to the athlete's owner, see `leavePlans`, and what was written since stands on her devices
 * alone. In the copy it still is the author's, and she could not bring it back. By ending his share she gets it anyway.
 */
async function takeOverPlan(
  { access, records, session: { userId } }: Push,
  { type }: RecordKind,
  { user_id }: Item,
  stored: StoredRecord,
): Promise<void> {
  const { athlete_id, owner_id, deleted_at } = stored;
  if (type !== 'training_plan' || deleted_at || owner_id === userId || user_id !== userId) return;
  const isOwner = access.level('athlete', athlete_id) === 'own';
  // What somebody wrote of themselves stays theirs.
  if (!isOwner || access.formerlyConnected.has(athlete_id!)) return;
  const parts = await records.childrenOf([stored]);
  const sessions = parts.filter((part) => part.type === 'planned_session');
  for (const record of [stored, ...sessions]) records.sendAgain({ ...record, owner_id: userId });
}
