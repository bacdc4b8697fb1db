import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { apiClient } from '@/server/apiClient';
import type { DiaryComparisonAthlete } from '@/server/endpoints/diaryStatisticsCalls';
import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { AthleteDiaryComparisonScreen } from './AthleteDiaryComparisonScreen';

const names = ['Anna', 'Berit', 'Clara', 'Dora', 'Eva', 'Frida', 'Greta'];
const squad = names.map((firstname) => makeAthlete({ id: firstname, firstname, lastname: 'Berg' }));

const figuresOf = (name: string, km: number): DiaryComparisonAthlete => ({
  athlete_id: name,
  name: `${name} Berg`,
  metrics: { total_distance: km, total_duration: 95, consistency_rate: 40, session_count: 3 },
});

const press = (name: string | RegExp) =>
  act(async () => void fireEvent.click(screen.getByRole('button', { name })));
const choosePeriod = (name: string) =>
  act(async () => void fireEvent.click(screen.getByRole('tab', { name })));

/** The answers to come, in the order of the requests. */
function awaitRequests() {
  const answers: ((athletes: DiaryComparisonAthlete[]) => Promise<void>)[] = [];
  const call = jest.spyOn(apiClient, 'compareAthleteDiaries').mockImplementation(
    () =>
      new Promise((resolve) => {
        answers.push((athletes) => act(async () => resolve({ data: { athletes } })));
      }),
  );
  return { answers, call };
}

beforeEach(async () => {
  useDialogs.setState([], true);
  appStore.setState({ athletes: squad, user: makeUser(), areRecordsLoaded: true });
  await renderInApp(
    <NavigationContainer>
      <AthleteDiaryComparisonScreen />
    </NavigationContainer>,
  );
});
afterEach(() => jest.restoreAllMocks());

test('an answer counts only for the choice that asked for it', async () => {
  const { answers, call } = awaitRequests();
  await press('Add Berit Berg');
  await press('Add Anna Berg');
  await press('Compare');
  await choosePeriod('7 Days');
  expect(screen.queryByRole('progressbar')).toBeNull();
  await press('Compare');
  await answers[0]!([figuresOf('Berit', 30), figuresOf('Anna', 10)]);
  expect(screen.queryByText('30.0 km')).toBeNull();
  await answers[1]!([figuresOf('Berit', 8), figuresOf('Anna', 2)]);
  screen.getByText('8.0 km');
  expect(call.mock.calls).toEqual([
    [['Berit', 'Anna'], '30d'],
    [['Berit', 'Anna'], '7d'],
  ]);

  // An athlete who leaves the squad takes the figures along.
  await act(async () => appStore.setState({ athletes: squad.slice(1) }));
  expect(screen.queryByText('2.0 km')).toBeNull();
  await press('Remove: Berit Berg');
  expect(screen.queryByText('8.0 km')).toBeNull();
});

test('six athletes are the most, and can be compared again over other days', async () => {
  const { answers } = awaitRequests();
  for (const name of names.slice(0, 6)) await press(`Add ${name} Berg`);
  expect(screen.queryByRole('button', { name: 'Add' })).toBeNull();
  await press('Add Greta Berg');
  expect(useDialogs.getState()).toMatchObject([{ title: 'Maximum 6 athletes can be compared' }]);
  await press('Compare');
  await answers[0]!([figuresOf('Anna', 10)]);
  expect(screen.queryByRole('button', { name: 'Compare' })).toBeNull();
  await choosePeriod('3 Months');
  await press('Compare');
});

test('a failure says so and leaves the choice', async () => {
  jest.spyOn(apiClient, 'compareAthleteDiaries').mockRejectedValue(new Error('offline'));
  await press('Add Anna Berg');
  await press('Add Berit Berg');
  await press('Compare');
  expect(useDialogs.getState()).toMatchObject([{ title: 'Error', message: 'Failed to load' }]);
  await press('Compare');
});

test('who withholds the diary is not offered: it would be compared as empty', async () => {
  const athletes = squad.map((athlete) => ({ ...athlete, is_withheld: athlete.id === 'Anna' }));
  await act(async () => appStore.setState({ athletes }));
  const offered = screen.getAllByRole('button', { name: /^Add \w+ Berg/ });
  expect(offered).toHaveLength(squad.length - 1);
});
