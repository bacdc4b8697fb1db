import assert from 'node:assert/strict';
import { readFile } from 'node:fs/promises';
import { journey } from './journey';

journey('the user decides when the device synchronises', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(await kestrova.createUser('Jana'));
  await device.openTab('settings');
  const offlineOnly = page.getByRole('switch', { name: 'Offline only mode' });
  await offlineOnly.click();
  await device.addAthlete('Klára', 'Nováková');
  await page.reload();
  await device.openTab('settings');
  assert.ok(await offlineOnly.isChecked());
  // Longer than an automatic sync would take.
  await page.waitForTimeout(3000);
  await device.press('1 pending change');
  const list = page.getByRole('dialog', { name: '1 pending change' });
  await list.getByText('Athlete · New').waitFor();
  await list.getByText('Klára Nováková').waitFor();
  await list.getByRole('button', { name: 'Close' }).click();

  const [download] = await Promise.all([
    page.waitForEvent('download'),
    device.press('Export My Data'),
  ]);
  assert.match(await readFile(await download.path(), 'utf8'), /Nováková/);
  await device.press('OK');

  await device.press('Sync now');
  await device.see('Sync complete');
  await page.getByRole('button', { name: 'OK' }).click();
  await device.unsentChanges.waitFor({ state: 'hidden' });
  await device.press('Force full sync');
  await page.getByRole('dialog').getByRole('button', { name: 'Force full sync' }).click();
  await device.see('All data has been re-synced from server.');
  await page.getByRole('button', { name: 'OK' }).click();
});

journey('a sign-out says what would be lost, and can send it first', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  const user = await kestrova.createUser('Jana');
  await device.signIn(user);
  await device.openTab('settings');
  await page.getByRole('switch', { name: 'Offline only mode' }).click();
  await device.addAthlete('Klára', 'Nováková');
  await device.openTab('settings');
  await device.press('Logout');
  await device.see('Athletes: 1');
  await device.press('Sync, then log out');
  await device.signIn(user);
  await device.openTab('athletes');
  await device.see('Klára Nováková');

  await device.openTab('settings');
  await device.press('Logout');
  await device.see('Are you sure you want to logout?');
  await page.getByRole('dialog').getByRole('button', { name: 'Logout' }).click();
  await page.getByLabel('Password', { exact: true }).waitFor();
  // The way back leads to nobody's records.
  await page.goBack();
  assert.equal(await page.getByText('Klára').count(), 0);
});
