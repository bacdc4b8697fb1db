import { makeShootingSession, makeShot } from '@/testing/factories';
import {
  athleteStats,
  DEFAULT_STATS_FILTER,
  missesPerSession,
  type Shooting,
  type StatsFilter,
} from './athleteStats';
import { relativeChange } from './relativeChange';

const today = '2026-03-15';

type Stance = 'prone' | 'standing';

/** A race whose targets are given by their shots: "xxxxo" misses with the fifth. */
function shooting(
  day: string,
  targets: Partial<Record<Stance, string>>,
  changes: Partial<Shooting['session']> = {},
): Shooting {
  const session = makeShootingSession({
    type: 'race',
    session_date: day,
    stance: null,
    ...changes,
  });
  const shots = Object.entries(targets).flatMap(([stance, results], target) =>
    [...results].map((result, place) =>
      makeShot({
        id: `${day} ${stance} ${place}`,
        shooting_session_id: session.id,
        stance: stance as Stance,
        target_number: target + 1,
        shot_number: place + 1,
        position_x: result === 'x' ? 50 : 0,
      }),
    ),
  );
  return { session, shots };
}

const statsOf = (all: Shooting[], changes: Partial<StatsFilter> = {}) =>
  athleteStats(all, { ...DEFAULT_STATS_FILTER, ...changes }, today);

describe('a prone bout, a standing one with a board, and a race without a shot', () => {
  const board = [{ target_number: 2, hits: [true, true, false, false, false] }];
  const all = [
    shooting('2026-02-01', { prone: 'xxxxo' }),
    shooting('2026-02-08', { standing: 'xoxxo', prone: 'ooooo' }, { dry_fire_results: board }),
    shooting('2026-02-15', {}),
  ];

  test.each([
    // The second target's shots lie on the board, which belongs to the stance of the session.
    { stance: 'both', sessions: 3, shots: 15, hits: 9, prone: 80, standing: 50, drawn: 15 },
    { stance: 'prone', sessions: 2, shots: 5, hits: 4, prone: 80, standing: 0, drawn: 10 },
    { stance: 'standing', sessions: 1, shots: 10, hits: 5, prone: 0, standing: 50, drawn: 5 },
  ] as const)('under "$stance"', ({ stance, ...expected }) => {
    const { current, shots } = statsOf(all, { stance });
    expect(current).toMatchObject({
      totalSessions: expected.sessions,
      totalShots: expected.shots,
      totalHits: expected.hits,
      proneAccuracy: expected.prone,
      standingAccuracy: expected.standing,
    });
    expect(shots).toHaveLength(expected.drawn);
  });

  test('a board tells nothing about single shots', () => {
    expect(statsOf(all).current?.shotPositionStats.map(({ hits, total }) => [hits, total])).toEqual(
      [
        [2, 2],
        [1, 2],
        [2, 2],
        [2, 2],
        [0, 2],
      ],
    );
  });
});

test('two periods that are alike show no change, also under a stance', () => {
  const days = (month: string) => [
    shooting(`2026-${month}-01`, { prone: 'xxxxo' }),
    shooting(`2026-${month}-02`, { prone: 'xxxxx' }),
    shooting(`2026-${month}-03`, { prone: 'xxxxx' }),
    shooting(`2026-${month}-04`, { standing: 'ooooo' }),
  ];
  const all = [...days('02'), ...days('03')];
  const { current, previous } = statsOf(all, { period: '1month', stance: 'prone' });
  expect(missesPerSession(current)).toBeCloseTo(1 / 3);
  expect(relativeChange(missesPerSession(current), missesPerSession(previous))?.text).toBe('+0%');
});

test.each([
  { current: 84, previous: 80, text: '+5%' },
  { current: 1.5, previous: 2, text: '-25%' },
  { current: 99.9, previous: 100, text: '+0%' },
  { current: 0, previous: 3, text: '-100%' },
  { current: 3, previous: 0, text: undefined },
])('from $previous to $current is $text', ({ current, previous, text }) => {
  expect(relativeChange(current, previous)?.text).toBe(text);
});

test('the trend goes by weeks from Monday or by months, and leaves out those without a shot', () => {
  const all = [
    shooting('2026-01-31', { prone: 'xxxxo' }),
    shooting('2026-02-01', { prone: 'xxxoo' }),
    shooting('2026-02-02', { prone: 'xxxxx' }),
    shooting('2026-03-01', { standing: 'xxxxx' }),
  ];
  expect(statsOf(all, { period: '3months', stance: 'prone' }).trend).toEqual([
    { date: '2026-01-26', accuracy: 70, sessions: 2 },
    { date: '2026-02-02', accuracy: 100, sessions: 1 },
  ]);
  expect(statsOf(all, { stance: 'prone' }).trend).toEqual([
    { date: '2026-01', accuracy: 80, sessions: 1 },
    { date: '2026-02', accuracy: 80, sessions: 2 },
  ]);
});

test('what a filter hides is counted by the type or the period that would show it', () => {
  const all = [
    shooting('2024-01-01', { prone: 'x' }),
    shooting('2024-01-02', { prone: 'x' }, { type: 'training' }),
    shooting('2026-03-01', { prone: 'x' }, { type: 'training' }),
    shooting('2026-03-02', { prone: 'x' }, { type: 'zeroing' }),
  ];
  const { current, hidden } = statsOf(all);
  expect(current).toBeNull();
  expect(hidden).toEqual({
    total: 3,
    byType: { race: 0, training: 1, zeroing: 1 },
    outsidePeriod: 1,
  });
});
