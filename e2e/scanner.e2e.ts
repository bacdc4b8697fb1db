import { signIn } from '../backend/testing/signIn';
import { giveCamera, holdToCamera } from './camera';
import { journey } from './journey';

giveCamera();

journey('one scanner opens what any code stands for', async (kestrova) => {
  const coach = await kestrova.createUser('Jana');
  const office = await signIn(kestrova.server, coach);
  const athletes = [
    { id: 'ida', firstname: 'Ida', lastname: 'Malá' },
    { id: 'eva', firstname: 'Eva', lastname: 'Nová' },
  ];
  await office.sync({ athletes });
  const share = { type: 'athlete', item_id: 'ida', permission: 'view' };
  const code: string = (await office.call('POST /share-tokens', share)).body.data.token;
  const petr = await kestrova.createUser('Petr');
  const invited = await office.call('POST /athletes/eva/connection/invite', { email: petr.email });
  const { invitation_token } = invited.body.data;
  const phone = await signIn(kestrova.server, petr);
  await phone.sync({ equipment: [{ id: 'a1', type: 'rifle', name: 'Old rifle' }] });

  const device = await kestrova.openDevice();
  const { page } = device;
  await device.signIn(petr);

  await holdToCamera(device, code);
  await device.press('Scan QR Code');
  await device.see('Athlete "Ida Malá" has been added to your account');
  await device.pressInDialog('OK');

  // A code that nobody has, then the label of an item.
  await holdToCamera(device, 'ks:eq:a1');
  await device.press('Scan QR Code');
  await device.see('Old rifle');
  await device.openTab('athletes');
  await device.see('Ida Malá');

  await device.openTab('home');
  await holdToCamera(device, 'nobody has this');
  await device.press('Scan QR Code');
  await device.see('No equipment found with serial number');
  await device.pressInDialog('Cancel');

  // Typed, as from a message, while the camera sees nothing of use.
  await holdToCamera(device, 'x');
  await device.press('Scan QR Code');
  const link = `${kestrova.server.url}/invite/${invitation_token}`;
  await page.getByLabel('Code or link').fill(`You have been invited: ${link}`);
  await page.keyboard.press('Enter');
  await device.press('Accept Connection');
  await device.see('Connected!');
});
