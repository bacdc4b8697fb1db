import { collectPlanTombstones, planFromServer } from '../../wireForms';
import { sessionsLostIn, withUnsentParts } from '../mergePlans';
import type { ServerMerge } from '../serverMerge';

/** Completions hang on the sessions inside a plan. */
export async function mergePlans(merging: ServerMerge): Promise<Set<string>> {
  const stored = new Map(
    (await merging.draft.rows('trainingPlans')).map((plan) => [plan.id, plan]),
  );
  const tombstones = collectPlanTombstones(merging.received('training_plans', 'training_plan'));
  const gone = await merging.merge('training_plans', 'trainingPlans', planFromServer);
  const ofAthletes = await merging.dropOrphans('trainingPlans');
  for (const id of ofAthletes) gone.add(id);
  const merged = await merging.draft.rows('trainingPlans');
  let isChanged = false;
  const plans = merged.map((plan) => {
    const own = stored.get(plan.id);
    const isWhole = !own || own === plan || merging.guard.isSettled('training_plan', plan.id);
    const whole = isWhole ? plan : withUnsentParts(own, plan, tombstones);
    isChanged ||= whole !== plan;
    return whole;
  });
  if (isChanged) await merging.set('trainingPlans', plans);
  merging.gone.set('planned_session', sessionsLostIn([...stored.values()], plans));
  return gone;
}
