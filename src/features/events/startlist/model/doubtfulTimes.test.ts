import { findDoubtfulTimes } from './doubtfulTimes';

const rowsOf = (starts: readonly string[]) =>
  starts.map((start) => {
    const [bib = null, start_time = null] = start.split(' ');
    const unknown = { wave: null, birth_year: null, category: null, club: null, nation: null };
    return { ...unknown, bib, name: 'RIVER Kim', start_time };
  });

test.each([
  {
    what: 'a time that is another row’s, and a misread bib',
    starts: ['1 10:00:00', '2 10:00:30', '3 10:01:30', '4 10:01:30', '5 10:02:00', '8 10:02:30'],
    doubtful: ['3 10:01:30', '8 10:02:30'],
  },
  {
    what: 'two rows of the same mistake beside each other',
    starts: [
      ...['11 10:00:00', '12 10:00:30', '13 10:01:00', '14 10:01:30', '15 10:02:00'],
      ...['16 10:02:30', '17 10:03:30', '18 10:04:00', '19 10:04:00', '20 10:04:30'],
    ],
    doubtful: ['17 10:03:30', '18 10:04:00'],
  },
  {
    what: 'nothing where a break parts two races, and one bib is missing',
    starts: [
      ...['1 10:00:00', '2 10:01:00', '3 10:02:00', '5 10:04:00'],
      ...['31 11:00:00', '32 11:01:00', '33 11:02:00', '34 11:03:00'],
    ],
    doubtful: [],
  },
  {
    what: 'nothing where a race goes on after midnight',
    starts: [
      ...['1 23:58:30', '2 23:59:00', '3 23:59:30', '4 00:00:00', '5 00:00:30', '6 00:01:00'],
      ...['7 00:01:30', '8 00:02:00', '9 00:02:30', '10 00:03:00'],
    ],
    doubtful: [],
  },
  {
    what: 'in a pursuit only what breaks the order',
    starts: ['1 10:00:00', '2 10:00:07', '3 10:00:31', '4 10:20:40', '5 10:00:52', '6 10:01:15'],
    doubtful: ['4 10:20:40'],
  },
  {
    what: 'nothing where bibs were drawn',
    starts: ['7 10:00:00', '3 10:00:30', '9 10:01:00', '1 10:01:30', '4 10:02:00', '2 10:02:30'],
    doubtful: [],
  },
  {
    what: 'of drawn bibs those that come twice, and a time that breaks the order',
    starts: [
      ...['7 10:00:00', '3 10:00:30', '9 10:01:00', '1 10:01:30', '4 10:02:00', '2 10:02:30'],
      ...['8 10:03:00', '3 10:03:30', '5 10:09:00', '6 10:04:30', '12 10:05:00', '10 10:05:30'],
    ],
    doubtful: ['3 10:00:30', '3 10:03:30', '5 10:09:00'],
  },
  {
    what: 'a drawn bib that is far from all others',
    starts: ['7 10:00:00', '3 10:00:30', '79 10:01:00', '1 10:01:30', '4 10:02:00', '2 10:02:30'],
    doubtful: ['79 10:01:00'],
  },
  {
    what: 'several drawn bibs that lost a digit, which are near each other',
    starts: [
      ...['24 13:31:00', '44 13:31:15', '2 13:31:30', '5 13:31:45', '30 13:32:00', '25 13:32:15'],
      ...['38 13:32:30', '28 13:32:45', '40 13:33:00', '3 13:33:15', '36 13:33:30', '34 13:33:45'],
    ],
    doubtful: ['2 13:31:30', '5 13:31:45', '3 13:33:15'],
  },
  {
    what: 'drawn bibs that come twice, where half of the rows could not be read',
    starts: [
      ...['25 23:56:20', '3 23:56:40', '35 23:57:00', '39 23:57:40', '3 23:58:00', '45 23:59:00'],
      ...['44 23:59:40', '27 00:00:00', '46 00:00:40', '3 00:01:20', '28 00:01:40'],
    ],
    doubtful: ['3 23:56:40', '3 23:58:00', '3 00:01:20'],
  },
  {
    what: 'nothing where two races with drawn bibs follow each other',
    starts: [
      ...['7 10:00:00', '3 10:00:30', '5 10:01:00', '1 10:01:30', '4 10:02:00', '2 10:02:30'],
      ...['54 11:00:00', '51 11:00:30', '56 11:01:00', '53 11:01:30', '55 11:02:00', '52 11:02:30'],
    ],
    doubtful: [],
  },
  {
    what: 'a row whose time can’t be one',
    starts: ['1 10:00:00', '2 10:01:00', '3', '4 10:03:00', '5 10:04:00'],
    doubtful: ['3'],
  },
  {
    what: 'a misread bib where all start at once',
    starts: ['1 10:00:00', '2 10:00:00', '3 10:00:00', '7 10:00:00', '5 10:00:00', '6 10:00:00'],
    doubtful: ['7 10:00:00'],
  },
  {
    what: 'a misread bib where no times are printed',
    starts: ['11', '12', '73', '14', '15', '16'],
    doubtful: ['73'],
  },
  { what: 'nothing in a single row', starts: ['7 10:00:00'], doubtful: [] },
])('in doubt: $what', ({ starts, doubtful }) => {
  const found = findDoubtfulTimes(rowsOf(starts));
  expect(starts.filter((_, index) => found.has(index))).toEqual(doubtful);
});
