import { journey, type Kestrova } from './journey';

const inAnHour = () => Date.now() + 60 * 60 * 1000;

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

journey('whoever edited the same on two devices decides what stays', async (kestrova) => {
  const { phone, tablet } = await openPhoneAndTablet(kestrova);
  await Promise.all([phone.loseNetwork(), tablet.loseNetwork()]);
  await phone.changeHeight('Klára Nováková', '170');
  // Edits of nearly the same moment are settled without a question.
  await tablet.page.clock.setSystemTime(inAnHour());
  await tablet.changeHeight('Klára Nováková', '175');

  await phone.findNetwork();
  await phone.refresh();
  await phone.unsentChanges.waitFor({ state: 'hidden' });
  tablet.expectOnConsole(/a conflict is unresolved/);
  await tablet.findNetwork();
  await tablet.openTab('settings');
  await tablet.press('Sync now');
  const question = tablet.page.getByRole('dialog', { name: 'Conflict Detected' });
  await question.getByText('170').waitFor();
  await question.getByText('175').waitFor();
  await tablet.press('Keep local');
  await question.waitFor({ state: 'detached' });
  await tablet.unsentChanges.waitFor({ state: 'hidden' });
  await phone.refresh();
  await phone.seeHeight('Klára Nováková', '175');
});
