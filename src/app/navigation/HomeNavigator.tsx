import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { HomeRoutes } from '@/app/shared/routes';
import { HomeScreen } from '../home/HomeScreen';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<HomeRoutes>();

export function HomeNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="HomeMain" component={HomeScreen} />
    </Stack.Navigator>
  );
}
