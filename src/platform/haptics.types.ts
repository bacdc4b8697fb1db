export type HapticEffect =
  | 'soft'
  | 'impactMedium'
  | 'impactHeavy'
  | 'selection'
  | 'effectClick'
  | 'effectDoubleClick'
  | 'effectHeavyClick';

/** Plays at once, waits for nothing and never fails. */
export type PlayHaptic = (effect: HapticEffect) => void;
