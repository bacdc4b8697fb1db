import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';
import { openScreen } from './openScreen';

const noDates = { athlete_id: null, start_date: null, end_date: null };

function templateOf(weekCount: number, sessionsAWeek: (week: number) => number) {
  const weeks = Array.from({ length: weekCount }, (_, w) => ({
    id: `week-${w}`,
    training_plan_id: 'template',
    week_number: w + 1,
    intensity: 'medium',
    planned_sessions: Array.from({ length: sessionsAWeek(w) }, (__, s) => ({
      id: `session-${w}-${s}`,
      training_week_id: `week-${w}`,
      session_type: 'endurance_lsd',
      day_of_week: (s % 7) + 1,
      duration_minutes: 60 + s,
      title: `Run ${w}-${s}`,
      description: 'Easy, on soft ground. The last ten minutes faster, then drink and stretch.',
      sort_order: s,
    })),
  }));
  const template = { id: 'template', name: 'Winter base', type: 'preparation', status: 'draft' };
  return { ...template, ...noDates, is_template: true, weeks };
}

async function answer({ page }: Device, title: string, button: string): Promise<void> {
  const dialog = page.getByRole('dialog', { name: title });
  await dialog.getByRole('button', { name: button }).click();
  await dialog.waitFor({ state: 'detached' });
}

journey('a template is given to two athletes, who both see it', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, jana);
  await phone.sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'petr', firstname: 'Petr', lastname: 'Novák' },
      { id: 'eva', firstname: 'Eva', lastname: 'Černá' },
    ],
    training_plans: [
      templateOf(2, () => 3),
      {
        ...templateOf(0, () => 0),
        id: 'autumn',
        name: 'Autumn',
        athlete_id: 'ida',
        is_template: false,
        status: 'active',
        start_date: toDateString(addDays(new Date(), -30)),
      },
    ],
  });
  const coach = await kestrova.openDevice();
  const { page } = coach;
  await coach.signIn(jana);
  await coach.openTab('athletes');
  await coach.press('Squad tools');
  await coach.press('Training Plans');
  await coach.press('Winter base');
  await coach.press('Attach to athlete');
  const next = page.getByRole('checkbox', { name: 'Petr Novák' });
  const place = await next.boundingBox();
  await page.getByRole('checkbox', { name: 'Ida Malá' }).click();
  await page.getByRole('button', { name: /Ida Malá/ }).waitFor();
  assert.deepEqual(await next.boundingBox(), place, 'A tick moves the rows below it');
  await next.click();

  // The device can't write: nobody has got anything then, and a second try gives each one plan.
  coach.expectOnConsole(/QuotaExceededError/, /Failed to assign plan/);
  await page.evaluate(() => {
    Object.assign(window, { put: IDBObjectStore.prototype.put });
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('The disk is full', 'QuotaExceededError');
    };
  });
  await coach.press('Assign to 2 Athletes');
  await page.getByText(/Ida Malá: the active plan ends now\. The new one applies from/).waitFor();
  await answer(coach, 'Plan already running', 'Attach anyway');
  await page.getByText('Failed to assign plan. Please try again.').waitFor();
  await answer(coach, 'Error', 'OK');
  await page.evaluate('void (IDBObjectStore.prototype.put = put)');
  await coach.press('Assign to 2 Athletes');
  await answer(coach, 'Plan already running', 'Attach anyway');
  await page.getByText('Plan assigned to 2 athletes successfully.').waitFor();
  await answer(coach, 'Success', 'OK');
  await coach.see('Weekly Schedule');
  await coach.send();

  for (const [id, name] of [
    ['ida', 'Ida'],
    ['petr', 'Petr'],
  ] as const) {
    const user = await kestrova.createUser(name);
    await connectAthlete(kestrova.server, id, user);
    const athlete = await kestrova.openDevice();
    await athlete.signIn(user);
    await openScreen(athlete.page, 'TrainingPlans', { athleteId: id });
    await athlete.see('Winter base', 'Active');
  }
  phone.forget();
  const { training_plans = [] } = (await phone.sync()).changes;
  const held = training_plans.map(({ athlete_id, status }) => `${athlete_id} ${status}`);
  assert.deepEqual(held.sort(), ['ida active', 'ida archived', 'null draft', 'petr active']);
});

const squad = Array.from({ length: 40 }, (_, n) => ({
  id: `athlete-${n}`,
  firstname: 'Anna',
  lastname: `Berg ${n + 10}`,
}));

journey('a year’s plan is given to a whole squad without a network', async (kestrova) => {
  const jana = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, jana);
  // 500 sessions in 52 weeks.
  const template = templateOf(52, (week) => (week < 32 ? 10 : 9));
  await phone.sync({ athletes: squad, training_plans: [template] });
  const coach = await kestrova.openDevice({ viewport: { width: 1180, height: 3000 } });
  const { page } = coach;
  await coach.signIn(jana);
  await coach.loseNetwork();
  await openScreen(page, 'AssignPlan', { planId: template.id });
  for (const { lastname } of squad) {
    await page.getByRole('checkbox', { name: `Anna ${lastname}` }).click();
  }
  await coach.press('Assign to 40 Athletes');
  await page.getByText('Plan assigned to 40 athletes successfully.').waitFor({ timeout: 60_000 });
  await answer(coach, 'Success', 'OK');

  await page.reload();
  await coach.unsentChanges.getByText('9+').waitFor({ timeout: 60_000 });
  await coach.findNetwork();
  await coach.unsentChanges.waitFor({ state: 'hidden', timeout: 120_000 });

  phone.forget();
  const { training_plans = [] } = (await phone.sync()).changes;
  const given = training_plans.filter(({ athlete_id }) => athlete_id) as unknown as {
    athlete_id: string;
    weeks: { planned_sessions: { id: string }[] }[];
  }[];
  assert.equal(new Set(given.map(({ athlete_id }) => athlete_id)).size, 40);
  const sessions = given.flatMap(({ weeks }) => weeks.flatMap((week) => week.planned_sessions));
  assert.equal(new Set(sessions.map(({ id }) => id)).size, 40 * 500);
});
