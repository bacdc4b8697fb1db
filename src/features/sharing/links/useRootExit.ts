import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { RootRoutes, TabRoutes } from '@/app/shared/routes';

const linkScreens: readonly string[] = ['ResetPassword', 'ShareRedeem', 'ConnectionAccept'];

/** Where a screen of the tabs opens. */
export type Place = {
  [Tab in keyof TabRoutes]: { tab: Tab; params?: TabRoutes[Tab] };
}[keyof TabRoutes];

/** Leaves the screen of a link for whatever the app shows otherwise: the tabs, the sign-in, the set-up. */
export function useRootExit(): (place?: Place) => void {
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  return (place) => {
    const { routeNames } = navigation.getState();
    const name = routeNames.find((each) => !linkScreens.includes(each))!;
    const params = place && { screen: place.tab, params: place.params };
    navigation.reset({ index: 0, routes: [name === 'Main' ? { name, params } : { name }] });
  };
}
