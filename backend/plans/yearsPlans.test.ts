/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import {
  makeAthlete,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { openDevice } from '../testing/openDevice';
import { createUser } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

const listOf = <Item>(length: number, make: (index: number) => Item) =>
  Array.from({ length }, (_, index) => make(index));

test('a year’s plan that 40 athletes got without a network arrives whole', async () => {
  const { email, id: user_id } = await createUser(server, 'Jana');
  const [phone, tablet] = [openDevice(server), openDevice(server)];
  await phone.signIn(email);
  const owned = () => ({ id: randomUUID(), user_id, revision: undefined });
  const weeks = listOf(52, (week) =>
    makeTrainingWeek({
      id: randomUUID(),
      week_number: week + 1,
      plannedSessions: listOf(week < 32 ? 10 : 9, (place) =>
        makePlannedSession({ id: randomUUID(), day_of_week: (place % 7) + 1 }),
      ),
    }),
  );
  const template = makeTrainingPlan({ ...owned(), athlete_id: null, is_template: true, weeks });
  const athletes = listOf(40, () => makeAthlete(owned()));
  phone.faults.isOffline = true;
  await phone.storage.addTrainingPlan({ ...template, is_dirty: true, synced_at: null });
  for (const athlete of athletes) await phone.storage.addAthlete(athlete);
  const assignments = athletes.map(({ id }) => ({ athleteId: id, startDate: '2026-01-05' }));
  await phone.assignPlan(template.id, assignments, { id: user_id });
  phone.faults.isOffline = false;
  expect(await phone.sync()).toMatchObject({ success: true, conflicts: [] });
  expect(await phone.pending()).toEqual([]);

  await tablet.signIn(email);
  await tablet.sync();
  const plans = tablet.state.trainingPlans.filter(({ athlete_id }) => athlete_id);
  expect(new Set(plans.map(({ athlete_id }) => athlete_id)).size).toBe(40);
  const sessions = plans.flatMap((plan) => plan.weeks!.flatMap((week) => week.plannedSessions!));
  expect(new Set(sessions.map(({ id }) => id)).size).toBe(40 * 500);
}, 120_000);
