import { compareVersions } from './versions';

test.each([
  ['1.10.0', '1.9.9', 1],
  ['1.2', '1.2.0', 0],
  ['1.11.3', '1.12', -1],
  ['2', '1.99.99', 1],
  ['1.x.3', '1.7.3', 0],
  ['1.x.3', '1.7.4', -1],
])('%s against %s gives %i', (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected);
  expect(compareVersions(b, a)).toBe(expected === 0 ? 0 : -expected);
});
