import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeAthleteTeam,
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeFitnessMetric,
  makeTeam,
  makeUser,
} from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import { buildAllHealthSharing, type HealthSharingFlags } from '../model/healthSharing';
import { buildRecoveryInput } from '../model/recoveryInput';
import { calculateRecoveryScore, type RecoveryScore } from '../model/recoveryScore';
import { CoachHealthView } from './CoachHealthView';
import { buildCoachHealth } from './coachHealth';
import { SharedHealth } from './SharedHealth';

const now = new Date();
const day = (ago: number) => toDateString(addDays(now, -ago));
const nothing = { nights: [], metrics: [] };

/** Newest first, one a day. */
const measured = (metric_type: MetricType, values: number[]): FitnessMetric[] =>
  values.map((value, ago) =>
    makeFitnessMetric({ metric_type, value, measured_at: addDays(now, -ago).toISOString() }),
  );

test.each([
  { values: [60, 50], hrv: 'improving', pulse: 'declining' },
  { values: [60, 56], hrv: 'stable', pulse: 'stable' },
  { values: [52, 60, 56], hrv: 'declining', pulse: 'improving' },
  // Older than a week.
  { values: [60, 60, 60, 60, 60, 60, 60, 20], hrv: 'stable', pulse: 'stable' },
  { values: [], hrv: null, pulse: null },
  { values: [60], hrv: null, pulse: null },
])('$values: $hrv, as a pulse $pulse', ({ values, hrv, pulse }) => {
  const metrics = [...measured('hrv', values), ...measured('resting_hr', values)];
  expect(buildCoachHealth({ nights: [], metrics }, [], null, day(0))).toMatchObject({
    ...{ currentHRV: values[0] ?? null, hrvTrend: hrv },
    ...{ currentRestingHR: values[0] ?? null, restingHRTrend: pulse },
  });
});

test('the hours of the last week', () => {
  const entry = (ago: number, duration_minutes: number) => ({
    ...makeDiaryEntry({ entry_date: day(ago) }),
    activities: [makeDiaryActivity({ duration_minutes })],
  });
  const hoursOf = (...diary: ReturnType<typeof entry>[]) =>
    buildCoachHealth(nothing, diary, null, day(0)).weeklyTrainingHours;
  expect(hoursOf(entry(0, 90), entry(6, 60), entry(7, 600))).toBe(2.5);
  expect(hoursOf(entry(7, 600))).toBeNull();
});

test('the last sleep, from a check-in where it is newer than the stored nights', () => {
  const nights = [makeDailySleep({ date: day(3), sleep_hours: 7.5 })];
  const checkIn = (ago: number, sleep_hours: number) =>
    makeDiaryEntry({ entry_type: 'daily_check_in', entry_date: day(ago), sleep_hours });
  const hoursOf = (...diary: DiaryEntry[]) =>
    buildCoachHealth({ nights, metrics: [] }, diary, null, day(0)).recentSleep?.sleep_hours;
  expect(hoursOf(checkIn(3, 8))).toBe(7.5);
  expect(hoursOf(checkIn(1, 7), checkIn(0, 5))).toBe(5);
});

describe('the card', () => {
  const night = makeDailySleep({
    ...{ sleep_hours: 7.46, deep_sleep_minutes: 95.4, rem_sleep_minutes: 60 },
    ...{ light_sleep_minutes: null, awake_minutes: 0 },
  });
  const healthData = buildCoachHealth(
    { nights: [night], metrics: measured('hrv', [60]) },
    [],
    null,
    day(0),
  );
  const open = (flags: Partial<HealthSharingFlags>, recoveryScore: RecoveryScore | null = null) =>
    renderInApp(
      <CoachHealthView
        athleteId="ida"
        athleteName="Eva Berg"
        sharingSettings={{ ...buildAllHealthSharing(false), ...flags }}
        healthData={{ ...healthData, recoveryScore }}
      />,
    );

  test('says that nothing is shared', async () => {
    await open({});
    screen.getByText('Eva Berg has not shared any health data with you');
    expect(screen.queryByText('Athlete Health')).toBeNull();
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('sends nobody to the athlete who only looks at a team of hers', async () => {
    const athlete = makeAthlete({ user_id: 'petr', has_full_access: false });
    const team = makeTeam({ user_id: 'petr', is_shared: true, shared_permission: 'view' });
    appStore.setState({
      ...{ user: makeUser(), athletes: [athlete], teams: [team] },
      athleteTeams: [makeAthleteTeam({ athlete_id: athlete.id, team_id: team.id })],
    });
    appStore.getState().updateConsent('health_data', true);
    await renderInApp(
      <InScreen>
        <SharedHealth athlete={athlete} />
      </InScreen>,
    );
    screen.getByText(/is in a team that is shared with you for viewing only/);
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('sends nobody to an athlete whose account has left the profile', async () => {
    const athlete = makeAthlete({ has_account: false, has_full_access: false });
    appStore.setState({ user: makeUser(), athletes: [athlete], teams: [], athleteTeams: [] });
    appStore.getState().updateConsent('health_data', true);
    await renderInApp(
      <InScreen>
        <SharedHealth athlete={athlete} />
      </InScreen>,
    );
    screen.getByText('Not connected to a real athlete account.');
    expect(screen.queryByRole('button')).toBeNull();
  });

  test('tells no assistant that the athlete has no account: only the owner knows', async () => {
    const athlete = makeAthlete({
      ...{ user_id: 'petr', is_shared: true, shared_permission: 'edit' },
      ...{ has_account: false, has_full_access: false },
    });
    appStore.setState({ user: makeUser(), athletes: [athlete], teams: [], athleteTeams: [] });
    appStore.getState().updateConsent('health_data', true);
    await renderInApp(
      <InScreen>
        <SharedHealth athlete={athlete} />
      </InScreen>,
    );
    expect(screen.queryByText('Not connected to a real athlete account.')).toBeNull();
    screen.getByRole('button', { name: 'Request Access' });
  });

  test.each([
    { starts_on: day(0), isAdvised: false },
    { starts_on: day(-1), isAdvised: true },
  ])(
    'advises training to nobody who is ill from $starts_on on',
    async ({ starts_on, isAdvised }) => {
      const ill = makeAthleteAvailability({
        athlete_id: 'ida',
        state: 'ill',
        starts_on,
        ends_on: null,
      });
      appStore.setState({ athleteAvailabilities: [ill] });
      const input = buildRecoveryInput({ metrics: measured('hrv', [60]), sleeps: [night] });
      await open({ share_recovery: true }, calculateRecoveryScore(input));
      screen.getByText('78');
      expect(screen.queryAllByText('Normal training recommended')).toHaveLength(isAdvised ? 1 : 0);
    },
  );

  test('shows what is shared, and keeps a place for the rest', async () => {
    await open({ share_sleep: true, share_weight: true });
    for (const text of ['7.5 hours', 'Deep 95m', 'REM 60m', '--']) screen.getByText(text);
    expect(screen.queryByText(/Awake|60 ms|Light/)).toBeNull();
    expect(screen.getAllByLabelText('Not shared')).toHaveLength(5);
  });
});
