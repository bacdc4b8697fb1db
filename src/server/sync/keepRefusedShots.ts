import type { SyncConflict } from '@/app/shared/syncConflict';
import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { storage } from '@/data/storage/storage';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { keepRefused } from './keepRefused';

type SentSession = ShootingSession & { shots?: Shot[]; deleted?: boolean };

/**
 * Somebody recorded without a network while the right to do so was withdrawn. The server's version of
 * the session is about to replace theirs. False when there were no such shots, or nobody to keep them with.
 */
export async function keepRefusedShots(conflict: SyncConflict): Promise<boolean> {
  const { type, local, server } = conflict;
  if (type !== 'shooting_session' || !local || local.deleted || !server) return false;
  const { shots: sent = [], ...session } = local as unknown as SentSession;
  const known = new Set(((server.shots ?? []) as Shot[]).map(({ id }) => id));
  const shots = sent.filter((shot) => !shot.deleted && !known.has(shot.id));
  if (shots.length === 0) return false;
  const athletes = await storage.getAthletes();
  if (!athletes.some(({ id }) => id === session.athlete_id)) return false;
  // The same id again, should the app end before the answer is merged.
  await storage.keepRefusedShots({ ...session, id: shots[0]!.id }, shots);
  const { athlete_id: athleteId, session_date: date } = session;
  await storage.noteRefusedShooting({ athleteId, date });
  return true;
}

/** With the athlete, their sessions leave the device: such shots then stay among the refused changes. */
export async function setRefusedShotsAside(
  draft: Draft,
  leaving: readonly ShootingSession[],
): Promise<void> {
  const stored = await draft.rows('shots');
  for (const session of leaving) {
    const shots = rowsBy(stored, 'shooting_session_id', session.id);
    // Only those that were kept above are named after a shot.
    if (!shots.some(({ id }) => id === session.id)) continue;
    const { id } = session;
    const change = { type: 'shooting_session', action: 'create', id } as const;
    const refused = { ...change, data: { ...session, shots }, timestamp: new Date().toISOString() };
    await keepRefused(draft, [refused], [{ ...change, reason: 'athlete_not_found' }]);
  }
}
