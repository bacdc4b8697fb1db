import type { GpsFix } from '@/platform/positionWatch.types';
import { position } from '@/testing/memoryPosition';
import { GpsDistanceSource, type GpsDistanceUpdate } from './gpsDistanceSource';
import { DistanceAccumulator } from './model/distanceAccumulator';
import { PaceTracker, windowFor } from './model/paceTracker';

/** Degrees of latitude for a metre. */
const METRE = 360 / (Math.PI * 12_742_000);

/** By seconds, metres and accuracy. */
type Fix = [seconds: number, metres: number, accuracy: number];

const fixOf = ([seconds, metres, accuracy]: Fix) => ({
  latitude: metres * METRE,
  longitude: 15,
  accuracy,
  timestamp: seconds * 1000,
});

test.each<{ name: string; fixes: Fix[]; metres: number }>([
  {
    name: 'small moves add up',
    fixes: [
      [0, 0, 2],
      [1, 3.9, 2],
      [2, 7.8, 2],
    ],
    metres: 7.8,
  },
  {
    name: 'the noise of a rough fix counts nothing',
    fixes: [
      [0, 0, 5],
      [9, 10, 12],
    ],
    metres: 0,
  },
  {
    name: 'fixes above 30 m are left out',
    fixes: [
      [0, 0, 5],
      [9, 50, 30.5],
      [10, 60, 30],
    ],
    metres: 60,
  },
  {
    name: 'fixes without accuracy are left out',
    fixes: [
      [0, 0, 5],
      [9, 50, Infinity],
    ],
    metres: 0,
  },
  {
    name: 'a leap adds nothing',
    fixes: [
      [0, 0, 5],
      [2, 100, 5],
      [4, 110, 5],
    ],
    metres: 10,
  },
  {
    name: 'at the same time there is no speed',
    fixes: [
      [0, 0, 5],
      [0, 100, 5],
    ],
    metres: 100,
  },
])('$name', ({ fixes, metres }) => {
  const accumulator = new DistanceAccumulator();
  for (const fix of fixes) accumulator.add(fixOf(fix));
  expect(accumulator.stats.metres).toBeCloseTo(metres, 3);
});

test.each([
  {
    way: [
      [0, 0],
      [60, 199],
    ],
    pace: null,
  },
  {
    way: [
      [0, 0],
      [60, 200],
    ],
    pace: 300,
  },
  {
    way: [
      [0, 0],
      [100, 500],
      [400, 1500],
    ],
    pace: 300,
  },
  {
    way: [
      [0, 0],
      [1300, 1000],
    ],
    pace: null,
  },
  {
    way: [
      [0, 0],
      [60, 200],
      [60, 900],
      [90, 200],
    ],
    pace: 450,
  },
  // The phone's clock was set back by 100 seconds.
  {
    way: [
      [200, 0],
      [260, 200],
      [160, 200],
      [200, 400],
    ],
    pace: 200,
  },
])('the pace after $way is $pace', ({ way, pace }) => {
  const tracker = new PaceTracker();
  const paces = way.map(([seconds, metres]) => tracker.add(metres!, seconds! * 1000));
  expect(paces.at(-1)).toBe(pace);
});

test('the pace is taken over the last 200 metres, then over the last kilometre', () => {
  expect([199, 200, 999.9, 1000].map(windowFor)).toEqual([null, 200, 200, 1000]);
});

describe('a run', () => {
  beforeEach(() => {
    position.answer = 'allowed';
    position.watches.clear();
  });

  async function start() {
    const source = new GpsDistanceSource();
    const updates: GpsDistanceUpdate[] = [];
    await source.start((update) => updates.push(update));
    return { source, updates, statuses: () => updates.map(({ status }) => status) };
  }

  test('finds its way back after the position failed in passing', async () => {
    const { updates, statuses } = await start();
    position.move(fixOf([0, 0, 25]));
    position.move(fixOf([1, 0, 20]));
    position.fail(new Error('no satellites'));
    position.move(fixOf([5, 50, 25]));
    position.move(fixOf([6, 50, 5]));
    position.move(fixOf([7, 50, 40]));
    expect(statuses()).toEqual([
      'acquiring',
      'tracking',
      'unavailable',
      'acquiring',
      'tracking',
      'tracking',
    ]);
    expect(updates.at(-1)!.metres).toBeCloseTo(50, 3);
  });

  test.each([
    { answer: 'missing' as const, status: 'unavailable' },
    { answer: 'refused' as const, status: 'denied' },
  ])('says $status when the position is $answer', async ({ answer, status }) => {
    position.answer = answer;
    expect((await start()).statuses()).toEqual([status]);
  });

  test('hears that the user refuses while it watches, as browsers tell it', async () => {
    const { statuses } = await start();
    position.fail('refused');
    expect(statuses()).toEqual(['denied']);
  });

  test('only the last start watches, and hands on every fix', async () => {
    const source = new GpsDistanceSource();
    const [early, late] = [jest.fn(), jest.fn()];
    const fixes: GpsFix[] = [];
    source.setFixSink(() => {
      throw new Error('of an earlier run');
    });
    await Promise.all([source.start(early), source.start(late)]);
    source.setFixSink((fix) => fixes.push(fix));
    position.move(fixOf([0, 0, 90]));
    expect([early, late].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
    expect(fixes).toHaveLength(1);
    source.stop();
    expect(position.watches.size).toBe(0);
  });
});
