/*
 * Tests the list of templates and the form inside a real navigator, against a fake server and the
 * app's own store. Each test prepares the server's answers and the storage first, then calls
 * `open`, and from there changes the network state or clicks. What is checked is the text and the
 * roles on the screen, not the state behind them.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { AthletesRoutes } from '@/shared/routes';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { DiaryTemplateFormScreen } from './DiaryTemplateFormScreen';
import { DiaryTemplatesScreen } from './DiaryTemplatesScreen';

const Stack = createNativeStackNavigator<AthletesRoutes>();
const user = makeUser();
/**
 * Its `user_id` is that of the signed-in user, which puts it among the user's own templates and
 * not the shared ones. The cast lets it leave out fields that these tests don't need.
 */
const week = {
  id: 'week',
  user_id: user.id,
  name: 'Base week',
  duration_days: 1,
  entries: [],
} as object as DiaryTemplate;

beforeEach(startAnew);
afterEach(() => jest.restoreAllMocks());

/**
 * The store is filled before rendering, so the first render already sees the user and the network
 * state. The id `gone` belongs to no template and matters only when the form is the screen that
 * opens.
 */
async function open(screenName: 'DiaryTemplates' | 'DiaryTemplateForm', isOnline: boolean) {
  appStore.setState({ areRecordsLoaded: true, isOnline, user });
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator initialRouteName={screenName} screenOptions={{ headerShown: false }}>
        <Stack.Screen name="DiaryTemplates" component={DiaryTemplatesScreen} />
        <Stack.Screen
          name="DiaryTemplateForm"
          component={DiaryTemplateFormScreen}
          initialParams={{ templateId: 'gone' }}
        />
      </Stack.Navigator>
    </NavigationContainer>,
  );
}

/**
 * Queries instead of getting, so a test can also find that the row is absent. The `1 day` in the
 * name comes from `duration_days`.
 */
const row = () => screen.queryByRole('button', { name: 'Base week, 1 day' });

test('without a network the kept templates show, or that there are none yet', async () => {
  await open('DiaryTemplates', false);
  screen.getByText(/^Templates have not been downloaded yet/);
  // Has to be set before the network comes back, because that change alone sets off the loading.
  server.answers['GET /diary-templates'] = () => ({ data: [week] });
  await act(async () => appStore.setState({ isOnline: true }));
  expect(row()).not.toBeNull();
  await act(async () => appStore.setState({ isOnline: false }));
  expect(row()).not.toBeNull();
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a list that could not be refreshed says so, on each tab', async () => {
  // The refused request is logged as an error, which is expected here and would only fill the test
  // output.
  jest.spyOn(console, 'error').mockReturnValue();
  await storage.setDiaryTemplates([week]);
  server.answers['GET /diary-templates'] = () => new Refusal(400);
  await open('DiaryTemplates', true);
  expect(row()).not.toBeNull();
  screen.getByText(/^Could not refresh/);
  // The only stored template is the user's own, so this tab is empty and shows the full error
  // instead of rows under a notice.
  fireEvent.click(screen.getByRole('tab', { name: 'Shared with Me' }));
  screen.getByText('Failed to load templates');
  // The retry succeeds but again brings only the user's own template, so the shared tab moves from
  // the error to its plain empty text.
  server.answers['GET /diary-templates'] = () => ({ data: [week] });
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Retry' })));
  screen.getByText('No shared templates');
});

test('a form for a template that is not here can save nothing over it', async () => {
  await open('DiaryTemplateForm', true);
  screen.getByText('Template not found');
  expect(screen.queryByRole('button', { name: 'Save' })).toBeNull();
});
