import assert from 'node:assert/strict';
import type { Device } from './device';
import { healthFile } from './healthRecords';
import { journey } from './journey';

/** The dialog that offers it is open. */
async function chooseFile({ page }: Device, file: ReturnType<typeof healthFile>): Promise<void> {
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Open a file of records' }).click(),
  ]);
  await chooser.setFiles(file);
}

journey('an athlete connects the health store and decides what comes of it', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.enterAccount(await kestrova.createUser('Jana', true));
  await device.press('Create New Athlete');
  await page.getByLabel('First name').fill('Jana');
  await page.getByLabel('Last name').fill('Horáková');
  await device.press('Save');
  await device.press('Skip for now');
  await device.see('Online');

  await device.openTab('settings');
  await device.press('Health Connect');
  await device.press('Connect Health');
  await device.see('What we collect');
  await device.pressInDialog('Allow Health Data');
  await device.see('Health Not Available');
  await chooseFile(device, { ...healthFile(1), buffer: Buffer.from('{}') });
  await device.see('This file holds no health records.');
  await device.pressInDialog('OK', 'Connect Health');
  await chooseFile(device, healthFile(100));

  // Whoever allows nothing is not connected.
  await device.pressInDialog('Don’t allow');
  await device.see('Permission Required');
  await device.pressInDialog('OK', 'Connect Health');
  const permissions = page.getByRole('dialog').last();
  await permissions.getByRole('checkbox', { name: 'Weight' }).click();
  await device.pressInDialog('Allow');
  await device.see('Disconnect Health');

  await device.pressInDialog('Resync Now');
  await device.see('Health data synced');
  await device.pressInDialog('OK');

  // Closed meanwhile, the past import goes on; what has come already doesn't come twice.
  await device.press('Import Historical Data');
  await device.pressInDialog('Start Import', 'Close');
  await device.press('Import Historical Data');
  await device.see('Import Complete');
  await device.pressInDialog('Done');

  await page.getByRole('switch', { name: 'Steps' }).click();
  await page.getByRole('switch', { name: 'Sleep Data' }).click();
  await device.pressInDialog('I Understand');
  await device.see('1 item shared with coach');

  await device.press('Disconnect Health');
  await device.pressInDialog('Disconnect Health');
  await device.see('Not connected');
  await device.pressInDialog('Connect Health', 'Allow');
  await device.see('Disconnect Health');
  assert.ok(!(await page.getByRole('switch', { name: 'Steps' }).isChecked()));
});
