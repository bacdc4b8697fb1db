import { screen } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { makeTimedShooting } from '@/testing/makeTimedShooting';
import { renderInApp } from '@/testing/render';
import {
  analyzeShootingTiming,
  type ShootingTimingAnalysis,
} from '../../model/stats/timing/analyzeShootingTiming';
import { TimingProgressCard } from './TimingProgressCard';
import { TimingSection } from './TimingSection';

const bout = [9000, 2000, 2100, 1900, 2000];
const bouts = makeTimedShooting([
  { targets: [bout, [8000, 2200, 1800, 2000, 2000]] },
  { targets: [[12_000, 3000, null, null, null]], stance: 'standing' },
]);

test('four timed shots have no section, a fifth brings it', async () => {
  const show = async (splits: number[]) => {
    const { sessions, shots } = makeTimedShooting([{ targets: [splits] }]);
    const { unmount } = await renderInApp(<TimingSection sessions={sessions} shots={shots} />);
    const isShown = screen.queryByRole('button', { name: 'Shooting Timing Analysis' }) !== null;
    unmount();
    return isShown;
  };
  expect(await show(bout.slice(0, 4))).toBe(false);
  expect(await show(bout)).toBe(true);
});

test('what was left out as an interruption is counted below the figures', async () => {
  useStore.getState().setSectionCollapsed('shootingStats.timing', false);
  const { sessions, shots } = makeTimedShooting([
    { targets: [...Array(6).fill(bout), [9000, 2000, 90_000, 2000, 2000]] },
  ]);
  await renderInApp(<TimingSection sessions={sessions} shots={shots} />);
  screen.getByText('1 interval left out as an interruption');
});

const week = { week: 'W1', avgMs: 2000, rhythmScore: 0, sessions: 1 };
const progress = {
  avgSplitChange: -150,
  consistencyChange: -3.4,
  firstShotChange: 0,
  trend: 'declining' as const,
  weeklyData: [week],
};
const pace = { minMs: 1900, maxMs: 2100, accuracyInRange: 90, accuracyOutsideRange: 60 };
const position = { stdDev: 0, excluded: 0, accuracyAtPosition: 75, avgMs: 2500 };

test.each<{ what: string; change: Partial<ShootingTimingAnalysis>; shown: string; not?: string }>([
  { what: 'each stance has its rhythm', change: {}, shown: 'Prone', not: 'Optimal Pace' },
  { what: 'too few splits are no rhythm', change: {}, shown: 'Needs 4 shot-to-shot splits' },
  {
    what: 'too few first shots are no time',
    change: {},
    shown: 'Needs 3 timed first shots · 1 first shot',
  },
  {
    what: 'without splits there is none to tell',
    change: { totalShotToShot: 0 },
    shown: '—No interval between two shots was timed',
    not: 'Fastest',
  },
  {
    what: 'a pace of few shots is kept back',
    change: { optimalPace: { ...pace, confidence: 'low' } },
    shown: 'Rhythm Score',
    not: 'Optimal Pace',
  },
  {
    what: 'a pace of more shots is told',
    change: { optimalPace: { ...pace, confidence: 'medium' } },
    shown: '1.9s - 2.1sYour optimal range',
  },
  {
    what: 'faster has no sign, a worse rhythm has',
    change: { progress },
    shown: '150msSplit Change-3Rhythm Change',
  },
  {
    what: 'slower has a sign',
    change: { progress: { ...progress, avgSplitChange: 80 } },
    shown: '+80msSplit Change',
  },
  {
    what: 'the first shot is measured from the start',
    change: { positionTiming: [{ ...position, position: 1, count: 5, vsAverage: 900 }] },
    shown: '12.5s75%From start',
    not: 'Slow',
  },
  {
    what: 'four shots have no accuracy',
    change: { positionTiming: [{ ...position, position: 2, count: 4, vsAverage: 101 }] },
    shown: '22.5sSlow',
  },
  {
    what: 'a hundredth more or less is neither fast nor slow',
    change: { positionTiming: [{ ...position, position: 2, count: 5, vsAverage: -100 }] },
    shown: '22.5s75%',
    not: 'Fast',
  },
])('$what', async ({ change, shown, not }) => {
  const analysis = { ...analyzeShootingTiming(bouts.sessions, bouts.shots), ...change };
  await renderInApp(<TimingProgressCard analysis={analysis} />);
  expect(document.body.textContent).toContain(shown);
  if (not) expect(screen.queryByText(not)).toBeNull();
});
