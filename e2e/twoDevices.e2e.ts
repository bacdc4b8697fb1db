import { journey, type Kestrova } from './journey';

const inAnHour = () => Date.now() + 60 * 60 * 1000;

/** One user's phone and tablet, with Klára on both. */
async function openPhoneAndTablet(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await kestrova.openDevice();
  const tablet = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  await Promise.all([phone.signIn(user), tablet.signIn(user)]);
  await phone.addAthlete('Klára', 'Nováková', 'Skis 192 cm');
  await phone.send();
  await tablet.refresh();
  await tablet.see('Klára Nováková', 'Skis 192 cm');
  return { phone, tablet };
}

journey('work goes on without a network and reaches the other device later', async (kestrova) => {
  const { phone, tablet } = await openPhoneAndTablet(kestrova);
  await tablet.loseNetwork();
  await tablet.changeNotes('Klára Nováková', 'Skis 190 cm');
  await tablet.addAthlete('Ida', 'Sørensen');
  await tablet.page.reload();
  await tablet.unsentChanges.getByText('2').waitFor();
  await tablet.openTab('athletes');
  await tablet.see('You are offline', 'Skis 190 cm', 'Ida Sørensen');

  await tablet.findNetwork();
  await tablet.unsentChanges.waitFor({ state: 'hidden' });
  await phone.refresh();
  await phone.see('Skis 190 cm', 'Ida Sørensen');

  await phone.deleteAthlete('Ida Sørensen');
  await phone.send();
  await tablet.refresh();
  await tablet.seeNoMore('Ida Sørensen');
});

journey('whoever edited the same on two devices decides what stays', async (kestrova) => {
  const { phone, tablet } = await openPhoneAndTablet(kestrova);
  await Promise.all([phone.loseNetwork(), tablet.loseNetwork()]);
  await phone.changeNotes('Klára Nováková', 'Skis 190 cm');
  // Edits of nearly the same moment are settled without a question.
  await tablet.page.clock.setSystemTime(inAnHour());
  await tablet.changeNotes('Klára Nováková', 'Skis 195 cm');

  await phone.findNetwork();
  await phone.refresh();
  await phone.unsentChanges.waitFor({ state: 'hidden' });
  tablet.expectOnConsole(/a conflict is unresolved/);
  await tablet.findNetwork();
  await tablet.refresh();
  const question = tablet.page.getByRole('dialog', { name: 'Conflict Detected' });
  await question.getByText('Skis 190 cm').waitFor();
  await question.getByText('Skis 195 cm').waitFor();
  await tablet.press('Keep local');
  await question.waitFor({ state: 'detached' });
  await tablet.unsentChanges.waitFor({ state: 'hidden' });
  await phone.refresh();
  await phone.see('Skis 195 cm');
});
