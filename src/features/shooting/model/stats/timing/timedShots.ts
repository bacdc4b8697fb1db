import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { effectiveStance, isShotHit } from '@/features/shooting/model/targetGeometry';
import { hasMeasuredSplit } from '@/features/shooting/model/timerLaps';
import { groupBy } from '@/shared/groupBy';
import { tagInterruptions } from './interruptions';

/** Targets with more shots are no bout. */
export const BOUT_SHOTS = 5;

/** A shot with a measured split. */
export interface TimedShot {
  sessionId: string;
  /** Milliseconds. */
  splitMs: number;
  shotNumber: number;
  isHit: boolean;
  inBout: boolean;
  /** From the start signal to the first shot: getting into position, not a part of the rhythm. */
  isSettle: boolean;
  stance: Stance;
  /** A stop or a word from the coach: in no average. */
  isInterruption: boolean;
}

export type UntaggedShot = Omit<TimedShot, 'isInterruption'>;

/** In the order of the sessions, targets and shots. Callers leave removed shots out. */
export function timedShots(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): TimedShot[] {
  const bySession = groupBy(shots, ({ shooting_session_id }) => shooting_session_id);
  const rows = sessions.flatMap((session) => {
    const targets = groupBy(bySession.get(session.id) ?? [], (shot) => shot.target_number ?? 0);
    return [...targets]
      .sort(([one], [other]) => one - other)
      .flatMap(([, ofTarget]) => timedShotsOfTarget(session, ofTarget));
  });
  return tagInterruptions(rows);
}

function timedShotsOfTarget(session: ShootingSession, shots: readonly Shot[]): UntaggedShot[] {
  const numberOf = (shot: Shot) => shot.shot_number ?? 0;
  const inOrder = [...shots].sort((one, other) => numberOf(one) - numberOf(other));
  const timed = inOrder.filter(hasMeasuredSplit);
  // Equal splits were shared out over the shots, not measured one by one.
  const isUniform =
    timed.length > 1 && timed.every(({ split_ms }) => split_ms === timed[0]!.split_ms);
  const sessionStance = session.stance || null;
  return timed.map((shot) => ({
    sessionId: session.id,
    splitMs: shot.split_ms!,
    shotNumber: numberOf(shot),
    isHit: isShotHit(shot, sessionStance),
    inBout: shots.length <= BOUT_SHOTS,
    isSettle: shot === inOrder[0] && !isUniform,
    stance: effectiveStance(shot.stance, sessionStance),
  }));
}

export const shotToShot = (rows: readonly TimedShot[]) => rows.filter(({ isSettle }) => !isSettle);
export const firstShots = (rows: readonly TimedShot[]) => rows.filter(({ isSettle }) => isSettle);
export const uninterrupted = (rows: readonly TimedShot[]) =>
  rows.filter(({ isInterruption }) => !isInterruption);
export const splitsOf = (rows: readonly TimedShot[]) => rows.map(({ splitMs }) => splitMs);
