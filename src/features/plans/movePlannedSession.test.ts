import { storage } from '@/data/storage/storage';
import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { emptyQueue, queuedIn } from '@/testing/openTestStorage';
import { movePlannedSession } from './movePlannedSession';

const week = (week_number: number, ...sessions: string[]) =>
  makeTrainingWeek({
    id: `week ${week_number}`,
    week_number,
    plannedSessions: sessions.map((id) => makePlannedSession({ id, day_of_week: 1 })),
  });

const weeksIn = async () => {
  const [plan] = await storage.getTrainingPlans();
  return plan!.weeks!.map(({ plannedSessions }) =>
    plannedSessions!.map(({ id, day_of_week, training_week_id }) => [
      id,
      day_of_week,
      training_week_id,
    ]),
  );
};

test('two moves at the same time both count, and what is gone stays gone', async () => {
  await startAnew();
  const plan = makeTrainingPlan({ id: 'plan', weeks: [week(1, 'run', 'shoot'), week(2)] });
  await storage.setTrainingPlans([plan]);
  await Promise.all([
    movePlannedSession('plan', 'run', { weekNumber: 2, dayOfWeek: 3 }),
    movePlannedSession('plan', 'shoot', { weekNumber: 2, dayOfWeek: 4 }),
  ]);
  const inWeek2 = [
    ['run', 3, 'week 2'],
    ['shoot', 4, 'week 2'],
  ];
  expect(await weeksIn()).toEqual([[], inWeek2]);
  expect(await queuedIn(storage)).toEqual(['update training_plan plan']);

  await emptyQueue(storage);
  await movePlannedSession('plan', 'deleted', { weekNumber: 2, dayOfWeek: 3 });
  await movePlannedSession('plan', 'run', { weekNumber: 3, dayOfWeek: 3 });
  await movePlannedSession('deleted', 'run', { weekNumber: 1, dayOfWeek: 3 });
  expect(await weeksIn()).toEqual([[], inWeek2]);
  expect(await queuedIn(storage)).toEqual([]);
});
