import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { type ScreenRoutes, tabScreens } from '@/app/shared/routes';
import { screens } from './screens';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<ScreenRoutes>();

export function TabStack({ tab }: { tab: keyof typeof tabScreens }) {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      {tabScreens[tab].map((name) => (
        <Stack.Screen key={name} name={name} component={screens[name]} />
      ))}
    </Stack.Navigator>
  );
}
