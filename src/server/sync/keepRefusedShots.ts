import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import type { FormerValues } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { freeTexts } from '@/shared/bothTexts';
import type { SyncConflict } from '@/shared/syncConflict';
import { keepRefused } from './keepRefused';

type SentSession = ShootingSession & { shots?: Shot[]; deleted?: boolean; former?: FormerValues };

/**
 * Somebody recorded without a network while the right to do so was withdrawn. The server's version of
 * the session is about to replace theirs. False when there were no such shots, or nobody to keep them with.
 */
export async function keepRefusedShots(conflict: SyncConflict): Promise<boolean> {
  const { type, local, server } = conflict;
  if (type !== 'shooting_session' || !local || local.deleted || !server) return false;
  const { shots: sent = [], former, ...session } = local as unknown as SentSession;
  const known = new Set(((server.shots ?? []) as Shot[]).map(({ id }) => id));
  const shots = sent.filter((shot) => !shot.deleted && !known.has(shot.id));
  if (shots.length === 0) return false;
  const athletes = await storage.getAthletes();
  if (!athletes.some(({ id }) => id === session.athlete_id)) return false;
  // What others wrote stays in the server's version.
  const isOwn = ([field]: [string, unknown]) => !former || field in former || !freeTexts.has(field);
  const own = Object.fromEntries(Object.entries(session).filter(isOwn)) as typeof session;
  // The same id again, should the app end before the answer is merged.
  await storage.keepRefusedShots({ ...own, id: shots[0]!.id }, shots);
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
    const ref = { type: 'shooting_session', id: session.id };
    const refused = {
      ...ref,
      action: 'create' as const,
      data: { ...session, shots },
      // All of it was written here, also in fields that only a newer app knows.
      former: Object.fromEntries(Object.keys(session).map((field) => [field, [null]])),
      timestamp: new Date().toISOString(),
    };
    await keepRefused(draft, [refused], [{ ...ref, reason: 'athlete_not_found' }]);
  }
}
