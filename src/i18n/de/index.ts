import { appMigration } from './appMigration';
import { athletes } from './athletes';
import { auth } from './auth';
import { availability } from './availability';
import { browser } from './browser';
import { calendar } from './calendar';
import { coachBoard } from './coachBoard';
import { common } from './common';
import { connection } from './connection';
import { connectionAccept } from './connectionAccept';
import { consent } from './consent';
import { cycle } from './cycle';
import { dates } from './dates';
import { diary } from './diary';
import { discovery } from './discovery';
import { equipment } from './equipment';
import { errors } from './errors';
import { events } from './events';
import { exportTexts } from './export';
import { health } from './health';
import { home } from './home';
import { hrZones } from './hrZones';
import { icons } from './icons';
import { ledPanel } from './ledPanel';
import { liveEvent } from './liveEvent';
import { liveMap } from './liveMap';
import { medicalDisclaimer } from './medicalDisclaimer';
import { myConnections } from './myConnections';
import { myProfile } from './myProfile';
import { navigation } from './navigation';
import { onboarding } from './onboarding';
import { photos } from './photos';
import { records } from './records';
import { security } from './security';
import { settings } from './settings';
import { setupWizard } from './setupWizard';
import { share } from './share';
import { shooting } from './shooting';
import { shootingTiming } from './shootingTiming';
import { shotDetection } from './shotDetection';
import { splitScreen } from './splitScreen';
import { spoken } from './spoken';
import { stats } from './stats';
import { stopwatch } from './stopwatch';
import { sync } from './sync';
import { teamAnalytics } from './teamAnalytics';
import { teamCompliance } from './teamCompliance';
import { teams } from './teams';
import { tips } from './tips';
import { training } from './training';
import { trainingPlans } from './trainingPlans';
import { version } from './version';
import { videoAnalyzer } from './videoAnalyzer';
import { weather } from './weather';
import { zeroing } from './zeroing';
import { zones } from './zones';

export const de = {
  liveEvent,
  ledPanel,
  appMigration,
  common,
  navigation,
  availability,
  browser,
  calendar,
  home,
  auth,
  security,
  athletes,
  shooting,
  shootingTiming,
  settings,
  sync,
  events,
  dates,
  onboarding,
  weather,
  diary,
  zones,
  trainingPlans,
  coachBoard,
  teamAnalytics,
  teamCompliance,
  myConnections,
  discovery,
  myProfile,
  stats,
  spoken,
  stopwatch,
  tips,
  share,
  connection,
  connectionAccept,
  errors,
  equipment,
  teams,
  photos,
  zeroing,
  shotDetection,
  splitScreen,
  version,
  export: exportTexts,
  icons,
  setupWizard,
  consent,
  health,
  hrZones,
  cycle,
  liveMap,
  medicalDisclaimer,
  training,
  videoAnalyzer,
  records,
};
