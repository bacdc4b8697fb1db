import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import {
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { askToMoveLogs } from './askToMoveLogs';
import { planFieldsOf } from './planFields';
import { createEmptyWeek } from './planForms';

const weeks = ['base', 'build', 'race'].map((id, place) =>
  makeTrainingWeek({
    id,
    week_number: place + 1,
    plannedSessions: [makePlannedSession({ id: `run of ${id}`, training_week_id: id })],
  }),
);
const plan = makeTrainingPlan({ start_date: '2026-01-05', weeks });
const fields = planFieldsOf(plan);
const camp = createEmptyWeek();
const [base = camp, build = camp, race = camp] = fields.weeks;

test.each([
  { name: 'a camp behind what was logged', changes: { weeks: [base, build, camp, race] } },
  { name: 'another day of the same week', changes: { start_date: '2026-01-07' } },
  { name: 'an earlier week removed', changes: { weeks: [build, race] }, count: 1 },
  {
    name: 'a camp before what was logged',
    changes: { weeks: [camp, base, build, race] },
    count: 2,
  },
  { name: 'a later start', changes: { start_date: '2026-01-12' }, count: 2 },
  {
    name: 'a later start in place of the first week',
    changes: { weeks: [build, race], start_date: '2026-01-12' },
  },
])('says before a plan is saved that logs move: $name', async ({ changes, count }) => {
  const logged = ['run of base', 'run of build'].map((planned_session_id) =>
    makePlanCompletion({ id: planned_session_id, planned_session_id }),
  );
  appStore.setState({ planCompletions: logged });
  useDialogs.setState([], true);
  const answer = askToMoveLogs(plan, { ...fields, ...changes });
  const [question] = useDialogs.getState();
  if (!count) expect([question, await answer]).toEqual([undefined, true]);
  else expect(question?.message).toMatch(new RegExp(`^${count} logged session`));
});
