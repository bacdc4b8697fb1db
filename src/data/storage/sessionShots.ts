import type { Shot } from '@/features/shooting/model/shot';

/**
 * Shots travel only inside their session's change: the live ones, then the removed ones that the
 * server still has to hear of.
 */
export function pushedShots(
  live: readonly Shot[],
  removed: readonly Shot[],
): (sessionId: string) => Shot[] {
  const liveBySession = bySession(live.filter((shot) => !shot.deleted));
  const removedBySession = bySession(removed);
  return (sessionId) => {
    const shots = liveBySession.get(sessionId) ?? [];
    const ids = new Set(shots.map((shot) => shot.id));
    const gone = removedBySession.get(sessionId) ?? [];
    return [...shots, ...gone.filter((shot) => !ids.has(shot.id))];
  };
}

function bySession(shots: readonly Shot[]): Map<string, Shot[]> {
  const groups = new Map<string, Shot[]>();
  for (const shot of shots) {
    const group = groups.get(shot.shooting_session_id);
    if (group) group.push(shot);
    else groups.set(shot.shooting_session_id, [shot]);
  }
  return groups;
}
