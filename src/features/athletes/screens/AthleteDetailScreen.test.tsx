import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import type { AthletesRoutes } from '@/shared/routes';
import { makeAthlete, makeAthleteTeam, makeTeam, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { AthleteDetailScreen } from './AthleteDetailScreen';

const Stack = createNativeStackNavigator<AthletesRoutes>();
const klara = makeAthlete();

beforeEach(startAnew);

async function open(fields = {}, teamPermissions: ('view' | 'edit')[] = []) {
  const teams = teamPermissions.map((shared_permission, index) =>
    makeTeam({ id: `${index}`, name: `Team ${index}`, is_shared: true, shared_permission }),
  );
  const user = makeUser();
  const share = { id: 'share', athlete_id: klara.id, shared_with_user_id: user.id };
  appStore.setState({
    areRecordsLoaded: true,
    user,
    athletes: [{ ...klara, ...fields }],
    athleteShares:
      'is_shared' in fields
        ? [{ ...share, permission: Reflect.get(fields, 'shared_permission') }]
        : [],
    teams,
    athleteTeams: teams.map(({ id }) => makeAthleteTeam({ id, team_id: id, athlete_id: klara.id })),
  });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen
          name="AthleteDetail"
          component={AthleteDetailScreen}
          initialParams={{ athleteId: klara.id }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

const buttons = () =>
  ['Edit', 'Mark as Me', 'Start Shooting', 'Promote to roster', 'Archive', 'Unarchive'].filter(
    (name) => screen.queryByRole('button', { name }),
  );
const others = { user_id: 'owner' };
const shared = { ...others, is_shared: true };

test.each([
  { who: 'the owner', can: ['Edit', 'Mark as Me', 'Start Shooting', 'Archive'] },
  {
    who: 'the owner of an archived guest',
    fields: { is_guest: true, archived_at: '2026-01-01' },
    can: ['Edit', 'Mark as Me', 'Start Shooting', 'Promote to roster', 'Unarchive'],
  },
  {
    who: 'an editor',
    fields: { ...shared, shared_permission: 'edit' },
    can: ['Edit', 'Mark as Me', 'Start Shooting'],
  },
  {
    who: 'an editor of somebody else’s own profile',
    fields: { ...shared, shared_permission: 'edit', has_account: true },
    can: ['Edit', 'Start Shooting'],
  },
  {
    who: 'an editor through one of two teams',
    fields: others,
    teams: ['view', 'edit'] as const,
    can: ['Edit', 'Start Shooting'],
  },
  {
    who: 'a viewer through teams',
    fields: others,
    teams: ['view', 'view'] as const,
    badge: 'Via Team 0',
    can: [],
  },
  {
    who: 'a viewer, whatever a team grants',
    fields: { ...shared, shared_permission: 'view' },
    teams: ['edit'] as const,
    badge: 'View only',
    can: [],
  },
])('$who can $can', async ({ fields, teams = [], badge, can }) => {
  await open(fields, [...teams]);
  expect(buttons()).toEqual(can);
  expect(screen.queryByText(/^(Via |View only)/)?.textContent).toBe(badge);
});

test('an athlete who has gone meanwhile leaves a word behind', async () => {
  await open({ id: 'other' });
  screen.getByText('Athlete not found');
  // Nothing can be done but leave.
  expect(screen.getAllByRole('button').map((button) => button.ariaLabel)).toEqual(['Go Back']);
});

test.each([
  { who: 'the owner', fields: {}, told: 1 },
  // Their coach's teams aren't in sight.
  { who: 'the athlete', fields: others, told: 0 },
])('$who reads $told times that there are no teams', async ({ fields, told }) => {
  await open(fields);
  expect(screen.queryAllByText('No teams yet')).toHaveLength(told);
});

test.each([
  { who: 'An editor through a team', teams: ['edit'] as const, ways: 1 },
  { who: 'A viewer through one, who sees none of it,', teams: ['view'] as const, ways: 0 },
])('$who has $ways ways to the health that is shared', async ({ teams, ways }) => {
  await open({ ...others, health_sharing_settings: { share_sleep: true } }, [...teams]);
  expect(screen.queryAllByRole('button', { name: 'Daily Health' })).toHaveLength(ways);
});

test.each([
  { who: 'A viewer of her team', status: 'pending', told: 0 },
  { who: 'She herself, though she views it as well,', status: 'accepted', told: 1 },
])('$who has $told ways to see how her month was', async ({ status, told }) => {
  appStore.setState({
    athleteConnections: [{ id: 'hers', athlete_id: klara.id, status } as never],
  });
  await open(others, ['view']);
  expect(screen.queryAllByText('No diary entries this month')).toHaveLength(told);
});
