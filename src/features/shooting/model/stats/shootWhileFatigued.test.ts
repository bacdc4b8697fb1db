import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { makeShootingSession, makeShot } from '@/testing/factories';
import { computeShootWhileFatigued, tsbBand } from './shootWhileFatigued';

test.each([
  [5.1, 'fresh'],
  [5, 'neutral'],
  [-10, 'neutral'],
  [-10.1, 'fatigued'],
])('a form of %d is %s', (tsb, band) => {
  expect(tsbBand(tsb)).toBe(band);
});

/** One hard day. Before it the form is 0, on it far below, two weeks later above. */
const dailyTss = new Map([['2026-01-10', 1000]]);
const [before, tired, rested] = ['2026-01-09', '2026-01-10', '2026-01-25'];

interface Shooting extends Partial<ShootingSession> {
  /** Of ten shots. */
  hits: number;
}

function analyse(shootings: readonly Shooting[], load: ReadonlyMap<string, number> = dailyTss) {
  const sessions = shootings.map(({ hits, ...fields }, index) =>
    makeShootingSession({ id: String(index), ...fields }),
  );
  const shots = shootings.flatMap(({ hits }, index) =>
    Array.from({ length: 10 }, (_, place) =>
      makeShot({ shooting_session_id: String(index), position_x: place < hits ? 50 : 0 }),
    ),
  );
  return computeShootWhileFatigued(load, sessions, shots);
}

test('sessions are grouped by the form of their day', () => {
  const analysis = analyse([
    { hits: 9, session_date: rested },
    { hits: 6, session_date: `${tired}T18:00:00Z` },
    { hits: 5, session_date: tired, type: 'race' },
    { hits: 8, session_date: before },
    { hits: 0, session_date: tired, type: 'zeroing' },
    { hits: 0, session_date: tired, deleted_at: tired },
    { hits: 0, session_date: 'yesterday' },
  ]);
  expect(analysis.points.map(({ accuracy, tsb, band }) => [accuracy, tsb, band])).toEqual([
    [90, 19.4, 'fresh'],
    [60, -203.5, 'fatigued'],
    [50, -203.5, 'fatigued'],
    [80, 0, 'neutral'],
  ]);
  expect(analysis).toMatchObject({
    bands: {
      fresh: { sessions: 1, shots: 10, hits: 9, accuracy: 90 },
      neutral: { sessions: 1, shots: 10, hits: 8, accuracy: 80 },
      fatigued: { sessions: 2, shots: 20, hits: 11, accuracy: 55 },
    },
    correlation: null,
    freshMinusFatigued: 35,
  });
});

test('without a diary there is no point, without a band no difference', () => {
  const shootings = [{ hits: 9, session_date: tired }];
  expect(analyse(shootings, new Map())).toMatchObject({
    points: [],
    bands: { fatigued: { sessions: 0, accuracy: null } },
  });
  expect(analyse(shootings).freshMinusFatigued).toBeNull();
  expect(computeShootWhileFatigued(dailyTss, [makeShootingSession()], []).points).toEqual([]);
});

const on = (session_date: string, ...hits: number[]) =>
  hits.map((each) => ({ session_date, hits: each }));

test.each([
  { of: 'five sessions', shootings: [...on(tired, 5, 6), ...on(rested, 8, 9, 9)], expected: null },
  { of: 'two forms', shootings: [...on(tired, 5, 5, 5), ...on(rested, 9, 9, 9)], expected: 1 },
  {
    of: 'a loose trend',
    shootings: [...on(tired, 9, 7, 8), ...on(rested, 8, 7, 6)],
    expected: -0.52,
  },
  { of: 'one form', shootings: on(tired, 4, 5, 6, 7, 8, 9), expected: null },
  {
    of: 'one accuracy',
    shootings: [...on(tired, 7, 7, 7), ...on(rested, 7, 7, 7)],
    expected: null,
  },
])('the correlation of $of is $expected', ({ shootings, expected }) => {
  expect(analyse(shootings).correlation).toBe(expected);
});
