import { athletes } from './athletes';
import { auth } from './auth';
import { browser } from './browser';
import { calendar } from './calendar';
import { common } from './common';
import { dates } from './dates';
import { equipment } from './equipment';
import { errors } from './errors';
import { events } from './events';
import { exportTexts } from './export';
import { navigation } from './navigation';
import { photos } from './photos';
import { share } from './share';
import { shooting } from './shooting';
import { stats } from './stats';
import { sync } from './sync';
import { teams } from './teams';

export const pl = {
  common,
  navigation,
  browser,
  calendar,
  auth,
  athletes,
  shooting,
  sync,
  events,
  dates,
  stats,
  share,
  errors,
  equipment,
  teams,
  photos,
  export: exportTexts,
};
