import './zodSettings';
import { config } from 'zod';

test('Zod makes no code from text', () => {
  expect(config().jitless).toBe(true);
});
