import { carriedBy } from '../accessQueries';
import { fillEmptyFields } from '../joinFields';
import { membersOf } from '../membersOf';
import type { KindRules } from './kindRules';

/** An entry in a team or event stays, unless whoever made it has left meanwhile and this user can do it instead. */
const replacesFirst =
  (place: 'team' | 'event'): KindRules['replacesFirst'] =>
  async ({ access, transaction }, _, { parent_id, athlete_id }) => {
    if (!access.canEdit('athlete', athlete_id)) return false;
    const members = await membersOf(transaction, place, [parent_id!]);
    return !members.some((member) => member.athlete_id === athlete_id);
  };

export const athleteTeam: KindRules = { replacesFirst: replacesFirst('team') };

export const eventAthlete: KindRules = {
  replacesFirst: replacesFirst('event'),
  comesBack: true,

  /** Of two imported start lists the later one counts, whichever comes first; what it leaves empty stays. */
  joinTwins(kept, other) {
    const isKeptLater = String(kept.created_at) >= String(other.created_at);
    const [later, earlier] = isKeptLater ? [kept, other] : [other, kept];
    return { ...fillEmptyFields(later, earlier), id: kept.id };
  },

  /** The same request may bring the athlete's shootings. */
  async follow({ access }, { parent_id, athlete_id }) {
    access.enter(parent_id!, athlete_id!);
  },
};

export const athleteEquipment: KindRules = {
  /** Whoever lent it first may have it no longer. */
  async replacesFirst({ transaction }, _, { parent_id, athlete_id }) {
    const carried = carriedBy(transaction, [athlete_id!]).where('item.id', '=', parent_id);
    return (await carried.select('item.id').executeTakeFirst()) === undefined;
  },
};
