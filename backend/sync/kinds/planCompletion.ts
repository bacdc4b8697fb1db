import { joinLogs } from '../joinLogs';
import type { KindRules } from './kindRules';

export const planCompletion: KindRules = {
  /** Of two logs the later one stays. */
  async replacesFirst(_push, _record, first, madeAt) {
    return typeof madeAt === 'string' && madeAt > String(first.data.updated_at);
  },

  joinTwins: joinLogs,
};
