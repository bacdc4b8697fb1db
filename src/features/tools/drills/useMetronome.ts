import { useEffect } from 'react';
import { sounds } from '@/platform/sounds';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';

export interface Metronome {
  isOn: boolean;
  /** In seconds. */
  interval: number;
  vibrates: boolean;
}

/** Each change begins the rhythm anew, with a beat. */
export function useMetronome({ isOn, interval, vibrates }: Metronome): void {
  useEffect(() => {
    sounds.prepare();
    return sounds.release;
  }, []);
  useEffect(() => {
    if (!isOn) return;
    const beat = () => {
      try {
        sounds.play('beep');
      } catch (error) {
        logger.warn('[DryFiringScreen] Failed to play beep', error);
      }
      if (vibrates) haptics.tick();
    };
    logger.debug(`[DryFiringScreen] Metronome started: ${interval}s interval`);
    beat();
    const timer = setInterval(beat, interval * 1000);
    return () => clearInterval(timer);
  }, [isOn, interval, vibrates]);
}
