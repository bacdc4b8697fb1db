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
  await page.getByLabel('Next due').fill('31.2.2027');
  await page.getByRole('switch').click();
  await phone.press('Save');
  const refusal = page.getByRole('dialog', { name: 'Error' });
  await refusal.getByText(/Use a date like/).waitFor();
  await refusal.getByRole('button').click();
  await page.getByLabel('Next due').fill('1.2.2099');
  await phone.press('Save');
  await phone.see('€1250.50', 'Next due: Feb 1, 2099');
  await seeRounds(phone, 0);
  await badge.waitFor({ state: 'detached' });

  const tablet = await kestrova.openDevice({ viewport: { width: 1024, height: 768 } });
  await tablet.signIn(user);
  await openItem(tablet, 'Race rifle');
  await tablet.see('€1250.50');
  await seeRounds(tablet, 0);

  // What the server can't be asked is told as it was known last.
  await phone.loseNetwork();
  await phone.see('0 rounds — as of', 'Counted on this device');
  await page.getByRole('button', { name: /^New barrel/ }).click();
  await phone.pressInDialog('Delete', 'Delete');
  await phone.see('No maintenance records yet');
  await phone.findNetwork();
  await seeRounds(phone, 30);
  await badge.waitFor();
});
