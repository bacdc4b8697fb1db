import type { NavigationState, PartialState } from '@react-navigation/native';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { logger } from '@/shared/logger';
import { tabScreens } from '@/shared/routes';

/** Root routes of which the last one is shown. */
type LinkState = PartialState<NavigationState>;

export interface LinkEnvironment {
  isAuthenticated: boolean;
}

const neverOpened = new Set(['Auth', 'EmailVerification', 'Onboarding', 'SetupWizard']);
const signedInOnly = new Set(['Main']);
const signedOutOnly = new Set(['Login', 'Register', 'ForgotPassword', 'TwoFactorChallenge']);

export const isValidShareToken = (text: string) => /^[0-9a-f]{32,64}$/i.test(text);
export const isValidInviteToken = (text: string) => /^[0-9a-z]{64}$/i.test(text);
export const isValidUuid = (text: string) =>
  /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i.test(text);

const show = (name: string, params?: object): LinkState => ({
  routes: [{ name, params }],
});

function partsOf(link: string): { segments: string[]; query: URLSearchParams } {
  const [path = '', query = ''] = link.split('?');
  return { segments: path.split('/').filter(Boolean), query: new URLSearchParams(query) };
}

/** All that a log may say of a link: tokens stand behind it. */
export const firstSegment = (path: string): string => partsOf(path).segments[0] ?? '';

/** The screens that a link asks for; nothing when it is none of the app's, or malformed. */
export function resolveDeepLinkState(
  path: string,
  { isAuthenticated }: LinkEnvironment,
  parse: (path: string) => LinkState | undefined,
): LinkState | undefined {
  const { segments, query } = partsOf(path);
  const [first, second, third] = segments;

  if (first === 'verify-email' || (first === 'email' && second === 'verify')) {
    logger.info('[DeepLinking] Email verification link detected');
    return show(isAuthenticated ? 'Main' : 'Login');
  }
  const reset = first === 'auth' ? 1 : 0;
  if (segments[reset] === 'reset-password') {
    logger.info('[DeepLinking] Password reset link detected');
    const token = segments[reset + 1] ?? query.get('token');
    if (!token) return show('Login');
    return show('ResetPassword', { token, email: query.get('email') ?? '' });
  }
  if ((first === 'connect' || first === 'invite') && second) {
    if (isValidInviteToken(second) || isValidShareToken(second))
      return show('ConnectionAccept', { token: second });
    logger.warn('[DeepLinking] Invalid invitation token format');
    return undefined;
  }
  if (first === 'share' && second) {
    if (isValidShareToken(second)) return show('ShareRedeem', { token: second });
    logger.warn('[DeepLinking] Invalid share token format');
    return undefined;
  }
  if (first === 'athletes' && second && third === 'connection-request') {
    return stateOfRequest(second, isAuthenticated);
  }
  try {
    return parse(path);
  } catch (error) {
    logger.error('[DeepLinking] Default parser failed for path', error);
    return undefined;
  }
}

/** An athlete asks to be connected. */
function stateOfRequest(athleteId: string, isAuthenticated: boolean): LinkState | undefined {
  if (!isValidUuid(athleteId)) {
    logger.warn('[DeepLinking] Invalid athlete id in connection-request link');
    return undefined;
  }
  logger.info('[DeepLinking] Connection-request link detected');
  if (!isAuthenticated) return show('Login');
  // Only there can a coach answer; whoever asked sees the request among their connections.
  return athletePermissionsIn(useStore.getState(), athleteId).isOwner
    ? inTab('Athletes', 'AthleteDetail', { athleteId, isAsked: true })
    : inTab('Settings', 'MyConnections');
}

/** With the tab's own screen below, for the way back. */
const inTab = (tab: keyof typeof tabScreens, name: string, params?: object): LinkState => ({
  routes: [
    {
      name: 'Main',
      state: {
        routes: [
          { name: tab, state: { routes: [{ name: tabScreens[tab][0] }, { name, params }] } },
        ],
      },
    },
  ],
});

/** Whether the root shows this screen at all, in the present state of the sign-in. */
export function isMountableState(state: LinkState, { isAuthenticated }: LinkEnvironment): boolean {
  const name = state.routes.at(-1)?.name;
  if (!name || neverOpened.has(name)) return false;
  return !(isAuthenticated ? signedOutOnly : signedInOnly).has(name);
}
