import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

journey('another coach does with an athlete what the owner lets them', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const phone = await signIn(server, jana);
  const archived_at = '2026-01-10T09:00:00.000Z';
  await phone.sync({
    athletes: [
      { id: 'klara', firstname: 'Klára', lastname: 'Nováková' },
      { id: 'ida', firstname: 'Ida', lastname: 'Sørensen' },
      { id: 'eva', firstname: 'Eva', lastname: 'Malá', archived_at },
    ],
  });
  await shareItem(server, 'athlete', 'klara', petr, 'edit');
  await shareItem(server, 'athlete', 'ida', petr, 'view');
  await shareItem(server, 'athlete', 'eva', petr, 'edit');

  const laptop = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await laptop.signIn(petr);
  await laptop.openTab('athletes');
  const offered = async (athlete: string) => {
    const actions = await laptop.hold(athlete);
    const names = await actions.getByRole('button').allInnerTexts();
    await actions.getByRole('button', { name: 'Cancel' }).click();
    await actions.waitFor({ state: 'detached' });
    return names;
  };
  assert.deepEqual(await offered('Klára Nováková'), ['Start Shooting', 'Edit', 'Cancel']);
  // Whom they may only look at has nothing to offer.
  const offers = laptop.page.getByRole('button', { name: 'More actions' });
  assert.deepEqual(await offers.count(), 1);
  await laptop.see('View only', 'Shared by Jana');
  await laptop.press('Archived, 1');
  await laptop.see('Eva Malá');
  assert.equal(await laptop.page.getByRole('button', { name: 'Unarchive' }).count(), 0);
  await laptop.changeHeight('Klára Nováková', '172');
  await laptop.send();

  const tablet = await kestrova.openDevice();
  await tablet.signIn(jana);
  await tablet.seeHeight('Klára Nováková', '172');
  await tablet.openTab('athletes');
  await tablet.press('Archived, 1');
  await tablet.press('Unarchive');
  await tablet.rowOf('Eva Malá').waitFor();
  await tablet.deleteAthlete('Klára Nováková');
  await tablet.send();
  await laptop.refresh();
  await laptop.openTab('athletes');
  await laptop.openTab('athletes');
  await laptop.rowOf('Eva Malá').waitFor();
  await laptop.rowOf('Klára Nováková').waitFor({ state: 'detached' });
});

journey('nobody leaves a half-written form by mistake', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(await kestrova.createUser('Jana'));
  await device.openTab('athletes');
  await device.press('Add Athlete');
  const name = page.getByLabel('First name');
  await name.fill('Klára');
  const question = page.getByRole('dialog', { name: 'Unsaved Changes' });
  const waysBack = [
    () => device.press('Go Back'),
    () => page.evaluate(() => history.back()),
    async () => {
      await device.openTab('home');
      await device.press('Athletes');
    },
  ];
  for (const goBack of waysBack) {
    await goBack();
    await question.getByRole('button', { name: 'Stay' }).click();
    await question.waitFor({ state: 'detached' });
    assert.equal(await name.inputValue(), 'Klára');
  }
  const asked = page.waitForEvent('dialog');
  await page.evaluate(() => void setTimeout(() => location.reload()));
  const browserQuestion = await asked;
  assert.equal(browserQuestion.type(), 'beforeunload');
  await browserQuestion.dismiss();
  assert.equal(await name.inputValue(), 'Klára');

  await page.evaluate(() => history.back());
  await question.getByRole('button', { name: 'Discard Changes' }).click();
  await device.see('No athletes yet');
});
