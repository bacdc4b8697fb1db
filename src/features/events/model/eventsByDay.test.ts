import { makeEvent } from '@/testing/factories';
import { eventsByDay } from './eventsByDay';

test('a camp stands on each of its days, one with a mistyped year on a year’s', () => {
  const camp = makeEvent({ id: 'camp', event_date: '2026-03-30', end_date: '2026-04-01' });
  const race = makeEvent({ id: 'race', event_date: '2026-03-31', end_date: '2026-03-30' });
  const days = eventsByDay([camp, race]);
  expect([...days].map(([day, events]) => [day, ...events.map(({ id }) => id)])).toEqual([
    ['2026-03-30', 'camp'],
    ['2026-03-31', 'camp', 'race'],
    ['2026-04-01', 'camp'],
  ]);
  expect(eventsByDay([{ ...camp, end_date: '2206-04-01' }]).size).toBe(367);
});
