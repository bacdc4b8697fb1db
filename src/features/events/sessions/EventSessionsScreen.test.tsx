import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { AppState } from '@/data/store/useStore';
import type { ScreenRoutes } from '@/shared/routes';
import {
  makeAthlete,
  makeEvent,
  makeEventAthlete,
  makeShootingSession,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import type { Event } from '../model/event';
import { EventSessionsScreen } from './EventSessionsScreen';

const Stack = createNativeStackNavigator<ScreenRoutes>();

async function open(event: Event, records: Partial<AppState>) {
  await startAnew();
  appStore.setState({ areRecordsLoaded: true, user: makeUser(), events: [event], ...records });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen
          name="EventSessions"
          component={EventSessionsScreen}
          initialParams={{ eventId: event.id }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

const theirs = { user_id: 'coach', is_shared: true };

test.each([
  { permission: 'view' as const, offered: 0 },
  { permission: 'edit' as const, offered: 2 },
])(
  'who has the right "$permission" has $offered ways to begin a shooting',
  async ({ permission, offered }) => {
    const event = makeEvent({ ...theirs, shared_permission: permission });
    const athlete = makeAthlete({ ...theirs, shared_permission: 'view' });
    const eventAthletes = [makeEventAthlete({ event_id: event.id, athlete_id: athlete.id })];
    await open(event, { athletes: [athlete], eventAthletes });
    expect(screen.queryAllByRole('button', { name: /^(Add|\+ Start Shooting)$/ })).toHaveLength(
      offered,
    );
  },
);

test('a new type is given only to shootings that the user may still change', async () => {
  const change = jest.spyOn(storage, 'updateShootingSessionsType').mockResolvedValue([]);
  const event = makeEvent();
  const athletes = ['ida', 'eva'].map((id) =>
    makeAthlete({ ...theirs, id, shared_permission: 'view' }),
  );
  // Eva has left the start list.
  const eventAthletes = [makeEventAthlete({ event_id: event.id, athlete_id: 'ida' })];
  const shootingSessions = athletes.map(({ id }) =>
    makeShootingSession({ id: `by ${id}`, athlete_id: id, event_id: event.id }),
  );
  await open(event, { athletes, eventAthletes, shootingSessions });
  fireEvent.click(screen.getByTestId('event-session-checkbox-by ida'));
  fireEvent.click(screen.getByTestId('event-session-checkbox-by eva'));
  fireEvent.click(screen.getByText('Change Type'));
  await screen.findByText(/1 selected shooting keeps its type/);
  fireEvent.click(screen.getByTestId('event-sessions-type-race'));
  await waitFor(() => expect(change).toHaveBeenCalledWith(['by ida'], 'race'));
});
