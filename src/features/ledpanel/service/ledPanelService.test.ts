/*
 * Runs the real service against panels held in memory and judges it by what these panels make of
 * the bytes, not by which functions were called. The helper goes the whole way from initializing
 * through a scan to the link, and hands back the panel for a test to look at or to disturb. The
 * service is a single shared object, so it is disconnected after each test.
 */
import { placePanels } from '@/testing/memoryBluetooth';
import type { LedPanelDiscoveredDevice } from '../model/ledPanelDevice';
import { MemoryPanel, type PanelFamily } from '../testing/MemoryPanel';
import { ledPanelService } from './ledPanelService';

const square = { width: 32, height: 32 };
const wide = { width: 96, height: 16 };
const shot = (position_x: number, position_y = 50) => ({ position_x, position_y });

async function connect(
  family: PanelFamily,
  panel = new MemoryPanel(family, family === 'ipixel' ? square : wide),
) {
  placePanels({ id: family, name: 'LED_BLE_1', panel });
  const found: LedPanelDiscoveredDevice[] = [];
  expect(await ledPanelService.initialize()).toBe(true);
  // With a duration of 0 the scan ends at the next timer, so the panel has to be reported straight
  // away.
  await ledPanelService.startScan((device) => found.push(device), 0);
  const device = await ledPanelService.connect(found[0]!);
  return { panel, device: device! };
}

afterEach(() => ledPanelService.disconnect());

test.each<PanelFamily>(['ipixel', 'iledcolor'])(
  '%s panels tell their size and draw',
  async (family) => {
    const { panel, device } = await connect(family);
    // The two families tell their size differently: one advertises it, the other answers a
    // question after linking.
    expect(device).toMatchObject({ geometry: panel.geometry, protocolSupported: true });
    expect(await ledPanelService.displayText('GO', device.geometry)).toBe(true);
    const lit = panel.drawn().filter((row) => row.includes('#'));
    // The letters light seven rows on both panels, though one is 32 high and the other 16.
    expect(lit).toHaveLength(7);

    expect(await ledPanelService.displayTarget([shot(50)], 'prone', device.geometry)).toBe(true);
    const target = panel.drawn().join('');
    // White is the shot alone; the target itself is drawn in other colours, which show as "o".
    expect([target.match(/#/g)?.length, /o/.test(target)]).toEqual([1, true]);
    expect(await ledPanelService.displayTarget([], 'prone', device.geometry)).toBe(true);
    // The LED of the earlier shot must have been painted over, also where only changes are sent.
    expect(panel.drawn().join('')).not.toContain('#');
    expect(panel.garbled).toEqual([]);
  },
);

test('a panel that takes writes without response only tells its size, too, and obeys the console', async () => {
  const panel = new MemoryPanel('ipixel', wide, 0x84);
  // Writes with response now throw, so each operation has to get through by the second try without
  // response.
  panel.responds = false;
  const { device } = await connect('ipixel', panel);
  expect(device.geometry).toEqual(wide);
  expect(await ledPanelService.setPixel(3, 4, 255, 255, 255)).toBe(true);
  // Row 4, column 3: y picks the row and x the place in it.
  expect(panel.drawn()[4]!.indexOf('#')).toBe(3);
});

test('nothing gets into the middle of a picture', async () => {
  const { panel, device } = await connect('ipixel');
  // Started together without waiting. A brightness command between two slices of a picture would
  // be counted as picture bytes, and the panel would note it as garbled.
  const all = [
    ledPanelService.displayText('AB', device.geometry),
    ledPanelService.setBrightness(30),
    ledPanelService.displayText('CD', device.geometry),
    ledPanelService.clearDisplay(),
  ];
  expect(await Promise.all(all)).toEqual([true, true, true, true]);
  expect([panel.garbled, panel.brightness, panel.drawn().join('').includes('#')]).toEqual([
    [],
    30,
    false,
  ]);
});

test('a shot that did not reach the panel goes with the next target', async () => {
  const { panel, device } = await connect('ipixel');
  const show = (...shots: number[]) =>
    ledPanelService.displayTarget(
      shots.map((x) => shot(x)),
      'prone',
      device.geometry,
    );
  // The first target makes the panel's contents known, so the later ones send only their shots.
  await show();
  panel.mood = 'refusing';
  expect(await show(50)).toBe(false);
  panel.mood = 'well';
  expect(await show(50, 70)).toBe(true);
  // Had the refused LED been remembered as shown, only the shot at 70 would appear.
  expect(panel.drawn().join('').match(/#/g)).toHaveLength(2);
});

test('a lost panel answers all that waits, and none of it reaches the next one', async () => {
  const { panel, device } = await connect('iledcolor');
  const onLost = jest.fn();
  ledPanelService.setOnDisconnected(onLost);
  // The panel takes the writes but doesn't answer, so the first text hangs in its transfer while
  // the second waits behind it.
  panel.mood = 'silent';
  const waiting = ['A', 'B'].map((text) => ledPanelService.displayText(text, device.geometry));
  panel.lose();
  expect(await Promise.all(waiting)).toEqual([false, false]);
  expect(onLost).toHaveBeenCalledTimes(1);
  const next = await connect('iledcolor');
  expect(next.panel.drawn().join('')).not.toContain('#');
});

test('nothing is ever sent to the channel for firmware', async () => {
  await connect('iledcolor');
  expect(await ledPanelService.sendRawCommandTo('0000ae00-0000', 'ae01', 'AB', true)).toBe(false);
});
