import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { buildRecoveryInput } from '../model/recoveryInput';
import { calculateRecoveryScore } from '../model/recoveryScore';
import { RecoveryScoreCard } from './RecoveryScoreCard';

const unknown = buildRecoveryInput({ metrics: [], sleeps: [] });
const tired = {
  ...unknown,
  currentHRV: 50,
  baselineHRV: 70,
  currentRestingHR: 58,
  baselineRestingHR: 48,
  lastSleep: { date: '2026-01-10', sleep_hours: 5.5, sleep_quality: 2 },
  averageSleepHours: 7.5,
  tsb: -24,
} as typeof unknown;

test('the card tells the three reasons that cost most, and the factors when asked', async () => {
  await renderInApp(
    <RecoveryScoreCard
      athleteId="ida"
      compact
      score={calculateRecoveryScore(tired)}
      input={tired}
    />,
  );
  expect(screen.getAllByText(/^• /).map(({ textContent }) => textContent)).toEqual([
    '• HRV 29 % under your baseline (50 ms)',
    '• Resting HR 10 bpm above your week (58 bpm)',
    '• Only 5.5 h of sleep',
  ]);
  expect(screen.queryByText('Contributing Factors')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Show factors' }));
  screen.getByText('Contributing Factors');
  screen.getByText('High fatigue');
  screen.getByRole('button', { name: 'Hide factors' });
});

test('who sees the score alone gets no reasons; without any value the card says what is missing', async () => {
  const { rerender } = await renderInApp(
    <RecoveryScoreCard
      athleteId="ida"
      compact
      score={calculateRecoveryScore(tired)}
      input={null}
    />,
  );
  expect(screen.queryByText('Why')).toBeNull();
  rerender(
    <RecoveryScoreCard
      athleteId="ida"
      compact
      score={calculateRecoveryScore(unknown)}
      input={unknown}
    />,
  );
  screen.getByText(/Missing: HRV, Resting HR, Sleep, How you feel/);
  expect(screen.queryByRole('button', { name: 'Show factors' })).toBeNull();
});

test('a first rating isn’t missing: the card tells when it will count', async () => {
  const wellness = { current: 5, baseline: null, baselineDays: 1, day: '2026-01-10' };
  const input = { ...unknown, wellness };
  await renderInApp(
    <RecoveryScoreCard athleteId="ida" score={calculateRecoveryScore(input)} input={input} />,
  );
  screen.getByText(/Missing: HRV, Resting HR, Sleep\./);
  screen.getByText('How you feel counts after 2 more check-ins');
});

test.each([
  [
    { sleep_hours: 7.5, sleep_quality: 3 },
    { cyclePhase: 'menstrual', cycleDay: 1 },
    'Cycle Phase: Menstruation',
  ],
  // What speaks in favour explains no advice to take it easy.
  [{ sleep_hours: 9, sleep_quality: 2 }, { averageSleepHours: 9 }, 'Sleep: Adequate'],
])('a low score without an unusual value names what it comes from', async (night, more, cause) => {
  const lastSleep = { date: '2026-01-10', ...night };
  const input = { ...unknown, lastSleep, ...more } as typeof unknown;
  await renderInApp(
    <RecoveryScoreCard athleteId="ida" score={calculateRecoveryScore(input)} input={input} />,
  );
  screen.getByText(cause);
  expect(screen.queryByText(/^•|Everything is within your usual range/)).toBeNull();
});

test('a coach whom the low value isn’t shared with gets no reason instead of a false one', async () => {
  const lastSleep = { date: '2026-01-10', sleep_hours: 7.5, sleep_quality: 5 };
  const input = { ...unknown, lastSleep } as typeof unknown;
  const score = { ...calculateRecoveryScore(input), score: 40, level: 'low' as const };
  await renderInApp(<RecoveryScoreCard athleteId="ida" score={score} input={input} />);
  expect(screen.queryByText('Why')).toBeNull();
});
