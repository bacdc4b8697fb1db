import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { TabRoutes } from '@/app/shared/routes';

/** The way from the home tab to the athletes. */
export function useOpenRoster(): () => void {
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  return () => navigation.navigate('Athletes', { screen: 'AthletesList', pop: true });
}
