import { rounded } from '@/shared/rounded';
import type { DryFireResult, ShootingSession } from './shootingSession';
import type { Shot, Stance } from './shot';
import { isShotHit, percentage } from './targetGeometry';

/** The plate of five targets, from left to right; true is a hit. */
export type Board = readonly boolean[];

export const DRY_FIRE_SLOTS = 5;

export interface ShotTotals {
  hits: number;
  shots: number;
  misses: number;
}

/** Whole percent; 0 without shots. */
export const accuracyOf = ({ hits, shots }: Pick<ShotTotals, 'hits' | 'shots'>) =>
  rounded(percentage(hits, shots));

type Results = readonly DryFireResult[] | null | undefined;

/** What a target needs to be scored. */
interface ScoredTarget {
  shots: readonly Shot[];
  stance: Stance;
  dryFireHits?: Board;
}

export const emptyBoard = (): boolean[] => Array(DRY_FIRE_SLOTS).fill(false);

export function toggleSlot(board: Board | null | undefined, index: number): boolean[] {
  const slots = board?.length === DRY_FIRE_SLOTS ? board : emptyBoard();
  return slots.map((isHit, slot) => (slot === index ? !isHit : isHit));
}

export function boardHitCount(board: Board | null | undefined): number {
  return board?.filter(Boolean).length ?? 0;
}

/** Which targets fell, and how many. */
export const boardText = (board: Board): string =>
  `${board.map((isHit) => (isHit ? '●' : '○')).join('')} ${boardHitCount(board)}/${board.length}`;

export function isBoardUsed(board: Board | null | undefined): board is Board {
  return Array.isArray(board) && board.length > 0;
}

export function hitsForTarget(results: Results, targetNumber: number): boolean[] | undefined {
  return results?.find((result) => result.target_number === targetNumber)?.hits;
}

export function buildDryFireResults(
  targets: readonly { targetNumber: number; dryFireHits?: Board }[],
): DryFireResult[] {
  return targets.flatMap(({ targetNumber, dryFireHits }) =>
    isBoardUsed(dryFireHits) ? { target_number: targetNumber, hits: [...dryFireHits] } : [],
  );
}

/**
 * The shots plotted on a target that its board scores only show where they landed. Beside five of them a board with one
 * hit is a slot touched by mistake, and beside any a board without a hit is one that was tapped back.
 */
export function isScoredByBoard(
  board: Board | null | undefined,
  plottedShots: number,
): board is Board {
  const hits = boardHitCount(board);
  const isTally = hits > 1 || (hits === 1 && plottedShots < DRY_FIRE_SLOTS);
  return isBoardUsed(board) && (plottedShots === 0 || isTally);
}

const usedResults = (results: Results) => (results ?? []).filter(({ hits }) => isBoardUsed(hits));

export function boardTargetNumbers(results: Results): Set<number> {
  return new Set(usedResults(results).map((result) => result.target_number));
}

function scoredResults(results: Results, shots: readonly Shot[]): readonly DryFireResult[] {
  const plotted = (target: number) => shots.filter((shot) => shot.target_number === target).length;
  return usedResults(results).filter(({ target_number, hits }) =>
    isScoredByBoard(hits, plotted(target_number)),
  );
}

export function scorableShots(shots: readonly Shot[], results: Results): readonly Shot[] {
  const onBoards = boardTargetNumbers(scoredResults(results, shots));
  return onBoards.size === 0 ? shots : shots.filter((shot) => !onBoards.has(shot.target_number));
}

const totals = (hits: number, shots: number): ShotTotals => ({ hits, shots, misses: shots - hits });

/** Beside the shots of the session a board may not count; without them each used one does. */
export function boardTotals(results: Results, shots: readonly Shot[] = []): ShotTotals {
  const scored = scoredResults(results, shots);
  const hits = scored.reduce((sum, result) => sum + boardHitCount(result.hits), 0);
  return totals(hits, scored.length * DRY_FIRE_SLOTS);
}

/** Callers leave removed shots out. */
export function sessionTotals(
  session: Pick<ShootingSession, 'dry_fire_results' | 'stance'>,
  shots: readonly Shot[],
): ShotTotals {
  const board = boardTotals(session.dry_fire_results, shots);
  const plotted = scorableShots(shots, session.dry_fire_results);
  const hits = plotted.filter((shot) => isShotHit(shot, session.stance)).length;
  return totals(board.hits + hits, board.shots + plotted.length);
}

export function combineWithBoard(targets: readonly ScoredTarget[]): ShotTotals {
  let hits = 0;
  let shots = 0;
  for (const target of targets) {
    const isOnBoard = isScoredByBoard(target.dryFireHits, target.shots.length);
    shots += isOnBoard ? DRY_FIRE_SLOTS : target.shots.length;
    hits += isOnBoard
      ? boardHitCount(target.dryFireHits)
      : target.shots.filter((shot) => isShotHit(shot, target.stance)).length;
  }
  return totals(hits, shots);
}
