import { assembleOcrRows } from './assembleOcrRows';
import type { OcrWord } from './ocrLines';

/** Words of 20 pixels height in the columns of a printed table, which lies tilted on the photo. */
function photograph(lines: readonly string[], degrees = 0): OcrWord[] {
  const angle = (degrees * Math.PI) / 180;
  return lines.flatMap((line, row) =>
    line.split(' ').flatMap((text, column) => {
      const [x, y] = [100 + column * 90, 100 + row * 32];
      const box = {
        x: x * Math.cos(angle) + y * Math.sin(angle),
        y: y * Math.cos(angle) - x * Math.sin(angle),
      };
      return text === '-' ? [] : [{ text, ...box, w: 70, h: 20 }];
    }),
  );
}

const athletes = ['Eva', 'Jan', 'Ida', 'Petr', 'Anna', 'Karel', 'Marie', 'Adam'];
const list = athletes.map((name, index) => `${index + 1} A NOVAK ${name} 05 JW 10:0${index}:00`);

test.each([0, 3, -7.5])(
  'a page tilted by %d degrees is read whole, whatever the order',
  (degrees) => {
    const words = photograph(['Start list of the', ...list], degrees).reverse();
    const { rows, skewDegrees } = assembleOcrRows({ words }, 2026);
    expect(rows.map(({ bib, name }) => `${bib} ${name}`)).toEqual(
      athletes.map((name, index) => `${index + 1} NOVAK ${name}`),
    );
    expect(skewDegrees).toBeCloseTo(degrees, 0);
  },
);

test('lines of the table that were read as letters vanish', () => {
  const [first] = photograph([list[0]!]);
  const noise = { ...first!, text: '|', x: 60 };
  const words = photograph(['"1 A _NOVAK Eva| ~05 |JW 10:00:00¦']);
  expect(assembleOcrRows({ words: [noise, ...words] }, 2026).rows).toMatchObject([
    { bib: '1', wave: 'A', name: 'NOVAK Eva', start_time: '10:00:00' },
  ]);
});

test('an entry that stands there twice counts once, the upper one', () => {
  const words = photograph(['12 NOVAK Eva 05 W 10:00:00', '12 NOVAK Ida 05 W 10:00:30']);
  expect(assembleOcrRows({ words }, 2026).rows).toMatchObject([{ name: 'NOVAK Eva' }]);
});

test('two entries stay, of whose bibs the same part was read', () => {
  const words = photograph(['2 BAUER Lukas 05 W 10:00:00', '2 NOVAK Ida 05 W 10:02:30']);
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ name }) => name)).toEqual(['BAUER Lukas', 'NOVAK Ida']);
});

/** Each word with its column and its height on the page. */
const table = (...words: [text: string, column: number, y: number][]): OcrWord[] =>
  words.map(([text, column, y]) => ({
    text,
    x: 100 + column * 150,
    y,
    w: text.length * 10,
    h: 20,
  }));
const rowOf = (bib: string, name: string, y: number) =>
  table(
    [bib, 0, y],
    ...(name ? ([[name, 1, y]] as [string, number, number][]) : []),
    ['05', 3, y],
    ['JW', 4, y],
    ['10:00', 5, y],
  );

test.each([
  {
    place: 'below its entry',
    lines: [...rowOf('2', 'NOVAK-RIVEROVA', 140), ...table(['Eva', 1, 164])],
  },
  {
    place: 'above its entry',
    lines: [...table(['NOVAK-RIVEROVA', 1, 140]), ...rowOf('2', 'Eva', 164)],
  },
  {
    place: 'on both sides of it',
    lines: [
      ...table(['NOVAK-RIVEROVA', 1, 138]),
      ...rowOf('2', '', 152),
      ...table(['Eva', 1, 166]),
    ],
  },
])('a name on two lines is one, with the rest $place', ({ lines }) => {
  const words = [
    ...rowOf('1', 'HILL Ida', 100),
    ...lines,
    // A title stands as far from the entries as they do from each other.
    ...table(['Juniors', 1, 204]),
    ...rowOf('3', 'LAKE Jan', 244),
    ...rowOf('4', 'WOOD Ota', 284),
  ];
  expect(assembleOcrRows({ words }, 2026).rows.map(({ name }) => name)).toEqual([
    'HILL Ida',
    'NOVAK-RIVEROVA Eva',
    'LAKE Jan',
    'WOOD Ota',
  ]);
});

/** Of widths as in print, in columns that begin at these places. */
const cells = (y: number, ...texts: string[]): OcrWord[] =>
  texts.flatMap((cell, column) => {
    let x = [100, 160, 460, 800, 900][column]!;
    return cell.split(' ').map((text) => {
      const word = { text, x, y, w: text.length * 12, h: 20 };
      x += word.w + 6;
      return word;
    });
  });

test.each([
  { kind: 'the club', columns: ['NOVAK Eva', 'SC 1899 North', '', '10:00:00'], row: {} },
  {
    kind: 'the nation',
    columns: ['NOVAK Eva', 'SC 1899 North', 'CZE', '10:00:00'],
    row: { nation: 'CZE' },
  },
  {
    kind: 'the year',
    columns: ['NOVAK Eva', 'SC 1899 North', '2005', '10:00:00'],
    row: { birth_year: 2005 },
  },
])('columns part a name from what stands behind it, also from $kind', ({ columns, row }) => {
  const others = ['VAN DER BERG Anna Marie', 'LI Jan', 'HILL Ida', 'RIVER Kim', 'LAKE Adam'];
  const words = [
    ...cells(60, '7', 'Juniors and all who start behind them'),
    ...cells(100, '1', ...columns),
    ...others.flatMap((name, index) =>
      cells(140 + 40 * index, `${index + 2}`, name, ...columns.slice(1)),
    ),
  ].filter(({ text }) => text !== '');
  const { rows, unread } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ name }) => name)).toEqual(['NOVAK Eva', ...others]);
  expect(rows[0]).toMatchObject({ club: 'SC 1899 North', ...row });
  expect(unread).toEqual(['7 Juniors and all who start behind them']);
});

const clocks = ['10:00:00', '10:00:30', '10:01:00', '10:01:30'];

test.each([
  {
    page: 'two tables side by side',
    count: 8,
    lineOf: (at: number) =>
      `${at + 1} NOVAK ${athletes[at]} 2005 ${clocks[at]} ${at + 31} LAKE ${athletes[at + 4]} 2006 11:0${at}:00`,
  },
  {
    page: 'two tables that begin with the time',
    count: 8,
    lineOf: (at: number) =>
      `${clocks[at]} ${at + 1} NOVAK ${athletes[at]} 2005 11:0${at}:00 ${at + 31} LAKE ${athletes[at + 4]} 2006`,
  },
  {
    page: 'a pursuit',
    count: 4,
    lineOf: (at: number) => `${at + 1} NOVAK ${athletes[at]} 2005 +0:${30 * at}.4 ${clocks[at]}.4`,
  },
  {
    page: 'a list that also says when to zero',
    count: 4,
    lineOf: (at: number) => `${at + 1} NOVAK ${athletes[at]} 2005 ${clocks[at]} 09:10`,
  },
])('on $page each has their own start', ({ count, lineOf }) => {
  const words = photograph(clocks.map((_, at) => lineOf(at)));
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows).toHaveLength(count);
  const starts = rows.slice(0, 4).map(({ bib, name, start_time }) => [bib, name, start_time]);
  expect(starts).toEqual(
    clocks.map((clock, at) => [String(at + 1), `NOVAK ${athletes[at]}`, clock]),
  );
});

test('two entries in a line that can’t be parted are unread', () => {
  const both = '4 NOVAK Petr 05 JW 10:03:00 31 LAKE Kim 06 JW 11:00:00';
  const { rows, unread } = assembleOcrRows(
    { words: photograph([...list.slice(0, 3), both]) },
    2026,
  );
  expect(rows.map(({ bib }) => bib)).toEqual(['1', '2', '3']);
  expect(unread).toEqual([both]);
});

test.each([
  { what: 'a misread bib', line: 'JM A NOVAK Petr 05 JW 10:03:00' },
  { what: 'the bib of a relay’s leg', line: '4-2 NOVAK Petr 05' },
])('an entry with $what is told as unread', ({ line }) => {
  const words = photograph(['Start list of 10:00', ...list.slice(0, 3), line]);
  expect(assembleOcrRows({ words }, 2026).unread).toEqual([line]);
});

const noBib = '- 2 NOVAK Ota 05 M 10:30:00';

test.each([
  { others: list.slice(0, 3), row: { bib: null, wave: '2' } },
  { others: list.slice(0, 2), row: { bib: '2', wave: null } },
])('without a bib the wave stands first: $others.length others tell it', ({ others, row }) => {
  const { rows } = assembleOcrRows({ words: photograph([noBib, ...others]) }, 2026);
  expect(rows[0]).toMatchObject({ name: 'NOVAK Ota', ...row });
});

test('nothing read is no list', () => {
  expect(assembleOcrRows({}, 2026)).toEqual({ rows: [], unread: [], skewDegrees: 0 });
});

const heads = (...columns: string[]) => ['Nr Name First YB Cat', ...columns].join(' ');
const timed = (...times: string[]) =>
  ['Eva', 'Ida', 'Anna', 'Marie'].map((name, index) =>
    [`${index + 1} NOVAK ${name} 05 JW`, ...times.map((time) => `${time}:${index}0`)].join(' '),
  );

test.each([
  {
    what: 'a finish',
    lines: [heads('Start', 'Finish'), ...timed('10:00', '10:25')],
    start: '10:00:00',
  },
  {
    what: 'zeroing',
    lines: [heads('Zeroing', 'Start'), ...timed('23:05', '00:10')],
    start: '00:10:00',
  },
  {
    what: 'a second race',
    lines: [heads('Start', 'Start'), ...timed('10:00', '14:00')],
    start: null,
  },
  {
    what: 'a finish, in Norwegian,',
    lines: [heads('Starttid', 'Mål'), ...timed('10:00', '10:25')],
    start: '10:00:00',
  },
  {
    what: 'a finish, in Finnish,',
    lines: [heads('Lähtöaika', 'Maali'), ...timed('10:00', '10:25')],
    start: '10:00:00',
  },
  {
    what: 'a finish, in Slovene,',
    lines: [heads('Štartni', 'Cilj'), ...timed('10:00', '10:25')],
    start: '10:00:00',
  },
  // It may be a finish.
  { what: 'what no heading names', lines: timed('10:00', '10:25'), start: null },
])('beside $what the start is the time below its heading', ({ lines, start }) => {
  const { rows } = assembleOcrRows({ words: photograph(lines) }, 2026);
  expect(rows).toHaveLength(4);
  expect(rows[0]).toMatchObject({ bib: '1', name: 'NOVAK Eva', start_time: start });
});

test.each([
  { first: 'Bib', other: 'Lane', bibs: ['1', '2', '3', '4'] },
  { first: 'St.¢.', other: 'Lane', bibs: ['1', '2', '3', '4'] },
  { first: 'Nr', other: 'Rang', bibs: ['1', '2', '3', '4'] },
  { first: 'Nr', other: 'StNr', bibs: ['9', '10', '12', '4'] },
  { first: '#', other: 'Nr', bibs: ['9', '10', '12', '4'] },
  { first: 'Pett.', other: 'Linea', bibs: ['1', '2', '3', '4'] },
  { first: 'Kilp.nro', other: 'Rata', bibs: ['1', '2', '3', '4'] },
  { first: 'Št.', other: 'Steza', bibs: ['1', '2', '3', '4'] },
  {
    first: 'Sija',
    other: 'Nro',
    numbers: ['60', '61', '62', '63'],
    bibs: ['60', '61', '62', '63'],
  },
])(
  'below "$first" and "$other" the bibs are $bibs',
  ({ first, other, bibs, numbers = ['9', '10', '12', '4'] }) => {
    const lines = ['Eva', 'Ida', 'Anna', 'Marie'].map(
      (name, index) => `${index + 1} NOVAK ${name} ${numbers[index]} 10:0${index}:00`,
    );
    const words = photograph([`${first} Name First ${other} Start`, ...lines]);
    const { rows } = assembleOcrRows({ words }, 2026);
    expect(rows.map(({ bib }) => bib)).toEqual(bibs);
    // Nor was anybody born in the year of a lane.
    expect(new Set(rows.map(({ birth_year }) => birth_year))).toEqual(new Set([null]));
  },
);

test.each([
  ['Year', 1985],
  ['Hits%', null],
])('below "%s" an 85 says: born in %s', (heading, year) => {
  const lines = ['85 W 10:00', '91 W 10:01', '88 W 10:02'].map(
    (end, at) => `${at + 1} LI Eva ${end}`,
  );
  const words = photograph([`Bib Name First ${heading} Class Start`, ...lines]);
  expect(assembleOcrRows({ words }, 2026).rows[0]).toMatchObject({ birth_year: year });
});

test('the numbers of clubs are no bibs', () => {
  const clubs = ['SC 12', 'SV 1860 North', 'Club 7', 'SK 31', 'IL 44', 'Team 9'];
  const names = ['NOVAK Eva', 'LI Jan', 'HILL Ida', 'RIVER Kim', 'LAKE Adam', 'WOOD Ota'];
  const words = names.flatMap((name, index) =>
    cells(100 + 40 * index, `10:0${index}`, '', name, clubs[index]!),
  );
  const printed = words.filter(({ text }) => text !== '');
  expect(assembleOcrRows({ words: printed }, 2026).rows).toEqual([]);
});

test.each([
  'Pl. Name First StNr Club Lane Start',
  'YB Name First Lane StNr Start',
  'Pl. Start Name First StNr Lane',
  'StNr YB Name First Start',
  'Club StNr Name First Start',
  'StNr Club YB Name First Start',
])('the bibs and names are those below their heading: %s', (headings) => {
  const lines = ['Eva', 'Ida', 'Anna', 'Marie'].map((first, index) => {
    const numbers = { 'Pl.': index + 1, StNr: index + 31, Lane: 12 - index, YB: 2005 };
    const row = { ...numbers, Name: 'NOVAK', First: first, Club: 'North', Start: `10:0${index}` };
    return headings.replace(/\S+/g, (heading) => String(row[heading as keyof typeof row]));
  });
  const { rows } = assembleOcrRows({ words: photograph([headings, ...lines]) }, 2026);
  expect(rows.map(({ bib, name, start_time }) => [bib, name, start_time])).toEqual([
    ['31', 'NOVAK Eva', '10:00:00'],
    ['32', 'NOVAK Ida', '10:01:00'],
    ['33', 'NOVAK Anna', '10:02:00'],
    ['34', 'NOVAK Marie', '10:03:00'],
  ]);
});

test.each([
  { headings: 'Bib Start Bib Start Name First', isFirst: false },
  { headings: 'Name First Bib Start Bib Start', isFirst: true },
])('which of the bibs of two races counts is not guessed: $headings', ({ headings, isFirst }) => {
  const lines = ['Eva', 'Ida', 'Anna'].map((first, at) => {
    const races = `1${at} 10:0${at} 3${at} 14:0${at}`;
    return isFirst ? `NOVAK ${first} ${races}` : `${races} NOVAK ${first}`;
  });
  expect(assembleOcrRows({ words: photograph([headings, ...lines]) }, 2026).rows).toEqual([]);
});

test('of two tables side by side each keeps its bibs, though the names of one are missing', () => {
  const lines = athletes.map(
    (first, at) => `${at + 1} NOVAK ${first} 10:0${at} 4${at} - - 14:0${at}`,
  );
  const words = photograph(['Bib Name First Start bib Name First Start', ...lines]);
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ bib, name, start_time }) => `${bib} ${name} ${start_time}`)).toEqual(
    athletes.map((first, at) => `${at + 1} NOVAK ${first} 10:0${at}:00`),
  );
});

test.each([
  { headings: 'Start Bib Name First Bib Name First', isFirst: true },
  { headings: 'Nr Name First Nr Name First Start', isFirst: false },
])(
  'two who share a line and its time below "$headings" both start then',
  ({ headings, isFirst }) => {
    const lines = ['Eva', 'Ida', 'Anna'].map((first, at) => {
      const both = `1${at} NOVAK ${first} 2${at} HILL ${first}`;
      return isFirst ? `10:0${at} ${both}` : `${both} 10:0${at}`;
    });
    const { rows } = assembleOcrRows({ words: photograph([headings, ...lines]) }, 2026);
    expect(rows.map(({ bib, name, start_time }) => `${bib} ${name} ${start_time}`)).toEqual([
      ...['10 NOVAK Eva 10:00:00', '11 NOVAK Ida 10:01:00', '12 NOVAK Anna 10:02:00'],
      ...['20 HILL Eva 10:00:00', '21 HILL Ida 10:01:00', '22 HILL Anna 10:02:00'],
    ]);
  },
);

test('without headings two share a line if their bibs go on from one to the other', () => {
  const rowsOf = (bibs: readonly [number, number][]) => {
    const lines = bibs.map(([one, other], at) => `${one} NOVAK Eva ${other} SKI Club 10:0${at}:00`);
    return assembleOcrRows({ words: photograph(lines) }, 2026).rows;
  };
  expect(
    rowsOf([
      [1, 2],
      [3, 4],
      [5, 6],
    ]).map(({ bib }) => bib),
  ).toEqual(['1', '3', '5', '2', '4', '6']);
  // Lanes.
  expect(
    rowsOf([
      [1, 12],
      [2, 11],
      [3, 10],
    ]).map(({ bib }) => bib),
  ).toEqual(['1', '2', '3']);
});

test.each([
  { headings: 'Bib Name First Lane Start', unsure: 0 },
  { headings: 'Juniors', unsure: 4 },
])('bibs beside other numbers below "$headings": $unsure are unsure', ({ headings, unsure }) => {
  const lines = ['Eva', 'Ida', 'Anna', 'Marie'].map(
    (name, at) => `${5 + at} NOVAK ${name} ${9 - at} 10:0${at}:00`,
  );
  const { rows } = assembleOcrRows({ words: photograph([headings, ...lines]) }, 2026);
  expect(rows.filter(({ is_bib_unsure }) => is_bib_unsure)).toHaveLength(unsure);
});

test.each([
  { printed: ['11:59:00 AM', '12:00:00 PM', '12:01:00 PM', '1:05:00 PM'] },
  { printed: ['11:59am', '12:00p.m.', '12:01pm', '1:05pm'] },
])('times of half a day, such as $printed.3, are read', ({ printed }) => {
  const words = printed.flatMap((time, index) => {
    const line = cells(100 + 40 * index, String(index + 1), `NOVAK ${athletes[index]}`, 'SC North');
    return [...line, ...cells(100 + 40 * index, '', '', '', time).filter(({ text }) => text)];
  });
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ name, start_time }) => `${name} ${start_time}`)).toEqual([
    'NOVAK Eva 11:59:00',
    'NOVAK Jan 12:00:00',
    'NOVAK Ida 12:01:00',
    'NOVAK Petr 13:05:00',
  ]);
});

test('times with points are read, and birth dates are none', () => {
  const startsOf = (clocks: readonly string[]) => {
    const lines = clocks.map((clock, at) => `${at + 1} NOVAK ${athletes[at]} ${clock}`);
    return assembleOcrRows({ words: photograph(lines) }, 2026).rows.map((row) => row.start_time);
  };
  const clocks = ['9.59.30', '10.00.00', '10.00.30', '10.01.00', '10.01.30'];
  expect(startsOf(clocks)).toEqual(['09:59:30', '10:00:00', '10:00:30', '10:01:00', '10:01:30']);
  const days = ['17.05.06', '03.11.07', '21.01.06', '09.07.08', '12.12.07'];
  expect(new Set(startsOf(days))).toEqual(new Set([null]));
});

test.each([
  { head: 'Mass start 10:30', start: '10:30:00' },
  { head: 'Start um 10:30 Uhr', start: '10:30:00' },
  { head: 'Start list of 09:12', start: null },
  { head: 'Sprint 5 km', start: null },
])('below "$head" all without a time of their own start at $start', ({ head, start }) => {
  for (const headings of [['Bib Name First YB'], []]) {
    const lines = athletes.map((name, at) => `${at + 1} NOVAK ${name} 2005`);
    const words = photograph([head, ...headings, ...lines], 3);
    const { rows, unread } = assembleOcrRows({ words }, 2026);
    expect(rows.map(({ bib, name, birth_year }) => [bib, name, birth_year])).toEqual(
      athletes.map((name, at) => [String(at + 1), `NOVAK ${name}`, 2005]),
    );
    expect(new Set(rows.map(({ start_time }) => start_time))).toEqual(new Set([start]));
    expect(unread).toEqual([]);
  }
});

test.each([
  { head: 'Sprint juniors', starts: clocks, printed: clocks },
  { head: 'First start at 10:00 and zeroing from 09:15', starts: clocks, printed: clocks },
  {
    head: 'First start: 10:00',
    starts: [null, null, null, null],
    printed: ['+0:00', '+0:30', '+1:00', '+1:30'],
  },
])('below "$head" the columns are known, and the starts as printed: $printed', (list) => {
  const words = [
    ...cells(20, '', list.head),
    ...cells(60, 'No', 'Name', 'Bib Club', '', 'Start'),
    ...list.printed.flatMap((time, at) => {
      const club = `${40 - at} SC 1899 North`;
      return cells(100 + 40 * at, String(at + 1), `NOVAK ${athletes[at]}`, club, '', time);
    }),
  ].filter(({ text }) => text !== '');
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ bib, name, start_time }) => [bib, name, start_time])).toEqual(
    list.starts.map((start, at) => [String(40 - at), `NOVAK ${athletes[at]}`, start]),
  );
});

test.each([
  { place: 'between name and club', level: 12 },
  { place: 'beside the name', level: 0 },
])('a club below each name is no part of it, with bib and time $place', ({ level }) => {
  const clubs = ['SC North', 'SV 1860 Valley', 'SK Jablonec', 'Ski Club'];
  const words = clubs.flatMap((club, index) => {
    const y = 100 + 44 * index;
    return [
      ...cells(y, '', `NOVAK ${athletes[index]}`),
      ...cells(y + level, String(index + 31), '', '05', '', `10:0${index}:00`),
      ...cells(y + 24, '', club),
    ].filter(({ text }) => text !== '');
  });
  for (const headings of [[], cells(60, 'Nr', 'Name', 'YB', '', 'Start')]) {
    const printed = [...headings, ...words].filter(({ text }) => text !== '');
    const { rows } = assembleOcrRows({ words: printed }, 2026);
    expect(rows.map(({ bib, name, start_time }) => [bib, name, start_time].join(' '))).toEqual(
      clubs.map((_, at) => `${at + 31} NOVAK ${athletes[at]} 10:0${at}:00`),
    );
  }
});

test.each([0, 12, 24])(
  'a family name above the given one, %d above the bib, is one name',
  (level) => {
    const families = ['NOVAK', 'VAN DER BERG', 'HILL', 'RIVER'];
    const words = families.flatMap((family, at) => {
      const y = 100 + 60 * at;
      const others = cells(y + level, `${at + 31}`, '', 'SK North', '', `10:0${at}:00`);
      return [...cells(y, '', family), ...cells(y + 24, '', athletes[at]!), ...others];
    });
    const { rows } = assembleOcrRows({ words: words.filter(({ text }) => text !== '') }, 2026);
    expect(rows.map(({ bib, name }) => `${bib} ${name}`)).toEqual(
      families.map((family, at) => `${at + 31} ${family} ${athletes[at]}`),
    );
  },
);

const starters = ['VAN DER BERG Eva', 'LI Jan', 'HILL Ida', 'RIVER Kim'];
/** Four entries, or their rest from a place on. */
const groupOf = (top: number, bib: number, ...more: string[]) =>
  starters.flatMap((name, at) => cells(top + 40 * at, `${bib + at}`, name, ...more));
const startsOf = (words: readonly OcrWord[]) => {
  const { rows } = assembleOcrRows({ words }, 2026);
  return [0, 4].map((first) => new Set(rows.slice(first, first + 4).map((row) => row.start_time)));
};

test.each([
  {
    first: 'Wave 1 - Start 10:00',
    second: 'Wave 2 - Start 10:20',
    starts: ['10:00:00', '10:20:00'],
  },
  { first: 'Start: 10:00', second: 'Masters 10:20', starts: ['10:00:00', '10:20:00'] },
  // The page before tells when the first ones start.
  { first: 'Kids Cup', second: 'Wave 2 - Start 10:20', starts: [null, '10:20:00'] },
  { first: 'Start: 10:00', second: 'Masters', starts: ['10:00:00', '10:00:00'] },
])('below "$first" and "$second" each wave has its own start', ({ first, second, starts }) => {
  const words = [
    ...cells(20, '', first),
    ...groupOf(60, 1, 'SC North'),
    ...cells(240, '', second),
    ...groupOf(280, 5, 'SC North'),
  ].filter(({ text }) => text !== '');
  expect(startsOf(words)).toEqual(starts.map((start) => new Set([start])));
});

test('what a list’s next version prints behind an old bib or start is taken, and unsure', () => {
  const printed = [
    ['1', '10:00:00'],
    ['2 32', '10:00:30'],
    ['3', '10:01:00 09:59:30'],
    ['4', '10:01:30 10:03:00'],
  ] as const;
  const words = [
    ...cells(60, 'Bib', 'Name', 'Club', 'Start'),
    ...printed.flatMap(([bib, start], at) =>
      cells(100 + 40 * at, bib, starters[at]!, 'SC North', start),
    ),
  ];
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(
    rows.map((row) => [row.bib, row.start_time, row.is_bib_unsure, row.is_start_unsure]),
  ).toEqual([
    ['1', '10:00:00', undefined, undefined],
    ['32', '10:00:30', true, undefined],
    ['3', '09:59:30', undefined, true],
    ['4', '10:03:00', undefined, undefined],
  ]);
});

test('the time at the foot of a page is no entry, and joins no columns', () => {
  const words = [
    ...starters.flatMap((name, at) =>
      cells(100 + 40 * at, `${at + 1}`, name, 'CZE', '2005', `10:0${at}:00`),
    ),
    ...cells(300, '', 'Report created by the timing of the club at 18:45:12 for all'),
  ].filter(({ text }) => text !== '');
  expect(assembleOcrRows({ words }, 2026).rows.map(({ name }) => name)).toEqual(starters);
});

test('of three tables side by side each is read', () => {
  const lines = [0, 1, 2].map((at) =>
    [1, 4, 7].map((bib) => `${bib + at} NOVAK ${athletes[at]} 10:0${bib + at}`).join(' '),
  );
  const heads = Array(3).fill('Bib Name First Start').join(' ');
  const { rows } = assembleOcrRows({ words: photograph([heads, ...lines]) }, 2026);
  expect(rows.map(({ bib, start_time }) => `${bib} ${start_time}`)).toEqual(
    [1, 2, 3, 4, 5, 6, 7, 8, 9].map((bib) => `${bib} 10:0${bib}:00`),
  );
});

test('the bibs of a pursuit are not those of its sprint', () => {
  const words = [
    ...cells(60, 'Bib', 'Name', 'Sprint bib', 'Start'),
    ...starters.flatMap((name, at) =>
      cells(100 + 40 * at, `${at + 1}`, name, `${[31, 7, 22, 45][at]}`, `10:00:0${at}`),
    ),
  ];
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ bib, name }) => `${bib} ${name}`)).toEqual(
    starters.map((name, at) => `${at + 1} ${name}`),
  );
});

test('the start in the title counts for both of two tables, and makes no times to zero the starts', () => {
  const title = cells(0, 'Mass Start 10:30');
  const pair = (at: number) => `${at + 1} NOVAK ${athletes[at]} ${at + 31} HILL ${athletes[at]}`;
  const both = photograph(['Nr Name First Nr Name First', ...[0, 1, 2, 3].map(pair)]);
  const { rows } = assembleOcrRows({ words: [...title, ...both] }, 2026);
  expect(rows.map(({ bib, start_time }) => `${bib} ${start_time}`)).toEqual(
    [1, 2, 3, 4, 31, 32, 33, 34].map((bib) => `${bib} 10:30:00`),
  );
  const zeroed = photograph(
    [0, 1, 2].map((at) => `09:15 ${at + 1} NOVAK ${athletes[at]} 10:0${at}`),
  );
  const { rows: own } = assembleOcrRows({ words: [...cells(0, 'Start list'), ...zeroed] }, 2026);
  expect(own.map(({ start_time }) => start_time)).toEqual(['10:00:00', '10:01:00', '10:02:00']);
});

test('the distance in a title is no bib', () => {
  const title = cells(0, '15', 'km Mass Start').map((word) => ({ ...word, h: 28 }));
  const words = [...title, ...cells(60, '', 'Start: 13:05'), ...groupOf(140, 1, 'CZE')].filter(
    ({ text }) => text !== '',
  );
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ name, start_time }) => `${name} ${start_time}`)).toEqual(
    starters.map((name) => `${name} 13:05:00`),
  );
});

test.each([
  ['St. Johann Cup', '', '10.12.2026'],
  ['Nr. 3 of the Cup', '', '10.12.2026'],
  ['Juniors', 'Qualification', ''],
])('the title "%s %s %s" names no column', (...title) => {
  const words = [
    ...cells(20, '', '', ...title),
    ...starters.flatMap((name, at) =>
      cells(100 + 40 * at, `${at + 31}`, name, `${2005 + at}`, `10:0${at}`),
    ),
  ].filter(({ text }) => text !== '');
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ bib, start_time }) => `${bib} ${start_time}`)).toEqual([
    '31 10:00:00',
    '32 10:01:00',
    '33 10:02:00',
    '34 10:03:00',
  ]);
});

test.each([
  { head: 'Start kl. 10:00', heads: ['Starttid'], times: ['10.00', '10.01', '10.02', '10.03'] },
  { head: 'Sprint', heads: ['Slot'], times: ['10:00 - 10:45', '10:01 - 10:46', '10:02', '10:03'] },
])('below "$head" and "$heads" $times.0 is the first start', ({ head, heads, times }) => {
  const words = [
    ...cells(20, '', head),
    ...cells(60, 'Bib', 'Name', 'Club', ...heads),
    ...times.flatMap((time, at) =>
      cells(100 + 40 * at, `${at + 1}`, starters[at]!, 'SC North', time),
    ),
  ].filter(({ text }) => text !== '');
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ start_time }) => start_time)).toEqual([
    '10:00:00',
    '10:01:00',
    '10:02:00',
    '10:03:00',
  ]);
});

test.each([
  { head: 'Start: 15:30', column: 'Best time', start: '15:30:00' },
  { head: 'Start: 15:30', column: 'Qualification', start: '15:30:00' },
  // The others start after the first one.
  { head: 'First start 15:30', column: 'Best time', start: null },
])('below "$head" no "$column" is a start', ({ head, column, start }) => {
  const words = [
    ...cells(20, '', head),
    ...cells(60, 'Bib', 'Name', 'Club', column),
    ...starters.flatMap((name, at) =>
      cells(100 + 40 * at, `${at + 1}`, name, 'SC North', `2${at}:16`),
    ),
  ].filter(({ text }) => text !== '');
  const { rows } = assembleOcrRows({ words }, 2026);
  expect(rows.map(({ start_time }) => start_time)).toEqual(starters.map(() => start));
});
