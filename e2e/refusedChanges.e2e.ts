import { randomUUID } from 'node:crypto';
import { toDateString } from '@/shared/days';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

journey(
  'what was written for an athlete who is no longer shared stays readable',
  async (kestrova) => {
    const owner = await signIn(kestrova.server, await kestrova.createUser('Jana'));
    const athlete = { id: randomUUID(), firstname: 'Klára', lastname: 'Nováková' };
    const entry = {
      id: randomUUID(),
      athlete_id: athlete.id,
      entry_date: toDateString(new Date()),
      entry_type: 'training',
      visibility: 'coach',
      title: 'Intervals',
      content: 'Written by Jana',
    };
    await owner.sync({ athletes: [athlete], diary_entries: [entry] });
    const coach = await kestrova.createUser('Petr');
    await shareItem(kestrova.server, 'athlete', athlete.id, coach, 'edit');
    const phone = await kestrova.openDevice();
    await phone.signIn(coach);

    await phone.loseNetwork();
    await phone.changeHeight('Klára Nováková', '171');
    await kestrova.server.database.deleteFrom('shares').execute();
    phone.expectOnConsole(/rejected as terminal/);
    await phone.findNetwork();

    const sign = phone.page.getByRole('button', { name: '1 change not accepted' }).first();
    await sign.click();
    const list = phone.page.getByRole('dialog', { name: 'Not accepted' });
    await list.getByText('171').waitFor();
    await list.getByText('You do not have permission to modify this item').waitFor();
    await phone.page.keyboard.press('Escape');
    // Read: the sign has done its work, but the settings still lead there.
    await sign.waitFor({ state: 'hidden' });
    await phone.page.reload();
    await phone.openTab('settings');
    await phone.press('Logout');
    await phone.see('1 text that the server did not accept');
    await phone.pressInDialog('Cancel');
    await phone.press('1 change not accepted');
    await phone.pressInDialog('Delete', 'Delete');
    await list.waitFor({ state: 'detached' });
    await phone.seeNoMore('1 change not accepted');
  },
);

journey('discarded changes are gone for good', async (kestrova) => {
  const phone = await kestrova.openDevice();
  await phone.signIn(await kestrova.createUser('Jana'));
  await phone.addAthlete('Klára', 'Nováková', '172');
  await phone.send();
  await phone.loseNetwork();
  await phone.changeHeight('Klára Nováková', '170');
  await phone.addAthlete('Ida', 'Sørensen');
  await phone.openTab('settings');
  await phone.press('2 pending changes');
  const list = phone.page.getByRole('dialog');
  await list.getByText('Athlete · New').waitFor();
  await list.getByText('Ida Sørensen').waitFor();
  await phone.page.keyboard.press('Escape');

  await phone.press('Clear Pending Changes');
  await phone.see('1 changed record returns', '1 record that is only on this device');
  await phone.pressInDialog('Clear', 'OK');
  await phone.findNetwork();
  await phone.refresh();
  await phone.seeHeight('Klára Nováková', '172');
  await phone.openTab('athletes');
  await phone.seeNoMore('Ida Sørensen');
});
