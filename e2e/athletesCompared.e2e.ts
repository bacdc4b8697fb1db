import { addDays, toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

const day = (ago: number) => toDateString(addDays(new Date(), -ago));

/** One training so many days ago. */
const training = (athlete_id: string, ago: number, distance_km: number) => ({
  diary_entries: [
    {
      id: `${athlete_id} ${ago}`,
      athlete_id,
      entry_date: day(ago),
      entry_type: 'training',
      visibility: 'coach',
    },
  ],
  diary_activities: [
    {
      id: `of ${athlete_id} ${ago}`,
      diary_entry_id: `${athlete_id} ${ago}`,
      activity_type: 'skiing',
      distance_km,
      duration_minutes: 6 * distance_km,
    },
  ],
});

journey('a coach compares an own athlete with a shared one', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const [janas, petrs] = [await signIn(server, jana), await signIn(server, petr)];
  await janas.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await petrs.sync({ athletes: [{ id: 'ola', firstname: 'Ola', lastname: 'Berg' }] });
  await shareItem(server, 'athlete', 'ola', jana, 'view');
  await janas.sync(training('ida', 2, 15));
  await janas.sync(training('ida', 20, 30));
  await petrs.sync(training('ola', 3, 10));

  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(jana);
  await device.openTab('athletes');
  await device.press('Squad Tools');
  await page.getByRole('dialog').getByRole('button', { name: 'Compare Training Diaries' }).click();
  await device.see('Select at least 2 athletes to compare');
  for (const name of ['Add Ida Malá', 'Add Ola Berg']) {
    await page.getByRole('button', { name, exact: true }).click();
  }
  await page.getByRole('button', { name: 'Compare', exact: true }).click();
  await device.see('45.0 km', '4h 30m', '10.0 km', '1h');

  await page.getByRole('tab', { name: '7 Days' }).click();
  await device.seeNoMore('45.0 km');
  await page.getByRole('button', { name: 'Compare', exact: true }).click();
  await device.see('15.0 km', '1h 30m', '10.0 km');
});
