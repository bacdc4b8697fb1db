import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { makeTrainingPlan, makeTrainingWeek, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { queuedIn } from '@/testing/openTestStorage';
import { assignPlan } from './assignPlan';

beforeEach(startAnew);

const template = makeTrainingPlan({
  id: 'template',
  user_id: 'another coach',
  revision: 7,
  athlete_id: null,
  status: 'draft',
  start_date: null,
  end_date: null,
  is_template: true,
  is_public: true,
  weeks: [makeTrainingWeek({ id: 'one' }), makeTrainingWeek({ id: 'two', week_number: 2 })],
});
const running = makeTrainingPlan({ id: 'running', athlete_id: 'ida' });

test('each athlete gets a plan of their own in place of the running one, in one step', async () => {
  await storage.setTrainingPlans([template, running]);
  const user = makeUser({ week_start_day: 'sunday' });
  const change = jest.spyOn(storage, 'change');
  // A Wednesday.
  const begin = { startDate: '2026-03-25' };
  await assignPlan(
    template.id,
    [
      { athleteId: 'ida', ...begin },
      { athleteId: 'jan', ...begin },
    ],
    user,
  );
  expect(change).toHaveBeenCalledTimes(1);

  const [left, archived, ...made] = await storage.getTrainingPlans();
  expect(left).toEqual(template);
  expect(archived).toMatchObject({ id: 'running', status: 'archived', is_dirty: true });
  const attached = {
    user_id: user.id,
    source_template_id: 'template',
    status: 'active',
    start_date: '2026-03-22',
    // Over the change to summer time.
    end_date: '2026-04-04',
    is_template: false,
    is_public: false,
  };
  expect(made).toMatchObject([
    { ...attached, athlete_id: 'ida' },
    { ...attached, athlete_id: 'jan' },
  ]);
  expect(made[0]).not.toHaveProperty('revision');
  const parts = [template, ...made].flatMap(({ id, weeks = [] }) => [
    id,
    ...weeks.flatMap((week) => [week.id, ...(week.plannedSessions ?? []).map((each) => each.id)]),
  ]);
  // Both weeks of the template hold the same session.
  expect(new Set(parts).size).toBe(parts.length - 1);
  expect(await queuedIn(storage)).toEqual([
    'update training_plan running',
    ...made.map(({ id }) => `create training_plan ${id}`),
  ]);
});

test('a template that is gone is given to nobody', async () => {
  await storage.setTrainingPlans([running]);
  const assigned = assignPlan('gone', [{ athleteId: 'ida', startDate: '2026-03-25' }], makeUser());
  await expect(assigned).rejects.toThrow(RecordGone);
  expect(await storage.getTrainingPlans()).toEqual([running]);
});
