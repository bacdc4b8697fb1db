import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef, useState } from 'react';
import { logger } from '@/shared/logger';
import { loadEntries } from '../loadEntries';

/** Asks for what others wrote each time the screen is seen again; what is here shows meanwhile. */
export function useDiaryLoad(athleteId: string) {
  const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
  const running = useRef<Promise<boolean>>(null);
  const load = useCallback(() => {
    const run = async () => {
      setState((before) => (before === 'failed' ? 'loading' : before));
      let hasLoaded = true;
      try {
        await loadEntries(athleteId);
      } catch (error) {
        logger.warn('[AthleteDiaryScreen] Failed to load entries:', error);
        hasLoaded = false;
      }
      running.current = null;
      setState(hasLoaded ? 'loaded' : 'failed');
      return hasLoaded;
    };
    running.current ??= run();
    return running.current;
  }, [athleteId]);
  useFocusEffect(useCallback(() => void load(), [load]));
  return { state, load };
}
