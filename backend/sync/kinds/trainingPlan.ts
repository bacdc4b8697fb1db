import { endOfPlan, joinWeeks } from '../joinRows';
import { liveSessionIds, mergeWeeks } from '../nestedRows';
import { kindOfType } from '../recordKinds';
import { refusalFor } from '../rights';
import type { KindRules } from './kindRules';

export const trainingPlan: KindRules = {
  async prepare({ records }, items) {
    await records.load(items.flatMap(liveSessionIds));
  },

  /** Else anybody could write to everybody's devices. */
  restoreFields(_push, item, stored) {
    item.is_public = stored?.data.is_public ?? false;
  },

  fillData({ clock }, data, { weeks }, stored) {
    data.weeks = mergeWeeks(stored?.data.weeks, weeks, clock.time);
  },

  joinRows(joined, item, stored, { weeks: former }, isNews) {
    let { weeks, isContested, hasLostWeek } = joinWeeks(stored.weeks, item.weeks, former);
    const isOpen = isContested && isNews();
    // Half of such a change would leave weeks without their sessions.
    if (isOpen && hasLostWeek) return ['weeks'];
    if (isOpen) ({ weeks, hasLostWeek } = joinWeeks(stored.weeks, item.weeks, former, true));
    if (isOpen && hasLostWeek) return ['weeks'];
    joined.weeks = weeks;
    const isMoved = joined.start_date !== stored.start_date;
    // However many have added a week.
    if (isMoved || former.length > 0) joined.end_date = endOfPlan(joined);
    return isOpen ? ['weeks'] : [];
  },

  /** Each planned session has a row of its own, so that completions find their plan and go with their session. */
  async follow({ records, access }, plan) {
    const live = new Set(liveSessionIds(plan.data));
    const kind = kindOfType.get('training_plan')!;
    for (const id of live) {
      const known = records.find('planned_session', id);
      if (known?.parent_id === plan.id && !known.deleted_at) continue;
      // It may come from another plan, but not from one that the user can't change.
      if (
        known ? refusalFor(kind, access, known, known, true) : records.isTaken(id, access.userId)
      ) {
        continue;
      }
      records.put({ ...plan, type: 'planned_session', id, parent_id: plan.id, data: {} });
    }
    const stored = await records.childrenOf([plan]);
    await records.bury(...stored.filter(({ id }) => !live.has(id)));
  },

  async giveBack({ records }, plan) {
    return records.childrenOf(await records.childrenOf([plan]));
  },
};
