import { calendar } from './calendar';
import { connection } from './connection';
import { cycle } from './cycle';
import { hrZones } from './hrZones';
import { ledPanel } from './ledPanel';
import { liveEvent } from './liveEvent';
import { liveMap } from './liveMap';
import { medicalDisclaimer } from './medicalDisclaimer';
import { security } from './security';
import { settings } from './settings';
import { shootingTiming } from './shootingTiming';
import { shotDetection } from './shotDetection';
import { splitScreen } from './splitScreen';
import { stopwatch } from './stopwatch';
import { teamCompliance } from './teamCompliance';
import { training } from './training';
import { videoAnalyzer } from './videoAnalyzer';
import { weather } from './weather';
import { zeroing } from './zeroing';
import { zones } from './zones';

/** What no first screen says: a browser loads it with the code of the others. */
export const later = {
  liveEvent,
  ledPanel,
  calendar,
  connection,
  cycle,
  hrZones,
  liveMap,
  medicalDisclaimer,
  security,
  settings,
  shootingTiming,
  shotDetection,
  splitScreen,
  stopwatch,
  teamCompliance,
  training,
  videoAnalyzer,
  weather,
  zeroing,
  zones,
};
