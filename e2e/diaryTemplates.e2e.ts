import assert from 'node:assert/strict';
import { addDays, toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

/** Jana with her athlete Ida, on a device of the API's and one with the app, which shows the templates. */
async function openTemplates(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await device.openTab('athletes');
  await device.press('Squad Tools');
  await device.press('Squad Diary');
  await device.press('Training Templates');
  return { user, phone, device };
}

const tomorrow = () => toDateString(addDays(new Date(), 1));

/** A week of two days: an hour's run, and a day of rest. */
async function enterWeek({ page }: Device, name: string): Promise<void> {
  await page.getByLabel('Name').fill(name);
  await page.getByLabel('Notes').fill('Easy, on soft ground');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  await page.getByLabel('Duration', { exact: true }).fill('60');
  await page.getByLabel('Distance').fill('7,5');
  await page.getByLabel('RPE').fill('11');
  await page.getByLabel('RPE').fill('3');
  await page.getByRole('button', { name: 'Add Day' }).click();
  await page.getByRole('button', { name: 'Rest Day' }).click();
}

journey('a template is made once, changed, applied and left by its athlete', async (kestrova) => {
  const { phone, device } = await openTemplates(kestrova);
  const { page, context } = device;
  await device.press('Got it');
  await device.press('Create Template');
  await enterWeek(device, 'Base week');

  // The server has it, but nobody hears of that.
  device.expectOnConsole(/ERR_FAILED/, /\[ApiClient\]/, /Failed to save template/);
  const address = '**/api/diary-templates';
  await context.route(address, async (route) => {
    await route.fetch();
    await route.abort();
  });
  await device.press('Save');
  const failure = page.getByRole('dialog', { name: 'Error' });
  await failure.getByText('Unable to connect').waitFor();
  await failure.getByRole('button').click();
  await context.unroute(address);
  await device.press('Save');
  const row = page.getByRole('button', { name: 'Base week, 7 days' });
  await row.waitFor();
  const { data } = (await phone.call('GET /diary-templates')).body;
  assert.equal(data.length, 1);
  const [activity] = data[0].entries[0].activities;
  assert.deepEqual(
    [activity.duration_minutes, activity.distance_km, activity.intensity],
    [60, 7.5, 3],
  );

  await row.click();
  await device.see('No athletes assigned yet', 'Running • 60 min • RPE 3');
  await device.press('Edit');
  // The day moves behind the other one while its number is typed, and the field keeps the focus.
  await page.getByLabel('Day', { exact: true }).click();
  await page.keyboard.press('End');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('31');
  await page.keyboard.press('Tab');
  await page.goBack();
  await page.getByRole('dialog').getByRole('button', { name: 'Stay' }).click();
  await device.press('Save');
  await device.see('Day 31');

  await phone.sync({
    diary_entries: [
      {
        id: 'race',
        athlete_id: 'ida',
        entry_date: tomorrow(),
        entry_type: 'race',
        title: 'City Cup',
        visibility: 'coach',
      },
    ],
  });
  await device.press('Apply to Athlete');
  const dialog = page.getByRole('dialog', { name: 'Apply Template' });
  await dialog.getByText('Entries to be created: 2').waitFor();
  await dialog.getByRole('button', { name: 'Apply' }).click();
  // The server knows of the race already.
  await device.see('Days that already had an entry were skipped.', '0/2 days');
  const { diary_entries = [] } = (await phone.sync()).changes;
  assert.deepEqual(
    diary_entries.map(({ title, entry_type }) => [title, entry_type]),
    [['Base week', 'training']],
  );

  await device.press('Remove');
  const question = page.getByRole('dialog', { name: 'Remove Athlete' });
  await question.getByText('Remove Ida Malá from this template?').waitFor();
  await question.getByRole('button', { name: 'Remove' }).click();
  await device.see('No athletes assigned yet');
  const { body } = await phone.call(`GET /diary-templates/${data[0].id}/athletes`);
  assert.deepEqual(body.data, []);
});

journey('templates are read offline, and shared ones only read', async (kestrova) => {
  const { user, phone, device } = await openTemplates(kestrova);
  const { page } = device;
  const petr = await kestrova.createUser('Petr');
  const other = await signIn(kestrova.server, petr);
  const template = { duration_days: 1, entries: [] };
  await other.call('POST /diary-templates', { ...template, id: 'his', name: 'Altitude' });
  await phone.call('POST /diary-templates', { ...template, id: 'mine', name: 'Taper' });
  await shareItem(kestrova.server, 'diary_template', 'his', user);
  await device.press('Refresh');
  await page.getByRole('tab', { name: 'Shared with Me' }).click();
  await device.see('1 day • 0 entries • Shared by Petr');
  assert.equal(await page.getByRole('button', { name: 'Create Template' }).count(), 0);

  await device.loseNetwork();
  await page.getByRole('button', { name: 'Altitude, 1 day' }).click();
  await device.see('Assigned athletes are only available online.');
  assert.equal(
    await page.getByRole('button', { name: 'Edit', exact: true }).filter({ visible: true }).count(),
    0,
  );
});
