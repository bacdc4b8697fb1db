/** @jest-environment node */
import { authenticatorCode, encodeBase32, stepOfCode } from './authenticator';

const secret = encodeBase32(Buffer.from('12345678901234567890'));

// From the standard, less its two leading digits.
test.each([
  [59, '287082'],
  [1111111109, '081804'],
  [1234567890, '005924'],
  [20000000000, '353130'],
])('the code after %s seconds', (seconds, code) => {
  expect(authenticatorCode(secret, seconds * 1000)).toBe(code);
});

test('clocks may be half a minute apart, and no more', () => {
  const now = 1_000_000_000_000;
  const steps = [-60, -30, 0, 30, 60].map((seconds) =>
    stepOfCode(secret, authenticatorCode(secret, now + seconds * 1000), now),
  );
  const current = Math.floor(now / 30_000);
  expect(steps).toEqual([undefined, current - 1, current, current + 1, undefined]);
});
