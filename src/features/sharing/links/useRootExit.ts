import { type NavigationProp, StackActions, useNavigation } from '@react-navigation/native';
import type { RootRoutes, TabRoutes } from '@/shared/routes';

const linkScreens: readonly string[] = ['ResetPassword', 'ShareRedeem', 'ConnectionAccept'];

/** Where a screen of the tabs opens. */
export type Place = {
  [Tab in keyof TabRoutes]: { tab: Tab; params?: TabRoutes[Tab] };
}[keyof TabRoutes];

/**
 * Leaves the screen of a link for what the app showed before, with all that is open there, or else for
 * its first screen: the tabs, the sign-in, the set-up.
 */
export function useRootExit(): (place?: Place) => void {
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  return (place) => {
    const { routes, routeNames } = navigation.getState();
    const isOther = (name: string) => !linkScreens.includes(name);
    const open = routes.findLast(({ name }) => isOther(name));
    const name = open?.name ?? routeNames.find(isOther)!;
    const params = name === 'Main' && place && { screen: place.tab, params: place.params };
    if (open) navigation.dispatch(StackActions.popTo(name, params || undefined));
    else navigation.reset({ index: 0, routes: [params ? { name, params } : { name }] });
  };
}
