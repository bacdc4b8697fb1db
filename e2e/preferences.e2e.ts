import assert from 'node:assert/strict';
import { randomUUID } from 'node:crypto';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

journey(
  'a language chosen offline is spoken everywhere, and by the next device',
  async (kestrova) => {
    const user = await kestrova.createUser('Jana');
    const phone = await kestrova.openDevice({ hasTouch: true });
    const { page } = phone;
    const isNoEnglishLeft = async (screen: string) => {
      const text = await page.locator('#root').innerText();
      assert.doesNotMatch(
        text.replaceAll('Kestrova', ''),
        /\b(Settings|Athletes?|Home|Available|Shootings?|Start |Last sync|Dec|Mon|Today|Back|No|of)\b/,
        screen,
      );
    };
    await phone.signIn(user);
    await phone.addAthlete('Klára', 'Nováková');
    await phone.openAthlete('Klára Nováková');
    await phone.press('Mark as Me');
    await phone.press('Start Shooting');
    await page.getByTestId('recorder-target').waitFor();
    await phone.openTab('settings');
    await phone.loseNetwork();
    await phone.press('Personal Settings');
    await page.getByRole('button', { name: 'Deutsch' }).click();
    await phone.see('Persönliche Einstellungen', 'Montag');
    await isNoEnglishLeft('personal settings');
    await page.goBack();
    await phone.see('Zuletzt synchronisiert');
    await isNoEnglishLeft('settings');

    // What lay open below.
    await phone.openTab('athletes');
    await isNoEnglishLeft('recorder');
    await page.getByTestId('recorder-back').click();
    await phone.see('Verfügbar');
    await isNoEnglishLeft('athlete');
    await page.goBack();
    await isNoEnglishLeft('roster');
    await phone.openTab('home');
    await isNoEnglishLeft('home');
    await page.reload();
    await phone.see('Verfügbar');

    await phone.findNetwork();
    await phone.unsentChanges.waitFor({ state: 'hidden' });
    const tablet = await kestrova.openDevice();
    await tablet.enterAccount(user);
    await tablet.see('Verfügbar');
  },
);

journey('ill until back: noted without a network, in two presses more', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const phone = await kestrova.openDevice();
  const { page } = phone;
  await phone.signIn(user);
  await phone.addAthlete('Jana', 'Nováková');
  await phone.openAthlete('Jana Nováková');
  await phone.press('Mark as Me');
  await phone.see('Me');
  await phone.loseNetwork();
  await phone.openTab('home');
  await phone.press('Availability');
  await page.getByTestId('availability-state-ill').click();
  await page.getByTestId('availability-note').fill('flu');
  await page.getByTestId('availability-save').getByRole('button').click();
  await phone.see('still open', 'Not synced yet');
  await page.reload();
  await phone.press('Availability');
  await page.getByTestId('availability-im-back').getByRole('button').click();
  await page.getByTestId('availability-im-back').waitFor({ state: 'detached' });
  await phone.see('Available again from tomorrow');
  await phone.findNetwork();
  await phone.seeNoMore('Not synced yet');
  await phone.press('Delete');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await phone.see('Nothing recorded yet.', 'Available');
});

journey('an absence that the server refuses does not pass for a stored one', async (kestrova) => {
  const { server } = kestrova;
  const [owner, coach] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const athlete = { id: randomUUID(), firstname: 'Klára', lastname: 'Nováková' };
  await (await signIn(server, owner)).sync({ athletes: [athlete] });
  await shareItem(server, 'athlete', athlete.id, coach, 'edit');

  const phone = await kestrova.openDevice();
  const { page } = phone;
  await phone.signIn(coach);
  await phone.openAthlete('Klára Nováková');
  await phone.press('Availability');
  await phone.loseNetwork();
  await page.getByTestId('availability-state-ill').click();
  await page.getByTestId('availability-save').getByRole('button').click();
  await phone.see('still open');
  await server.database.updateTable('shares').set({ permission: 'view' }).execute();
  await phone.findNetwork();
  await phone.unsentChanges.waitFor({ state: 'hidden' });
  await phone.see('Nothing recorded yet.');
});
