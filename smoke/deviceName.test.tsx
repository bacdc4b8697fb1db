import DeviceInfo from 'react-native-device-info';
import { getDeviceName } from '@/platform/deviceInfo';

test.each([
  { told: 'Jana’s phone', shown: 'Jana’s phone' },
  { told: 'unknown', shown: 'Pixel 6a' },
])('a phone called "$told" is listed as $shown', async ({ told, shown }) => {
  jest.mocked(DeviceInfo.getDeviceName).mockResolvedValue(told);
  jest.mocked(DeviceInfo.getModel).mockReturnValue('Pixel 6a');
  expect(await getDeviceName()).toBe(shown);
});
