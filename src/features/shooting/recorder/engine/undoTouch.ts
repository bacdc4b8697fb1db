import { boardHitCount, toggleSlot } from '../../model/dryFireBoard';
import type { Shot } from '../../model/shot';
import { pruneSplitsForRemovedShots, renumberShots, withTotals } from '../../model/timerLaps';
import type { RecorderTarget } from './recorderTarget';
import { withLaps, withMovedShot, withoutShot } from './targetEdits';

/** What a finger did to a target, with what it takes to undo it: other edits may have followed. */
export type Touch =
  | { kind: 'shot'; shotId: string }
  | { kind: 'move'; shotId: string; from: Pick<Shot, 'position_x' | 'position_y'> }
  /** Removed shots stay removed everywhere: it comes back as another one. */
  | { kind: 'removal'; shotId: string; nextId: string; before: RecorderTarget }
  | { kind: 'board'; slot: number; before: RecorderTarget; lapId: string | undefined };

/** The target without the touch; null when what was touched is no longer there. */
export function withoutTouch(target: RecorderTarget, touch: Touch): RecorderTarget | null {
  if (touch.kind === 'board') {
    const hits = toggleSlot(target.dryFireHits, touch.slot);
    const isUnused = !touch.before.dryFireHits && boardHitCount(hits) === 0;
    const untouched = { ...target, dryFireHits: isUnused ? undefined : hits };
    return touch.lapId && target.splits
      ? withLaps(untouched, pruneSplitsForRemovedShots(target.splits, [touch.lapId]))
      : untouched;
  }
  if (touch.kind === 'removal') return withShotBack(target, touch);
  if (!target.shots.some(({ id }) => id === touch.shotId)) return null;
  if (touch.kind === 'shot') return withoutShot(target, touch.shotId);
  const { position_x, position_y } = touch.from;
  return withMovedShot(target, touch.shotId, position_x, position_y);
}

/** With its lap. */
function withShotBack(
  target: RecorderTarget,
  { before, shotId, nextId: id }: Extract<Touch, { kind: 'removal' }>,
) {
  const place = before.shots.findIndex((shot) => shot.id === shotId);
  const shot = { ...before.shots[place]!, id, shooting_session_id: target.sessionId };
  const shots = renumberShots(inserted(target.shots, place, shot));
  const { splits = [] } = before;
  const lapPlace = splits.findIndex((lap) => lap.shotId === shotId);
  if (lapPlace < 0) return { ...target, shots };
  const laps = inserted(target.splits ?? [], lapPlace, { ...splits[lapPlace]!, shotId: id });
  return withLaps({ ...target, shots }, withTotals(laps));
}

const inserted = <Item>(items: readonly Item[], place: number, item: Item): Item[] => [
  ...items.slice(0, place),
  item,
  ...items.slice(place),
];
