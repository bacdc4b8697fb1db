import type { SyncConflict } from '@/app/shared/syncConflict';
import { storage } from '@/data/storage/storage';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';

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
  // The same id again, should the app end before the answer is merged.
  await storage.keepRefusedShots({ ...session, id: shots[0]!.id }, shots);
  const { athlete_id: athleteId, session_date: date } = session;
  await storage.noteRefusedShooting({ athleteId, date });
  return true;
}
