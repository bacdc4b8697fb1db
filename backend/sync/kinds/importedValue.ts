import type { KindRules } from './kindRules';

/** Of values that a phone's health store gives. */
export const importedValue: KindRules = {
  /** A corrected one is no import any more, and none has new notes. */
  yields: ({ source, notes }, stored) =>
    source === 'health_connect' && (!notes || notes === stored.notes),
};
