import { compareBibs } from './compareBibs';

test('bibs go by their number, those without one come last', () => {
  const bibs = ['B2', '100', '9', 'A1', '10b', '10a'];
  expect(bibs.sort(compareBibs)).toEqual(['9', '10a', '10b', '100', 'A1', 'B2']);
});
