import { randomUUID } from 'node:crypto';
import { resolveSessionEquipmentId } from '@/features/shooting/model/rifles';
import { carriedBy } from '../accessQueries';
import { contentsOf, isSameContent } from '../contents';
import { fillEmptyFields } from '../joinFields';
import { changedShots, unquestionedShots } from '../joinRows';
import { loadEntrants } from '../loadAccess';
import {
  joinShots,
  mergeShots,
  newShots,
  onlyAddsShots,
  removedShots,
  rowsOf,
  withSession,
} from '../nestedRows';
import type { StoredRecord } from '../records';
import type { KindRules, PushContext } from './kindRules';

const type = 'shooting_session';

/** Who records for an athlete may not see the rifle, whose rounds count all the same. */
async function nameRifle(push: PushContext, session: StoredRecord): Promise<void> {
  if (session.data.equipment_id) return;
  const rows = await carriedBy(push.transaction, [session.athlete_id!])
    .select(['link.data as link', 'item.data as item'])
    .orderBy('link.revision')
    .execute();
  const equipment_id = resolveSessionEquipmentId(
    undefined,
    session.athlete_id,
    rows.map(({ item }) => JSON.parse(item)),
    // It may have been shot long before it was sent.
    rows.flatMap(({ link }) => {
      const handedOut = JSON.parse(link);
      return handedOut.assigned_date > session.day! ? [] : handedOut;
    }),
  );
  if (!equipment_id) return;
  push.records.put({
    ...session,
    lookup: equipment_id,
    data: { ...session.data, equipment_id },
  });
}

export const shootingSession: KindRules = {
  async prepare({ transaction, access, records }, items) {
    const events = items.flatMap(({ id, event_id }) => [
      event_id,
      records.find(type, id)?.second_parent_id,
    ]);
    await loadEntrants(transaction, access, new Set(events));
  },

  /** Who no longer sees the athlete still brings what was shot, and changes nothing else in a session of others. */
  restoreFields({ access, session }, item, stored) {
    if (!stored || stored.owner_id === session.userId) return;
    const { athlete_id, second_parent_id: eventId } = stored;
    // To take it elsewhere is refused.
    const isInPlace = item.athlete_id === athlete_id && item.event_id === eventId;
    if (!isInPlace || access.seesIn(eventId, athlete_id)) return;
    const added = newShots(stored.data, item.shots);
    Object.assign(item, stored.data, { shots: [...rowsOf(stored.data.shots), ...added] });
  },

  /** The shots are the athlete's all the same. */
  outlivesShares: true,

  fillData(_push, data, { id, shots }, stored) {
    // Devices keep them by the session that they name.
    data.shots = withSession(mergeShots(stored?.data.shots, shots), id);
    data.removed_shots = removedShots(stored?.data, shots);
  },

  joinRows(joined, item, stored, { shots }, isNews) {
    const { changes, isContested } = changedShots(stored, item.shots, shots);
    const isOpen = isContested && isNews();
    joined.shots = isOpen ? unquestionedShots(stored, changes, item.shots, shots) : changes;
    return isOpen ? ['shots'] : [];
  },

  /** As long as both sides have only added shots, if anything. */
  joinEdits(data, { shots }, stored) {
    const others = { shots: null, removed_shots: null };
    const isSame = isSameContent({ ...data, ...others }, { ...stored.data, ...others });
    if (!isSame || !onlyAddsShots(stored.data, shots)) return false;
    data.shots = joinShots(stored.data, shots);
    data.removed_shots = stored.data.removed_shots;
    return true;
  },

  /** Shots that a deleted session never had were not deleted: they and the others go on in a new one. */
  async goOnElsewhere({ records }, item, { data }) {
    const isErased = !Array.isArray(data.shots);
    if (isErased || newShots(data, item.shots).length === 0) return null;
    // The device may send more of them before it has heard of the new session.
    const id = typeof data.continued_in === 'string' ? data.continued_in : randomUUID();
    if (!records.find(type, id)) await records.load([id]);
    const next = records.find(type, id);
    // What was taken out before stays away.
    const gone = new Set(data.removed_shots as string[] | null);
    const sent = withSession(item.shots, id).filter((shot) => !gone.has(shot.id));
    if (!next) return { ...item, id, shots: sent };
    const removed = sent.filter((shot) => shot.deleted);
    const shots = [...joinShots(next.data, sent), ...removed];
    return { ...fillEmptyFields(next.data, contentsOf(item)), revision: next.revision, id, shots };
  },

  /** The diary that names it is the former athlete's. */
  async follow(push, saved, before) {
    const { records } = push;
    if (before?.athlete_id === saved.athlete_id) return;
    await nameRifle(push, saved);
    if (!before) return;
    const children = await records.childrenOf([before]);
    const links = children.filter((child) => child.type === 'diary_entry_shooting_session');
    await records.bury(...links);
  },

  async giveBack({ records, access }, stored) {
    // As long as the delete is in its queue, the device takes back neither the session nor its place in the diary.
    if (!access.scopes.has(stored.scope)) return [];
    for (const row of [stored, ...(await records.childrenOf([stored]))]) records.sendAgain(row);
    return [];
  },
};
