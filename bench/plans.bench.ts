/*
 * Times two edits of training plans, a changed note and a moved session, each against writing the
 * JSON text of one plan to the key-value store. run fills storage and the app store with the same
 * 40 plans; saving goes first, and moving then works on the state it leaves. In both, prepare
 * steps the round on, and plan() derives from it the plan that measured and baseline share.
 */
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { planFieldsOf } from '@/features/plans/editor/planFields';
import { movePlannedSession } from '@/features/plans/movePlannedSession';
import { savePlan } from '@/features/plans/savePlan';
import { keyValueStore } from '@/platform/keyValueStore';
import { makeUser } from '@/testing/factories';
import { emptyQueue } from './emptyQueue';
import { makeLongPlan } from './longPlans';
import { compare, type Result } from './timing';

/** Runs in the browser, over its real database: a squad of 40 has a plan of a year each. */
export async function run(): Promise<Result[]> {
  await keyValueStore.clear();
  const plans = Array.from({ length: 40 }, (_, number) => makeLongPlan(number));
  await storage.setTrainingPlans(plans);
  appStore.setState({ user: makeUser(), trainingPlans: plans });
  return [await saving(), await moving()];
}

async function saving(): Promise<Result> {
  let round = 0;
  let save = async () => {};
  const plan = () => appStore.getState().trainingPlans[round % 40]!;
  return compare({
    name: 'Saving an edit of one of 40 plans of a year, against writing the text of a plan',
    aim: 3,
    rounds: 60,
    prepare: async () => {
      round += 1;
      await emptyQueue();
      const shown = plan();
      const fields = planFieldsOf(shown);
      // The note carries the round, so a plan that comes up again still gets a changed text:
      // rounds 1 and 41 both pick index 1, with "Round 1" and "Round 41".
      const weeks = fields.weeks.map((week, place) =>
        place === 20 ? { ...week, notes: `Round ${round}` } : week,
      );
      const edit = { id: shown.id, userId: shown.user_id, shown, changes: {} };
      // Built here so that working out the fields stays out of the measured time.
      save = async () => void (await savePlan(edit, { ...fields, weeks }));
    },
    measured: () => save(),
    baseline: () => keyValueStore.setItem(`bench:${plan().id}`, JSON.stringify(plan())),
  });
}

async function moving(): Promise<Result> {
  let round = 0;
  const plan = () => appStore.getState().trainingPlans[round % 40]!;
  return compare({
    name: 'Moving a session in one of 40 plans of a year, against writing the text of a plan',
    aim: 3,
    rounds: 60,
    prepare: async () => {
      round += 1;
      await emptyQueue();
    },
    measured: () => {
      // Read from the current state, so a later visit takes whatever session is then first in the
      // week at index 20; that week must not be empty.
      const [session] = plan().weeks![20]!.plannedSessions!;
      return movePlannedSession(plan().id, session!.id, { weekNumber: 22, dayOfWeek: 3 });
    },
    baseline: () => keyValueStore.setItem(`bench:${plan().id}`, JSON.stringify(plan())),
  });
}
