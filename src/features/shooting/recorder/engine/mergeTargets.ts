import { generateId } from '@/shared/ids';
import { blankTarget, isSameTarget, type RecorderTarget } from './recorderTarget';
import { asNewSession } from './targetEdits';

interface StoreChanges {
  /** The targets of sessions that are new or were changed elsewhere. */
  fresh: ReadonlyMap<string, readonly RecorderTarget[]>;
  gone: ReadonlySet<string>;
  /** Of those that are gone, the ones that go on under another id. */
  renewed: ReadonlyMap<string, string>;
  isStored: (sessionId: string) => boolean;
}

/** Brings the store's changes into a list that somebody is looking at. */
export function mergeTargets(
  targets: readonly RecorderTarget[],
  current: RecorderTarget,
  { fresh, gone, renewed, isStored }: StoreChanges,
): { targets: RecorderTarget[]; currentIndex: number } {
  const placed = new Set<string>();
  let shown = current;
  const next = targets.flatMap((target) => {
    const { sessionId } = target;
    const newId = renewed.get(sessionId);
    if (newId) {
      const renamed = asNewSession(target, newId);
      if (target === current) shown = renamed;
      return renamed;
    }
    if (gone.has(sessionId)) return [];
    const changed = fresh.get(sessionId);
    if (!changed) return target;
    if (changed.length === 0 && (target === current || target.shots.length === 0)) {
      return { ...target, shots: [] };
    }
    if (placed.has(sessionId)) return [];
    placed.add(sessionId);
    return changed;
  });
  const added = [...fresh].flatMap(([id, own]) => (placed.has(id) ? [] : own));
  // New ones stand before what has been begun here.
  const begun = next.findIndex((target) => !isStored(target.sessionId));
  next.splice(begun < 0 ? next.length : begun, 0, ...added);
  const index = next.findIndex((target) => isSameTarget(target, shown));
  if (index >= 0) return { targets: next, currentIndex: index };
  // Deleted or moved elsewhere, or only begun here: the next shot must not fall on its neighbour.
  const open = gone.has(current.sessionId)
    ? blankTarget(generateId(), current)
    : { ...current, shots: [] };
  return { targets: [...next, open], currentIndex: next.length };
}
