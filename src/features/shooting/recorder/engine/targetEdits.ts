import { generateId } from '@/shared/ids';
import type { Shot } from '../../model/shot';
import {
  nextShotNumber,
  pruneSplitsForRemovedShots,
  renumberShots,
  type TimerSplit,
  totalFromSplits,
} from '../../model/timerLaps';
import type { RecorderTarget } from './recorderTarget';

// Each gives the target as it is after the edit.

const withinReach = (position: number) => Math.min(150, Math.max(-50, position));

export function newShot(target: RecorderTarget, x: number, y: number): Shot {
  return {
    id: generateId(),
    shooting_session_id: target.sessionId,
    target_number: target.targetNumber,
    shot_number: nextShotNumber(target.shots),
    position_x: withinReach(x),
    position_y: withinReach(y),
    stance: target.stance,
    wind: target.wind ?? 0,
    wind_horizontal: target.correctionHorizontal ?? 0,
    wind_vertical: target.correctionVertical ?? 0,
    split_ms: null,
    synced_at: null,
  };
}

export function withMovedShot(
  target: RecorderTarget,
  shotId: string,
  x: number,
  y: number,
): RecorderTarget {
  const place = { position_x: withinReach(x), position_y: withinReach(y) };
  return {
    ...target,
    shots: target.shots.map((shot) => (shot.id === shotId ? { ...shot, ...place } : shot)),
  };
}

export function withoutShot(target: RecorderTarget, shotId: string): RecorderTarget {
  const shots = renumberShots(target.shots.filter((shot) => shot.id !== shotId));
  return target.splits
    ? withLaps({ ...target, shots }, pruneSplitsForRemovedShots(target.splits, [shotId]))
    : { ...target, shots };
}

export function withLaps(target: RecorderTarget, splits: readonly TimerSplit[]): RecorderTarget {
  return { ...target, splits, elapsedMs: totalFromSplits(splits) };
}

export function withLap(target: RecorderTarget, split: number, shotId?: string): RecorderTarget {
  const total = (target.elapsedMs ?? 0) + split;
  const lap = shotId === undefined ? { total, split } : { total, split, shotId };
  return withLaps(target, [...(target.splits ?? []), lap]);
}

/** Wind and corrections are also written on each shot. */
export function withConditions(
  target: RecorderTarget,
  conditions: Pick<RecorderTarget, 'wind' | 'correctionHorizontal' | 'correctionVertical'>,
): RecorderTarget {
  const next = { ...target, ...conditions };
  const written: Partial<Shot> = {
    ...('wind' in conditions && { wind: next.wind }),
    ...('correctionHorizontal' in conditions && { wind_horizontal: next.correctionHorizontal }),
    ...('correctionVertical' in conditions && { wind_vertical: next.correctionVertical }),
  };
  return { ...next, shots: target.shots.map((shot) => ({ ...shot, ...written })) };
}

/** The number it has within its session. */
export function withTargetNumber(target: RecorderTarget, targetNumber: number): RecorderTarget {
  if (target.targetNumber === targetNumber) return target;
  const shots = target.shots.map((shot) => ({ ...shot, target_number: targetNumber }));
  return { ...target, targetNumber, shots };
}

export function withSession(target: RecorderTarget, sessionId: string): RecorderTarget {
  const shots = target.shots.map((shot) => ({ ...shot, shooting_session_id: sessionId }));
  return { ...target, sessionId, shots };
}

/** The same recording as a session that the server has never seen. */
export function asNewSession(target: RecorderTarget, sessionId: string): RecorderTarget {
  const shotIds = target.shots.map(({ id }) => id);
  return withSession(withNewShotIds(target, shotIds), sessionId);
}

/** Removed shots stay removed everywhere: one that comes back is another one. */
export function withNewShotIds(target: RecorderTarget, shotIds: readonly string[]): RecorderTarget {
  const ids = new Map(shotIds.map((id) => [id, generateId()]));
  return {
    ...target,
    shots: target.shots.map((shot) => ({ ...shot, id: ids.get(shot.id) ?? shot.id })),
    splits: target.splits?.map((lap) =>
      lap.shotId && ids.has(lap.shotId) ? { ...lap, shotId: ids.get(lap.shotId) } : lap,
    ),
  };
}
