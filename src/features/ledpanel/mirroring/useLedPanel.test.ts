import { act, renderHook, waitFor } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeShot } from '@/testing/factories';
import { placePanels } from '@/testing/memoryBluetooth';
import { ledPanelState } from '../ledPanelState';
import { ledPanelService } from '../service/ledPanelService';
import { MemoryPanel } from '../testing/MemoryPanel';
import { useLedPanel } from './useLedPanel';

test('the target takes the panel, comes again when it failed, and gives the panel back', async () => {
  const panel = new MemoryPanel('ipixel', { width: 32, height: 32 });
  placePanels({ id: 'panel', name: 'LED_BLE_1', panel });
  const found = { id: 'panel', name: 'LED_BLE_1', manufacturerData: null };
  appStore.getState().setLedPanelDevice(await ledPanelService.connect(found));
  ledPanelState.tryClaimOwnership('clock');

  const { result, unmount } = renderHook(useLedPanel);
  act(() => result.current.toggleMirroring());
  expect([result.current.isMirroring, ledPanelState.getOwner()]).toEqual([true, 'shooting']);

  panel.mood = 'refusing';
  result.current.sendTarget([makeShot({ position_x: 50 })], 'prone');
  setTimeout(() => {
    panel.mood = 'well';
  }, 100);
  await waitFor(() => expect(panel.drawn().join('')).toContain('#'));

  unmount();
  expect(ledPanelState.getOwner()).toBeNull();
  ledPanelService.disconnect();
});
