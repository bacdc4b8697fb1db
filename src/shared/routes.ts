import type { NavigatorScreenParams } from '@react-navigation/native';
import type { MetricType } from '@/features/health/model/fitnessMetric';
import type { ItemToShare } from '@/features/sharing/model/shares';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import type { VideoProject } from '@/features/video/model/videoProject';

/** Around the tabs: what shows before somebody is signed in, and what mailed links open. */
export type RootRoutes = {
  Onboarding: undefined;
  Login: undefined;
  Register: undefined;
  ForgotPassword: { email: string } | undefined;
  TwoFactorChallenge: { twoFactorToken: string; email?: string };
  /** There in every state of the sign-in: a mailed link opens it. */
  ResetPassword: { token: string; email: string };
  ShareRedeem: { token: string };
  ConnectionAccept: { token: string };
  EmailVerification: undefined;
  SetupWizard: undefined;
  Main: NavigatorScreenParams<TabRoutes> | undefined;
};

/** The screens of the tabs, with what each is told. `src/app/navigation/screens.ts` has their code. */
export type ScreenRoutes = {
  HomeMain: undefined;
  Stopwatch: undefined;
  AthletesList: undefined;
  /** `isAsked`: somebody wants to be connected with the profile, which is what the user comes for. */
  AthleteDetail: { athleteId: string; isAsked?: boolean };
  AthleteSessions: { athleteId: string };
  AthleteStats: { athleteId: string };
  /** Without an id it adds an athlete. */
  AthleteForm: { athleteId?: string } | undefined;
  ShootingSession: RecorderRoute | undefined;
  /** Whoever is missing is chosen there. */
  AthleteComparison: { athleteId1?: string; athleteId2?: string } | undefined;
  /** The sessions are those that begin side by side; the user can add others there. */
  ShootingStatsComparison: { athleteId: string; sessionIds: string[] };
  /** No button leads to it but the gallery's. */
  EquipmentList: undefined;
  EquipmentDetail: { equipmentId: string };
  /** Without an id it adds an item. */
  EquipmentForm:
    | { equipmentId?: string; initialData?: { serial_number?: string; athleteId?: string } }
    | undefined;
  /** By itself it opens what has the code; in the other modes the screen below gets the code. */
  EquipmentScanner: { mode?: 'auto' | 'attach' | 'barcode' | 'serial' } | undefined;
  TeamDetail: { teamId: string };
  /** Without an id it adds a team. */
  TeamForm: { teamId?: string } | undefined;
  AthleteEquipment: { athleteId: string };
  TeamCompliance: undefined;
  Availability: { athleteId: string };
  /** How ready the athlete is today, and the health records behind it. */
  Daily: { athleteId: string };
  SleepHistory: { athleteId: string };
  /** Begins with the weight, unless told otherwise. */
  FitnessMetrics: { athleteId: string; initialMetricType?: MetricType };
  HRZoneSettings: { athleteId: string };
  FemaleCycle: { athleteId: string };
  CycleHistory: { athleteId: string };
  BbtHistory: { athleteId: string };
  AthleteEvents: { athleteId: string };
  AthleteDiary: { athleteId: string };
  AthleteDiaryComparison: undefined;
  /** A new entry of the day, or without one of today; `sourceEntryId` is the entry it begins as a copy of. */
  DiaryEntryForm: { athleteId: string; entryId?: string; date?: string; sourceEntryId?: string };
  DiaryEntryDetail: { entryId: string; athleteId: string };
  DiaryQuickEntry: { athleteId: string; date?: string };
  DiaryTemplates: undefined;
  DiaryTemplateDetail: { templateId: string };
  /** Without an id it makes a template. */
  DiaryTemplateForm: { templateId?: string } | undefined;
  /** The athlete's plans, or without an id the templates. */
  TrainingPlans: { athleteId?: string } | undefined;
  AthletePlanCalendar: { athleteId: string };
  RosterWeek: undefined;
  SquadReadiness: undefined;
  RosterDiaryFeed: undefined;
  /** Of the whole roster. */
  TeamAnalytics: undefined;
  TeamAnalyticsDetail: { teamId: string };
  /**
   * Without an id it writes a template, which begins as one of the app's own (`templateId`); for
   * `athleteId` the way leads on to attaching it.
   */
  CreateTrainingPlan: { planId?: string; athleteId?: string; templateId?: string } | undefined;
  TrainingPlanTemplates: undefined;
  TrainingPlanDetail: { planId: string };
  /** The athlete is ticked at the beginning. */
  AssignPlan: { planId: string; athleteId?: string };
  PlanProgress: { planId: string; athleteId: string };
  EventsList: undefined;
  EventDetail: { eventId: string };
  EventAthleteDetail: { eventId: string; athleteId: string };
  /** Without an id it adds an event, on the given day or today. */
  EventForm: { eventId?: string; initialDate?: string } | undefined;
  EventSessions: { eventId: string };
  Zeroing: { eventId: string };
  StartListImport: { eventId: string };
  /** Opens what the code stands for. */
  QRScanner: undefined;
  /** Who else has access to the item. */
  SharedUsers: ItemToShare;
  /** The ways to the tools for the range and the track. */
  Training: undefined;
  Clock: undefined;
  DryFiring: undefined;
  TrackingTraining: undefined;
  /** Only a link leads there: `src/app/navigation/linking.ts`. */
  ShotDetectionSpike: undefined;
  /** The video analyses on this device. */
  VideoAnalyzer: undefined;
  /** The draft of one that isn't stored yet. */
  VideoAnalyze: { projectId: string; draft?: VideoProject };
  /** Records a clip into a slot of the analysis; one that begins here (`draft`) is stored with its clip. */
  VideoCapture: { origin?: 'home'; projectId: string; slotIndex: number; draft?: VideoProject };
  /** As above, of two clips. */
  VideoCompare: { projectId: string; draft?: VideoProject };
  /** The frame and the speed that the user was watching. */
  VideoExport: { projectId: string; slotIndex: number; frameIndex?: number; speed?: number };
  SettingsList: undefined;
  PersonalSettings: undefined;
  MyConnections: undefined;
  ChangePassword: undefined;
  AccountSecurity: undefined;
  PrivacySettings: undefined;
  /** Connects the LED panel that the tools draw on. */
  LedPanel: undefined;
  /** What the panel by the track shows, and the way to a live map. */
  LiveEvent: undefined;
  /** The shared components, in development builds. */
  Gallery: undefined;
};

/** They open in the tab where the way to them began. */
const eventScreens = [
  'EventDetail',
  'EventAthleteDetail',
  'EventForm',
  'EventSessions',
  'Zeroing',
  'StartListImport',
  'ShootingSession',
  'DiaryEntryForm',
  'DiaryEntryDetail',
  'PlanProgress',
  'TrainingPlanDetail',
  'CreateTrainingPlan',
  'AssignPlan',
  'QRScanner',
  'SharedUsers',
] as const;

/** What can be opened in each tab; the first screen is the tab's own. A screen may stand in several. */
export const tabScreens = {
  Home: [
    'HomeMain',
    'Training',
    'Clock',
    'LiveEvent',
    'Stopwatch',
    'DryFiring',
    'TrackingTraining',
    'ShotDetectionSpike',
    'VideoAnalyzer',
    'VideoAnalyze',
    'VideoCapture',
    'VideoCompare',
    'VideoExport',
    ...eventScreens,
  ],
  Athletes: [
    'AthletesList',
    'AthleteDetail',
    'AthleteSessions',
    'AthleteStats',
    'AthleteForm',
    'EquipmentList',
    'EquipmentDetail',
    'EquipmentForm',
    'EquipmentScanner',
    'TeamDetail',
    'TeamForm',
    'AthleteEquipment',
    'TeamCompliance',
    'Availability',
    'Daily',
    'SleepHistory',
    'FitnessMetrics',
    'HRZoneSettings',
    'FemaleCycle',
    'CycleHistory',
    'BbtHistory',
    'AthleteEvents',
    'AthleteDiary',
    'AthleteDiaryComparison',
    'ShootingStatsComparison',
    'AthleteComparison',
    'DiaryQuickEntry',
    'DiaryTemplates',
    'DiaryTemplateDetail',
    'DiaryTemplateForm',
    'TrainingPlans',
    'AthletePlanCalendar',
    'RosterWeek',
    'SquadReadiness',
    'RosterDiaryFeed',
    'TeamAnalytics',
    'TeamAnalyticsDetail',
    'TrainingPlanTemplates',
    ...eventScreens,
  ],
  Calendar: ['EventsList', ...eventScreens],
  Settings: [
    'SettingsList',
    'PersonalSettings',
    'MyConnections',
    'ChangePassword',
    'AccountSecurity',
    'PrivacySettings',
    'LedPanel',
    'Gallery',
  ],
} as const satisfies Record<string, (keyof ScreenRoutes)[]>;

type Tab = keyof typeof tabScreens;
type RoutesIn<Name extends Tab> = Pick<ScreenRoutes, (typeof tabScreens)[Name][number]>;

export type TabRoutes = { [Name in Tab]: NavigatorScreenParams<RoutesIn<Name>> | undefined };
export type AthletesRoutes = RoutesIn<'Athletes'>;
export type SettingsRoutes = RoutesIn<'Settings'>;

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

declare global {
  namespace ReactNavigation {
    interface RootParamList extends RootRoutes {}
  }
}
