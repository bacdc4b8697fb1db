import { hrvStates } from './readiness';

const measured = (days: number, value: number) => [
  ...Array<null>(30 - days).fill(null),
  ...Array<number>(days).fill(value),
];

test.each([
  { days: 30, today: 54, state: 'ready' },
  { days: 30, today: 53.9, state: 'caution' },
  { days: 30, today: 48, state: 'caution' },
  { days: 30, today: 47.9, state: 'rest' },
  { days: 5, today: 47.9, state: 'rest' },
  { days: 4, today: 47.9, state: 'none' },
  { days: 30, today: null, state: 'none' },
])('$today after $days days of 60: $state', ({ days, today, state }) => {
  expect(hrvStates([...measured(days, 60), today])).toEqual([state]);
});

test('each day is compared with those before it alone', () => {
  expect(hrvStates([...measured(30, 60), 30, 60, 60])).toEqual(['rest', 'ready', 'ready']);
});
