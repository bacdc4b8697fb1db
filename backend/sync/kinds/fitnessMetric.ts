import { randomUUID } from 'node:crypto';
import { importedValue } from './importedValue';
import type { KindRules } from './kindRules';

const weighings = ['weight', 'body_fat'];

export const fitnessMetric: KindRules = {
  ...importedValue,
  /** Two phones can import the same value. Their stores give weighings ids of their own. */
  isSameThing({ data: one }, { data: other }) {
    if (!one.health_source_id || one.metric_type !== other.metric_type) return false;
    if (one.health_source_id === other.health_source_id) return true;
    return weighings.includes(String(one.metric_type)) && one.measured_at === other.measured_at;
  },
  /** A grave on the day that the value left: devices get a new mean for days that changed. */
  async follow({ records, clock }, saved, before) {
    if (!before || (before.scope === saved.scope && before.lookup === saved.lookup)) return;
    const id = randomUUID();
    records.put({ ...before, id, data: { id }, deleted_at: clock.time });
  },
};
