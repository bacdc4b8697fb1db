import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { toDateString } from '@/shared/days';
import { readPdf } from '../backend/testing/readPdf';
import { connectAthlete } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

/** Jana's plan for Ida, with a run today; each of them has it open. */
async function openPlan(kestrova: Kestrova): Promise<{ coach: Device; athlete: Device }> {
  const today = new Date();
  const run = { id: 'run', title: 'Easy run', session_type: 'endurance_lsd', duration_minutes: 60 };
  const planned_sessions = [{ ...run, day_of_week: today.getDay() || 7, completions: [] }];
  const plan = {
    id: 'plan',
    athlete_id: 'ida',
    name: 'Winter',
    type: 'build',
    status: 'active',
    start_date: toDateString(today),
    is_template: false,
    weeks: [{ id: 'week', training_plan_id: 'plan', week_number: 1, planned_sessions }],
  };
  const [jana, ida] = [await kestrova.createUser('Jana'), await kestrova.createUser('Ida')];
  await (await signIn(kestrova.server, jana)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    training_plans: [plan],
  });
  await connectAthlete(kestrova.server, 'ida', ida);
  const [coach, athlete] = [await kestrova.openDevice(), await kestrova.openDevice()];
  await coach.signIn(jana);
  await athlete.signIn(ida);
  for (const device of [coach, athlete]) {
    await openScreen(device.page, 'TrainingPlanDetail', { planId: 'plan' });
    await device.see('Easy run');
  }
  return { coach, athlete };
}

journey('coach and athlete share a plan, also while one has no network', async (kestrova) => {
  const { coach, athlete } = await openPlan(kestrova);
  await athlete.loseNetwork();
  await athlete.press('Easy run, Planned');
  await athlete.page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await athlete.page.getByRole('button', { name: 'Easy run, On plan' }).waitFor();
  await coach.press('Change plan status');
  await coach.press('Pause plan');
  await coach.see('Paused');

  await athlete.findNetwork();
  await athlete.send();
  await athlete.openTab('athletes');
  await athlete.see('Paused');
  await coach.refresh();
  await coach.openTab('athletes');
  await coach.page.getByRole('button', { name: 'Easy run, On plan' }).waitFor();

  const download = coach.page.waitForEvent('download');
  await coach.press('PDF');
  const [text = ''] = readPdf(readFileSync(await (await download).path()));
  for (const part of ['Winter', 'Ida Malá', 'Paused', 'Easy run', 'On plan']) {
    assert.ok(text.includes(part), `${part} in ${text}`);
  }

  await coach.press('Delete');
  const question = coach.page.getByRole('dialog', { name: 'Delete Plan' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await question.waitFor({ state: 'detached' });
  await athlete.refresh();
  await athlete.openTab('athletes');
  await athlete.see('Training plan not found');
});
