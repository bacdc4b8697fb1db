import { useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useToday } from '@/ui/hooks/useToday';
import type { CoachBoard } from '../model/readinessBoard';
import { loadBoard } from './loadBoard';
import { indexRowsByAthlete } from './signals';

/**
 * For screens that show a little of the board among other things: a failure is not worth a word there.
 * `board` is undefined until it was asked for, then null until there is one of today.
 */
export function useTodaysBoard(screen: string, isWanted = true) {
  const canAsk = useStore((state) => state.isOnline && state.isAuthenticated) && isWanted;
  const today = useToday();
  const changedBySyncAt = useSeenState((state) => state.changedBySyncAt);
  const [held, setHeld] = useState<{ day: string; board: CoachBoard | null }>();

  const load = useSteadyHandler(async () => {
    if (!canAsk) return;
    setHeld((before) => before ?? { day: today, board: null });
    try {
      const board = await loadBoard();
      setHeld((before) => ({ day: today, board: withHeldRows(board, before?.board) }));
    } catch (error) {
      logger.debug(`[${screen}] Board unavailable:`, error);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new day has another board, and so have new records
  useEffect(() => void load(), [load, canAsk, today, changedBySyncAt]);

  return { board: held && (held.day === today ? held.board : null), load };
}

/** An athlete of whom both tell the same stays the same object, so that their row can rest. */
function withHeldRows(board: CoachBoard | null, before: CoachBoard | null | undefined) {
  const held = indexRowsByAthlete(before);
  const rows = board?.rows?.map((row) => {
    const heldRow = held.get(row.athlete_id);
    return JSON.stringify(heldRow) === JSON.stringify(row) ? heldRow! : row;
  });
  return board && rows ? { ...board, rows } : board;
}
