import { NavigationContainer } from '@react-navigation/native';
import { act, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { apiClient } from '@/server/apiClient';
import { makeAthlete } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { TeamAnalyticsScreen } from './TeamAnalyticsScreen';

const alerts = Array.from({ length: 6 }, (_, index) => ({
  ...{ athlete_id: `${index}`, name: `Athlete ${index}`, severity: 'warning' },
  ...{ alert_type: index === 0 ? 'frozen_finger' : 'inactive', message: `Message ${index}` },
}));

async function open(total_athletes: number) {
  const reports: Record<string, object> = {
    overview: { total_athletes, active_athletes: 1, average_accuracy: null },
    leaderboard: {
      leaderboard: [{ athlete_id: 'anna', name: 'Anna', sessions_count: 1, shots_count: 0 }],
    },
    'needs-attention': { alerts },
    trends: {},
  };
  jest.spyOn(apiClient, 'get').mockImplementation(async (path) => ({
    data: reports[path.replace('/team-analytics/', '').replace(/\?.*/, '')],
  }));
  appStore.setState({ isOnline: true });
  await renderInApp(
    <NavigationContainer>
      <TeamAnalyticsScreen />
    </NavigationContainer>,
  );
}

afterEach(() => jest.restoreAllMocks());

test('a missing figure is a dash, and an unknown alert keeps its name', async () => {
  await open(3);
  expect(screen.getAllByText('—')).toHaveLength(2);
  screen.getByText('frozen_finger');
  // Five alerts are enough for one look.
  screen.getByText('Message 4');
  expect(screen.queryByText('Message 5')).toBeNull();
});

test('a coach without athletes is told so', async () => {
  await open(0);
  screen.getByText('No athletes yet');
  expect(screen.queryByText('Anna')).toBeNull();
  // Reports leave out who withholds the diary.
  await act(async () => appStore.setState({ athletes: [makeAthlete({ is_withheld: true })] }));
  expect(screen.queryByText('No athletes yet')).toBeNull();
});
