import { type RecordRows, recordKinds } from '@/shared/recordKinds';
import * as make from '@/testing/factories';
import type { Device } from './openDevice';

export type Kind = keyof typeof recordKinds;

export const allKinds = Object.keys(recordKinds) as Kind[];

/** One of each kind, all of them hanging together. */
export const oneOfEachKind: RecordRows = {
  teams: make.makeTeam(),
  equipment: make.makeEquipment(),
  events: make.makeEvent(),
  athletes: make.makeAthlete(),
  eventAthletes: make.makeEventAthlete(),
  zeroingGroups: make.makeZeroingGroup(),
  zeroingCells: make.makeZeroingCell(),
  shootingSessions: make.makeShootingSession(),
  athleteEquipment: make.makeAthleteEquipment(),
  equipmentMaintenance: make.makeEquipmentMaintenance(),
  athleteTeams: make.makeAthleteTeam(),
  diaryEntries: make.makeDiaryEntry(),
  diaryEntryShootingSessions: make.makeDiaryEntryShootingSession(),
  diaryActivities: make.makeDiaryActivity(),
  trainingPlans: make.makeTrainingPlan(),
  planCompletions: make.makePlanCompletion(),
  athleteAvailabilities: make.makeAthleteAvailability(),
  dailySleeps: make.makeDailySleep(),
  fitnessMetrics: make.makeFitnessMetric(),
  femaleCycles: make.makeFemaleCycle(),
  femaleCycleBbt: make.makeBbtReading(),
};

export function addOneOf({ storage }: Device, kind: Kind): Promise<void> {
  if (kind === 'cycleSettings') {
    return storage.updateCycleSettings(oneOfEachKind.athletes.id, {
      share_phases_with_coach: true,
    });
  }
  if (kind === 'shootingSessions') {
    return storage.addShootingSession(oneOfEachKind.shootingSessions, [make.makeShot()]);
  }
  return storage.addRecord(kind, oneOfEachKind[kind]);
}
