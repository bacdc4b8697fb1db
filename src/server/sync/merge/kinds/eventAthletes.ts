import { noteRemovedEntries } from '@/data/storage/removedEntries';
import type { ServerMerge } from '../serverMerge';

export async function mergeEventAthletes(merging: ServerMerge): Promise<Set<string>> {
  const { draft } = merging;
  const before = await draft.rows('eventAthletes');
  const gone = await merging.merge('event_athletes', 'eventAthletes');
  await noteRemovedEntries(
    draft,
    before.filter(({ id }) => gone.has(id)),
  );
  return gone;
}
