import { type ImportedList, noteDeletedElsewhere } from '@/data/storage/healthImports';
import { recordKinds } from '@/shared/recordKinds';
import { isTombstone } from '../../wireForms';
import type { ServerMerge } from '../serverMerge';

/** What another device deleted must not come back with this one's next import. */
export const mergeImported = (name: ImportedList) => async (merging: ServerMerge) => {
  const { list, type } = recordKinds[name];
  const gone = await merging.merge(list, name);
  // A bare id was erased with a consent, which may be given again.
  const deleted = merging
    .received(list, type)
    .filter((row) => isTombstone(row) && typeof row.athlete_id === 'string' && !row.gave_way);
  await noteDeletedElsewhere(merging.draft, name, deleted as never);
  return gone;
};
