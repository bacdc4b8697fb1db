import type { NavigatorScreenParams } from '@react-navigation/native';

/** Every route that has a screen, with what its screen is told. A screen may lie in several stacks. */
export type RootRoutes = {
  Login: undefined;
  Main: NavigatorScreenParams<TabRoutes> | undefined;
};

export type TabRoutes = {
  Home: NavigatorScreenParams<HomeRoutes> | undefined;
  Athletes: NavigatorScreenParams<AthletesRoutes> | undefined;
  Settings: NavigatorScreenParams<SettingsRoutes> | undefined;
};

export type HomeRoutes = {
  HomeMain: undefined;
};

export type AthletesRoutes = {
  AthletesList: undefined;
  /** Without an id it adds an athlete. */
  AthleteForm: { athleteId?: string } | undefined;
};

export type SettingsRoutes = {
  SettingsList: undefined;
  /** The shared components, in development builds. */
  Gallery: undefined;
};

declare global {
  namespace ReactNavigation {
    interface RootParamList extends RootRoutes {}
  }
}
