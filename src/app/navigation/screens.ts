/*
 * Maps each route of the stacks to its component. The two screens imported at the top are part of
 * the code loaded with this module and are there at once; the others are fetched through
 * `lazyScreens`, which shows a placeholder meanwhile and takes the export named after the route
 * plus `Screen`. All of them end up inside the error boundary that `guarded` adds. The closing
 * `satisfies` makes a route without a component a type error, yet keeps the exact type of each
 * entry. `Gallery` loads its real module in development alone and otherwise renders nothing.
 */
import type { ComponentType } from 'react';
import { AthletesScreen } from '@/features/athletes/screens/AthletesScreen';
import type { ScreenRoutes } from '@/shared/routes';
import { HomeScreen } from '../home/HomeScreen';
import { guarded, lazyScreens } from './lazyScreens';

/** The component of each route. */
export const screens = {
  HomeMain: guarded(HomeScreen, 'HomeMain'),
  AthletesList: guarded(AthletesScreen, 'AthletesList'),
  ...lazyScreens({
    // A link with a connection request opens this one for the athlete's owner, above the first
    // screen of the tab, with `athleteId` and `isAsked` as params.
    AthleteDetail: () => import('@/features/athletes/screens/AthleteDetailScreen'),
    // The path stands as a literal inside each `import()`, because the bundler reads it there to
    // find the code to split off. The arrow function around it delays the loading until the screen
    // is opened or `load` is called.
    AthleteSessions: () => import('@/features/athletes/screens/AthleteSessionsScreen'),
    // The folder need not match the route: what counts is that the module exports
    // `AthleteStatsScreen`.
    AthleteStats: () => import('@/features/shooting/statistics/AthleteStatsScreen'),
    // `TabStack` lists this route among its `forms` as well, so that different params open a form
    // of their own. Both places are typed by the route names, so a rename in one alone does not
    // compile.
    AthleteForm: () => import('@/features/athletes/screens/AthleteFormScreen'),
    // The component's name differs from the route's here, so the module is repacked.
    EquipmentList: async () => {
      const { EquipmentScreen } = await import('@/features/equipment/list/EquipmentScreen');
      // `lazyScreen` looks up `EquipmentListScreen`, built from the route; under its own name the
      // component would come out undefined.
      return { EquipmentListScreen: EquipmentScreen };
    },
    // Loading twice does no harm: the module comes from the cache, and `lazyScreen` keeps the
    // first guarded component, so a screen already open is not mounted anew.
    EquipmentDetail: () => import('@/features/equipment/detail/EquipmentDetailScreen'),
    EquipmentForm: () => import('@/features/equipment/form/EquipmentFormScreen'),
    EquipmentScanner: () => import('@/features/equipment/scanner/EquipmentScannerScreen'),
    TeamDetail: () => import('@/features/teams/detail/TeamDetailScreen'),
    TeamForm: () => import('@/features/teams/form/TeamFormScreen'),
    TeamCompliance: () => import('@/features/teams/compliance/TeamComplianceScreen'),
    ShootingSession: () => import('@/features/shooting/recorder/ShootingSessionScreen'),
    ShootingStatsComparison: () =>
      import('@/features/shooting/statistics/comparison/ShootingStatsComparisonScreen'),
    AthleteComparison: () =>
      import('@/features/shooting/statistics/comparison/AthleteComparisonScreen'),
    AthleteEquipment: () => import('@/features/equipment/assignment/AthleteEquipmentScreen'),
    Availability: () => import('@/features/health/availability/AvailabilityScreen'),
    Daily: () => import('@/features/health/daily/DailyScreen'),
    SleepHistory: () => import('@/features/health/records/SleepHistoryScreen'),
    FitnessMetrics: () => import('@/features/health/records/FitnessMetricsScreen'),
    HRZoneSettings: () => import('@/features/health/zones/HRZoneSettingsScreen'),
    FemaleCycle: () => import('@/features/health/cycle/FemaleCycleScreen'),
    CycleHistory: () => import('@/features/health/cycle/history/CycleHistoryScreen'),
    BbtHistory: () => import('@/features/health/cycle/history/BbtHistoryScreen'),
    AthleteEvents: () => import('@/features/events/calendar/AthleteEventsScreen'),
    AthleteDiary: () => import('@/features/diary/feed/AthleteDiaryScreen'),
    AthleteDiaryComparison: () =>
      import('@/features/diary/comparison/AthleteDiaryComparisonScreen'),
    DiaryEntryForm: () => import('@/features/diary/entry/DiaryEntryFormScreen'),
    DiaryEntryDetail: () => import('@/features/diary/detail/DiaryEntryDetailScreen'),
    DiaryQuickEntry: () => import('@/features/diary/entry/DiaryQuickEntryScreen'),
    DiaryTemplates: () => import('@/features/diary/templates/DiaryTemplatesScreen'),
    DiaryTemplateDetail: () => import('@/features/diary/templates/DiaryTemplateDetailScreen'),
    DiaryTemplateForm: () => import('@/features/diary/templates/DiaryTemplateFormScreen'),
    TrainingPlans: () => import('@/features/plans/list/TrainingPlansScreen'),
    CreateTrainingPlan: () => import('@/features/plans/editor/CreateTrainingPlanScreen'),
    AthletePlanCalendar: () => import('@/features/plans/calendar/AthletePlanCalendarScreen'),
    RosterWeek: () => import('@/features/plans/rosterweek/RosterWeekScreen'),
    SquadReadiness: () => import('@/features/teams/board/SquadReadinessScreen'),
    RosterDiaryFeed: () => import('@/features/teams/board/RosterDiaryFeedScreen'),
    TeamAnalytics: () => import('@/features/teams/reports/TeamAnalyticsScreen'),
    TeamAnalyticsDetail: () => import('@/features/teams/reports/TeamAnalyticsDetailScreen'),
    TrainingPlanTemplates: () => import('@/features/plans/templates/TrainingPlanTemplatesScreen'),
    TrainingPlanDetail: () => import('@/features/plans/detail/TrainingPlanDetailScreen'),
    AssignPlan: () => import('@/features/plans/assign/AssignPlanScreen'),
    PlanProgress: () => import('@/features/plans/progress/PlanProgressScreen'),
    // Repacked like `EquipmentList`: the calendar has to answer to `EventsListScreen`.
    EventsList: async () => {
      const { CalendarScreen } = await import('@/features/events/calendar/CalendarScreen');
      return { EventsListScreen: CalendarScreen };
    },
    EventForm: () => import('@/features/events/form/EventFormScreen'),
    EventSessions: () => import('@/features/events/sessions/EventSessionsScreen'),
    Zeroing: () => import('@/features/events/zeroing/ZeroingScreen'),
    StartListImport: () => import('@/features/events/startlist/StartListImportScreen'),
    EventDetail: () => import('@/features/events/detail/EventDetailScreen'),
    EventAthleteDetail: () => import('@/features/events/athlete/EventAthleteDetailScreen'),
    LiveEvent: () => import('@/features/ledpanel/live/LiveEventScreen'),
    Clock: () => import('@/features/tools/clock/ClockScreen'),
    DryFiring: () => import('@/features/tools/drills/DryFiringScreen'),
    TrackingTraining: () => import('@/features/tools/drills/TrackingTrainingScreen'),
    // The linking configuration names this route too, under `Home`: the path `shot-detection`
    // opens it, without `main/` in front because it is marked exact.
    ShotDetectionSpike: () => import('@/features/tools/shotdetection/ShotDetectionSpikeScreen'),
    Stopwatch: () => import('@/features/tools/stopwatch/StopwatchScreen'),
    QRScanner: () => import('@/features/sharing/scanner/QRScannerScreen'),
    SharedUsers: () => import('@/features/sharing/screens/SharedUsersScreen'),
    Training: () => import('@/features/tools/TrainingScreen'),
    // Not to be confused with `VideoAnalyze` below, one letter shorter: this route opens
    // `VideoAnalyzerHomeScreen`, that one `VideoAnalyzeScreen`. Each needs the export that its own
    // name demands.
    VideoAnalyzer: async () => {
      const { VideoAnalyzerHomeScreen } = await import(
        '@/features/video/screens/VideoAnalyzerHomeScreen'
      );
      return { VideoAnalyzerScreen: VideoAnalyzerHomeScreen };
    },
    VideoAnalyze: () => import('@/features/video/screens/VideoAnalyzeScreen'),
    VideoCapture: () => import('@/features/video/capture/VideoCaptureScreen'),
    VideoCompare: () => import('@/features/video/compare/VideoCompareScreen'),
    VideoExport: () => import('@/features/video/export/VideoExportScreen'),
    // The initial route of the `Settings` tab in the linking configuration, so a rename has to
    // reach that place as well.
    SettingsList: async () => {
      const { SettingsScreen } = await import('@/features/account/screens/SettingsScreen');
      return { SettingsListScreen: SettingsScreen };
    },
    // A connection request opened by someone who does not own the athlete leads here, with the
    // first screen of `Settings` below it for the way back.
    MyConnections: () => import('@/features/sharing/connections/MyConnectionsScreen'),
    PersonalSettings: () => import('@/features/account/settings/PersonalSettingsScreen'),
    ChangePassword: () => import('@/features/account/settings/ChangePasswordScreen'),
    AccountSecurity: () => import('@/features/account/security/AccountSecurityScreen'),
    PrivacySettings: () => import('@/features/account/consent/PrivacySettingsScreen'),
    LedPanel: () => import('@/features/ledpanel/screens/LedPanelScreen'),
    Gallery: __DEV__
      ? () => import('../gallery/GalleryScreen')
      : async () => ({ GalleryScreen: () => null }),
  }),
} satisfies { [Name in keyof ScreenRoutes]: ComponentType };
