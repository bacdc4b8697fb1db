import assert from 'node:assert/strict';
import { toDateString } from '@/shared/days';
import { signIn } from '../backend/testing/signIn';
import { bundleForPage } from './bundleForPage';
import { journey } from './journey';
import { connectPanel, placePanels, seeOnPanel } from './panels';
import { Range } from './range';

declare const encodeIledColorGif: typeof import('@/features/ledpanel/model/ledColorGif').encodeIledColorGif;
declare const createSimplePng: typeof import('@/features/ledpanel/model/png').createSimplePng;
declare const pixelsToRgbBuffer: typeof import('@/features/ledpanel/model/panelFrames').pixelsToRgbBuffer;
const encoders = `
  import { encodeIledColorGif } from './src/features/ledpanel/model/ledColorGif';
  import { pixelsToRgbBuffer } from './src/features/ledpanel/model/panelFrames';
  import { createSimplePng } from './src/features/ledpanel/model/png';
  Object.assign(globalThis, { encodeIledColorGif, pixelsToRgbBuffer, createSimplePng });
`;

const wide = { name: 'TBD', family: 'iledcolor', width: 96, height: 16 } as const;
const square = { name: 'LED_BLE_7', family: 'ipixel', width: 32, height: 32 } as const;

journey('the recorder shows quick shots on the panel', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  await laptop.sync({ athletes: [{ id: 'klara', firstname: 'Klára', lastname: 'Nováková' }] });
  const device = await kestrova.openDevice({ hasTouch: true });
  await placePanels(device.page, square);
  await device.signIn(user);
  await connectPanel(device.page, square.name);

  // The clock gives way without a word, as nobody looks at it any more.
  await device.openTab('home');
  for (const name of ['Tools', 'Clock', 'Send to LED panel']) await device.press(name);
  await device.page.waitForFunction(() => window.panels[0]!.panel.hasClock);
  await device.openAthlete('Klára');
  await device.press('Start Shooting');
  await device.press('Send to LED panel');
  await seeOnPanel(device.page, 0);
  const range = new Range(device.page);
  await range.shoot([50, 50]);
  for (const place of [
    [20, 20],
    [80, 20],
    [20, 80],
    [80, 80],
  ] as const)
    await range.tap(place);
  await seeOnPanel(device.page, 5);
  await range.hold([50, 50], 900);
  await seeOnPanel(device.page, 4);

  await device.page.evaluate(
    () => void Object.assign(window.panels[0]!.panel, { mood: 'refusing' }),
  );
  await range.tap([50, 50]);
  await device.see('still shows an earlier target');
  await device.page.evaluate(() => void Object.assign(window.panels[0]!.panel, { mood: 'well' }));
  await seeOnPanel(device.page, 5);

  await device.page.evaluate(() => window.panels[0]!.gatt.disconnect());
  await device.page.getByTestId('recorder-mirror').waitFor({ state: 'detached' });
  await device.see('What it shows is old');
  await device.openTab('settings');
  await device.see('Not connected');
});

journey('two athletes side by side leave the panel to others', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  await laptop.sync({
    athletes: [{ id: 'klara', firstname: 'Klára', lastname: 'Nováková' }],
    events: [
      { id: 'camp', name: 'Camp', event_date: toDateString(new Date()), event_type: 'training' },
    ],
    event_athletes: [{ id: 'entry', event_id: 'camp', athlete_id: 'klara' }],
  });
  const device = await kestrova.openDevice({ viewport: { width: 1180, height: 820 } });
  const { page } = device;
  await placePanels(page, square);
  await device.signIn(user);
  await connectPanel(page, square.name);
  await device.openTab('home');
  await page.getByLabel('Start shooting session').click();
  await device.press('Select event');
  await page.getByRole('radio', { name: 'Camp' }).click();
  await device.press('Send to LED panel');
  await seeOnPanel(page, 0);

  await page.getByTestId('recorder-settings').click();
  await page.getByRole('switch', { name: 'Enable Split Screen' }).click();
  await page.getByTestId('recorder-mirror').waitFor({ state: 'detached' });
  await page.getByLabel('Close').last().click();
  await page.getByRole('button', { name: 'Send to LED panel' }).waitFor();
});

journey('whoever signs in next finds the panel again', async (kestrova) => {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const device = await kestrova.openDevice();
  await placePanels(device.page, wide);
  await device.signIn(jana);
  await connectPanel(device.page, wide.name);
  await device.see('(96x16)');
  await device.signOut();
  await device.signIn(petr);
  await connectPanel(device.page, wide.name);

  await device.openTab('home');
  for (const name of ['Tools', 'Clock', 'Send to LED panel']) await device.press(name);
  await device.see('This panel has no clock of its own');
  await device.page.evaluate(() => window.panels[0]!.gatt.disconnect());
  await device.see('What it shows is old');
});

journey('a panel is free again as soon as another browser tab works', async (kestrova) => {
  const device = await kestrova.openDevice();
  const { page } = device;
  await placePanels(page, square);
  await device.signIn(await kestrova.createUser('Jana'));
  await connectPanel(page, square.name);
  await device.openApp();
  await page.waitForFunction(() => !window.panels[0]!.isLinked);
});

journey('browsers read the pictures that the largest panels get', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  await page.evaluate(await bundleForPage(encoders));
  const wrongLights = await page.evaluate(async () => {
    const [width, height] = [448, 32];
    // No pattern that repeats: the GIF's table of codes fills up, and begins anew.
    let noise = 1;
    const frame = Array.from({ length: width * height }, (_, place) => {
      noise = (noise * 48271) % 2147483647;
      const color = { r: noise % 200, g: (noise % 200) + 55, b: 255 - (noise % 200) };
      return { x: place % width, y: Math.floor(place / width), color };
    });
    const rgb = pixelsToRgbBuffer(frame, width, height);
    const files = {
      gif: encodeIledColorGif(frame, width, height),
      png: createSimplePng(rgb, width, height),
    };
    const counts: Record<string, number> = {};
    for (const [type, file] of Object.entries(files)) {
      const blob = new Blob([file as BlobPart], { type: `image/${type}` });
      const context = new OffscreenCanvas(width, height).getContext('2d')!;
      context.drawImage(await createImageBitmap(blob), 0, 0);
      const { data } = context.getImageData(0, 0, width, height);
      counts[type] = rgb.filter(
        (part, at) => data[Math.floor(at / 3) * 4 + (at % 3)] !== part,
      ).length;
    }
    return counts;
  });
  assert.deepEqual(wrongLights, { gif: 0, png: 0 });
});
