import type { Device } from './device';
import type { HealthFile } from './healthRecords';

/** By a file that stands for the phone's store; ends on the health settings. */
export async function connectHealth(device: Device, file: HealthFile, refused?: string) {
  const { page } = device;
  await device.openTab('settings');
  await device.press('Health Connect');
  await device.press('Connect Health');
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    device.pressInDialog('Open a file of records'),
  ]);
  await chooser.setFiles(file);
  const permissions = page.getByRole('dialog').last();
  if (refused) await permissions.getByRole('checkbox', { name: refused }).click();
  await device.pressInDialog('Allow');
  await device.see('Disconnect Health');
}

/** Ends when everything that is allowed has been imported. */
export async function resyncHealth(device: Device): Promise<void> {
  await device.press('Resync Now');
  await device.see('Health data synced');
  await device.pressInDialog('OK');
}
