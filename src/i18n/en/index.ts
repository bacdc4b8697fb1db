import { appMigration } from './appMigration';
import { athletes } from './athletes';
import { auth } from './auth';
import { availability } from './availability';
import { browser } from './browser';
import { coachBoard } from './coachBoard';
import { common } from './common';
import { connectionAccept } from './connectionAccept';
import { consent } from './consent';
import { cycleDataTypes } from './cycleDataTypes';
import { dates } from './dates';
import { diary } from './diary';
import { discovery } from './discovery';
import { equipment } from './equipment';
import { errors } from './errors';
import { events } from './events';
import { exportTexts } from './export';
import { health } from './health';
import { home } from './home';
import { icons } from './icons';
import { myConnections } from './myConnections';
import { myProfile } from './myProfile';
import { navigation } from './navigation';
import { onboarding } from './onboarding';
import { photos } from './photos';
import { records } from './records';
import { setupWizard } from './setupWizard';
import { share } from './share';
import { shooting } from './shooting';
import { spoken } from './spoken';
import { stats } from './stats';
import { sync } from './sync';
import { teamAnalytics } from './teamAnalytics';
import { teams } from './teams';
import { tips } from './tips';
import { trainingPlans } from './trainingPlans';
import { version } from './version';

export const en = {
  appMigration,
  common,
  navigation,
  availability,
  browser,
  home,
  auth,
  athletes,
  shooting,
  sync,
  events,
  dates,
  onboarding,
  diary,
  trainingPlans,
  coachBoard,
  teamAnalytics,
  myConnections,
  discovery,
  myProfile,
  stats,
  spoken,
  tips,
  share,
  connectionAccept,
  errors,
  equipment,
  teams,
  photos,
  version,
  export: exportTexts,
  icons,
  setupWizard,
  consent,
  health,
  records,
  cycle: { dataTypes: cycleDataTypes },
};
