import { isTrusted } from '../access';
import { leaveAthlete } from '../handOver';
import type { KindRules } from './kindRules';
import { takeUploadedPhotos } from './uploadedPhotos';

export const athlete: KindRules = {
  prepare: takeUploadedPhotos('athlete'),

  restoreFields({ access }, item, stored) {
    // Whoever gave no consent sends no weight; the known one may be another person's.
    if (!access.consents.has('health_data')) item.weight = stored?.data.weight ?? null;
    if (!stored) return;
    const { id, data } = stored;
    const level = access.level('athlete', id);
    // The device of whoever has no full access may never have had it.
    if (!isTrusted(level) && !item.weight) item.weight = data.weight;
    // An edit made before a guest became a regular athlete would undo it.
    item.is_guest = data.is_guest;
    item.guest_event_id = data.guest_event_id;
    if (!isTrusted(level)) {
      item.health_sharing_settings = data.health_sharing_settings;
    }
    if (level !== 'own' && level !== 'coach') item.archived_at = data.archived_at;
  },

  async follow({ access }, { id, owner_id }, before) {
    if (!before && owner_id === access.userId) access.grantAthlete(id, 'own');
  },

  /** Another person is connected with the profile, and takes it over. */
  async leave({ transaction, clock, records, session, access, kept }, stored) {
    const hasPerson = access.level('athlete', stored.id) === 'coach';
    if (!hasPerson || access.formerlyConnected.has(stored.id)) return false;
    await leaveAthlete(transaction, clock, records, stored.id, session.userId);
    // The device deletes all that hangs on her, too.
    kept.add(stored);
    return true;
  },

  /** These alone are read: all that hangs on an athlete may be more than a request has room for. */
  giveBack({ records }, stored) {
    const ofAthlete = { ...stored, type: 'athlete_availability', athlete_id: stored.id };
    return records.alike(ofAthlete, ['athlete_id']);
  },
};
