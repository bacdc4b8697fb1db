import type { NavigatorScreenParams } from '@react-navigation/native';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';

/** Every route that has a screen, with what its screen is told. A screen may lie in several stacks. */
export type RootRoutes = {
  Onboarding: undefined;
  Login: undefined;
  Register: undefined;
  ForgotPassword: undefined;
  TwoFactorChallenge: { twoFactorToken: string; email?: string };
  /** There in every state of the sign-in: a mailed link opens it. */
  ResetPassword: { token: string; email: string };
  EmailVerification: undefined;
  SetupWizard: undefined;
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
  AthleteDetail: { athleteId: string };
  AthleteSessions: { athleteId: string };
  /** Without an id it adds an athlete. */
  AthleteForm: { athleteId?: string } | undefined;
  ShootingSession: RecorderRoute | undefined;
};

/** Without a session it records a new one; without an athlete it asks for one before it can save. */
export interface RecorderRoute {
  athleteId?: string;
  sessionId?: string;
  eventId?: string;
  sessionType?: ShootingSessionType;
  /** The zeroing cell from which it was opened. */
  zeroingRow?: number;
  zeroingColumn?: number;
}

export type SettingsRoutes = {
  SettingsList: undefined;
  PrivacySettings: undefined;
  /** The shared components, in development builds. */
  Gallery: undefined;
};

declare global {
  namespace ReactNavigation {
    interface RootParamList extends RootRoutes {}
  }
}
