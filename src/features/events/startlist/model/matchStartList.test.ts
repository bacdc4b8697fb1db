import type { Athlete } from '@/features/athletes/model/athlete';
import { makeAthlete, makeEventAthlete } from '@/testing/factories';
import { matchStartList, startListCandidates } from './matchStartList';
import type { StartListRow } from './startList';

const printed = (name: string, more: Partial<StartListRow> = {}): StartListRow => ({
  bib: null,
  wave: null,
  name,
  birth_year: null,
  category: null,
  club: null,
  nation: null,
  start_time: null,
  ...more,
});

const athlete = (id: string, name: string, more: Partial<Athlete> = {}) => {
  const [firstname = '', lastname = ''] = name.split(' ');
  return makeAthlete({ id, firstname, lastname, birth_date: null, gender: null, ...more });
};

const kim = athlete('kim', 'Kim River');
const kimOf2005 = { ...kim, birth_date: '2005-03-01' };
const likely = { status: 'likely', athlete_ids: ['kim'], fuzzy: false };

test.each<{ row: StartListRow; own: Athlete[]; fuzzy?: boolean; match: object }>([
  { row: printed('RIVER Kim', { birth_year: 2005 }), own: [kimOf2005], match: { status: 'exact' } },
  { row: printed('RIVER Kim', { birth_year: 2005 }), own: [kim], match: likely },
  {
    row: printed('RIVER Kim', { birth_year: 2006 }),
    own: [kimOf2005],
    match: { status: 'none', athlete_ids: [] },
  },
  {
    row: printed('ŠÍPEK-LÓRÁNT  Ana'),
    own: [athlete('kim', 'Ana Šipek–Lorant')],
    match: likely,
  },
  { row: printed('GRÖSSL Ana'), own: [athlete('kim', 'Ana Größl')], match: likely },
  { row: printed('ODEGARD Lukasz'), own: [athlete('kim', 'Łukasz Ødegård')], match: likely },
  { row: printed('MUELLER Soeren'), own: [athlete('kim', 'Søren Müller')], match: likely },
  { row: printed('MÜLLER Kim'), own: [athlete('kim', 'Kim Mueller')], match: likely },
  {
    row: printed('RIVER Michael'),
    own: [athlete('kim', 'Michał River')],
    match: { status: 'none' },
  },
  { row: printed('RIVER Kim Ann'), own: [kim], match: { status: 'none' } },
  // The coach has to look whether these are the same.
  { row: printed('RIVER Kim CZE'), own: [kim], match: { ...likely, fuzzy: true } },
  {
    row: printed('РИВЕР Ким', { club: 'RIVER Kim' }),
    own: [kim],
    match: { ...likely, fuzzy: true },
  },
  // On a photo.
  {
    row: printed('RIVERKim'),
    own: [kim],
    fuzzy: true,
    match: { ...likely, fuzzy: true },
  },
  {
    row: printed('DE LATOUR Kim'),
    own: [makeAthlete({ id: 'kim', firstname: 'Kim', lastname: 'de la Tour', gender: null })],
    fuzzy: true,
    match: { ...likely, fuzzy: true },
  },
  { row: printed('RIVERKim'), own: [kim], match: { status: 'none' } },
  { row: printed('-.,'), own: [athlete('x', '- -')], match: { status: 'none' } },
  // The category tells the gender.
  {
    row: printed('RIVER Kim', { category: 'JW17' }),
    own: [{ ...kim, gender: 'male' }],
    match: { status: 'none' },
  },
  {
    row: printed('RIVER Kim', { category: 'D' }),
    own: [{ ...kim, gender: 'male' }],
    match: likely,
  },
  {
    row: printed('RIVER Kim', { category: 'M' }),
    own: [{ ...kim, gender: 'other' }],
    match: likely,
  },
  // One misread letter in long words of a photo.
  { row: printed('RIVERS Kim'), own: [kim], match: { status: 'none' } },
  {
    row: printed('RIVERS Kim'),
    own: [kim],
    fuzzy: true,
    match: { ...likely, fuzzy: true, score: 1 },
  },
  ...['GroBmann Jiirgen', 'GroBBmann Jurgen'].map((name) => ({
    row: printed(name),
    own: [athlete('kim', 'Jürgen Großmann')],
    fuzzy: true,
    match: { ...likely, fuzzy: true },
  })),
  {
    row: printed('WeiR Kim'),
    own: [athlete('kim', 'Kim Weiß')],
    fuzzy: true,
    match: { ...likely, fuzzy: true },
  },
  { row: printed('R1VER Kim'), own: [kim], fuzzy: true, match: { ...likely, fuzzy: true } },
  { row: printed('RIVRE Kim'), own: [kim], fuzzy: true, match: { status: 'none' } },
  { row: printed('RIVER Kin'), own: [kim], fuzzy: true, match: { status: 'none' } },
  {
    row: printed('MARTA MARTAN'),
    own: [athlete('kim', 'Martan Martin')],
    fuzzy: true,
    match: { ...likely, fuzzy: true },
  },
  // Two of the same name.
  {
    row: printed('RIVER Kim'),
    own: [kimOf2005, { ...kim, id: 'anna' }],
    match: { status: 'ambiguous', athlete_ids: ['anna', 'kim'] },
  },
  {
    row: printed('RIVER Kim', { birth_year: 2005 }),
    own: [{ ...kim, id: 'anna' }, kimOf2005],
    match: { status: 'exact', athlete_ids: ['kim'] },
  },
])(
  '$row.name, $row.birth_year, $row.category: $match.status',
  ({ row, own, match, fuzzy = false }) => {
    expect(matchStartList([row], own, { fuzzy })).toMatchObject([match]);
  },
);

test('of two rows for one athlete the better one counts; equal ones are left to the coach', () => {
  const [known, unknown] = [printed('Kim River', { birth_year: 2005 }), printed('Kim River')];
  const statuses = (rows: StartListRow[]) =>
    matchStartList(rows, [kimOf2005], { fuzzy: false }).map(({ status }) => status);
  expect(statuses([unknown, known])).toEqual(['none', 'exact']);
  expect(statuses([known, unknown, known])).toEqual(['ambiguous', 'none', 'ambiguous']);
});

test('whose birth year is missing, while others have one, may be somebody else', () => {
  const [known, unknown] = [printed('LAKE Ida', { birth_year: 2005 }), printed('Kim River')];
  const doubtsOf = (rows: StartListRow[]) =>
    matchStartList(rows, [kimOf2005], { fuzzy: false }).map(({ doubts }) => doubts);
  expect(doubtsOf([known, unknown])).toEqual([[], ['year']]);
  expect(doubtsOf([unknown])).toEqual([[]]);
});

test('whose birth year differs is found where asked for, unless another row names them', () => {
  const [other, known] = [2006, 2005].map((birth_year) => printed('Kim River', { birth_year }));
  const found = (rows: StartListRow[]) =>
    matchStartList(rows, [kimOf2005], { fuzzy: false, withOtherYears: true });
  expect(found([other!])).toMatchObject([{ ...likely, doubts: ['year'] }]);
  expect(found([other!, known!]).map(({ status }) => status)).toEqual(['none', 'exact']);
});

test('whoever can be entered by hand, or is in the event, can be on its list', () => {
  const listed = { is_guest: true, is_shared: true };
  const athletes = [
    makeAthlete({ id: 'own' }),
    makeAthlete({ id: 'shared', user_id: 'coach', is_shared: true }),
    makeAthlete({ id: "the owner's", user_id: 'coach', ...listed }),
    makeAthlete({ id: 'in another event', user_id: 'coach', ...listed }),
    makeAthlete({ id: 'guest', is_guest: true, guest_event_id: 'race' }),
    makeAthlete({ id: 'archived', archived_at: '2025-05-01' }),
  ];
  const entries = ["the owner's", 'guest'].map((athlete_id) => makeEventAthlete({ athlete_id }));
  expect(startListCandidates(athletes, entries).map(({ id }) => id)).toEqual([
    'own',
    'shared',
    "the owner's",
  ]);
});
