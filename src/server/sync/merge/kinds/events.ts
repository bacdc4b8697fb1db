import type { ServerMerge } from '../serverMerge';

/** Events that are seen only through an athlete come as one list of ids: others of that kind are gone. */
export async function mergeEvents(merging: ServerMerge): Promise<Set<string>> {
  const gone = await merging.merge('events', 'events');
  const { derived_event_ids } = merging.changes;
  if (!Array.isArray(derived_event_ids)) return gone;
  const listed = new Set(derived_event_ids);
  const unlisted = (await merging.draft.rows('events')).filter(
    (event) => event.is_derived === true && !listed.has(event.id),
  );
  for (const { id } of unlisted) gone.add(id);
  await merging.drop('events', 'id', gone);
  return gone;
}
