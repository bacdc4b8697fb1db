import type { Database } from '../database/openDatabase';
import { notFound, Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { loadAccess } from '../sync/loadAccess';
import type { StoredRecord } from '../sync/records';
import { shownTo } from '../sync/shownContents';

const onlyOwner: Texts = {
  en: 'Only the athlete’s owner can do this.',
  cs: 'Tohle může jen vlastník profilu.',
  de: 'Das kann nur, wem das Profil gehört.',
  pl: 'Może to zrobić tylko właściciel profilu.',
  fr: 'Seul le propriétaire du profil peut le faire.',
};

export const isGuest = ({ parent_id, second_parent_id }: StoredRecord) =>
  parent_id !== null && second_parent_id === null;

/** Whoever sees the event goes on seeing its former guest there, and nothing else of the athlete. */
export function asRegular(guest: StoredRecord, updated_at: string): StoredRecord {
  const data = { ...guest.data, is_guest: false, guest_event_id: null, updated_at };
  return { ...guest, second_parent_id: guest.parent_id, data };
}

/** Makes an athlete who was added for one event a regular one. Edits can't: a late one would undo it. */
export function addGuestPromotion(api: Api, database: Database): void {
  api.post('/athletes/:id/promote', async (request) => {
    const { id } = request.params as { id: string };
    return changeAsUser(database, request, async ({ transaction, clock, session }) => {
      const records = new ChangeSet(transaction, clock, session.deviceId);
      await records.load([id]);
      const guest = records.find('athlete', id);
      if (!guest || guest.deleted_at) throw new Refusal(404, notFound);
      if (guest.owner_id !== session.userId) throw new Refusal(403, onlyOwner);
      const regular = asRegular(guest, clock.time);
      records.sendAgain(regular);
      await records.save();
      // By now it may be a profile whose athlete keeps something from the owner.
      const shown = shownTo(await loadAccess(transaction, session.userId), guest, regular.data);
      return { data: { ...shown, revision: guest.revision, synced_at: clock.time } };
    });
  });
}
