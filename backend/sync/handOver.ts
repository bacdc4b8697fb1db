import type { Transaction } from 'kysely';
import { findUser } from '../accounts/users';
import type { Tables } from '../database/tables';
import { type Access, diaryScope } from './access';
import type { Turn } from './changeAsUser';
import type { ChangeSet } from './changeSet';
import type { Clock } from './clock';
import { loadAccess } from './loadAccess';
import { formerProfiles } from './ownProfiles';
import { batchesOf } from './records';

type Place = Pick<Turn, 'transaction' | 'clock'>;

/** An athlete's profile gets a new owner, whom it was shared or connected with. */
export async function handOver(
  transaction: Transaction<Tables>,
  records: ChangeSet,
  athleteId: string,
  heir: string,
): Promise<void> {
  records.sendAgain({ ...records.find('athlete', athleteId)!, owner_id: heir });
  await transaction
    .deleteFrom('shares')
    .where('item_id', '=', athleteId)
    .where('item_type', '=', 'athlete')
    .where('user_id', '=', heir)
    .execute();
  const ended = await transaction
    .deleteFrom('connections')
    .where('athlete_id', '=', athleteId)
    .where('user_id', '=', heir)
    .returning('status')
    .execute();
  // What is open was between the former owner and the athlete.
  await transaction
    .deleteFrom('connections')
    .where('athlete_id', '=', athleteId)
    .where('status', '=', 'pending')
    .execute();
  if (!ended.some(({ status }) => status === 'accepted')) return;
  await stayAthlete(transaction, records, athleteId, heir);
}

/**
 * Connected with the profile until now, the new owner still is this athlete: the home tab showed it, also to those
 * who had an own profile before. Only another coach's goes before it.
 */
async function stayAthlete(
  transaction: Transaction<Tables>,
  records: ChangeSet,
  athleteId: string,
  heir: string,
): Promise<void> {
  const { my_athlete_id: before } = await findUser(transaction, heir);
  if (before === athleteId) return;
  const elsewhere = await transaction
    .selectFrom('connections')
    .select('id')
    .where('user_id', '=', heir)
    .where('athlete_id', '=', before)
    .where('status', '=', 'accepted')
    .executeTakeFirst();
  if (elsewhere) return;
  await transaction
    .updateTable('users')
    .set({ my_athlete_id: athleteId })
    .where('id', '=', heir)
    .execute();
  if (!before) return;
  // It no longer is the user, which their other devices have to hear.
  await records.load([before]);
  const former = records.find('athlete', before);
  if (former) records.sendAgain(former);
}

/** Only its author deletes a plan: those that somebody leaves behind go to the athlete's owner. */
async function handOverPlans(
  { transaction, clock }: Place,
  from: string,
  { id, owner_id }: { id: string; owner_id: string },
): Promise<void> {
  await transaction
    .updateTable('records')
    .set({ owner_id, changed_at: clock.time })
    .where('type', 'in', ['training_plan', 'planned_session'])
    .where('athlete_id', '=', id)
    .where('owner_id', '=', from)
    .where('deleted_at', 'is', null)
    .execute();
}

/** Others' athletes for whom the user wrote plans. */
const plannedFor = (transaction: Transaction<Tables>, userId: string) =>
  transaction
    .selectFrom('records as plan')
    .innerJoin('records as athlete', 'athlete.id', 'plan.athlete_id')
    .select(['athlete.id', 'athlete.owner_id'])
    .distinct()
    .where('plan.type', '=', 'training_plan')
    .where('plan.owner_id', '=', userId)
    .where('plan.deleted_at', 'is', null)
    .where('athlete.type', '=', 'athlete')
    .where('athlete.owner_id', '!=', userId);

/** The account is being deleted. */
export async function leaveAllPlans(turn: Place, userId: string): Promise<void> {
  for (const athlete of await plannedFor(turn.transaction, userId).execute()) {
    await handOverPlans(turn, userId, athlete);
  }
}

/** Those for athletes whom the user may no longer edit, whatever has ended that. */
export async function leavePlans(turn: Place, access: Access): Promise<void> {
  const { transaction } = turn;
  const { userId } = access;
  // Whoever restricts the use of their data gives the coach whom they have left no plan of their own.
  const athletes = await plannedFor(transaction, userId)
    .where('athlete.id', 'not in', formerProfiles(transaction, userId))
    .execute();
  const left = athletes.filter(({ id }) => !access.canEdit('athlete', id));
  if (left.length === 0) return;
  // Nor does a restriction, which may end, take plans from their authors.
  const lasting = await loadAccess(transaction, userId, { heedsLimits: false });
  for (const athlete of left) {
    if (!lasting.canEdit('athlete', athlete.id)) await handOverPlans(turn, userId, athlete);
  }
}

const membershipPlaces = {
  athlete_team: 'team',
  event_athlete: 'event',
  athlete_equipment: 'equipment',
};

/** The coach gives up an athlete who has an account: the profile is hers from now on. */
export async function leaveAthlete(
  transaction: Transaction<Tables>,
  clock: Clock,
  records: ChangeSet,
  athleteId: string,
  coachId: string,
): Promise<void> {
  const { user_id } = await transaction
    .selectFrom('connections')
    .select('user_id')
    .where('athlete_id', '=', athleteId)
    .where('status', '=', 'accepted')
    .executeTakeFirstOrThrow();
  await handOver(transaction, records, athleteId, user_id!);
  await handOverPlans({ transaction, clock }, coachId, { id: athleteId, owner_id: user_id! });
  await transaction
    .updateTable('users')
    .set({ my_athlete_id: null })
    .where('id', '=', coachId)
    .where('my_athlete_id', '=', athleteId)
    .execute();

  // His private notes on her, and her places in his teams and events and with his rifles.
  const left = await transaction
    .selectFrom('records')
    .select(['type', 'id'])
    .where('athlete_id', '=', athleteId)
    .where('deleted_at', 'is', null)
    .where(({ and, eb, or, selectFrom }) =>
      or([
        and([
          eb('type', '=', 'diary_entry'),
          eb('scope', '=', diaryScope(athleteId, 'private', coachId)),
        ]),
        ...Object.entries(membershipPlaces).map(([type, place]) =>
          and([
            eb('type', '=', type),
            eb(
              'parent_id',
              'in',
              selectFrom('records as place')
                .select('place.id')
                .where('place.type', '=', place)
                .where('place.owner_id', '=', coachId),
            ),
          ]),
        ),
      ]),
    )
    .execute();
  for (const batch of batchesOf(left)) await records.load(batch.map(({ id }) => id));
  await records.bury(...left.map(({ type, id }) => records.find(type, id)!));
}
