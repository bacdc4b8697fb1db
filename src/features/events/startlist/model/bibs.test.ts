import { assembleOcrRows } from './assembleOcrRows';

/** Of a page on which each word has a column. */
function rowsOf(lines: readonly string[]) {
  const words = lines.flatMap((line, row) =>
    line.split(' ').map((text, column) => ({ text, x: 90 * column, y: 32 * row, w: 70, h: 20 })),
  );
  return assembleOcrRows({ words }, 2026).rows;
}

const kim = {
  bib: '7',
  wave: null,
  name: 'RIVER Kim',
  birth_year: 2005,
  category: 'M',
  nation: null,
  club: null,
  start_time: '10:00:00',
  printed_start: expect.any(String),
};

test.each([
  {
    line: '12 RIVER Kim 05 JW CZE Ski Club North 10:05:30',
    row: {
      bib: '12',
      category: 'JW',
      nation: 'CZE',
      club: 'Ski Club North',
      start_time: '10:05:30',
    },
  },
  {
    line: '12 B RIVER Kim 05JW 10.05.30',
    row: { bib: '12', wave: 'B', category: 'JW', start_time: '10:05:30' },
  },
  {
    line: '7 RIVER Kim JW17 SCM 9:05:30',
    row: { birth_year: null, category: 'JW17', start_time: '09:05:30' },
  },
  { line: '7 RIVER Kim 26 M 10:00:00', row: { birth_year: 2026 } },
  { line: '7 RIVER Kim 27 M 10:00:00', row: { birth_year: 1927 } },
  { line: '7 RIVER Kim 05 M 24:00:00', row: { start_time: null } },
  {
    line: '7 RIVER Kim 2005 S15w GER SC 1899 North 10:00:00',
    row: { category: 'S15w', nation: 'GER', club: 'SC 1899 North' },
  },
  {
    line: '7 RIVER Kim 1998 SC North 10:00:00',
    row: { birth_year: 1998, category: null, club: 'SC North' },
  },
  {
    line: '7 RIVER Kim 05 GER SC North 10:00:00',
    row: { category: null, nation: 'GER', club: 'SC North' },
  },
  { line: '7 RIVER Kim 05 SK North 10:00:00', row: { category: null, club: 'SK North' } },
  { line: '7 RIVER Kim 05 M 10:00', row: {} },
  { line: '7 RIVER Kim 05 M 10h00:00', row: {} },
  { line: `7 RIVER Kim 05 M 10h00'00"`, row: {} },
  { line: "7 RIVER Kim 05 M 10h00'00''", row: {} },
  { line: '7 RIVER Kim 05 M 10:00:00,7', row: {} },
  { line: '7 RIVER Kim 05 M 10:05.7', row: { start_time: null, printed_start: '+10:05' } },
  { line: '7 RIVER Kim GER 10:00', row: { birth_year: null, category: null, nation: 'GER' } },
  { line: '7 Kim LEE 10:00', row: { name: 'Kim LEE', birth_year: null, category: null } },
  { line: 'RIVER Kim 05 M SC 12 10:00 7', row: { club: 'SC 12' } },
  { line: 'RIVER Kim 05 M SC 7 10:00:00', row: { club: 'SC' } },
  { line: '10:00 7 RIVER Kim 05 M', row: {} },
  { line: '10:00 RIVER Kim 05 M 7', row: {} },
  { line: '7 10:00 RIVER Kim 05 M', row: {} },
  { line: '12. 7 RIVER Kim 05 M 10:00', row: {} },
  { line: '12 7 AB1234 RIVER Kim 05 M 10:00', row: {} },
  { line: '7 A B 05 JM 10:00:00', row: { wave: 'A', name: 'B', category: 'JM' } },
  { line: '7 RIVER Kim 05 M SKI Club 10:00:00', row: { nation: 'SKI', club: 'Club' } },
  { line: '7 RIVER Kim 05 M SKIS Club 10:00:00', row: { club: 'SKIS Club' } },
])('$line', ({ line, row }) => {
  expect(rowsOf([line])).toMatchObject([{ ...kim, ...row }]);
});

test('the order of the columns is that of most lines', () => {
  const lines = [
    '1 3 RIVER Kim 05 M 10:00',
    '2 14 LAKE Ida 06 W 10:01',
    '3 5 HILL Eva 06 W 10:02',
    '4 16 WOOD Jan 04 M 10:03',
  ];
  expect(rowsOf(lines).map(({ bib }) => bib)).toEqual(['3', '14', '5', '16']);
});

test.each([
  { what: 'on a short list', lines: ['1 3 RIVER Kim 05 M 10:00', '2 5 LAKE Ida 06 W 10:01'] },
  {
    what: 'where some lines have lost a number',
    lines: [
      ...['1 3 RIVER Kim 05 M 10:00', '2 5 LAKE Ida 06 W 10:01', '3 4 HILL Eva 06 W 10:02'],
      ...['4 WOOD Jan 04 M 10:03', '5 SNOW Ole 04 M 10:04'],
    ],
  },
])('the count of the lines is no bib $what', ({ lines }) => {
  const bibs = rowsOf(lines).map(({ bib }) => bib);
  expect(bibs.slice(0, 2)).toEqual(['3', '5']);
});

test.each([
  {
    kind: 'a number before the start time',
    lines: ['1 RIVER Kim 05 M 7 10:00', '2 LAKE Ida 06 W 31 10:01', '3 HILL Eva 06 W 4 10:02'],
    bibs: ['7', '31', '4'],
  },
  {
    kind: 'a number behind it',
    lines: ['31. RIVER Kim 10:00 7', '32. LAKE Ida 10:01 31', '33. HILL Eva 10:02 4'],
    bibs: ['7', '31', '4'],
  },
  {
    kind: 'a number at the end, and the start time before the name',
    lines: ['1 10:00 RIVER Kim 05 M 7', '2 10:01 LAKE Ida 06 W 31', '3 10:02 HILL Eva 06 W 4'],
    bibs: ['7', '31', '4'],
  },
  {
    kind: 'a number that others share',
    lines: ['1 RIVER Kim 05 M 2 10:00', '2 LAKE Ida 06 W 2 10:01', '3 HILL Eva 06 W 2 10:02'],
    bibs: ['1', '2', '3'],
  },
  {
    kind: 'a year of birth',
    lines: ['1 RIVER Kim 98 10:00', '2 LAKE Ida 97 10:01', '3 HILL Eva 99 10:02'],
    bibs: ['1', '2', '3'],
  },
  {
    kind: 'a wave and a number',
    lines: ['1 A RIVER Kim 05 M 7 10:00', '2 A LAKE Ida 06 W 9 10:01', '3 A HILL Eva 06 W 4 10:02'],
    bibs: ['1', '2', '3'],
  },
  {
    kind: 'a digit that comes again before the name',
    lines: ['1 1 RIVER Kim 05 M 10:00', '2 1 LAKE Ida 06 W 10:01', '3 2 HILL Eva 06 W 10:02'],
    bibs: ['1', '2', '3'],
  },
])('of lines that begin with 1, 2, 3 and have $kind the bibs are $bibs', ({ lines, bibs }) => {
  expect(rowsOf(lines).map(({ bib }) => bib)).toEqual(bibs);
});

test('years of birth before the start time are no bibs', () => {
  const lines = ['RIVER Kim M 05 10:00', 'LAKE Ida W 05 10:01', 'HILL Eva W 2006 10:02'];
  expect(rowsOf(lines)).toEqual([]);
});

test.each([
  '10:00 Zeroing',
  'RIVER Kim 05 M 10:00:00',
  '7 RIVER Kim 05 M',
  'Bib Name Year Start',
  '12 10:00:00',
])('%s is no entry', (line) => {
  expect(rowsOf([line])).toEqual([]);
});
