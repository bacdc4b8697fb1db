import { type NavigationProp, StackActions, useNavigation } from '@react-navigation/native';
import type { ScreenRoutes, TabRoutes } from '@/app/shared/routes';

/** The ways from the home tab into others. Each tab's list lies below, for the way back. */
export function useOtherTabs() {
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  return {
    openList: (tab: 'Athletes' | 'Calendar') => {
      navigation.navigate(tab);
      const tabs = navigation.getParent()?.getState();
      const stack = tabs?.routes.find(({ name }) => name === tab)?.state;
      // An action of its own: `pop` among the parameters would close a half-written form unasked.
      if (stack?.index) navigation.dispatch({ ...StackActions.popToTop(), target: stack.key });
    },
    openAthlete: (athleteId: string) => {
      const params = { athleteId };
      navigation.navigate('Athletes', { screen: 'AthleteDetail', params, initial: false });
    },
    openAvailability: (athleteId: string) => {
      const params = { athleteId };
      navigation.navigate('Athletes', { screen: 'Availability', params, initial: false });
    },
    openSquadReadiness: () =>
      navigation.navigate('Athletes', { screen: 'SquadReadiness', initial: false }),
    openPlan: (planId: string) => {
      const params = { planId };
      navigation.navigate('Athletes', { screen: 'TrainingPlanDetail', params, initial: false });
    },
    openPlanCalendar: (athleteId: string) => {
      const params = { athleteId };
      navigation.navigate('Athletes', { screen: 'AthletePlanCalendar', params, initial: false });
    },
    openDiaryForm: (params: ScreenRoutes['DiaryEntryForm']) =>
      navigation.navigate('Athletes', { screen: 'DiaryEntryForm', params, initial: false }),
    openDiaryEntry: (params: ScreenRoutes['DiaryEntryDetail']) =>
      navigation.navigate('Athletes', { screen: 'DiaryEntryDetail', params, initial: false }),
    openEvent: (eventId: string) => {
      const params = { eventId };
      navigation.navigate('Calendar', { screen: 'EventDetail', params, initial: false });
    },
    startShooting: (athleteId?: string, eventId?: string) => {
      const params = { athleteId, eventId };
      navigation.navigate('Athletes', { screen: 'ShootingSession', params, initial: false });
    },
  };
}
