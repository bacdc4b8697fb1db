import type { CollectionName } from '@/data/storage/collections';
import { storage } from '@/data/storage/storage';

type Delete = (id: string) => Promise<void>;

/** As the user would delete the record, or only the row where nobody need hear of it. */
export async function deleteLocalRecord(type: string, id: string): Promise<void> {
  const deletes: Record<string, Delete> = {
    athlete: (id) => storage.deleteAthlete(id),
    shooting_session: (id) => storage.deleteShootingSession(id),
    event: (id) => storage.deleteEvent(id),
    equipment: (id) => storage.deleteEquipment(id),
    event_athlete: dropRow('eventAthletes'),
    athlete_equipment: dropRow('athleteEquipment'),
    equipment_maintenance: storage.deleteEquipmentMaintenance,
    team: (id) => storage.deleteTeam(id),
    athlete_team: dropRow('athleteTeams'),
    zeroing_group: (id) => storage.deleteZeroingGroup(id),
    zeroing_cell: storage.deleteZeroingCell,
    diary_entry: (id) => storage.deleteDiaryEntry(id),
    diary_entry_shooting_session: storage.removeDiaryEntryShootingSession,
    diary_activity: storage.removeDiaryActivity,
    training_plan: (id) => storage.deleteTrainingPlan(id),
    plan_completion: storage.deletePlanCompletion,
    athlete_availability: storage.removeAthleteAvailability,
    daily_sleep: storage.deleteDailySleep,
    fitness_metric: storage.deleteFitnessMetric,
    female_cycle: (id) => storage.deleteFemaleCycle(id),
    female_cycle_bbt: storage.deleteFemaleCycleBbt,
    cycle_settings: dropCycleSettings,
  };
  await deletes[type]!(id);
}

const dropRow = (name: CollectionName) => (id: string) =>
  storage.change(async (draft) => {
    const rows: readonly { id: string }[] = await draft.rows(name);
    draft.setRows(name, rows.filter((row) => row.id !== id) as never);
  });

async function dropCycleSettings(athleteId: string): Promise<void> {
  const { [athleteId]: _, ...others } = await storage.getCycleSettings();
  await storage.setCycleSettings(others);
}
