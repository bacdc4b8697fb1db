import {
  CommonActions,
  type NavigationProp,
  StackActions,
  useNavigation,
} from '@react-navigation/native';
import type { ScreenRoutes, TabRoutes } from '@/shared/routes';

type OtherTab = 'Athletes' | 'Calendar';

/** Besides the forms: what holds things that are typed or chosen, and not yet saved. */
const unfinished: ReadonlySet<string> = new Set<keyof ScreenRoutes>([
  'AssignPlan',
  'Availability',
  'CreateTrainingPlan',
  'DiaryEntryDetail',
  'DiaryQuickEntry',
  'EventAthleteDetail',
  'HRZoneSettings',
  'ShootingSession',
  'StartListImport',
]);
const mayBeUnfinished = (screen: string) => /Form$/.test(screen) || unfinished.has(screen);

/** The ways from the home tab into others. Each tab's list lies below, for the way back. */
export function useOtherTabs() {
  const navigation = useNavigation<NavigationProp<TabRoutes>>();

  const screensIn = (tab: OtherTab) =>
    navigation
      .getParent()
      ?.getState()
      .routes.find(({ name }) => name === tab)?.state;

  // An action of its own: `pop` among the parameters would close a half-written form unasked.
  const backToList = (tab: OtherTab) => {
    const stack = screensIn(tab);
    if (stack?.index) navigation.dispatch({ ...StackActions.popToTop(), target: stack.key });
  };

  const open = <Tab extends OtherTab>(tab: Tab, target: TabRoutes[Tab]) => {
    // Else the way back from one athlete's page would lead to another's, read there before.
    if (!screensIn(tab)?.routes.some(({ name }) => mayBeUnfinished(name))) backToList(tab);
    navigation.dispatch(CommonActions.navigate(tab, { ...target, initial: false }));
  };

  return {
    openList: (tab: OtherTab) => {
      navigation.navigate(tab);
      backToList(tab);
    },
    openAthlete: (athleteId: string) =>
      open('Athletes', { screen: 'AthleteDetail', params: { athleteId } }),
    openAvailability: (athleteId: string) =>
      open('Athletes', { screen: 'Availability', params: { athleteId } }),
    openConnections: () =>
      navigation.navigate('Settings', { screen: 'MyConnections', initial: false }),
    openSquadReadiness: () => open('Athletes', { screen: 'SquadReadiness' }),
    openPlan: (planId: string) =>
      open('Athletes', { screen: 'TrainingPlanDetail', params: { planId } }),
    openPlanCalendar: (athleteId: string) =>
      open('Athletes', { screen: 'AthletePlanCalendar', params: { athleteId } }),
    /** Above the home page, to which they lead back. */
    diaryWays: {
      openForm: (params: ScreenRoutes['DiaryEntryForm']) =>
        navigation.navigate('Home', { screen: 'DiaryEntryForm', params }),
      openEntry: (params: ScreenRoutes['DiaryEntryDetail']) =>
        navigation.navigate('Home', { screen: 'DiaryEntryDetail', params }),
    },
    openEvent: (eventId: string) =>
      open('Calendar', { screen: 'EventDetail', params: { eventId } }),
    /** Above the home page, too. */
    startShooting: (athleteId?: string, eventId?: string) =>
      navigation.navigate('Home', { screen: 'ShootingSession', params: { athleteId, eventId } }),
  };
}
