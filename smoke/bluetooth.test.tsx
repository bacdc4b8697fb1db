import { bluetooth } from '@/platform/bluetooth';

const mockPhone = { hasBluetooth: true };

jest.mock('react-native-ble-manager', () => ({
  __esModule: true,
  default: {
    start: async () => {
      if (!mockPhone.hasBluetooth) throw 'No bluetooth support';
    },
    onDiscoverPeripheral: () => ({ remove() {} }),
    checkState: async () => 'off',
    // As on a phone where Bluetooth is off.
    scan: () => new Promise(() => {}),
  },
}));

beforeAll(() => Object.assign(globalThis.expo.modules, { BleManager: {} }));

test('a tablet without Bluetooth is told apart from one that is not ready', async () => {
  mockPhone.hasBluetooth = false;
  await jest.isolateModulesAsync(async () => {
    const tablet: typeof import('@/platform/bluetooth') = require('@/platform/bluetooth');
    expect(await tablet.bluetooth.state()).toBe('Unsupported');
  });
  mockPhone.hasBluetooth = true;
});

test('a scan fails when Bluetooth has just been switched off', async () => {
  await expect(bluetooth.scan([], () => {})).rejects.toThrow('Bluetooth is off');
});
