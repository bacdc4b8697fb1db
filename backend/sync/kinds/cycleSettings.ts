import type { KindRules } from './kindRules';

/** They have their athlete's id. After a withdrawn consent was given anew there is no other one to take. */
export const cycleSettings: KindRules = {
  beginsAnew: ({ revision }) => !revision,
};
