import assert from 'node:assert/strict';
import { signIn } from '../backend/testing/signIn';
import { giveCamera, holdToCamera } from './camera';
import { journey } from './journey';

giveCamera();

journey('codes fill the form, also the first time without a network', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  await phone.sync({
    equipment: [{ id: 'a1', type: 'rifle', name: 'Old rifle', serial_number: 'AN-7' }],
  });
  const device = await kestrova.openDevice();
  const { page } = device;
  const fieldHolds = (code: string) =>
    page.waitForFunction(
      (text) => [...document.querySelectorAll('input')].some(({ value }) => value === text),
      code,
    );
  const foreign: string[] = [];
  page.on('request', (request) => {
    const { protocol, host } = new URL(request.url());
    if (/^http/.test(protocol) && host !== new URL(kestrova.server.url).host) foreign.push(host);
  });
  await device.signIn(user);
  await device.loseNetwork();
  await device.openTab('athletes');
  await page.getByRole('tab', { name: 'Equipment' }).click();

  // A code that an item has already.
  await holdToCamera(device, 'an-7', 'Code128');
  await device.press('Scan a label');
  const question = page.getByRole('dialog', { name: 'Equipment Found' });
  await question.getByRole('button', { name: 'Create Anyway' }).click();
  await fieldHolds('an-7');
  await page.getByLabel('Name').fill('New rifle');
  await holdToCamera(device, '012345678905', 'UPCA');
  await device.press('Scan the barcode');
  await fieldHolds('012345678905');
  assert.deepEqual(foreign, []);
  await device.press('Save');
  await device.see('New rifle');

  // One's own item is found by its bar code, too.
  await device.press('Scan a label');
  await device.press('View Equipment');
  await page.getByRole('heading', { name: 'New rifle' }).waitFor();
  await device.findNetwork();
  await device.send();
});
