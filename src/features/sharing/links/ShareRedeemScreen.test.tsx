import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen } from '@testing-library/react';
import { TextInput } from 'react-native';
import { appStore } from '@/data/store/appStore';
import type { RootRoutes } from '@/shared/routes';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { ShareRedeemScreen } from './ShareRedeemScreen';

const Stack = createNativeStackNavigator<RootRoutes>();
const navigation = createNavigationContainerRef<RootRoutes>();

test('each link is redeemed, a refusal says why, and what was open stays', async () => {
  await startAnew();
  appStore.getState().setUser(makeUser());
  server.answers['POST /share-tokens/redeem'] = ({ body }) =>
    body.token === 'first'
      ? {
          success: true,
          data: { type: 'athlete', item_id: 'ida', item_name: 'Ida', permission: 'view' },
        }
      : new Refusal(410, { message: 'Used already' });
  await renderInApp(
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="Main">{() => <TextInput aria-label="Notes" />}</Stack.Screen>
        <Stack.Screen name="ShareRedeem" component={ShareRedeemScreen} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  fireEvent.change(screen.getByLabelText('Notes'), { target: { value: 'Half a sentence' } });
  const open = (token: string) => act(async () => navigation.navigate('ShareRedeem', { token }));
  await open('first');
  await screen.findByText(/"Ida" has been shared with you/);
  await open('second');
  await screen.findByText('Used already');
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Go to Home' })));
  expect(screen.queryByText('Used already')).toBeNull();
  expect(screen.getByLabelText<HTMLInputElement>('Notes').value).toBe('Half a sentence');
});
