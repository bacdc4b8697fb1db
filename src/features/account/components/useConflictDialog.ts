import { useState } from 'react';
import type { ConflictStrategy } from '@/server/conflictRules';
import { questionKey } from '@/server/sync/questionsOf';
import type { SyncConflict } from '@/shared/syncConflict';
import { orTell } from '@/ui/orTell';

export interface ConflictHandlers {
  /** Whoever settles a conflict takes it out of this list. */
  conflicts: readonly SyncConflict[];
  /** The conflict tells which one it is where several share an id: one record can bring several questions. */
  onResolve: (id: string, strategy: ConflictStrategy, conflict: SyncConflict) => Promise<void>;
  onResolveAll: (strategy: ConflictStrategy) => Promise<void>;
}

const ALL = 'all';

/** Which conflict is shown, and which ones are being settled. */
export function useConflictDialog({ conflicts, onResolve, onResolveAll }: ConflictHandlers) {
  // The conflict to show, and its neighbours, which follow once it is settled.
  const [wanted, setWanted] = useState<string[]>([]);
  const [running, setRunning] = useState<string[]>([]);
  const keys = conflicts.map(questionKey);
  const shown = wanted.find((key) => keys.includes(key));
  const position = shown ? keys.indexOf(shown) : 0;

  const show = (place: number) =>
    setWanted([place, place + 1, place - 1].flatMap((index) => keys[index] ?? []));

  async function run(name: string, settle: () => Promise<void>) {
    setRunning((names) => [...names, name]);
    await orTell('[ConflictResolutionModal] Failed to settle:', 'common.saveFailed', settle);
    setRunning((names) => names.filter((other) => other !== name));
  }

  return {
    position,
    show,
    isSettling: running.includes(keys[position] ?? ''),
    isSettlingAll: running.includes(ALL),
    isBusy: running.length > 0,
    settle(strategy: ConflictStrategy) {
      const conflict = conflicts[position];
      if (!conflict) return;
      show(position);
      void run(questionKey(conflict), () => onResolve(conflict.id, strategy, conflict));
    },
    settleAll: (strategy: ConflictStrategy) => run(ALL, () => onResolveAll(strategy)),
  };
}
