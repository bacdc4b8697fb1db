import { changeAgainst } from './changeAgainst';

test.each([
  [0, 0, undefined],
  [40, 0, '+100%'],
  [0, 40, '-100%'],
  [30, 40, '-25%'],
  [40, 40, '+0%'],
  [30, 30.1, '+0%'],
])('%f after %f: %s', (current, previous, text) => {
  expect(changeAgainst(current, previous)?.text).toBe(text);
});
