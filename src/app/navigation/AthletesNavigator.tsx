import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { AthletesRoutes } from '@/app/shared/routes';
import { AthleteFormScreen } from '@/features/athletes/screens/AthleteFormScreen';
import { ShootingSessionScreen } from '@/features/shooting/recorder/ShootingSessionScreen';
import { withScreenErrorBoundary } from '@/ui/components/ScreenErrorBoundary';
import { RosterPage } from '../plain/RosterPage';
import { useStackOptions } from './useStackOptions';

const Recorder = withScreenErrorBoundary(ShootingSessionScreen, 'ShootingSession');

const Stack = createNativeStackNavigator<AthletesRoutes>();

export function AthletesNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="AthletesList" component={RosterPage} />
      <Stack.Screen name="AthleteForm" component={AthleteFormScreen} />
      <Stack.Screen name="ShootingSession" component={Recorder} />
    </Stack.Navigator>
  );
}
