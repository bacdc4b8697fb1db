import { groupBy } from '@/shared/groupBy';
import { median, medianDeviation } from '@/shared/median';
import type { TimedShot, UntaggedShot } from './timedShots';

/** Longer ones are interruptions whatever is usual. Milliseconds. */
export const MAX_SHOT_TO_SHOT_MS = 30_000;
export const MAX_MOUNT_MS = 60_000;
/** So many times the usual split is an interruption. */
export const INTERRUPTION_MEDIAN_MULTIPLE = 4;

/** So many deviations from the usual split, where the splits are enough and differ enough to tell. */
export const INTERRUPTION_K = 5;
export const MIN_INTERRUPTION_POPULATION = 8;
export const INTERRUPTION_MAD_FLOOR_MS = 400;

/** What is usual for one kind of split in one stance. */
interface InterruptionYardstick {
  medianMs: number;
  /** Null where it would tell nothing. */
  deviationMs: number | null;
}

function interruptionYardstick(splits: readonly number[]): InterruptionYardstick {
  const medianMs = median(splits);
  const deviationMs = medianDeviation(splits, medianMs);
  const tells =
    splits.length >= MIN_INTERRUPTION_POPULATION && deviationMs >= INTERRUPTION_MAD_FLOOR_MS;
  return { medianMs, deviationMs: tells ? deviationMs : null };
}

function isInterruption(
  splitMs: number,
  ceilingMs: number,
  { medianMs, deviationMs }: InterruptionYardstick,
): boolean {
  return (
    splitMs > ceilingMs ||
    splitMs > medianMs * INTERRUPTION_MEDIAN_MULTIPLE ||
    // A split far too short is no shot of the rhythm either.
    (deviationMs !== null && Math.abs(splitMs - medianMs) / deviationMs > INTERRUPTION_K)
  );
}

/** Each split is judged by those of its own kind and stance, itself included. */
export function tagInterruptions(rows: readonly UntaggedShot[]): TimedShot[] {
  const groupOf = ({ isSettle, stance }: UntaggedShot) => `${isSettle} ${stance}`;
  const yardsticks = new Map(
    [...groupBy(rows, groupOf)].map(([group, own]) => [
      group,
      interruptionYardstick(own.map(({ splitMs }) => splitMs)),
    ]),
  );
  return rows.map((row) => {
    const ceilingMs = row.isSettle ? MAX_MOUNT_MS : MAX_SHOT_TO_SHOT_MS;
    const yardstick = yardsticks.get(groupOf(row))!;
    return { ...row, isInterruption: isInterruption(row.splitMs, ceilingMs, yardstick) };
  });
}
