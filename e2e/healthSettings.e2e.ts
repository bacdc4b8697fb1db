import assert from 'node:assert/strict';
import type { Device } from './device';
import { healthFile } from './healthRecords';
import { journey, type Kestrova } from './journey';

/** Ends with the settings open, before any consent. */
async function openAthlete(kestrova: Kestrova, user: { email: string; password: string }) {
  const device = await kestrova.openDevice();
  await device.enterAccount(user);
  await device.press('Create New Athlete');
  await device.page.getByLabel('First name').fill('Jana');
  await device.page.getByLabel('Last name').fill('Horáková');
  await device.press('Save');
  await device.press('Skip for now');
  await device.see('Online');
  await openHealth(device);
  return device;
}

async function openHealth(device: Device): Promise<void> {
  await device.openTab('settings');
  await device.press('Health Connect');
}

/** The dialog that offers it is open. */
async function chooseFile({ page }: Device, file: ReturnType<typeof healthFile>): Promise<void> {
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('button', { name: 'Open a file of records' }).click(),
  ]);
  await chooser.setFiles(file);
}

async function importPast(device: Device): Promise<void> {
  await device.press('Import Historical Data');
  await device.pressInDialog('Start Import');
  await device.see('Import Complete');
}

journey('an athlete connects the health store and decides what comes of it', async (kestrova) => {
  const device = await openAthlete(kestrova, await kestrova.createUser('Jana', true));
  const { page } = device;
  await device.press('Connect Health');
  await device.see('What we collect');
  await device.pressInDialog('Allow Health Data');
  await device.see('Health Not Available');
  await chooseFile(device, { ...healthFile(1), buffer: Buffer.from('{}') });
  await device.see('This file holds no health records.');
  await device.pressInDialog('OK', 'Connect Health');
  await chooseFile(device, healthFile(40));

  // Whoever allows nothing is not connected.
  await device.pressInDialog('Don’t allow');
  await device.see('Permission Required');
  await device.pressInDialog('OK', 'Connect Health');
  const permission = (name: string) =>
    page.getByRole('dialog').last().getByRole('checkbox', { name });
  await permission('Weight').click();
  await device.pressInDialog('Allow');
  await device.press('Resync Now');
  await device.see('Health data synced');
  await device.pressInDialog('OK');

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

journey('past months come once, also when a second phone imports them', async (kestrova) => {
  const user = await kestrova.createUser('Jana', true);
  const first = await openAthlete(kestrova, user);
  await first.pressInDialog('Connect Health', 'Allow Health Data');
  await chooseFile(first, healthFile(100));
  await first.pressInDialog('Allow');
  // It goes on while nobody looks.
  await first.press('Import Historical Data');
  await first.pressInDialog('Start Import', 'Close');
  await first.press('Import Historical Data');
  await first.see('Import Complete', 'sleep records');
  await first.pressInDialog('Done', 'Done');
  await first.send();

  const second = await kestrova.openDevice();
  await second.signIn(user);
  await openHealth(second);
  await second.press('Connect Health');
  await chooseFile(second, healthFile(100));
  await second.pressInDialog('Allow');
  await importPast(second);
  await second.see('Imported 0 records');
});
