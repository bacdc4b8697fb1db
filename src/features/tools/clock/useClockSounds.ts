import { useEffect, useEffectEvent } from 'react';
import { sounds } from '@/platform/sounds';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import type { ClockSettings } from './model/clockSettings';
import { type ClockSound, clockSoundAt } from './model/clockSound';
import { onSeconds } from './model/onSeconds';

// How long before its second each is sent off, to be heard on it.
const START_BEEP_LEAD_MS = 100;
const COUNTDOWN_BEEP_LEAD_MS = 50;

const kinds = {
  start: { sound: 'beep', pulse: haptics.signal },
  warning: { sound: 'longBeep', pulse: haptics.medium },
  countdown: { sound: 'tock', pulse: haptics.tick },
} as const;

/** Without settings, which are still being read, it is silent. */
export function useClockSounds(settings: ClockSettings | null, startAt: number | null): void {
  const play = useEffectEvent((second: number, isLeadOf: (sound: ClockSound) => boolean) => {
    const kind = settings && clockSoundAt(second, startAt, settings);
    // After a sleep a timer is late, and its second long over.
    if (!kind || !isLeadOf(kind) || Date.now() >= second + 1000) return;
    try {
      sounds.play(kinds[kind].sound);
    } catch (error) {
      logger.warn('[ClockScreen] Failed to play beep on phone', error);
    }
    if (settings.vibrationEnabled) kinds[kind].pulse();
  });
  useEffect(() => {
    sounds.prepare();
    const stops = [
      onSeconds(START_BEEP_LEAD_MS, (second) => play(second, (kind) => kind === 'start')),
      onSeconds(COUNTDOWN_BEEP_LEAD_MS, (second) => play(second, (kind) => kind !== 'start')),
    ];
    return () => {
      for (const stop of stops) stop();
      sounds.release();
    };
  }, []);
}
