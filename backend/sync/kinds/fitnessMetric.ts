import { randomUUID } from 'node:crypto';
import type { KindRules } from './kindRules';

export const fitnessMetric: KindRules = {
  /** A grave on the day that the value left: devices get a new mean for days that changed. */
  async follow({ records, clock }, saved, before) {
    if (!before || (before.scope === saved.scope && before.lookup === saved.lookup)) return;
    const id = randomUUID();
    records.put({ ...before, id, data: { ...before.data, id }, deleted_at: clock.time });
  },
};
