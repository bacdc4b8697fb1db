import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react';
import type { ScreenRoutes } from '@/app/shared/routes';
import { appStore } from '@/data/store/appStore';
import { startAnew } from '@/server/auth/fakeServer';
import { makeAthlete, makeEvent, makeEventAthlete, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { EventSessionsScreen } from './EventSessionsScreen';

const Stack = createNativeStackNavigator<ScreenRoutes>();

test.each([
  { permission: 'view' as const, offered: 0 },
  { permission: 'edit' as const, offered: 2 },
])(
  'who has the right "$permission" has $offered ways to begin a shooting',
  async ({ permission, offered }) => {
    await startAnew();
    const theirs = { user_id: 'coach', is_shared: true };
    const event = makeEvent({ ...theirs, shared_permission: permission });
    const athlete = makeAthlete({ ...theirs, shared_permission: 'view' });
    const eventAthletes = [makeEventAthlete({ event_id: event.id, athlete_id: athlete.id })];
    const records = { events: [event], athletes: [athlete], eventAthletes };
    appStore.setState({ areRecordsLoaded: true, user: makeUser(), ...records });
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
    expect(screen.queryAllByRole('button', { name: /^(Add|\+ Start Shooting)$/ })).toHaveLength(
      offered,
    );
  },
);
