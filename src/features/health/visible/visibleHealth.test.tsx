import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { apiClient } from '@/server/apiClient';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeDailySleep,
  makeFemaleCycle,
  makeFitnessMetric,
  makeUser,
} from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { ALL_METRIC_TYPES } from '../model/fitnessMetric';
import { HEALTH_SHARING_KEYS } from '../model/healthSharing';
import { type ShownReadiness, useReadiness } from './useReadiness';
import { useVisibleHealth, type VisibleHealth } from './useVisibleHealth';

const Stack = createNativeStackNavigator<{ Health: undefined }>();
const { id: athleteId } = makeAthlete();
let health: VisibleHealth;
let readiness: ShownReadiness;
let alsoShown: ShownReadiness;

function Health() {
  health = useVisibleHealth(athleteId);
  readiness = useReadiness(athleteId);
  alsoShown = useReadiness(athleteId);
  return null;
}

afterEach(() => jest.restoreAllMocks());

const open = () =>
  renderInApp(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Health" component={Health} />
      </Stack.Navigator>
    </NavigationContainer>,
  );

const today = new Date();
const day = (ago: number) => toDateString(addDays(today, -ago));
const byAthlete = { user_id: 'eva' };
const allShared = Object.fromEntries(HEALTH_SHARING_KEYS.map((key) => [key, true]));
const connected = { has_full_access: false };
const colleague = { user_id: 'owner', is_shared: true, ...connected } as const;

/** Two weeks of nights and of all types of values, and one of each that the user recorded before. */
async function prepare(athlete: Partial<Athlete>, hasConsent = true) {
  appStore.setState(appStore.getInitialState(), true);
  appStore.getState().updateConsent('health_data', hasConsent);
  appStore.getState().updateConsent('cycle_data', hasConsent);
  const days = Array.from({ length: 14 }, (_, ago) => day(ago));
  appStore.setState({ user: makeUser(), areRecordsLoaded: true });
  await storage.setAthletes([makeAthlete(athlete)]);
  await storage.setDailySleeps([
    ...days.map((date) => makeDailySleep({ ...byAthlete, id: date, date })),
    makeDailySleep({ id: 'own night', date: day(20) }),
  ]);
  await storage.setFitnessMetrics([
    ...ALL_METRIC_TYPES.flatMap((metric_type) =>
      days.map((date) =>
        makeFitnessMetric({
          ...{ ...byAthlete, id: `${metric_type} ${date}`, metric_type, value: 60 },
          measured_at: `${date}T06:00:00.000Z`,
        }),
      ),
    ),
    makeFitnessMetric({
      id: 'own value',
      metric_type: 'steps',
      measured_at: '2020-01-01T06:00:00Z',
    }),
  ]);
  await storage.setFemaleCycles([makeFemaleCycle({ start_date: day(1) })]);
}

describe('an athlete’s nights and values', () => {
  const measured = ALL_METRIC_TYPES as readonly string[];
  const everything = ['sleep', ...measured];
  interface Case {
    viewer: string;
    athlete: Partial<Athlete> & { flag?: string };
    hasConsent?: boolean;
    shown: string[];
  }
  test.each<Case>([
    { viewer: 'the owner', athlete: {}, shown: everything },
    { viewer: 'the owner without consent', athlete: {}, hasConsent: false, shown: [] },
    { viewer: 'the owner of somebody with an account', athlete: connected, shown: [] },
    { viewer: 'a colleague', athlete: colleague, shown: [] },
    ...[connected, { ...colleague, shared_permission: 'edit' as const }].flatMap((viewer) => [
      { viewer: 'readiness', athlete: { ...viewer, flag: 'share_recovery' }, shown: [] },
      { viewer: 'load', athlete: { ...viewer, flag: 'share_training_load' }, shown: [] },
      { viewer: 'nights', athlete: { ...viewer, flag: 'share_sleep' }, shown: ['sleep'] },
      { viewer: 'weights', athlete: { ...viewer, flag: 'share_weight' }, shown: ['weight'] },
      {
        viewer: 'all that can be shared',
        athlete: { ...viewer, health_sharing_settings: allShared },
        shown: ['sleep', 'weight', 'vo2max', 'resting_hr', 'hrv'],
      },
    ]),
  ])('$viewer: $shown', async ({ athlete, hasConsent, shown }) => {
    const { flag, ...fields } = athlete;
    await prepare(
      { ...(flag && { health_sharing_settings: { [flag]: true } }), ...fields },
      hasConsent,
    );
    jest.spyOn(apiClient, 'getReadiness').mockRejectedValue({ message: 'No network' });
    await open();
    expect(everything.filter((kind) => health.sees(kind as 'sleep'))).toEqual(shown);
    const others = health.metrics.filter(({ id }) => id !== 'own value');
    expect(
      measured.filter((type) => others.some(({ metric_type }) => metric_type === type)),
    ).toEqual(shown.filter((kind) => kind !== 'sleep'));
    expect(health.nights[0]?.date).toBe(
      shown.includes('sleep') ? day(0) : hasConsent === false ? undefined : day(20),
    );
    // What the user recorded stays to be read.
    expect(health.metrics.at(-1)?.id).toBe(hasConsent === false ? undefined : 'own value');
  });
});

describe('readiness', () => {
  test('with full access the device works it out', async () => {
    const ask = jest.spyOn(apiClient, 'getReadiness');
    await prepare({});
    await open();
    const { score, input, history } = readiness;
    expect(score).toMatchObject({ hasScore: true, absentFactors: ['wellness'] });
    expect(score!.factors.cycle).not.toBeNull();
    expect(score!.hrvCalibration.daysWithData).toBe(14);
    expect(input!.currentHRV).toBe(60);
    expect(history).toHaveLength(30);
    expect(history.at(-1)).toMatchObject({ date: day(0), score: score!.score });
    // Whoever reads the score could tell the phase from it.
    const shared = { health_sharing_settings: { share_recovery: true } };
    await act(() => storage.updateAthlete(athleteId, shared));
    expect(readiness.score!.factors.cycle).toBeNull();
    const phases = { share_phases_with_coach: true };
    await act(() => storage.updateCycleSettings(athleteId, phases));
    expect(readiness.score).toEqual(score);
    act(() => appStore.getState().updateConsent('cycle_data', false));
    expect(readiness.score!.factors.cycle).toBeNull();
    act(() => appStore.getState().updateConsent('health_data', false));
    expect(readiness).toMatchObject({ score: null, history: [], isShared: false });
    expect(ask).not.toHaveBeenCalled();
  });

  test('everybody else reads what the server says, also without a network, as long as it is shared', async () => {
    await prepare({});
    await open();
    const { score, values, history } = readiness;
    const answer = { date: day(0), score: score!, values: values!, history };
    const ask = jest.spyOn(apiClient, 'getReadiness').mockResolvedValue({ data: answer });
    const share = (share_recovery: boolean) => () =>
      storage.updateAthlete(athleteId, { health_sharing_settings: { share_recovery } });

    await act(() => storage.updateAthlete(athleteId, colleague));
    expect(readiness).toMatchObject({ score: null, input: null, history: [], isShared: false });
    expect(ask).not.toHaveBeenCalled();
    await act(share(true));
    await waitFor(() => expect(readiness.score).toEqual(score));
    expect([readiness.input, readiness.values, alsoShown.score]).toEqual([null, values, score]);
    expect(ask).toHaveBeenCalledTimes(1);

    const synchronise = (at: string) => act(async () => appStore.getState().setChangedBySyncAt(at));
    ask.mockRejectedValue({ message: 'No network' });
    await synchronise('10:00');
    expect(readiness.score).toEqual(score);
    // It may tell of what is no longer shared, until the server has answered anew.
    const phases = (share_phases_with_coach: boolean) => () =>
      storage.updateCycleSettings(athleteId, { share_phases_with_coach });
    await act(phases(true));
    expect(readiness.score).toBeNull();
    await act(phases(false));
    expect(readiness.score).toEqual(score);
    ask.mockResolvedValue({ data: { ...answer, date: day(1) } });
    await synchronise('10:01');
    await waitFor(() => expect(readiness.score).toBeNull());
    expect(readiness.history).toEqual(history);
    ask.mockRejectedValue({ status: 403, message: 'Not shared' });
    await synchronise('10:02');
    await waitFor(() => expect(appStore.getState().sharedReadiness).toEqual({}));
    expect(readiness).toMatchObject({ score: null, history: [], isShared: true });
    expect(readiness.problem).toBe('Not shared');
  });
});
