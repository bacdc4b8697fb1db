import { makeFemaleCycle } from '@/testing/factories';
import { likelyEnd, permittedDays, startNear } from './periodDays';

const cycles = ['2026-03-01', '2026-03-29', '2026-04-26'].map((start_date) =>
  makeFemaleCycle({ id: start_date, start_date }),
);

test.each([
  {
    name: 'between its neighbours',
    id: '2026-03-29',
    form: { start: '2026-03-29', end: '2026-04-02' },
    days: {
      start: { min: '2026-03-14', max: '2026-04-02' },
      end: { min: '2026-03-29', max: '2026-04-17' },
    },
  },
  {
    name: 'the oldest, without an end',
    id: '2026-03-01',
    form: { start: '2026-03-20', end: null },
    days: { start: { max: '2026-03-28' }, end: { min: '2026-03-20', max: '2026-03-28' } },
  },
  {
    name: 'the newest, up to today',
    id: '2026-04-26',
    form: { start: '2026-04-26', end: null },
    days: {
      start: { min: '2026-03-30', max: '2026-04-30' },
      end: { min: '2026-04-26', max: '2026-04-30' },
    },
  },
])('the days of a cycle: $name', ({ id, form, days }) => {
  expect(permittedDays(cycles, id, { ...form, today: '2026-04-30' })).toEqual(days);
});

test('a period is likely to end after as many days as the others', () => {
  const short = makeFemaleCycle({ start_date: '2026-03-01', cycle_length: 28, period_length: 3 });
  expect(likelyEnd([short], '2026-04-26')).toBe('2026-04-28');
});

test.each([
  { day: '2026-03-26', near: '2026-03-29' },
  { day: '2026-05-10', near: '2026-04-26' },
  { day: '2026-05-11', near: undefined },
])('a start on $day is most likely that of $near', ({ day, near }) => {
  expect(startNear(cycles, day)).toBe(near);
});
