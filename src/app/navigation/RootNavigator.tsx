import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { RootRoutes } from '@/app/shared/routes';
import { useIsAuthenticated } from '@/data/store/selectors';
import { SignInPage } from '../plain/SignInPage';
import { MainNavigator } from './MainNavigator';

const Stack = createNativeStackNavigator<RootRoutes>();

/** Nothing navigates after a sign-in or sign-out: the screens change with the store. */
export function RootNavigator() {
  const isSignedIn = useIsAuthenticated();
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      {isSignedIn ? (
        <Stack.Screen name="Main" component={MainNavigator} />
      ) : (
        <Stack.Screen name="Login" component={SignInPage} />
      )}
    </Stack.Navigator>
  );
}
