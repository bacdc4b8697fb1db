import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { yieldToEventLoop } from '@/platform/yieldToEventLoop';
import { makeShootingSession, makeShot } from '@/testing/factories';
import { generatePerformanceReport, generatePerformanceReportAsync } from './performanceReport';
import { type ShootingInsight, sortInsightsBySeverity } from './shootingInsight';

jest.mock('@/platform/yieldToEventLoop', () => {
  const actual = jest.requireActual('@/platform/yieldToEventLoop');
  return { yieldToEventLoop: jest.fn(actual.yieldToEventLoop) };
});

interface Bout extends Partial<ShootingSession> {
  /** "11011": 1 is a hit. A session without shots has none. */
  hits: string;
}

function shoot(...bouts: Bout[]) {
  const sessions: ShootingSession[] = [];
  const shots: Shot[] = [];
  for (const [index, { hits, ...fields }] of bouts.entries()) {
    const id = `session ${index}`;
    const weather_conditions = null;
    sessions.push(makeShootingSession({ id, weather_conditions, ...fields }));
    for (const [place, hit] of [...hits].entries()) {
      const [shot_number, position_x] = [(place % 5) + 1, hit === '1' ? 50 : 0];
      const position = { shot_number, position_x, stance: null };
      shots.push(makeShot({ id: `${id} ${place}`, shooting_session_id: id, ...position }));
    }
  }
  return [sessions, shots] as const;
}

const some = (count: number, bout: Bout) => Array.from({ length: count }, () => bout);
const inStance = (stance: Stance, hits: number) => ({
  stance,
  hits: '1'.repeat(hits).padEnd(20, '0'),
});
const told = ({ insights }: { insights: ShootingInsight[] }) =>
  insights.map(({ titleKey, params }) => [titleKey.replace('stats.insights.', ''), params]);

test('nothing shot gives zeros and no findings', () => {
  const report = generatePerformanceReport([], []);
  expect(report).toMatchObject({
    overallAccuracy: 0,
    weatherAnalysis: [],
    consistencyAnalysis: null,
    insights: [],
    recentTrend: 'stable',
  });
  for (const entry of [...report.stanceAnalysis, ...report.shotPositionAnalysis]) {
    expect(entry).toMatchObject({ total: 0, accuracy: 0 });
  }
});

test.each([
  { prone: 15, standing: 12, finding: undefined },
  {
    prone: 15,
    standing: 11,
    finding: ['standingNeedsWork', { accuracy: '55.0', diff: '20.0' }],
  },
  { prone: 10, standing: 14, finding: ['proneNeedsWork', { accuracy: '50.0', diff: '20.0' }] },
])('$prone prone and $standing standing hits of 20 each: $finding', (row) => {
  const { prone, standing, finding } = row;
  const report = generatePerformanceReport(
    ...shoot(inStance('prone', prone), inStance('standing', standing)),
  );
  expect(told(report).find(([key]) => /NeedsWork/.test(String(key)))).toEqual(finding);
});

test('a shot’s own stance comes before its session’s', () => {
  const [sessions] = shoot({ hits: '', stance: 'standing' });
  const wide = { shooting_session_id: sessions[0]!.id, position_x: 80 };
  const shots = [makeShot({ ...wide, stance: null }), makeShot({ ...wide, stance: 'prone' })];
  expect(generatePerformanceReport(sessions, shots).stanceAnalysis).toEqual([
    { stance: 'prone', total: 1, hits: 0, accuracy: 0, avgDistanceFromCenter: 30 },
    { stance: 'standing', total: 1, hits: 1, accuracy: 100, avgDistanceFromCenter: 30 },
  ]);
});

test.each([
  {
    bouts: some(10, { hits: '11110' }),
    findings: [
      ['fifthShotSyndrome', { accuracy: '0.0' }],
      ['strongShot', { position: 1, ordinal: 'st', accuracy: '100.0' }],
      ['highConsistency', { cv: '0.0' }],
    ],
  },
  {
    bouts: some(10, { hits: '01111' }),
    findings: [
      ['slowStart', { accuracy: '0.0' }],
      ['strongShot', { position: 2, ordinal: 'nd', accuracy: '100.0' }],
      ['highConsistency', { cv: '0.0' }],
    ],
  },
  // All alike, and so alike that it counts as a strength.
  { bouts: some(5, { hits: '00000' }), findings: [['highConsistency', { cv: '0.0' }]] },
  { bouts: some(4, { hits: '11111' }), findings: [] },
  { bouts: [...some(4, { hits: '11111' }), { hits: '1111' }], findings: [] },
  {
    bouts: [...some(7, { hits: '00000' }), ...some(3, { hits: '00010' })],
    findings: [
      ['improvingShots', { positions: '4' }],
      ['lowConsistency', { cv: '152.8', stdDev: '9.2' }],
    ],
  },
])('$bouts.length sessions like $bouts.0.hits are told as $findings', ({ bouts, findings }) => {
  expect(told(generatePerformanceReport(...shoot(...bouts)))).toEqual(findings);
});

test.each([
  { spread: ['1111111111', '1111111100'], level: 'medium' },
  { spread: ['1111111111', '1111111110'], level: 'high' },
  { spread: ['1111110000', '1111000000'], level: 'low' },
])('sessions between $spread.0 and $spread.1 are of $level consistency', ({ spread, level }) => {
  const bouts = spread.flatMap((hits) => some(3, { hits }));
  const { consistencyAnalysis } = generatePerformanceReport(...shoot(...bouts));
  expect(consistencyAnalysis!.level).toBe(level);
});

const snow = '{"conditions":" Snow "}';

test.each([
  {
    name: 'three sessions each',
    bouts: some(3, { hits: '10000', weather_conditions: snow }),
    silent: false,
  },
  {
    name: 'two in the snow',
    bouts: some(2, { hits: '10000', weather_conditions: snow }),
    silent: true,
  },
  {
    name: 'no shot in the snow',
    bouts: some(3, { hits: '', weather_conditions: snow }),
    silent: true,
  },
  {
    name: 'unknown weather',
    bouts: some(3, { hits: '10000', weather_conditions: 'fog' }),
    silent: true,
  },
])('with $name, the weather says nothing: $silent', ({ bouts, silent }) => {
  const sunny = some(3, { hits: '11000', weather_conditions: 'sunny' });
  const report = generatePerformanceReport(...shoot(...sunny, ...bouts));
  expect(report.weatherAnalysis[0]).toEqual({
    condition: 'sunny',
    sessionCount: 3,
    shots: 15,
    avgAccuracy: 40,
    bestAccuracy: 40,
    worstAccuracy: 40,
  });
  const finding = report.insights.find(({ titleKey }) => titleKey.endsWith('weatherSensitivity'));
  expect(finding?.params).toEqual(
    silent
      ? undefined
      : { bestWeather: 'sunny', bestAccuracy: '40.0', worstWeather: 'snow', worstAccuracy: '20.0' },
  );
});

test('of eleven sessions the six latest make the newer half, in whatever order they come', () => {
  const bouts = Array.from({ length: 11 }, (_, index) => ({
    session_date: `2026-01-${10 + index}`,
    hits: index < 5 ? '10000' : '11000',
  }));
  const [sessions, shots] = shoot(...bouts);
  const trendOf = (count: number) =>
    generatePerformanceReport(sessions.slice(0, count).reverse(), shots).recentTrend;
  expect(trendOf(11)).toBe('improving');
  expect(trendOf(5)).toBe('stable');
  expect(trendOf(3)).toBe('stable');
});

test.each([
  { latest: 'three', hits: '0010000111', trend: 'improving' },
  { latest: 'two', hits: '001000011', trend: 'stable' },
])('a place needs $latest of the latest shots for a trend', ({ hits, trend }) => {
  const [sessions] = shoot({ hits: '' });
  const shots = [...hits].map((hit, index) =>
    makeShot({
      shooting_session_id: sessions[0]!.id,
      shot_number: 2,
      id: String(index),
      position_x: hit === '1' ? 50 : 0,
    }),
  );
  expect(generatePerformanceReport(sessions, shots).shotPositionAnalysis[1]!.trend).toBe(trend);
});

test.each([
  { sessions: 50, shotsEach: 4, turns: 0 },
  { sessions: 51, shotsEach: 4, turns: 2 },
  { sessions: 120, shotsEach: 20, turns: 13 },
])(
  'in turns, $sessions sessions of $shotsEach shots give the same report after $turns breaks',
  async (row) => {
    jest.mocked(yieldToEventLoop).mockClear();
    const weathers = ['sunny', 'rain', snow, null];
    const bouts = Array.from({ length: row.sessions }, (_, index) => ({
      stance: index % 3 ? ('prone' as const) : ('standing' as const),
      weather_conditions: weathers[index % 4],
      session_date: `2026-01-${10 + ((index * 7) % 20)}`,
      hits: Array.from({ length: row.shotsEach }, (_, shot) =>
        (index * shot) % 7 < 4 ? 1 : 0,
      ).join(''),
    }));
    const shooting = shoot(...bouts);
    const report = await generatePerformanceReportAsync(...shooting);
    expect(report).toEqual(generatePerformanceReport(...shooting));
    expect(yieldToEventLoop).toHaveBeenCalledTimes(row.turns);
  },
);

test('the most severe findings come first, equal ones as they were found', () => {
  const insights = ['low', 'high', 'low', 'medium'].map(
    (severity, index) => ({ id: String(index), severity }) as ShootingInsight,
  );
  expect(sortInsightsBySeverity(insights).map(({ id }) => id)).toEqual(['1', '3', '0', '2']);
});
