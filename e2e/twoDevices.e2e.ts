import assert from 'node:assert/strict';
import { journey, type Kestrova } from './journey';

/** One user's phone and tablet, with Klára on both. */
async function openPhoneAndTablet(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await kestrova.openDevice();
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await Promise.all([phone.signIn(user), tablet.signIn(user)]);
  await phone.addAthlete('Klára', 'Nováková', '172');
  await phone.send();
  await tablet.refresh();
  await tablet.seeHeight('Klára Nováková', '172');
  return { phone, tablet };
}

journey('work goes on without a network and reaches the other device later', async (kestrova) => {
  const { phone, tablet } = await openPhoneAndTablet(kestrova);
  await tablet.loseNetwork();
  await tablet.changeHeight('Klára Nováková', '170');
  await tablet.addAthlete('Ida', 'Sørensen');
  await tablet.page.reload();
  await tablet.unsentChanges.getByText('2').waitFor();
  await tablet.openTab('athletes');
  await tablet.see('You are offline', 'Ida Sørensen');
  await tablet.seeHeight('Klára Nováková', '170');

  await tablet.findNetwork();
  await tablet.unsentChanges.waitFor({ state: 'hidden' });
  await phone.refresh();
  await phone.seeHeight('Klára Nováková', '170');
  await phone.openTab('athletes');
  await phone.see('Ida Sørensen');

  await phone.deleteAthlete('Ida Sørensen');
  await phone.send();
  await tablet.refresh();
  await tablet.openTab('athletes');
  await tablet.seeNoMore('Ida Sørensen');
});

journey('whoever edited the same later sees it on every screen, and decides', async (kestrova) => {
  const { phone, tablet } = await openPhoneAndTablet(kestrova);
  await Promise.all([phone.loseNetwork(), tablet.loseNetwork()]);
  await phone.changeHeight('Klára Nováková', '170');
  await tablet.changeHeight('Klára Nováková', '175');
  await phone.findNetwork();
  await phone.refresh();
  await phone.unsentChanges.waitFor({ state: 'hidden' });

  tablet.expectOnConsole(/a conflict is unresolved/);
  await tablet.openTab('calendar');
  await tablet.findNetwork();
  // It covers nothing until it is asked for.
  const notice = tablet.page.getByRole('status').getByRole('button', { name: 'Conflicts: 1' });
  await notice.waitFor();
  assert.equal(await tablet.page.getByRole('dialog').count(), 0);
  await tablet.press('Conflicts: 1');
  const question = tablet.page.getByRole('dialog', { name: 'Conflict Detected' });
  for (const text of ['Klára Nováková', 'Height (cm)', '175', '170']) {
    await question.getByText(text, { exact: true }).waitFor();
  }
  assert.doesNotMatch(await question.innerText(), /modified_on|Notes|[0-9a-f]{8}-/);
  await tablet.press('Keep local');
  await question.waitFor({ state: 'detached' });
  // The notice has gone: keys go on beside it.
  const { page } = tablet;
  await page.getByTestId('tab-settings').and(page.locator(':focus')).waitFor();
  await tablet.unsentChanges.waitFor({ state: 'hidden' });
  await phone.refresh();
  await phone.seeHeight('Klára Nováková', '175');
});
