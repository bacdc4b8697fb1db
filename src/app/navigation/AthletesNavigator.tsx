import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { AthletesRoutes } from '@/app/shared/routes';
import { AthleteFormScreen } from '@/features/athletes/screens/AthleteFormScreen';
import { RosterPage } from '../plain/RosterPage';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<AthletesRoutes>();

export function AthletesNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="AthletesList" component={RosterPage} />
      <Stack.Screen name="AthleteForm" component={AthleteFormScreen} />
    </Stack.Navigator>
  );
}
