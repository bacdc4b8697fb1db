import assert from 'node:assert/strict';
import { signIn } from '../backend/testing/signIn';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';

const today = () => new Date().toISOString().slice(0, 10);

/** The user's other device, which speaks with the server alone. */
async function signInWithKlara(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'klara', firstname: 'Klára', lastname: 'Nováková' }] });
  return { user, phone };
}

journey('a coach edits an athlete, archives and brings back', async (kestrova) => {
  const { user, phone } = await signInWithKlara(kestrova);
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await tablet.signIn(user);
  await tablet.openAthlete('Klára Nováková');
  await tablet.press('Edit');
  await tablet.page.getByLabel(/^Height/).fill('172');
  await tablet.press('Save');
  await tablet.see('172 cm', 'No diary entries this month');

  await tablet.press('Archive');
  const question = tablet.page.getByRole('dialog', { name: 'Archive athlete' });
  await question.getByRole('button', { name: 'Archive' }).click();
  await tablet.press('Unarchive');
  await tablet.page.getByRole('button', { name: 'Archive', exact: true }).waitFor();
  await tablet.send();
  const { changes } = await phone.sync();
  const [klara] = changes.athletes!;
  assert.deepEqual([klara!.height, klara!.archived_at], [172, null]);
});

journey('a guest becomes a regular athlete and stands in the roster', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const guest = { firstname: 'Ola', lastname: 'Nordmann' };
  const event = { name: 'City Race', event_date: today(), event_type: 'competition' };
  await phone.sync({
    events: [{ id: 'race', ...event }],
    athletes: [{ id: 'ola', is_guest: true, guest_event_id: 'race', ...guest }],
    event_athletes: [{ id: 'entry', event_id: 'race', athlete_id: 'ola' }],
  });

  const device = await kestrova.openDevice();
  await device.signIn(user);
  // No list besides the event's has guests.
  await device.openTab('calendar');
  await device.press('City Race');
  await device.press('Athlete: Ola Nordmann');
  await device.press('Promote to roster');
  const question = device.page.getByRole('dialog', { name: 'Promote to roster' });
  await question.getByRole('button', { name: 'Promote' }).click();
  await device.page.getByRole('dialog', { name: 'Promoted' }).getByRole('button').click();
  await device.openAthlete('Ola Nordmann');
  await device.page.getByRole('button', { name: 'Promote to roster' }).waitFor({ state: 'hidden' });
});

journey('a session is deleted with the keyboard, and everywhere', async (kestrova) => {
  const { user, phone } = await signInWithKlara(kestrova);
  const session = { athlete_id: 'klara', session_date: today(), shots: [] };
  await phone.sync({
    shooting_sessions: ['training', 'race'].map((type) => ({ id: type, type, ...session })),
  });

  const device = await kestrova.openDevice();
  await device.signIn(user);
  await device.openAthlete('Klára Nováková');
  await device.press('Shootings, 2');
  const remove = device.page.getByRole('button', { name: 'Delete Race session' });
  await remove.focus();
  await device.page.keyboard.press('Enter');
  const question = device.page.getByRole('dialog', { name: 'Confirm Delete' });
  await question.getByRole('button', { name: 'Delete' }).click();
  await remove.waitFor({ state: 'detached' });
  await device.send();
  const { changes } = await phone.sync();
  assert.deepEqual(
    changes.shooting_sessions!.map(({ id, deleted_at }) => [id, Boolean(deleted_at)]),
    [['race', true]],
  );
});

journey('no page of an athlete who has left says that there is nothing', async (kestrova) => {
  const { user, phone } = await signInWithKlara(kestrova);
  const device = await kestrova.openDevice();
  await device.signIn(user);
  const screens = [
    ...(['AthleteDetail', 'AthleteEvents', 'AthleteDiary', 'TrainingPlans'] as const),
    ...(['AthletePlanCalendar', 'Daily', 'SleepHistory', 'FitnessMetrics'] as const),
  ];
  for (const screen of screens) await openScreen(device.page, screen, { athleteId: 'klara' });
  await phone.sync({ athletes: [{ id: 'klara', deleted: true }] });
  await device.refresh();
  await device.openTab('athletes');
  for (const _ of screens) {
    await device.see('Athlete not found');
    await device.press('Go back');
  }
  await device.see('No athletes yet');
});
