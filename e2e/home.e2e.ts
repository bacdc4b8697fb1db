import assert from 'node:assert/strict';
import { toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import { createOwnAthlete } from './createOwnAthlete';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

async function openHome(kestrova: Kestrova, user: { email: string; password: string }) {
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await device.see('Online');
  return device;
}

journey('the home tab counts the squad and says whether it is in step', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await openHome(kestrova, user);
  const athletes = phone.page.getByRole('button', { name: 'Athletes' });
  await athletes.getByText('0').waitFor();
  await phone.addAthlete('Klára', 'Nováková');
  await phone.openTab('home');
  await athletes.getByText('1').waitFor();
  await phone.press('Refresh');
  const message = phone.page.getByRole('status');
  await message.waitFor();
  await message.waitFor({ state: 'detached' });

  const tablet = await openHome(kestrova, user);
  await tablet.page.getByRole('button', { name: 'Athletes' }).getByText('1').waitFor();
  await tablet.loseNetwork();
  await tablet.press('Refresh');
  await tablet.see('Sync failed');
});

journey('the way back from what the home tab opens is never another athlete', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const today = new Date();
  const plan = (athlete_id: string, title: string) => ({
    ...{ id: `plan-${athlete_id}`, athlete_id, name: title, type: 'build', status: 'active' },
    ...{ start_date: toDateString(today), end_date: null, is_template: false },
    weeks: [
      {
        id: `week-${athlete_id}`,
        training_plan_id: `plan-${athlete_id}`,
        week_number: 1,
        planned_sessions: [
          {
            ...{ id: `session-${athlete_id}`, title, session_type: 'endurance_lsd' },
            day_of_week: today.getDay() || 7,
          },
        ],
      },
    ],
  });
  await (await signIn(kestrova.server, user)).sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'eva', firstname: 'Eva', lastname: 'Nová' },
    ],
    training_plans: [plan('ida', 'Long run'), plan('eva', 'Long ski')],
  });
  const phone = await openHome(kestrova, user);
  const { page } = phone;
  await phone.openAthlete('Eva Nová');
  await phone.openTab('home');
  await phone.press('Planned: Long run');
  await phone.see('Weekly Schedule');
  await phone.press('Go Back');
  await page.getByRole('button', { name: 'Add Athlete' }).waitFor();

  // What is half-written stays open below.
  await phone.press('Add Athlete');
  await page.getByLabel('First name').fill('Petra');
  await phone.openTab('home');
  await phone.press('Planned: Long run');
  await phone.see('Weekly Schedule');
  await phone.press('Go Back');
  await page.getByLabel('First name').and(page.locator(':visible')).waitFor();
  assert.equal(await page.getByLabel('First name').inputValue(), 'Petra');
});

journey('what is typed about an athlete stays with them', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const account = await signIn(kestrova.server, user);
  await account.sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'eva', firstname: 'Eva', lastname: 'Nová' },
    ],
  });
  await account.call('PUT /athletes/ida/set-my-athlete');
  const phone = await openHome(kestrova, user);
  const { page } = phone;
  const availability = page.getByRole('button', { name: /^Availability/, disabled: false });
  const note = page.getByTestId('availability-note').filter({ visible: true });
  await phone.openAthlete('Eva Nová');
  await availability.filter({ visible: true }).click();
  await note.fill('Hurt her knee');
  await phone.openTab('home');
  await availability.filter({ visible: true }).click();
  await phone.see('Ida Malá');
  assert.equal(await note.inputValue(), '');
  await page.getByRole('button', { name: 'Go Back' }).filter({ visible: true }).click();
  await phone.see('Eva Nová');
  assert.equal(await note.inputValue(), 'Hurt her knee');

  // As a link does it that is opened on a phone.
  await phone.openAthlete('Eva Nová');
  await phone.press('Share');
  await page.getByRole('dialog').waitFor();
  await openScreen(page, 'AthleteDetail', { athleteId: 'ida' });
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await phone.see('Ida Malá');
});

journey('an athlete shoots for themselves without choosing anybody', async (kestrova) => {
  const user = await kestrova.createUser('Ida');
  const phone = await openHome(kestrova, user);
  const start = phone.page.getByRole('button', { name: 'Start shooting session' });
  assert.equal(await start.count(), 0);
  await phone.addAthlete('Ida', 'Malá');
  await phone.openTab('home');
  await start.click();
  await phone.page.getByTestId('recorder-back').waitFor();
  await phone.page
    .getByRole('button', { name: /Ida Malá$/ })
    .last()
    .waitFor();
  await phone.seeNoMore('Tap to select athlete and save session');
});

journey(
  'the round button lies over no small one, however the page is scrolled',
  async (kestrova) => {
    const { ida, phone: elsewhere } = await createOwnAthlete(kestrova);
    const today = new Date();
    const session = { id: 'run', title: 'Long run', session_type: 'endurance_lsd' };
    const week = { id: 'week', training_plan_id: 'plan', week_number: 1 };
    await elsewhere.sync({
      training_plans: [
        {
          ...{ id: 'plan', athlete_id: 'ida', name: 'Winter', type: 'build', status: 'active' },
          ...{ start_date: toDateString(today), end_date: null, is_template: false },
          weeks: [
            { ...week, planned_sessions: [{ ...session, day_of_week: today.getDay() || 7 }] },
          ],
        },
      ],
    });
    const device = await kestrova.openDevice({ viewport: { width: 360, height: 640 } });
    await device.signIn(ida);
    const { page } = device;
    const button = await page.getByRole('button', { name: 'Start shooting session' }).boundingBox();
    // The first one waits behind the swipe.
    const done = page.getByRole('button', { name: 'Done: Long run' }).last();
    const sport = page.getByRole('button', { name: /^Log Activity: / }).last();
    const tools = page.getByRole('button', { name: 'Tools' });
    for (const each of [done, sport, tools]) {
      await each.waitFor();
      const { x, width } = (await each.boundingBox())!;
      assert.ok(x + width <= button!.x);
    }
  },
);
