import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { AthletesRoutes } from '@/app/shared/routes';
import { AthleteDetailScreen } from '@/features/athletes/screens/AthleteDetailScreen';
import { AthleteFormScreen } from '@/features/athletes/screens/AthleteFormScreen';
import { AthleteSessionsScreen } from '@/features/athletes/screens/AthleteSessionsScreen';
import { AthletesScreen } from '@/features/athletes/screens/AthletesScreen';
import { ShootingSessionScreen } from '@/features/shooting/recorder/ShootingSessionScreen';
import { withScreenErrorBoundary } from '@/ui/components/ScreenErrorBoundary';
import { useStackOptions } from './useStackOptions';

const Recorder = withScreenErrorBoundary(ShootingSessionScreen, 'ShootingSession');

const Stack = createNativeStackNavigator<AthletesRoutes>();

export function AthletesNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="AthletesList" component={AthletesScreen} />
      <Stack.Screen name="AthleteDetail" component={AthleteDetailScreen} />
      <Stack.Screen name="AthleteSessions" component={AthleteSessionsScreen} />
      <Stack.Screen name="AthleteForm" component={AthleteFormScreen} />
      <Stack.Screen name="ShootingSession" component={Recorder} />
    </Stack.Navigator>
  );
}
