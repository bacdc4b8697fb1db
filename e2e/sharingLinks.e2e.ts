import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';

journey('links open what a coach shares, and a profile that waits', async (kestrova) => {
  const coach = await kestrova.createUser('Jana');
  const office = await signIn(kestrova.server, coach);
  const athletes = [
    { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
    { id: 'eva', firstname: 'Eva', lastname: 'Nová' },
  ];
  await office.sync({ athletes });
  const share = { type: 'athlete', item_id: 'ida', permission: 'view' };
  const code = (await office.call('POST /share-tokens', share)).body.data.token;
  const petr = await kestrova.createUser('Petr');
  const invited = await office.call('POST /athletes/eva/connection/invite', { email: petr.email });
  const { invitation_token } = invited.body.data;

  const device = await kestrova.openDevice();
  const { page } = device;
  // Signed out: the code can't be used, the invitation waits for the sign-in.
  await page.goto(`/share/${code}`);
  await device.see('Please log in to redeem this share link.');
  await page.goto(`/invite/${invitation_token}`);
  await device.see('Eva Nová', 'You need to log in to accept this invitation.');
  await device.press('Log in to Accept');
  await device.enterAccount(petr);
  await device.press('Accept Connection');
  await device.see('Connected!');
  await device.press('Go to Home');

  await page.goto(`/share/${code}`);
  await device.see('Athlete "Ida Malá" has been shared with you (view access).');
  await device.press('View Athlete');
  await device.see('Ida Malá');
  await device.openTab('athletes');
  await device.see('Eva Nová');
  await page.goto(`/share/${code.replace(/./g, 'f')}`);
  device.expectOnConsole(/404/, /\[ShareRedeemScreen\]/);
  await device.see('There is no such code.');
});
