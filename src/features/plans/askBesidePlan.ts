import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { i18n } from '@/i18n';
import { formatDate } from '@/shared/dateFormat';
import { confirm } from '@/shared/dialogs';
import { snapToWeekStart } from '@/shared/weeks';
import type { PlanAssignment } from './assignPlan';
import { hasPlanRunning } from './model/hasPlanRunning';
import { plansToDeactivateForAttach } from './model/planStatus';

/** Whether the user wants these athletes to get a plan although some have one already. */
export async function askBesidePlan(assignments: readonly PlanAssignment[]): Promise<boolean> {
  const { athletes, trainingPlans, user } = useStore.getState();
  const namesOf = (some: readonly PlanAssignment[]) =>
    some
      .map(({ athleteId }) => athleteName(rowsBy(athletes, 'id', athleteId)[0] ?? {}))
      .map((name) => name || i18n.t('common.unknown'))
      .join(', ');
  const busy = assignments.filter(({ athleteId, startDate }) =>
    hasPlanRunning(trainingPlans, athleteId, startDate),
  );
  if (busy.length === 0) return true;
  const losesPlan = ({ athleteId }: PlanAssignment) =>
    plansToDeactivateForAttach(trainingPlans, athleteId).length > 0;
  const replaced = busy.filter(losesPlan);
  const kept = busy.filter((assignment) => !losesPlan(assignment));
  const firstDay = ({ startDate }: PlanAssignment) =>
    snapToWeekStart(startDate, user?.week_start_day);
  const messages = [...new Set(replaced.map(firstDay))].map((day) =>
    i18n.t('trainingPlans.assign.activeEnds', {
      names: namesOf(replaced.filter((assignment) => firstDay(assignment) === day)),
      date: formatDate(day),
    }),
  );
  if (replaced.length > 0) messages.push(i18n.t('trainingPlans.assign.canActivateAgain'));
  if (kept.length > 0) {
    messages.push(i18n.t('trainingPlans.assign.conflictMessage', { names: namesOf(kept) }));
  }
  return confirm({
    title: i18n.t('trainingPlans.assign.conflictTitle'),
    message: messages.join('\n\n'),
    confirmText: i18n.t('trainingPlans.assign.attachAnyway'),
  });
}
