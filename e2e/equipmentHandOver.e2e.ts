import { signIn } from '../backend/testing/signIn';
import { giveCamera, holdToCamera } from './camera';
import type { Device } from './device';
import { journey } from './journey';

giveCamera();

/** From the athlete's page, where it is open. */
async function scan(device: Device, code: string, format?: 'EAN13'): Promise<void> {
  await holdToCamera(device, code, format);
  await device.press('Assign Equipment');
  await device.press('Scan a label or barcode');
}

journey('equipment goes to athletes by hand and by camera, and comes back', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const barcode = '4006381333931';
  await (await signIn(kestrova.server, user)).sync({
    athletes: [
      { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
      { id: 'jan', firstname: 'Jan', lastname: 'Novák' },
    ],
    equipment: [
      { id: 'a1', type: 'rifle', name: 'Race rifle' },
      { id: 'b1', type: 'skis', name: 'Cold skis', barcode },
      { id: 'b2', type: 'skis', name: 'Warm skis', barcode },
      { id: 'c1', type: 'poles', name: 'Long poles' },
    ],
  });
  const phone = await kestrova.openDevice();
  const { page } = phone;
  const item = (name: string) => page.getByRole('checkbox', { name });
  await phone.signIn(user);

  // Jan's page lies below Ida's, and must not take what is scanned for her.
  await phone.openAthlete('Jan Novák');
  await phone.press('Assign Equipment');
  // As gloves do, which want it handed out and not back.
  await item('Race rifle').dblclick({ delay: 60 });
  await item('Race rifle')
    .and(page.getByRole('checkbox', { checked: true }))
    .waitFor();
  await phone.press('Close');
  await phone.press('Equipment, 1');
  await phone.rowOf('Race rifle').click();
  await phone.see('Assigned Athletes');
  await phone.press('Assign Athlete');
  await phone.pressInDialog('Ida Malá');
  await page.getByRole('button', { name: 'Remove Ida Malá' }).waitFor();
  await page
    .getByRole('button', { name: /Ida Malá$/ })
    .first()
    .click();
  await phone.press('Equipment, 1');

  await phone.loseNetwork();
  await scan(phone, 'ks:eq:c1');
  await page.getByRole('dialog', { name: 'Attached' }).getByRole('button').click();
  await phone.rowOf('Long poles').waitFor();
  await scan(phone, barcode, 'EAN13');
  await phone.see('2 items share this barcode');
  await item('Warm skis').click();
  await phone.press('Close');
  await phone.rowOf('Warm skis').waitFor();

  await phone.press('Remove Race rifle');
  await phone.pressInDialog('Remove');
  await phone.rowOf('Race rifle').waitFor({ state: 'detached' });
  await phone.findNetwork();
  await phone.send();

  const tablet = await kestrova.openDevice({ viewport: { width: 1024, height: 768 } });
  await tablet.signIn(user);
  await tablet.openTab('athletes');
  await tablet.page.getByRole('tab', { name: 'Equipment' }).click();
  for (const [name, carrier] of [
    ['Race rifle', 'Jan Novák'],
    ['Warm skis', 'Ida Malá'],
    ['Long poles', 'Ida Malá'],
  ] as const) {
    await tablet.rowOf(name).filter({ hasText: carrier }).waitFor();
  }
  await tablet.see('3 out', '1 in the cabinet');
});
