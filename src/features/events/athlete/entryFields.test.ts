import { makeAthlete, makeEventAthlete } from '@/testing/factories';
import { entryDetailsOf, entryFieldsOf, guestNameOf, problemInEntry } from './entryFields';

const guest = makeAthlete({ firstname: 'Guest 01', lastname: '', is_guest: true });
const entry = makeEventAthlete({ bib_number: '7', rank: 3, finish_time_ms: 65_300, notes: null });
const fields = entryFieldsOf(entry, guest);

test('what the fields show is what they store', () => {
  expect(entryDetailsOf(fields)).toEqual({
    bib_number: '7',
    rank: 3,
    finish_time_ms: 65_300,
    notes: null,
  });
  const empty = { ...fields, bib: '', rank: ' ', finishTime: '' };
  expect(entryDetailsOf(empty)).toMatchObject({
    bib_number: null,
    rank: null,
    finish_time_ms: null,
  });
});

test.each([
  ...['0', '-3', '1.5', 'abc'].map((rank) => [{ rank }, 'events.invalidRank']),
  [{ rank: ' 007 ' }, null],
  [{ finishTime: '1:75' }, 'events.invalidFinishTime'],
  [{ finishTime: '62:05' }, null],
] as [Partial<typeof fields>, string | null][])('%j is refused with %s', (typed, problem) => {
  expect(problemInEntry({ ...fields, ...typed })).toBe(problem);
});

test('a guest always has a first name', () => {
  expect(guestNameOf({ ...fields, firstname: ' ', lastname: ' Berg ' }, guest)).toEqual({
    firstname: 'Guest 01',
    lastname: 'Berg',
  });
});
