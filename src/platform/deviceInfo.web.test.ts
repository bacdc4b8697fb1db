import { getDeviceName } from './deviceInfo.web';

test.each([
  {
    agent:
      'Mozilla/5.0 (Linux; Android 14; K) AppleWebKit/537.36 Chrome/131.0 Mobile Safari/537.36',
    name: 'Chrome, Android',
  },
  {
    agent:
      'Mozilla/5.0 (iPhone; CPU iPhone OS 18_1 like Mac OS X) Version/18.1 Mobile Safari/604.1',
    name: 'Safari, iPhone',
  },
  { agent: 'Mozilla/5.0 (X11; Linux x86_64; rv:133.0) Firefox/133.0', name: 'Firefox, Linux' },
])('the list of devices has $name', async ({ agent, name }) => {
  jest.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent);
  expect(await getDeviceName()).toBe(name);
});
