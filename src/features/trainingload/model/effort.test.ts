import { addEfforts, paceOf } from './effort';

test('minutes and kilometres alone have a pace as well', () => {
  const [run, walk] = [
    { duration: 30, distance: 5 },
    { duration: 20, distance: 0 },
  ];
  expect([run, walk, addEfforts(run, run)].map(paceOf)).toEqual([6, null, 6]);
});
