import type { KindRules } from './kindRules';

/** Of values that a phone's health store gives. */
export const importedValue: KindRules = {
  /** A corrected one is no import any more. */
  yields: ({ source }) => source === 'health_connect',
};
