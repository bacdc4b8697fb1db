import { makeAthlete, makeEvent, makeEventAthlete } from '@/testing/factories';
import type { EventAthlete } from '../model/eventAthlete';
import { eventRoster, resultRows } from './eventRoster';

const race = makeEvent({ id: 'race' });
const athlete = (name: string) => makeAthlete({ id: name, firstname: name, lastname: '' });
const entry = (athlete_id: string, details: Partial<EventAthlete> = {}) =>
  makeEventAthlete({
    id: `entry of ${athlete_id}`,
    event_id: 'race',
    athlete_id,
    bib_number: null,
    ...details,
  });
const ids = (rows: { athleteId: string }[]) => rows.map(({ athleteId }) => athleteId);

test('the roster goes by bibs or names, with whoever has finished at its end', () => {
  const records = {
    athletes: ['Ida', 'Ola', 'Eva', 'Jan', 'Petr'].map(athlete),
    eventAthletes: [
      entry('Ida', { bib_number: '1', is_finished: true }),
      entry('Ola'),
      entry('Eva', { bib_number: '10' }),
      entry('Jan', { bib_number: '9' }),
      entry('unknown', { bib_number: 'A1' }),
      makeEventAthlete({ id: 'elsewhere', event_id: 'other', athlete_id: 'Petr' }),
    ],
  };
  expect(ids(eventRoster(race, records, 'bib'))).toEqual(['Jan', 'Eva', 'unknown', 'Ola', 'Ida']);
  expect(ids(eventRoster(race, records, 'firstname'))).toEqual([
    'unknown',
    'Eva',
    'Jan',
    'Ola',
    'Ida',
  ]);
});

test('an event seen through athletes lists each of them once', () => {
  const derived = { ...race, is_derived: true, derived_athlete_ids: ['Ida', 'Ola', 'unknown'] };
  const records = { athletes: ['Ida', 'Ola'].map(athlete), eventAthletes: [entry('Ola')] };
  const roster = eventRoster(derived, records, 'firstname');
  expect(roster.map((row) => [row.athleteId, row.entry?.id])).toEqual([
    ['Ida', undefined],
    ['Ola', 'entry of Ola'],
  ]);
});

test('results go by rank, then by time', () => {
  const eventAthletes = [
    entry('slow', { finish_time_ms: 90_000 }),
    entry('second', { rank: 2 }),
    entry('fast', { finish_time_ms: 0 }),
    entry('first', { rank: 1, finish_time_ms: 95_000 }),
    entry('waiting', { finish_time_ms: null }),
  ];
  const roster = eventRoster(race, { athletes: [], eventAthletes }, 'bib');
  expect(ids(resultRows(roster))).toEqual(['first', 'second', 'fast', 'slow']);
});
