import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

const today = new Date();
const planOf = (id: string, name: string, status: string) => ({
  id,
  name,
  status,
  athlete_id: 'ida',
  type: 'build',
  start_date: toDateString(today),
  end_date: toDateString(addDays(today, 6)),
  is_template: false,
  weeks: [
    {
      id: `${id}-week`,
      training_plan_id: id,
      week_number: 1,
      planned_sessions: [
        {
          id: `${id}-run`,
          training_week_id: `${id}-week`,
          session_type: 'endurance_lsd',
          day_of_week: today.getDay() || 7,
          title: 'Long run',
        },
      ],
    },
  ],
});

/** Jana's athlete with two plans, whom Petr may only see. */
async function openPlans(kestrova: Kestrova) {
  const jana = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, jana);
  await phone.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    training_plans: [planOf('autumn', 'Autumn', 'active'), planOf('winter', 'Winter', 'paused')],
  });
  const statuses = async () => {
    phone.forget();
    const { training_plans = [] } = (await phone.sync()).changes;
    const left = training_plans.filter(({ deleted_at }) => !deleted_at);
    return Object.fromEntries(left.map(({ id, status }) => [id, status]));
  };
  const coach = await kestrova.openDevice();
  await coach.signIn(jana);
  return { phone, coach, statuses };
}

async function open({ page }: Device, planId: string, name: string): Promise<void> {
  await openScreen(page, 'TrainingPlanDetail', { planId });
  await page.getByText(name, { exact: true }).filter({ visible: true }).first().waitFor();
}

const pill = ({ page }: Device) => page.getByTestId('plan-status-pill').filter({ visible: true });

async function choose(device: Device, action: string): Promise<void> {
  await pill(device).click();
  const dialog = device.page.getByRole('dialog', { name: 'Change plan status' });
  await dialog.getByRole('button', { name: action }).click();
}

journey('a plan’s status changes with a network and without, or is refused', async (kestrova) => {
  const { phone, coach, statuses } = await openPlans(kestrova);
  const { page } = coach;
  await open(coach, 'winter', 'Winter');
  await choose(coach, 'Activate plan');
  await pill(coach).getByText('Active').waitFor();
  assert.deepEqual(await statuses(), { autumn: 'archived', winter: 'active' });

  // Another device has ended the plan: there is nothing left to pause.
  coach.expectOnConsole(/409/, /Status change failed/);
  await phone.call('PUT /training-plans/winter/status', { status: 'completed' });
  await choose(coach, 'Pause plan');
  const refusal = page.getByRole('dialog', { name: 'Error' });
  await refusal.getByText('The server refused this status change.').waitFor();
  await refusal.getByRole('button').click();
  await pill(coach).getByText('Active').waitFor();
  await page.getByRole('button', { name: 'Refresh' }).filter({ visible: true }).click();
  await pill(coach).getByText('Completed').waitFor();

  await coach.loseNetwork();
  await choose(coach, 'Archive plan');
  await pill(coach).getByText('Archived').waitFor();
  assert.deepEqual(await statuses(), { autumn: 'archived', winter: 'completed' });
  await coach.findNetwork();
  await coach.unsentChanges.waitFor({ state: 'hidden' });
  assert.deepEqual(await statuses(), { autumn: 'archived', winter: 'archived' });
});

journey('a plan is deleted by its owner alone, with a network or without', async (kestrova) => {
  const { coach, statuses } = await openPlans(kestrova);
  const petr = await kestrova.createUser('Petr');
  await shareItem(kestrova.server, 'athlete', 'ida', petr, 'view');
  const viewer = await kestrova.openDevice();
  await viewer.signIn(petr);
  await open(viewer, 'winter', 'Winter');
  await viewer.see('Paused', 'Weekly Schedule');
  const download = viewer.page.waitForEvent('download');
  await viewer.press('PDF');
  assert.match((await download).suggestedFilename(), /^Winter_plan_.*\.pdf$/);
  for (const name of ['Edit', 'Delete', 'Change plan status']) {
    assert.equal(await viewer.page.getByRole('button', { name, exact: true }).count(), 0);
  }

  const remove = async (planId: string, name: string) => {
    await open(coach, planId, name);
    await coach.page.getByRole('button', { name: 'Delete', exact: true }).click();
    const question = coach.page.getByRole('dialog', { name: 'Delete Plan' });
    await question.getByRole('button', { name: 'Delete' }).click();
    await coach.seeNoMore('Weekly Schedule');
  };
  await remove('winter', 'Winter');
  assert.deepEqual(await statuses(), { autumn: 'active' });
  await coach.loseNetwork();
  await remove('autumn', 'Autumn');
  await coach.findNetwork();
  await coach.unsentChanges.waitFor({ state: 'hidden' });
  assert.deepEqual(await statuses(), {});
});

journey('a session is logged from the plan’s week, and counts at once', async (kestrova) => {
  const { coach } = await openPlans(kestrova);
  await open(coach, 'autumn', 'Autumn');
  await coach.see('0/1');
  await coach.press('Long run, Planned');
  await coach.page.getByTestId('session-completion-modal').waitFor();
  await coach.press('Confirm');
  await coach.see('1/1', '100%');
});
