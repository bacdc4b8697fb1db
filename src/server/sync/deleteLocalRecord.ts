import type { CollectionName } from '@/data/storage/collections';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';

type Delete = (id: string) => Promise<void> | void;

/** As the user would delete the record, or only the row where nobody need hear of it. */
export async function deleteLocalRecord(type: string, id: string): Promise<void> {
  const store = useStore.getState();
  const deletes: Record<string, readonly [stored: Delete, shown: Delete]> = {
    athlete: [(id) => storage.deleteAthlete(id), store.deleteAthlete],
    shooting_session: [(id) => storage.deleteShootingSession(id), store.deleteShootingSession],
    event: [(id) => storage.deleteEvent(id), store.deleteEvent],
    equipment: [(id) => storage.deleteEquipment(id), store.deleteEquipment],
    event_athlete: [dropRow('eventAthletes'), store.removeEventAthlete],
    athlete_equipment: [dropRow('athleteEquipment'), store.removeAthleteEquipment],
    equipment_maintenance: [storage.deleteEquipmentMaintenance, store.deleteEquipmentMaintenance],
    team: [(id) => storage.deleteTeam(id), store.deleteTeam],
    athlete_team: [dropRow('athleteTeams'), store.removeAthleteTeam],
    zeroing_group: [(id) => storage.deleteZeroingGroup(id), store.deleteZeroingGroup],
    zeroing_cell: [storage.deleteZeroingCell, store.deleteZeroingCell],
    diary_entry: [(id) => storage.deleteDiaryEntry(id), store.deleteDiaryEntry],
    diary_entry_shooting_session: [
      storage.removeDiaryEntryShootingSession,
      store.removeDiaryEntryShootingSession,
    ],
    diary_activity: [storage.removeDiaryActivity, store.removeDiaryActivity],
    training_plan: [(id) => storage.deleteTrainingPlan(id), store.deleteTrainingPlan],
    plan_completion: [storage.deletePlanCompletion, store.deletePlanCompletion],
    athlete_availability: [storage.removeAthleteAvailability, store.deleteAthleteAvailability],
    daily_sleep: [storage.deleteDailySleep, store.deleteDailySleep],
    fitness_metric: [storage.deleteFitnessMetric, store.deleteFitnessMetric],
    female_cycle: [(id) => storage.deleteFemaleCycle(id), store.deleteFemaleCycle],
    female_cycle_bbt: [storage.deleteFemaleCycleBbt, store.deleteFemaleCycleBbt],
    cycle_settings: [dropCycleSettings, () => {}],
  };
  const [deleteStored, deleteShown] = deletes[type]!;
  await deleteStored(id);
  await deleteShown(id);
}

const dropRow = (name: CollectionName) => (id: string) =>
  storage.change(async (draft) => {
    const rows: readonly { id: string }[] = await draft.rows(name);
    draft.setRows(name, rows.filter((row) => row.id !== id) as never);
  });

async function dropCycleSettings(athleteId: string): Promise<void> {
  const { [athleteId]: _, ...others } = await storage.getCycleSettings();
  await storage.setCycleSettings(others);
  useStore.getState().setCycleSettings(others);
}
