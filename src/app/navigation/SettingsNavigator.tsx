import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { SettingsRoutes } from '@/app/shared/routes';
import { SettingsScreen } from '@/features/account/screens/SettingsScreen';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<SettingsRoutes>();

export function SettingsNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="SettingsList" component={SettingsScreen} />
    </Stack.Navigator>
  );
}
