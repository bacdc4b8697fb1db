import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const openItem = async (device: Device, name: string) => {
  await device.openTab('athletes');
  await device.openTab('athletes');
  await device.page.getByRole('tab', { name: 'Equipment' }).click();
  await device.rowOf(name).click();
  await device.see('Assigned Athletes');
};

const seeRounds = ({ page }: Device, count: number) =>
  page
    .getByText(`${count} rounds through the rifle since the last service`, { exact: true })
    .waitFor();

journey("a rifle's rounds are those since the service of its barrel", async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const shots = Array.from({ length: 30 }, (_, index) => ({ id: `shot${index}` }));
  await (await signIn(kestrova.server, user)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    equipment: [{ id: 'rifle', type: 'rifle', name: 'Race rifle', service_interval_rounds: 20 }],
    shooting_sessions: [
      { id: 'race', athlete_id: 'ida', session_date: '2026-01-05', equipment_id: 'rifle', shots },
    ],
  });
  const phone = await kestrova.openDevice();
  const { page } = phone;
  await phone.signIn(user);
  await openItem(phone, 'Race rifle');
  const badge = page.getByText('Service due', { exact: true });
  await seeRounds(phone, 30);
  await badge.waitFor();

  await phone.press('Add Maintenance');
  await page.getByLabel('Service type').fill('New barrel');
  await page.getByLabel('Cost').fill('1 250,50');
  await page.getByRole('switch').click();
  const refusal = page.getByRole('dialog', { name: 'Error' });
  for (const [due, reason] of [
    ['31.2.2027', 'Use a date like'],
    ['1.2.2020', 'The next service lies before this one'],
  ] as const) {
    await page.getByLabel('Next due').fill(due);
    await phone.press('Save');
    await refusal.getByText(reason).waitFor();
    await refusal.getByRole('button').click();
  }
  await page.getByLabel('Next due').fill('1.2.2099');
  await phone.press('Save');
  await phone.see('€1,250.50', 'Next due: 1 Feb 2099');
  await seeRounds(phone, 0);
  await badge.waitFor({ state: 'detached' });
  await phone.send();
  await phone.openTab('athletes');

  const tablet = await kestrova.openDevice({ viewport: { width: 1024, height: 768 } });
  await tablet.signIn(user);
  await openItem(tablet, 'Race rifle');
  await tablet.see('€1,250.50');
  await seeRounds(tablet, 0);

  // What the server can't be asked is told as it was known last.
  await phone.loseNetwork();
  await phone.see('0 rounds — as of', 'Counted on this device');
  await page.getByRole('button', { name: /^New barrel/ }).click();
  await phone.pressInDialog('Delete', 'Delete');
  await phone.see('No maintenance records yet');
  await phone.findNetwork();
  // By itself it sends nothing for ten seconds after the last synchronisation.
  await phone.refresh();
  await phone.openTab('athletes');
  await seeRounds(phone, 30);
  await badge.waitFor();
});

journey("a rifle's click value counts in the recorder at once", async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  await (await signIn(kestrova.server, user)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    equipment: [{ id: 'rifle', type: 'rifle', name: 'Race rifle' }],
    athlete_equipment: [{ id: 'link', equipment_id: 'rifle', athlete_id: 'ida' }],
  });
  const phone = await kestrova.openDevice();
  await phone.signIn(user);
  await phone.setStoredValue('@shooting_display_settings', '{"showDispersion":true}');
  await openItem(phone, 'Race rifle');
  await phone.press('Edit');
  const field = phone.page.getByLabel('Correction precision (mm/click)');
  await field.fill('6,5');
  await phone.press('Save');
  await field.waitFor({ state: 'detached' });
  await phone.page.getByRole('button', { name: /^Ida Malá/ }).click();
  await phone.press('Start Shooting');
  await phone.see('6.5 mm/click · Race rifle');
});

journey("an item's page offers what the share allows", async (kestrova) => {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const owner = await signIn(kestrova.server, jana);
  await owner.sync({
    equipment: [
      { id: 'rifle', type: 'rifle', name: 'Race rifle' },
      { id: 'skis', type: 'skis', name: 'Cold skis' },
    ],
    equipment_maintenance: [
      { id: 'wax', equipment_id: 'skis', service_date: '2026-01-05', service_type: 'Wax' },
    ],
  });
  await shareItem(kestrova.server, 'equipment', 'rifle', petr, 'edit');
  await shareItem(kestrova.server, 'equipment', 'skis', petr, 'view');
  const phone = await kestrova.openDevice();
  const { page } = phone;
  await phone.signIn(petr);
  const offers = async (item: string) => {
    await openItem(phone, item);
    const names = ['Edit', 'Remove', 'Delete', 'Assign Athlete', 'Add Maintenance'];
    const buttons = names.map((name) => page.getByRole('button', { name, exact: true }));
    const counts = await Promise.all(buttons.map((button) => button.count()));
    return names.filter((_, index) => counts[index]);
  };
  assert.deepEqual(await offers('Race rifle'), [
    'Edit',
    'Remove',
    'Assign Athlete',
    'Add Maintenance',
  ]);
  assert.deepEqual(await offers('Cold skis'), ['Remove']);
  await phone.see('Shared by Jana', 'Wax');

  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await phone.pressInDialog('Remove');
  await phone.rowOf('Race rifle').waitFor();
  await phone.rowOf('Cold skis').waitFor({ state: 'detached' });
  await phone.send();
  const { changes } = await (await signIn(kestrova.server, jana)).sync();
  assert.equal(changes.equipment?.length, 2);
  assert.equal(changes.equipment_maintenance?.length, 1);
});
