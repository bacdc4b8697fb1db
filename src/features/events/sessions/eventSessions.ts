import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import { liveShots } from '@/features/shooting/liveShots';
import { boardTargetNumbers, sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import { inOrderShot } from '@/features/shooting/model/sessionOrder';
import type {
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Stance } from '@/features/shooting/model/shot';

export interface SessionFigures {
  sessions: number;
  targets: number;
  shots: number;
  hits: number;
}

export interface EventSession {
  session: ShootingSession;
  /** Null where nothing was shot yet. */
  stance: Stance | null;
  figures: SessionFigures;
}

/** What was shot at an event, the latest first. */
export function eventSessions(
  { shootingSessions, shots }: Pick<AppState, 'shootingSessions' | 'shots'>,
  eventId: string,
): EventSession[] {
  return filterLiveSessions(rowsBy(shootingSessions, 'event_id', eventId))
    .sort((one, other) => inOrderShot(other, one))
    .map((session) => {
      const fallen = liveShots(shots, session.id);
      const stance = session.stance ?? fallen[0]?.stance ?? null;
      const targets = new Set(fallen.map((shot) => shot.target_number));
      for (const target of boardTargetNumbers(session.dry_fire_results)) targets.add(target);
      const totals = sessionTotals({ ...session, stance }, fallen);
      return {
        session,
        stance,
        figures: { sessions: 1, targets: targets.size, shots: totals.shots, hits: totals.hits },
      };
    });
}

/** Of all sessions, or of those of one type. */
export function sumFigures(
  sessions: readonly EventSession[],
  type?: ShootingSessionType,
): SessionFigures {
  const sum: SessionFigures = { sessions: 0, targets: 0, shots: 0, hits: 0 };
  for (const { session, figures } of sessions) {
    if (type && session.type !== type) continue;
    for (const key of Object.keys(sum) as (keyof SessionFigures)[]) sum[key] += figures[key];
  }
  return sum;
}
