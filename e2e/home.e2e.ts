import { journey, type Kestrova } from './journey';

async function openHome(kestrova: Kestrova, user: { email: string; password: string }) {
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await device.see('Online');
  return device;
}

journey('the home tab counts the squad and says whether it is in step', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await openHome(kestrova, user);
  const athletes = phone.page.getByRole('button', { name: 'Athletes' });
  await athletes.getByText('0').waitFor();
  await phone.addAthlete('Klára', 'Nováková');
  await phone.openTab('home');
  await athletes.getByText('1').waitFor();
  await phone.press('Refresh');
  const message = phone.page.getByRole('status');
  await message.waitFor();
  await message.waitFor({ state: 'detached' });

  const tablet = await openHome(kestrova, user);
  await tablet.page.getByRole('button', { name: 'Athletes' }).getByText('1').waitFor();
  await tablet.loseNetwork();
  await tablet.press('Refresh');
  await tablet.see('Sync failed');
});
