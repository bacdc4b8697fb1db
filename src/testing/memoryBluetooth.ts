import type { MemoryPanel } from '@/features/ledpanel/testing/MemoryPanel';
import type { AdapterState, Bluetooth } from '@/platform/bluetooth.types';

interface Nearby {
  id: string;
  name: string;
  panel: MemoryPanel;
}

let state: AdapterState = 'Unsupported';
let nearby: Nearby[] = [];

/** Switches Bluetooth on, with these panels around; none until a test does so. */
export function placePanels(...panels: Nearby[]): void {
  state = 'PoweredOn';
  nearby = panels;
}

/** Stands in for the device's Bluetooth. */
export const bluetooth: Bluetooth = {
  state: async () => state,
  requestPermission: async () => true,
  scansOnce: false,
  scan: async (_services, onSeen) => {
    for (const { id, name, panel } of nearby) {
      const manufacturerData = panel.advertisement();
      onSeen({ id, name, rssi: -60, serviceUuids: null, manufacturerData });
    }
    return () => {};
  },
  connect: async ({ id }, { signal }, onClosed) => {
    const found = nearby.find((each) => each.id === id);
    if (!found) throw new Error('Out of reach');
    found.panel.onClosed = onClosed;
    found.panel.mood = 'well';
    signal.addEventListener('abort', () => found.panel.lose());
    return found.panel.link();
  },
};
