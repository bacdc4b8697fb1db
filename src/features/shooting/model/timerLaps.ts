import type { Shot, Stance } from './shot';
import { effectiveStance } from './targetGeometry';

/** One lap of the shot timer, in milliseconds. */
export interface TimerSplit {
  /** From the start of the timing to the end of this lap. */
  total: number;
  split: number;
  /** The shot it belongs to. A lap of the board carries an id that names no shot. */
  shotId?: string;
}

type Laps = readonly TimerSplit[];

export function hasMeasuredSplit({ split_ms }: Pick<Shot, 'split_ms'>): boolean {
  return (split_ms ?? 0) > 0;
}

/** Untagged laps go out in order; a tagged one waits for its shot, a spare one goes to the next. */
export function pairSplitsToShots(shots: readonly Shot[], laps: Laps = []): Shot[] {
  const places = new Map<string, number>();
  shots.forEach(({ id }, place) => {
    if (!places.has(id)) places.set(id, place);
  });
  const placeOf = ({ shotId }: TimerSplit) =>
    shotId === undefined ? -1 : (places.get(shotId) ?? null);
  // Laps of the board and of removed shots belong to nobody.
  const left = laps.filter((lap) => placeOf(lap) !== null);
  let next = 0;
  return shots.map((shot, place) => {
    const lap = left[next];
    if (!lap || placeOf(lap)! > place) return { ...shot, split_ms: null };
    next += 1;
    return { ...shot, split_ms: lap.split };
  });
}

/** The laps that the shots of a stored target carry. */
export function lapsOfShots(shots: readonly Shot[]): TimerSplit[] {
  let total = 0;
  return shots.filter(hasMeasuredSplit).map((shot) => {
    total += shot.split_ms!;
    return { total, split: shot.split_ms!, shotId: shot.id };
  });
}

/** Later laps keep their length, and the totals shrink by what is gone. */
export function pruneSplitsForRemovedShots<Given extends Laps | null | undefined>(
  laps: Given,
  removedIds: readonly string[],
): Given | TimerSplit[] {
  const kept = laps?.filter(({ shotId }) => !shotId || !removedIds.includes(shotId)) ?? [];
  return kept.length === (laps?.length ?? 0) ? laps : withTotals(kept);
}

/** Each lap with the time since the start, after others came or went. */
export function withTotals(laps: Laps): TimerSplit[] {
  let total = 0;
  return laps.map((lap) => {
    total += lap.split;
    return { ...lap, total };
  });
}

/** The time of the removed lap joins the next one; without the first lap the run starts later. */
export function withoutLap(laps: Laps, index: number): TimerSplit[] {
  const start = index === 0 ? (laps[0]?.total ?? 0) : 0;
  let before = 0;
  return laps
    .filter((_, place) => place !== index)
    .map((lap) => {
      const total = lap.total - start;
      const split = total - before;
      before = total;
      return { ...lap, total, split };
    });
}

export function totalFromSplits(laps: Laps | null | undefined): number {
  return laps?.at(-1)?.total ?? 0;
}

export function renumberShots(shots: readonly Shot[]): Shot[] {
  return shots.map((shot, index) => ({ ...shot, shot_number: index + 1 }));
}

export function nextShotNumber(shots: readonly Shot[]): number {
  return shots.reduce((highest, shot) => Math.max(highest, shot.shot_number), 0) + 1;
}

export function stanceForTargetShots(
  shots: readonly Shot[],
  sessionStance?: Stance | null,
): Stance {
  return effectiveStance(shots[0]?.stance, sessionStance);
}

export function withStance<Target extends { stance: Stance; shots: readonly Shot[] }>(
  target: Target,
  stance: Stance,
): Target {
  return { ...target, stance, shots: target.shots.map((shot) => ({ ...shot, stance })) };
}
