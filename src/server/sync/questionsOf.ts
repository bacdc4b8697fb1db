import { fieldsWith } from '@/shared/fieldsWith';
import { groupBy } from '@/shared/groupBy';
import { kindOfType } from '@/shared/recordKinds';
import type { SyncConflict } from '@/shared/syncConflict';

/** Each contested field is a question of its own, together with those that only make sense with it. */
export function questionsOf(conflict: SyncConflict): SyncConflict[] {
  const { type, fields, local = {}, server = {} } = conflict;
  if (!fields) return [conflict];
  const kind = kindOfType.get(type);
  const groupOf = (field: string) => fieldsWith(field, kind, [local, server])[0];
  const former = Object.entries({ ...(local.former as object | undefined) });
  return [...groupBy(fields, groupOf).values()].map((group) => {
    // The notes of a completion go to the server under a second name, too, which no question shows.
    const isOwn = (field: string) => group.includes(field === 'athlete_notes' ? 'notes' : field);
    const own = Object.fromEntries(former.filter(([field]) => isOwn(field)));
    return { ...conflict, fields: group, local: { ...local, former: own } };
  });
}

/** Tells a question from the others of its record. */
export const questionKey = ({ type, id, fields = [] }: SyncConflict) =>
  [type, id, ...fields].join(':');
