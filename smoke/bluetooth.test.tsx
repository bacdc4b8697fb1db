import { bluetooth } from '@/platform/bluetooth';

jest.mock('react-native-ble-manager', () => ({
  __esModule: true,
  default: { start: () => Promise.reject('No bluetooth support') },
}));

test('a tablet without Bluetooth is told apart from one that is not ready', async () => {
  Object.assign(globalThis.expo.modules, { BleManager: {} });
  expect(await bluetooth.state()).toBe('Unsupported');
});
