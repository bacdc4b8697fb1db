import type { KindRules } from './kindRules';

export const diaryActivity: KindRules = {
  /** Two devices can import the same workout, each under an id of its own. */
  isSameThing: () => true,
};
