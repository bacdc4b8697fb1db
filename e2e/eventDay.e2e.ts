import assert from 'node:assert/strict';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

const today = () => new Date().toISOString().slice(0, 10);

journey('a coach enters athletes on the race day, notes times and records', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({
    events: [
      { id: 'race', name: 'City Race', event_date: today(), event_type: 'competition' },
      { id: 'camp', name: 'Winter Camp', event_date: today(), event_type: 'training_camp' },
    ],
    athletes: ['Klára', 'Ida'].map((firstname) => ({ id: firstname, firstname, lastname: '' })),
    event_athletes: [{ id: 'entry', event_id: 'race', athlete_id: 'Ida', bib_number: '7' }],
  });
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await page.getByRole('button', { name: /City Race/ }).click();

  await device.press('+ Add');
  await device.press('Add Klára');
  await device.see('All athletes are already assigned');
  await device.press('+ Add Guest');
  await device.press('Save');
  await device.see('Athletes (3)', 'Guest 01');
  // Nobody has shot yet.
  assert.equal(await page.getByText('0%', { exact: true }).count(), 0);

  const choose = async (name: string, action: string) => {
    await device.press(`More actions: ${name}`);
    await page.getByRole('dialog', { name }).getByRole('button', { name: action }).click();
  };
  await choose('Ida', 'Finish time');
  const time = page.getByRole('textbox', { name: 'Finish time' });
  await time.fill('1:75');
  await device.press('Save');
  const refusal = page.getByRole('dialog', { name: 'Error' });
  await refusal.getByText('Invalid finish time').waitFor();
  await refusal.getByRole('button').click();
  await time.fill('25:05,5');
  await device.press('Save');
  await device.see('Results', '25:05.5');
  await choose('Klára', 'Set Bib');
  const bib = page.getByRole('textbox', { name: 'Enter bib number' });
  await bib.fill('7');
  await device.see('Same bib: Ida');
  await bib.fill('12');
  await device.press('Save');

  await device.press('Athlete: Ida');
  await device.press('Edit');
  await page.getByLabel('Rank').fill('1');
  await device.press('Go Back');
  const question = page.getByRole('dialog', { name: 'Unsaved Changes' });
  await question.getByRole('button', { name: 'Stay' }).click();
  await device.press('Save');
  await device.see('1.', 'No shooting sessions yet');
  await page.getByRole('button', { name: 'Go Back' }).last().click();

  await page.getByRole('button', { name: 'Klára, 12' }).click();
  await page.getByTestId('recorder-target').waitFor();
  await device.see('Klára');
  await device.send();
  const { changes } = await phone.sync();
  const entries = changes.event_athletes!.map((entry) => [
    entry.athlete_id,
    entry.bib_number,
    entry.finish_time_ms ?? null,
  ]);
  const guest = changes.athletes!.find((athlete) => athlete.is_guest);
  assert.deepEqual(
    new Set(entries.map(String)),
    new Set(
      [
        ['Ida', '7', 1_505_500],
        ['Klára', '12', null],
        [guest!.id, null, null],
      ].map(String),
    ),
  );
});
