import assert from 'node:assert/strict';
import { signIn } from '../backend/testing/signIn';
import { closeTab } from './closeTab';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

interface Session extends Record<string, unknown> {
  id: string;
  title: string | null;
}
interface Plan extends Record<string, unknown> {
  id: string;
  weeks: Week[];
}
interface Week extends Record<string, unknown> {
  id: string;
  name: string | null;
  notes: string | null;
  planned_sessions: Session[];
}

async function openPlans(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const other = await signIn(kestrova.server, user);
  const device = await kestrova.openDevice();
  await device.signIn(user);
  /** As the server has it. */
  const planNow = async () => {
    await device.send();
    other.forget();
    const { training_plans = [] } = (await other.sync()).changes;
    assert.equal(training_plans.length, 1);
    const plan = training_plans[0] as Plan;
    plan.weeks = plan.weeks.filter(({ deleted_at }) => !deleted_at);
    return plan;
  };
  return { device, other, planNow };
}

/** Ends when the editor has closed. */
async function save({ page }: Device): Promise<void> {
  await page.getByTestId('plan-save').click();
  await page.getByTestId('plan-name').waitFor({ state: 'detached' });
}

journey(
  'a coach writes a template, keeps a session for later, and changes the plan',
  async (kestrova) => {
    const { device, planNow } = await openPlans(kestrova);
    const { page } = device;
    await openScreen(page, 'CreateTrainingPlan', {});
    await page.getByTestId('plan-save').click();
    const refusal = page.getByRole('dialog', { name: 'Error' });
    await refusal.getByText('Plan name is required').waitFor();
    await refusal.getByRole('button').click();
    await page.getByTestId('plan-name').fill(' Winter base ');
    await device.press('Preparation');

    // Whoever adds something goes on there, by keys, too.
    const goOnAt = async (role: 'button' | 'heading', name: string) => {
      const head = page.getByRole(role, { name }).and(page.locator(':focus'));
      await head.waitFor();
      await page.waitForFunction(
        (element) => {
          const { top, bottom } = element!.getBoundingClientRect();
          return top > 0 && bottom < innerHeight / 2;
        },
        await head.elementHandle(),
      );
    };
    await device.press('Add Week');
    await goOnAt('button', 'Week 1');
    await page.getByLabel('Week Name').fill('Base');
    await device.press('Targets');
    await page.getByLabel('Total duration').fill('480');
    await page.getByLabel('Shooting sessions').fill('0');
    await device.press('Add Session');
    await goOnAt('heading', '#1');
    await device.press('Session Type');
    await device.press('Dry Fire');
    await device.press('Tu');
    await page.getByLabel('Duration', { exact: true }).fill('0');
    await page.getByLabel('Distance', { exact: true }).fill('7,5');
    await device.press('Save to library');
    await page.getByRole('dialog', { name: 'Success' }).getByRole('button').click();
    await device.press('From library');
    await page.getByRole('dialog', { name: 'Session Library' }).getByText('Dry Fire').click();
    await goOnAt('heading', '#2');

    // The copy lies behind the week.
    await device.press('More actions: Base');
    await device.press('Duplicate Week');
    await device.see('Base (copy)', 'Weeks (2)');
    await goOnAt('button', 'Base (copy)');
    await save(device);

    const plan = await planNow();
    assert.deepEqual(
      [plan.name, plan.type, plan.status, plan.is_template, plan.athlete_id],
      ['Winter base', 'preparation', 'draft', true, null],
    );
    assert.deepEqual(
      plan.weeks.map(({ name, targets, planned_sessions }) => [
        name,
        targets,
        planned_sessions.length,
      ]),
      [
        ['Base', { total_duration_minutes: 480 }, 2],
        ['Base (copy)', { total_duration_minutes: 480 }, 2],
      ],
    );
    const [session] = plan.weeks[0]!.planned_sessions;
    assert.deepEqual(
      [
        session!.session_type,
        session!.day_of_week,
        session!.duration_minutes,
        session!.distance_km,
      ],
      ['shooting_dry', 2, 0, 7.5],
    );

    await openScreen(page, 'CreateTrainingPlan', { planId: plan.id });
    await device.press('More actions: Base');
    await device.press('Delete Week');
    await page
      .getByRole('dialog', { name: 'Remove Week' })
      .getByRole('button', { name: 'Remove' })
      .click();
    await device.see('Weeks (1)');
    await save(device);
    assert.deepEqual(
      (await planNow()).weeks.map(({ name }) => name),
      ['Base (copy)'],
    );
  },
);

journey(
  'two devices write in one plan, and neither takes back what the other did',
  async (kestrova) => {
    const { device, other, planNow } = await openPlans(kestrova);
    const { page } = device;
    const session = (id: string, title: string) => ({
      id,
      title,
      session_type: 'endurance_lsd',
      day_of_week: 1,
    });
    const week = (id: string, week_number: number, ...planned_sessions: object[]) => ({
      id,
      week_number,
      training_plan_id: 'winter',
      name: id,
      planned_sessions,
    });
    const plan = {
      id: 'winter',
      name: 'Winter',
      type: 'build',
      status: 'draft',
      is_template: true,
    };
    const [run, ski] = [session('run', 'Long run'), session('ski', 'Long ski')];
    await other.sync({
      training_plans: [{ ...plan, weeks: [week('Base', 1, run), week('Build', 2, ski)] }],
    });
    await device.refresh();
    await openScreen(page, 'CreateTrainingPlan', { planId: 'winter' });
    await device.press('Base, 1 session');
    await page.getByLabel('Session title').fill('Easy run');

    await other.sync();
    const weeks = [
      { ...week('Base', 1), notes: 'Sleep well' },
      week('Build', 2, ski, { ...run, day_of_week: 3 }),
      week('Taper', 3),
    ];
    await other.sync({ training_plans: [{ ...plan, weeks }] });
    await device.refresh();
    await device.openTab('athletes');
    // The session stands where the other device has put it, as it was written here.
    await device.see('Weeks (3)', 'Taper');
    await device.press('Build, 2 sessions');
    await save(device);

    const saved = await planNow();
    assert.deepEqual(
      saved.weeks.map(({ name, planned_sessions }) => [
        name,
        ...planned_sessions.filter(({ deleted_at }) => !deleted_at).map(({ title }) => title),
      ]),
      [['Base'], ['Build', 'Long ski', 'Easy run'], ['Taper']],
    );
    assert.equal(saved.weeks[0]!.notes, 'Sleep well');
  },
);

journey('the editor leads on to the athlete whom a plan is for', async (kestrova) => {
  const { device, other } = await openPlans(kestrova);
  const { page } = device;
  const athlete = (id: string, firstname: string) => ({ id, firstname, lastname: 'Malá' });
  await other.sync({ athletes: [athlete('ida', 'Ida'), athlete('eva', 'Eva')] });
  const dates = { start_date: '2026-01-05', end_date: null };
  const plan = (id: string, athlete_id: string) => ({
    ...{ id, name: id, type: 'build', status: 'active', athlete_id, is_template: false, weeks: [] },
    ...dates,
  });
  await other.sync({ training_plans: [plan('winter', 'ida'), plan('autumn', 'eva')] });
  await device.refresh();
  await openScreen(page, 'CreateTrainingPlan', { athleteId: 'ida' });
  await page.getByTestId('plan-name').fill('Spring');
  await save(device);
  await device.see('Assign Plan');

  await openScreen(page, 'TrainingPlanDetail', { planId: 'winter' });
  await device.press('Edit');
  await device.press('Athlete, Ida Malá');
  await page.getByRole('dialog', { name: 'Select Athlete' }).getByText('Eva Malá').click();
  await page.getByTestId('plan-save').click();
  // An athlete has one active plan.
  await device.see('Eva Malá: the active plan ends now. The new one applies from 5 Jan 2026.');
  await device.pressInDialog('Attach anyway');
  await device.see('Eva Malá', 'Active');
  await openScreen(page, 'TrainingPlanDetail', { planId: 'autumn' });
  await device.see('Archived');
});

journey('a plan begins as one of the app’s own templates', async (kestrova) => {
  const { device, planNow } = await openPlans(kestrova);
  await openScreen(device.page, 'TrainingPlans', {});
  await device.press('New Plan');
  await device.press('Browse Templates');
  await device.press('Use Template: 2-Week Transition Block');
  await device.see('Weeks (2)');
  await save(device);
  const { name, type, is_template, weeks } = await planNow();
  assert.deepEqual(
    [name, type, is_template, weeks.length],
    ['2-Week Transition Block', 'transition', true, 2],
  );
});

journey('a half-written plan outlives the tab that the phone closes', async (kestrova) => {
  const { device, planNow } = await openPlans(kestrova);
  const { page } = device;
  const weekName = page.getByLabel('Week Name');
  const closeAndOpen = async () => {
    await closeTab(page);
    await page.getByTestId('tab-home').waitFor();
  };
  await openScreen(page, 'CreateTrainingPlan', {});
  await page.getByTestId('plan-name').fill('Winter');
  await device.press('Add Week');
  await weekName.fill('Base');
  await closeAndOpen();
  await openScreen(page, 'CreateTrainingPlan', { templateId: 'builtin-transition-block' });
  await device.see('Weeks (2)');
  await device.press('Go Back');
  await openScreen(page, 'CreateTrainingPlan', {});
  await device.see('Weeks (1)', 'Base');
  await save(device);
  const { id, weeks } = await planNow();
  assert.deepEqual(
    weeks.map(({ name }) => name),
    ['Base'],
  );

  await openScreen(page, 'CreateTrainingPlan', { planId: id });
  await device.press('Base, 0 sessions');
  await weekName.fill('Hard weeks');
  await closeAndOpen();
  await openScreen(page, 'CreateTrainingPlan', { planId: id });
  await device.see('Hard weeks');
  await device.press('Go Back');
  await device.pressInDialog('Discard Changes');
  await openScreen(page, 'CreateTrainingPlan', { planId: id });
  await device.see('Base');
});
