import type { KindRules } from './kindRules';

export const athleteAvailability: KindRules = {
  /** Devices send whole rows, and one that hides the reason would wipe it out. */
  restoreFields(_push, item, stored) {
    if (stored && item.state === 'unavailable') {
      Object.assign(item, stored.data, { ends_on: item.ends_on });
    }
  },
};
