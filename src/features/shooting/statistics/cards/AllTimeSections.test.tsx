import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeShootingSession,
  makeShot,
} from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { AllTimeSections } from './AllTimeSections';

const Stack = createNativeStackNavigator();
const athlete = makeAthlete();

/** Sessions of ten shots each, six of them hits, with one section open. */
async function show(section: string, sessions: Partial<ShootingSession>[]) {
  appStore.getState().setCollapsedSections({ [`shootingStats.${section}`]: false });
  const shot = sessions.map((fields, index) =>
    makeShootingSession({ id: String(index), weather_conditions: null, ...fields }),
  );
  appStore.setState({
    athletes: [athlete],
    shootingSessions: [...shot, makeShootingSession({ id: 'other', athlete_id: 'eva' })],
    shots: [...shot, { id: 'other' }].flatMap(({ id }) =>
      Array.from({ length: 10 }, (_, place) =>
        makeShot({
          id: `${id} ${place}`,
          shooting_session_id: id,
          position_x: place < 6 ? 50 : 0,
        }),
      ),
    ),
    diaryEntries: [makeDiaryEntry({ entry_date: '2026-01-10' })],
    diaryActivities: [makeDiaryActivity({ duration_minutes: 300, intensity: 10 })],
  });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name="Stats">{() => <AllTimeSections athleteId={athlete.id} />}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

test('form and accuracy are compared from four sessions on', async () => {
  const [tired, rested] = [{ session_date: '2026-01-10' }, { session_date: '2026-01-25' }];
  await show('fatigue', [tired, tired, rested]);
  screen.getByText('Needs 4 recorded shootings and training in the diary');
  await act(async () => {
    const { shootingSessions, shots } = appStore.getState();
    const fourth = makeShootingSession({ id: 'fourth', ...rested });
    appStore.setState({
      shootingSessions: [...shootingSessions, fourth],
      shots: [...shots, makeShot({ id: 'miss', shooting_session_id: 'fourth', position_x: 0 })],
    });
  });
  screen.getByText('You shoot 60% when fatigued vs 55% when fresh.');
  screen.getByText(/from 4 sessions/);
  // Neutral.
  screen.getByText('–');
});

test('wind and weather with few shots are only named', async () => {
  await show('conditions', [{ wind: -7, weather_conditions: 'snow' }, {}]);
  await act(async () => {
    const { shots } = appStore.getState();
    appStore.setState({ shots: shots.filter(({ id }) => id !== '0 9') });
  });
  screen.getByText('Hidden (under 10 shots): Strong (> 6) (9)');
  screen.getByText('Hidden (under 10 shots): Snow (9)');
  screen.getByText('Calm (|wind| ≤ 2)');
  expect(screen.getAllByText('60%')).toHaveLength(2);
});

test('five corrections show, the older ones when asked for', async () => {
  const days = ['05', '06', '07', '08', '09', '10'];
  await show(
    'correctionHistory',
    days.map((day) => ({
      session_date: `2026-01-${day}`,
      correction_horizontal: 2,
      correction_vertical: -1,
      wind: 0,
      weather_conditions: '{"conditions":"snow","temperature":-5}',
    })),
  );
  expect(screen.getAllByText('H +2 · V -1 clicks')).toHaveLength(5);
  expect(screen.getAllByText('Training · Prone · Wind 0 · Snow, -5°C')).toHaveLength(5);
  expect(screen.queryByText('Jan 5, 2026')).toBeNull();
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Show 1 older' })));
  screen.getByText('Jan 5, 2026');
  screen.getByRole('button', { name: 'Show less', expanded: true });
});
