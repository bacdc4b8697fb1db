import { rowsBy } from '@/data/rows';
import { boardTargetNumbers } from './model/dryFireBoard';
import { filterLiveSessions } from './model/liveSessions';
import type { ShootingSession } from './model/shootingSession';
import type { Shot } from './model/shot';

export const liveShots = (shots: readonly Shot[], sessionId: string) =>
  rowsBy(shots, 'shooting_session_id', sessionId).filter(({ deleted_at }) => !deleted_at);

/** One of which all shots were taken back says nothing any more. */
export const isRecordedSession = (
  { id, notes, dry_fire_results }: ShootingSession,
  shots: readonly Shot[],
): boolean =>
  rowsBy(shots, 'shooting_session_id', id).some(({ deleted_at }) => !deleted_at) ||
  boardTargetNumbers(dry_fire_results).size > 0 ||
  Boolean(notes);

/** Without deleted and empty ones. */
export const recordedSessions = (
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): ShootingSession[] =>
  filterLiveSessions(sessions).filter((session) => isRecordedSession(session, shots));
