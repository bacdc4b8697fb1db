import { mailedLink } from '../backend/testing/mailedLink';
import { signIn } from '../backend/testing/signIn';
import { giveCamera, holdToCamera } from './camera';
import { codeOnScreen } from './codeOnScreen';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';

giveCamera();

const eva = { id: '3f2504e0-4f89-41d3-9a0c-0305e82c3301', firstname: 'Eva', lastname: 'Nová' };

/** A coach on Eva's page, and the person whom the profile describes. */
async function openBoth(kestrova: Kestrova, athlete = {}) {
  const coach = await kestrova.createUser('Jana');
  const person = await kestrova.createUser('Evka');
  await (await signIn(kestrova.server, coach)).sync({ athletes: [{ ...eva, ...athlete }] });
  const head = await kestrova.openDevice();
  await head.signIn(coach);
  await openConnection(head);
  const phone = await kestrova.openDevice();
  await phone.signIn(person);
  return { coach, head, phone, person };
}

async function openConnection(head: Device) {
  await head.openAthlete('Eva Nová');
  const card = head.page
    .getByRole('button', { name: 'Sharing & Access' })
    .filter({ visible: true });
  await card.waitFor();
  // It stays as it was left.
  if ((await card.getAttribute('aria-expanded')) !== 'true') await card.click();
  await head.see('This links a real user account');
}

async function invite(head: Device, email: string) {
  await head.press('Invite to Connect');
  await head.page.getByRole('dialog').getByLabel('Email').fill(email);
  await head.pressInDialog('Send Invitation');
  await head.see('Invitation sent successfully!');
  await head.pressInDialog('OK');
  await head.see(`Invitation sent to ${email}`);
}

journey('an athlete scans the coach’s code and has the profile', async (kestrova) => {
  const { head, phone, person } = await openBoth(kestrova);
  await invite(head, person.email);
  await head.press('Show QR Code');
  await head.see('Have the athlete scan this QR code');
  await holdToCamera(phone, (await codeOnScreen(head))!);
  await phone.press('Scan QR Code');
  await phone.press('Accept Connection');
  await phone.see('Connected!');
  await phone.press('Go to Home');
  await phone.see('My Profile', 'Eva Nová', 'Coach: Jana');

  await head.pressInDialog('Close');
  await head.see('Connected to Evka', person.email);
  await head.press('Revoke Connection');
  await head.pressInDialog('Yes');
  await head.see('Not connected to a real athlete account.');
  // Until the synchronisation tells it, the home tab asks for the athlete's diary.
  phone.expectOnConsole(/404/, /\[MyProfileCard\]/);
  await phone.refresh();
  await phone.see('Connect your profile');
});

journey('an invitation by mail is sent again, refused, and taken back', async (kestrova) => {
  const { head, phone, person } = await openBoth(kestrova, { email: 'old@example.org' });
  const { server } = kestrova;
  await invite(head, person.email);
  await mailedLink(server, person.email, '/invite/');
  // One mail a minute.
  head.expectOnConsole(/429/, /Rate limited/, /Failed to resend/);
  await head.press('Resend');
  await head.page.getByRole('button', { name: /^Wait \d+s$/ }).waitFor();
  await phone.press('Connect your athlete profile');
  await phone.press('Reject');
  await phone.pressInDialog('Yes');
  await phone.see('No Connections');
  await openConnection(head);
  await head.see('Not connected to a real athlete account.');

  const nextMinute = () => server.database.deleteFrom('request_limits').execute();
  await nextMinute();
  await invite(head, person.email);
  await nextMinute();
  await head.press('Resend');
  await head.see('Invitation resent successfully!');
  await head.pressInDialog('OK');
  await phone.press('Go back');
  await head.press('Cancel');
  await head.pressInDialog('Yes');
  await head.see('Not connected to a real athlete account.');
  await phone.page.goto(await mailedLink(server, person.email, '/invite/'));
  phone.expectOnConsole(/404/, /Failed to fetch invitation/);
  await phone.see('Invitation not found.');
});

journey(
  'an athlete finds the own profile, is approved, and ends it without a network',
  async (kestrova) => {
    const { coach, head, phone, person } = await openBoth(kestrova, {
      email: 'evka@example.org',
    });
    await phone.press('1 athlete profile discovered');
    await phone.press('Request Connection');
    await phone.see('Connection request sent!');
    await phone.pressInDialog('OK');
    await phone.see('Waiting for coach approval');

    // The mail's link outlasts the sign-in.
    const office = await kestrova.openDevice();
    await office.page.goto(await mailedLink(kestrova.server, coach.email, '/connection-request'));
    await office.enterAccount(coach);
    await office.see('Evka wants to connect to this profile', person.email);
    await office.press('Approve');
    await office.see('Connection approved successfully!');
    await office.pressInDialog('OK');
    await office.press('Go Back');
    await office.see('Athletes');
    await head.refresh();
    await phone.refresh();
    await phone.see('Coach: Jana');

    await phone.loseNetwork();
    await phone.openTab('settings');
    await phone.press('Disconnect');
    await phone.pressInDialog('Yes');
    await phone.see('Action queued. Will sync when back online.');
    await phone.page.reload();
    await phone.findNetwork();
    await phone.refresh();
    await phone.see('Connect your profile');
    await openConnection(head);
    await head.see('Not connected to a real athlete account.');
  },
);
