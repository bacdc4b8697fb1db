import { personsOf } from './personsOf';
import type { Sight } from './readAsUser';
import { batchesOf } from './records';

/** With a limit on one of these, nobody else works anything out from a person's diary. */
export const reckoningPurposes = ['analytics', 'profiling'];

/** Those of the athletes who, as persons, have set a limit on one of the purposes. */
export async function limitingAthletes(
  { transaction, access }: Pick<Sight, 'transaction' | 'access'>,
  athleteIds: readonly string[],
  purposes: readonly string[] = reckoningPurposes,
): Promise<Set<string>> {
  const anyLimit = await transaction
    .selectFrom('processing_limits')
    .select('since')
    .where('purpose', 'in', purposes)
    .limit(1)
    .executeTakeFirst();
  // Each synchronisation asks, and hardly anybody limits anything.
  if (!anyLimit) return new Set();
  const persons = await personsOf(transaction, athleteIds);
  const others = persons.filter(({ userId }) => userId !== access.userId);
  const limiting = new Set<string>();
  for (const batch of batchesOf(new Set(others.map(({ userId }) => userId)))) {
    const limits = await transaction
      .selectFrom('processing_limits')
      .select('user_id')
      .where('purpose', 'in', purposes)
      .where('user_id', 'in', batch)
      .execute();
    for (const { user_id } of limits) limiting.add(user_id);
  }
  return new Set(
    others.flatMap(({ userId, athleteId }) => (limiting.has(userId) ? athleteId : [])),
  );
}
