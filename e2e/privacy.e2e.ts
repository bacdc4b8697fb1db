import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';
import { openScreen } from './openScreen';

const terms = 'Terms of Service & Privacy Policy';

journey('a changed policy asks again, a required one until it is accepted', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  const user = await kestrova.createUser('Jana');
  await device.signIn(user);
  Object.assign(kestrova.policyVersions, { terms_privacy: '1.1', health_data: '2.0' });
  await page.reload();
  await device.see('Updated from v1.0 to v1.1', 'Updated from v1.0 to v2.0');
  const accept = page.getByRole('button', { name: 'Accept & Continue' });
  assert.ok(await accept.isDisabled());
  await page.keyboard.press('Escape');
  await page.getByRole('checkbox', { name: terms }).click();
  await accept.click();
  await device.seeNoMore('Policy Update');

  // The other one may wait, and is asked for again.
  await page.reload();
  await device.see('Updated from v1.0 to v2.0');
  assert.equal(await page.getByRole('checkbox').count(), 1);
  await device.press('Later');
  await device.seeNoMore('Policy Update');

  await kestrova.server.database.deleteFrom('consents').execute();
  const tablet = await kestrova.openDevice();
  await tablet.signIn(user);
  await tablet.see('Consent Required');
  await tablet.page.getByRole('checkbox', { name: terms }).click();
  await tablet.press('Accept & Continue');
  await tablet.seeNoMore('Consent Required');
  await tablet.page.reload();
  await tablet.openTab('settings');
  assert.equal(await tablet.page.getByRole('dialog').count(), 0);
});

journey('health data leave the server and the device with the consent', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const watch = await signIn(kestrova.server, user);
  const athlete = { id: randomUUID(), firstname: 'Jana', lastname: 'Horáková' };
  const weight = { metric_type: 'weight', value: 61.57, measured_at: '2026-01-10T07:00' };
  await watch.sync({
    athletes: [athlete],
    fitness_metrics: [{ id: randomUUID(), athlete_id: athlete.id, ...weight }],
  });
  await watch.call(`PUT /athletes/${athlete.id}/set-my-athlete`);

  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(user);
  await openPrivacy(device);
  assert.match(await download(device), /61\.57/);
  const tablet = await kestrova.openDevice();
  await tablet.signIn(user);
  const onTablet = (name: string) => tablet.page.getByRole('button', { name });
  const openHealth = () => openScreen(tablet.page, 'Daily', { athleteId: athlete.id });
  await openHealth();
  await onTablet('Weight: 61.6').waitFor();
  const consent = page.getByRole('switch', { name: 'Health Data' });
  await consent.click();
  await device.press('Cancel');
  assert.ok(await consent.isChecked());
  await consent.click();
  await device.press('Delete Data & Withdraw');
  await device.see('Consent withdrawn and data deleted successfully.');
  await device.press('OK');
  await tablet.refresh();
  await openHealth();
  await onTablet('Allow Health Data').waitFor();

  await page.reload();
  await openPrivacy(device);
  assert.equal(await consent.isChecked(), false);
  assert.doesNotMatch(await download(device), /61\.57/);
  await device.press('View Consent History');
  await device.see('Consent withdrawn (v1.0)');
});

journey('restrictions and objections hold until they are taken back', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(await kestrova.createUser('Jana'));
  await openPrivacy(device);
  await device.press('Manage Processing Restrictions');
  await page.getByRole('checkbox', { name: 'Coach Access to My Data' }).click();
  await device.press('Apply Restriction');
  await device.press('OK');
  await device.press('Manage Objections');
  await page.getByRole('checkbox', { name: 'Profiling & Automated Decisions' }).click();
  await page.getByLabel('Reason for objection').fill('I decide myself');
  await device.press('Object to Selected');
  await device.press('OK');

  await page.reload();
  await openPrivacy(device);
  await device.see('Coach Access to My Data', '1 active objection', 'I decide myself');
  await device.press('Manage Processing Restrictions');
  await device.press('Remove All Restrictions');
  await device.press('Confirm');
  await device.press('OK');
  await device.press('Manage Objections');
  await page.getByRole('checkbox', { name: 'Profiling & Automated Decisions' }).click();
  await device.press('Withdraw Objections');
  await device.press('OK');
  await device.see('No restrictions active', 'No active objections');
});

journey('an account goes, and an athlete passes to another coach', async (kestrova) => {
  const [leaver, heir] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const phone = await signIn(kestrova.server, leaver);
  const shared = { id: randomUUID(), firstname: 'Klára', lastname: 'Nováková' };
  const own = { id: randomUUID(), firstname: 'Eva', lastname: 'Malá' };
  await phone.sync({ athletes: [shared, own] });
  for (const { id } of [shared, own]) await shareItem(kestrova.server, 'athlete', id, heir);

  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(leaver);
  await device.openTab('settings');
  await device.press('Delete Account');
  await device.see('This also deletes 2 athletes and everything recorded for them.');
  await page
    .getByRole('radiogroup', { name: 'Klára Nováková' })
    .getByRole('radio', { name: 'Hand over to Petr' })
    .click();
  await device.see('This also deletes 1 athlete and everything recorded for them.');
  await page.getByRole('checkbox').click();
  const passwordField = page.getByLabel('Enter your password to confirm');
  await passwordField.fill('wrong');
  device.expectOnConsole(/422/, /\[AccountDeletionModal\]/);
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await dialog.getByRole('alert').waitFor();
  await passwordField.fill(leaver.password);
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await device.see('Your account has been deleted');
  await device.press('OK');
  await page.getByLabel('Password', { exact: true }).waitFor();

  const heirs = await kestrova.openDevice();
  await heirs.signIn(heir);
  await heirs.openTab('athletes');
  await heirs.see('Klára Nováková');
  assert.equal(await heirs.page.getByText('Eva').count(), 0);
});

async function openPrivacy(device: Device): Promise<void> {
  await device.openTab('settings');
  await device.press('Privacy & Data');
}

/** What the user gets as a file. */
async function download(device: Device): Promise<string> {
  await device.press('Download My Data');
  const [file] = await Promise.all([
    device.page.waitForEvent('download'),
    device.press('Continue'),
  ]);
  await device.press('OK');
  return readFile(await file.path(), 'utf8');
}
