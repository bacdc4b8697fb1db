import { addDays, parseDate, toDateString } from '@/shared/days';
import { makeAthlete, makeAthleteAvailability } from '@/testing/factories';
import { listAlerts, loadFindings, shootingFindings } from './alerts';
import { type Shooting, shootingByAthlete } from './shootings';

const today = '2026-03-30';
const daysAgo = (days: number) => toDateString(addDays(parseDate(today), -days));
const eva = makeAthlete({ id: 'eva', firstname: 'Eva', lastname: 'Berg' });

/** Days ago, and hits of shots in each position. */
type Bout = [days: number, prone: [number, number], standing?: [number, number]];

function shootings(bouts: readonly Bout[]): Shooting[] {
  const totals = ([hits, shots]: [number, number]) => ({ hits, shots, misses: shots - hits });
  return bouts.map(([days, prone, standing = [0, 0]]) => ({
    athleteId: eva.id,
    day: daysAgo(days),
    all: totals([prone[0] + standing[0], prone[1] + standing[1]]),
    prone: totals(prone),
    standing: totals(standing),
  }));
}

test.each<{ what: string; bouts: Bout[]; away?: number[]; found?: Record<string, string> }>([
  {
    what: '10 points less than in the month before',
    bouts: [
      [30, [20, 20]],
      [0, [18, 20]],
    ],
    found: { declining_accuracy: 'Accuracy fell from 100% to 90%.' },
  },
  {
    what: '9 points less',
    bouts: [
      [30, [100, 100]],
      [0, [91, 100]],
    ],
  },
  {
    what: 'too few shots before',
    bouts: [
      [30, [19, 19]],
      [0, [10, 20]],
    ],
  },
  {
    what: 'too few shots now',
    bouts: [
      [30, [20, 20]],
      [0, [10, 19]],
    ],
  },
  {
    what: 'positions 20 points apart',
    bouts: [[0, [20, 20], [16, 20]]],
    found: { position_weakness: 'Prone 100%, standing 80%.' },
  },
  { what: 'too few shots standing', bouts: [[0, [20, 20], [10, 19]]] },
  { what: 'a last session 13 days ago', bouts: [[13, [5, 5]]] },
  {
    what: 'a last session 14 days ago',
    bouts: [[14, [5, 5]]],
    found: { inactive: 'No shots recorded in the last 14 days.' },
  },
  { what: 'an illness that ended yesterday', bouts: [[20, [5, 5]]], away: [18, 1] },
  { what: 'an injury since yesterday', bouts: [[20, [5, 5]]], away: [1] },
  {
    what: 'an illness long ago',
    bouts: [[20, [5, 5]]],
    away: [18, 13],
    found: { inactive: 'No shots recorded in the last 20 days.' },
  },
  {
    what: 'no session',
    bouts: [],
    found: { inactive: 'No shots recorded in the last 60 days.' },
  },
])('$what: $found', ({ bouts, away, found = {} }) => {
  const [shooting] = shootingByAthlete([eva], shootings(bouts), 30, today);
  const [first, last] = (away ?? []).map(daysAgo);
  const absences = first ? [makeAthleteAvailability({ starts_on: first, ends_on: last })] : [];
  const findings = shootingFindings(shooting!, 30, today, 'en', absences);
  expect(Object.fromEntries(findings.map(({ type, message }) => [type, message]))).toEqual(found);
});

test.each([
  { before: 80, now: 83, trend: 'up' },
  { before: 80, now: 82, trend: 'stable' },
  { before: 80, now: 77, trend: 'down' },
])('after $before %, $now % are $trend', ({ before, now, trend }) => {
  const list = shootings([
    [30, [before, 100]],
    [29, [now, 100]],
  ]);
  expect(shootingByAthlete([eva], list, 30, today)[0]!.trend).toBe(trend);
});

/** The TSS of each week, all on one day or spread evenly. */
test.each([
  { weeks: [0, 100, 300, 900], found: [] },
  { weeks: [100, 149, 149, 149], found: [] },
  { weeks: [100, 150, 150, 150], found: ['load_ramp'] },
  { weeks: [110, 100, 100, 149], found: [] },
  { weeks: [300, 200, 140, 400], found: ['load_ramp', 'acwr_high'] },
  { weeks: [100, 100, 100, 100], found: [] },
  { weeks: [100, 100, 100, 100], isEven: true, found: ['monotony_high'] },
])('weeks of $weeks TSS: $found', ({ weeks, isEven, found }) => {
  const days = weeks.flatMap((tss) =>
    Array.from({ length: 7 }, (_, day) => (isEven ? tss / 7 : day === 3 ? tss : 0)),
  );
  const dailyTss = new Map(days.map((tss, index) => [daysAgo(27 - index), tss]));
  expect(loadFindings(dailyTss, today, 'en').map(({ type }) => type)).toEqual(found);
});

test('what harms comes first, then whom it concerns most, then athletes in their order', () => {
  const squad = ['Ida', 'Eva', 'Max'].map((firstname) => ({ athlete: makeAthlete({ firstname }) }));
  const alerts = listAlerts(squad, ({ athlete }) => [
    { type: 'inactive', message: '' },
    { type: 'acwr_high', message: '', extent: athlete.firstname === 'Max' ? 180 : 160 },
  ]);
  expect(alerts.map(({ name, type, severity }) => [name.split(' ')[0], type, severity])).toEqual([
    ['Max', 'acwr_high', 'critical'],
    ['Ida', 'acwr_high', 'critical'],
    ['Eva', 'acwr_high', 'critical'],
    ['Ida', 'inactive', 'warning'],
    ['Eva', 'inactive', 'warning'],
    ['Max', 'inactive', 'warning'],
  ]);
});
