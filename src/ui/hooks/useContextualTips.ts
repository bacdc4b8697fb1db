/*
 * Mirrors the shared tip storage in React state. Until the first read ends the state is null and
 * no tip shows, so a dismissed one can't flash up; later changes go to the storage first and are
 * then copied here.
 */
import { useEffect, useState } from 'react';
import { tipStorage } from './tipStorage';

/** Tips that show until the user dismisses them, once and for all. */
export function useContextualTips() {
  const [seenTips, setSeenTips] = useState<ReadonlySet<string> | null>(null);
  const loading = seenTips === null;

  useEffect(() => {
    // The storage goes on changing one and the same set. React would see no change in it, hence a
    // copy each time.
    void tipStorage.load().then(() => setSeenTips(new Set(tipStorage.seenTips)));
  }, []);

  return {
    loading,
    shouldShowTip: (tip: string) => !loading && !seenTips.has(tip),
    dismissTip: async (tip: string) => {
      await tipStorage.markSeen(tip);
      setSeenTips(new Set(tipStorage.seenTips));
    },
    resetAllTips: async () => {
      await tipStorage.resetAllTips();
      setSeenTips(new Set());
    },
  };
}
