export type HapticEffect =
  | 'soft'
  | 'impactLight'
  | 'impactMedium'
  | 'impactHeavy'
  | 'selection'
  | 'effectClick'
  | 'effectDoubleClick'
  | 'effectHeavyClick'
  | 'notificationSuccess';

/** Plays at once, waits for nothing and never fails. */
export type PlayHaptic = (effect: HapticEffect) => void;
