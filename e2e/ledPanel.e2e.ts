import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';
import { placePanels, seeOnPanel } from './panels';
import { Range } from './range';

const square = { name: 'LED_BLE_7', family: 'ipixel', width: 32, height: 32 } as const;

async function connectPanel(device: Device, name: string): Promise<void> {
  await device.openTab('settings');
  await device.press('LED Panel');
  await device.press('Scan for Devices');
  await device.press(name);
  await device.pressInDialog('OK');
  await device.see(`Connected: ${name}`);
}

journey('the recorder shows quick shots on the panel', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  await laptop.sync({ athletes: [{ id: 'klara', firstname: 'Klára', lastname: 'Nováková' }] });
  const device = await kestrova.openDevice({ hasTouch: true });
  await placePanels(device, square);
  await device.signIn(user);
  await connectPanel(device, square.name);

  await device.openTab('home');
  await device.page.getByLabel('Start shooting session').click();
  await device.press('Show on panel');
  await seeOnPanel(device, 0);
  const range = new Range(device.page);
  await range.shoot([50, 50]);
  for (const place of [
    [20, 20],
    [80, 20],
    [20, 80],
    [80, 80],
  ] as const)
    await range.tap(place);
  await seeOnPanel(device, 5);
  await range.hold([50, 50], 900);
  await seeOnPanel(device, 4);
});

journey('whoever signs in next finds the panel again', async (kestrova) => {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const device = await kestrova.openDevice();
  await placePanels(device, square);
  await device.signIn(jana);
  await connectPanel(device, square.name);
  await device.signOut();
  await device.signIn(petr);
  await connectPanel(device, square.name);
});
