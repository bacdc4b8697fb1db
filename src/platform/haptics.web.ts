import type { HapticEffect, PlayHaptic } from './haptics.types';

/** Milliseconds of vibration and pause, alternating. */
const patterns: Record<HapticEffect, number[]> = {
  soft: [10],
  impactLight: [10],
  impactMedium: [20],
  impactHeavy: [35],
  selection: [5],
  effectClick: [12],
  effectDoubleClick: [12, 60, 12],
  effectHeavyClick: [40],
  notificationSuccess: [35, 60, 25],
};

export const playHaptic: PlayHaptic = (effect) => {
  // Before the first touch the browser refuses to vibrate and writes a warning.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(patterns[effect]);
};
