import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { daysBetween } from '@/shared/days';
import { confirm } from '@/shared/dialogs';
import { isLogged } from '../model/planCompletion';
import type { TrainingPlan } from '../model/trainingPlan';
import { planDays } from '../savePlan';
import type { PlanFields } from './planFields';

/**
 * A week that is added, moved or removed shifts those behind it, and another start shifts all: what was logged
 * would count on other days without a word.
 */
export async function askToMoveLogs(
  shown: TrainingPlan | undefined,
  { weeks, start_date }: Pick<PlanFields, 'weeks' | 'start_date'>,
): Promise<boolean> {
  if (!shown?.start_date || !start_date) return true;
  const { getCompletionForSession } = useStore.getState();
  const start = planDays({ start_date }, start_date !== shown.start_date).start_date ?? start_date;
  const shift = daysBetween(shown.start_date, start) / 7;
  const numbers = new Map(shown.weeks?.map(({ id, week_number }) => [id, week_number]));
  const moved = weeks.filter(({ id }, place) => {
    const before = numbers.get(id);
    return before !== undefined && before !== place + 1 + shift;
  });
  const count = moved
    .flatMap(({ sessions }) => sessions)
    .filter(({ id }) => isLogged(getCompletionForSession(id)?.status)).length;
  return (
    count === 0 ||
    confirm({
      title: i18n.t('trainingPlans.editPlan'),
      message: i18n.t('trainingPlans.movesLogs', { count }),
      confirmText: i18n.t('common.save'),
    })
  );
}
