import { appStore } from '@/data/store/appStore';
import { loadAllTexts } from '@/i18n';
import { useDialogs } from '@/shared/dialogs';
import { placePanels } from '@/testing/memoryBluetooth';
import type { LedPanelDiscoveredDevice } from './model/ledPanelDevice';
import { connectPanel } from './panelConnection';
import { ledPanelService } from './service/ledPanelService';
import { MemoryPanel } from './testing/MemoryPanel';

const found: LedPanelDiscoveredDevice = {
  id: 'panel',
  name: 'LED_BLE_1',
  isKnownPanel: true,
  serviceUuids: null,
  manufacturerData: null,
};

let panel: MemoryPanel;
beforeAll(loadAllTexts);
beforeEach(() => {
  panel = new MemoryPanel('ipixel', { width: 32, height: 32 });
  placePanels({ ...found, name: 'LED_BLE_1', panel });
  useDialogs.setState([], true);
});
afterEach(() => appStore.getState().logout());

const messages = () => useDialogs.getState().map(({ message }) => message);

test('a sign-out ends the link', async () => {
  await Promise.all([connectPanel(found), connectPanel(found)]);
  expect(messages()).toEqual(['Connected to LED panel']);
  expect(appStore.getState().ledPanelConnected).toBe(true);
  appStore.getState().logout();
  expect([ledPanelService.isConnected(), panel.mood]).toEqual([false, 'lost']);
});

test('a sign-out breaks off a link that is being made, and says nothing of it', async () => {
  const connecting = connectPanel(found);
  appStore.getState().logout();
  await connecting;
  expect([ledPanelService.isConnected(), panel.mood]).toEqual([false, 'lost']);
  expect([appStore.getState().ledPanelDevice, messages()]).toEqual([null, []]);
});

test('a link that is lost before the panel has answered was none', async () => {
  const connecting = connectPanel(found);
  setTimeout(() => panel.lose(), 100);
  await connecting;
  expect([appStore.getState().ledPanelDevice, messages()]).toEqual([
    null,
    ['Failed to connect to LED panel'],
  ]);
});
