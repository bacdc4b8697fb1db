import { playHaptic } from '@/platform/haptics';

/** One feel for each kind of moment, the same on every screen. */
export const haptics = {
  /** Ordinary taps; grabbing a slider's handle. */
  light: () => playHaptic('soft'),
  soft: () => playHaptic('soft'),
  /** Weightier actions: a session starts, a log-in, a long press. */
  medium: () => playHaptic('impactMedium'),
  heavy: () => playHaptic('impactHeavy'),
  /** With the ticks of a clock, and with the moment that they lead to. */
  tick: () => playHaptic('impactLight'),
  signal: () => playHaptic('notificationSuccess'),
  /** Picking an option from a set. */
  selection: () => playHaptic('selection'),
  /** After a save or another action succeeded. */
  success: () => playHaptic('effectClick'),
  rigid: () => playHaptic('effectClick'),
  /** Before a destructive action, and when a form rejects its input. */
  warning: () => playHaptic('effectDoubleClick'),
  /** A save or another action failed. */
  error: () => playHaptic('effectHeavyClick'),
};
