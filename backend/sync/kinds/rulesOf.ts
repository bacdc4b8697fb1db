import type { RecordType } from '@/shared/recordKinds';
import { athlete } from './athlete';
import { cycleSettings } from './cycleSettings';
import { diaryActivity } from './diaryActivity';
import { diaryEntry } from './diaryEntry';
import { equipment } from './equipment';
import { femaleCycle } from './femaleCycle';
import { fitnessMetric } from './fitnessMetric';
import { importedValue } from './importedValue';
import type { KindRules } from './kindRules';
import { athleteEquipment, athleteTeam, eventAthlete } from './memberships';
import { planCompletion } from './planCompletion';
import { shootingSession } from './shootingSession';
import { trainingPlan } from './trainingPlan';

const rules: { [Type in RecordType]?: KindRules } = {
  athlete,
  athlete_equipment: athleteEquipment,
  athlete_team: athleteTeam,
  cycle_settings: cycleSettings,
  daily_sleep: importedValue,
  diary_activity: diaryActivity,
  diary_entry: diaryEntry,
  equipment,
  event_athlete: eventAthlete,
  female_cycle: femaleCycle,
  female_cycle_bbt: importedValue,
  fitness_metric: fitnessMetric,
  plan_completion: planCompletion,
  shooting_session: shootingSession,
  training_plan: trainingPlan,
};

const none: KindRules = {};

export const rulesOf = ({ type }: { type: string }): KindRules => rules[type as RecordType] ?? none;
