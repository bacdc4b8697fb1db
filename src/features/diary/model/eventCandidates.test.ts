import { addDays, parseDate, toDateString } from '@/shared/days';
import { makeEvent } from '@/testing/factories';
import { eventCandidates } from './eventCandidates';

const day = '2026-01-15';
const race = (id: number) =>
  makeEvent({ id: `${id}`, event_date: toDateString(addDays(parseDate(day), id)) });
const races = Array.from({ length: 25 }, (_, id) => race(id));
const entered = new Set(races.map(({ id }) => id));
const ids = (first: number, count: number) =>
  Array.from({ length: count }, (_, place) => `${first + place}`);

test.each([
  { linked: ['23', '24'], offered: [...ids(0, 18), '23', '24'] },
  { linked: ids(3, 22), offered: ids(3, 22) },
])('with $linked.length links there is room for the nearest others', ({ linked, offered }) => {
  expect(eventCandidates(races, linked, entered, day).map(({ id }) => id)).toEqual(offered);
});

test('a camp is offered on each of its days, another event only to those entered', () => {
  const camp = makeEvent({ id: 'camp', event_date: '2026-01-10', end_date: day });
  const nextDay = toDateString(addDays(parseDate(day), 1));
  expect(eventCandidates([camp, race(3)], [], new Set(), day)).toEqual([camp]);
  expect(eventCandidates([camp], [], new Set(), nextDay)).toEqual([]);
});
