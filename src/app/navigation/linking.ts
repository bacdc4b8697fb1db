import {
  getActionFromState,
  getStateFromPath,
  type LinkingOptions,
  type NavigationProp,
} from '@react-navigation/native';
import { linkPrefixes } from '@/features/sharing/links/appLinks';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import {
  firstSegment,
  isMountableState,
  type LinkEnvironment,
  resolveDeepLinkState,
} from './deepLinks';

let environment: LinkEnvironment = { isAuthenticated: false };

/** Called with each rendering above the navigation, so that a link meets the state of the moment. */
export function syncDeepLinkEnvironment(next: LinkEnvironment): void {
  environment = next;
}

/** A link into the tabs, opened while nobody was signed in. */
let waitingPath: string | undefined;

/** Opens it once the tabs are there. */
export function openWaitingLink(navigation: NavigationProp<RootRoutes>): void {
  const state = waitingPath && linkingConfig.getStateFromPath?.(waitingPath, linkingConfig.config);
  waitingPath = undefined;
  const action = state && getActionFromState(state, linkingConfig.config);
  if (action) navigation.dispatch(action);
}

export const linkingConfig: LinkingOptions<RootRoutes> = {
  prefixes: linkPrefixes,
  config: {
    // Browsers open these without a network only where `scripts/serviceWorker.ts` names their beginning.
    screens: {
      ResetPassword: 'reset-password/:token',
      ShareRedeem: 'share/:token',
      ConnectionAccept: 'invite/:token',
      Main: {
        path: 'main',
        screens: {
          Home: {
            initialRouteName: 'HomeMain',
            screens: { ShotDetectionSpike: { path: 'shot-detection', exact: true } },
          },
          Athletes: { initialRouteName: 'AthletesList' },
          Settings: { initialRouteName: 'SettingsList' },
        },
      },
      Login: 'login',
      Register: 'register',
      ForgotPassword: 'forgot-password',
    },
  },
  getStateFromPath: (path, options) => {
    const segment = firstSegment(path);
    // The address of the page itself, in a browser.
    if (!segment) return undefined;
    if (segment === 'athletes' && !environment.isAuthenticated) waitingPath = path;
    logger.debug('[DeepLinking] Processing path:', segment);
    const state = resolveDeepLinkState(path, environment, (link) =>
      getStateFromPath(link, options),
    );
    if (!state) {
      logger.warn('[DeepLinking] Unrecognised deep link, ignoring:', segment);
      return undefined;
    }
    if (!isMountableState(state, environment)) {
      logger.warn(
        '[DeepLinking] Deep link targets a screen that is not mounted for this auth state, ignoring:',
        segment,
      );
      return undefined;
    }
    return state;
  },
  // A browser's address bar shows no screens: the way back is kept all the same, and no token stays.
  getPathFromState: () => '/',
};
