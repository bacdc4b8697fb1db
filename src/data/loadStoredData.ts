import { activitiesByEntry } from '@/features/diary/model/mergeDiaryRows';
import { storage } from './storage/storage';
import { useStore } from './store/useStore';

/** Puts every stored collection into the store; nothing of it when one can't be read. */
export async function loadStoredData(): Promise<void> {
  const store = useStore.getState();
  const loads = [
    load(storage.getAthletes, store.setAthletes),
    load(storage.getShootingSessions, store.setShootingSessions),
    load(storage.getShots, store.setShots),
    load(storage.getEvents, store.setEvents),
    load(storage.getEventAthletes, store.setEventAthletes),
    load(storage.getEquipment, store.setEquipment),
    load(storage.getAthleteEquipment, store.setAthleteEquipment),
    load(storage.getEquipmentMaintenance, store.setEquipmentMaintenance),
    load(storage.getTeams, store.setTeams),
    load(storage.getAthleteTeams, store.setAthleteTeams),
    load(storage.getZeroingGroups, store.setZeroingGroups),
    load(storage.getZeroingCells, store.setZeroingCells),
    load(() => storage.getLastSync(), store.setLastSyncAt),
    load(diaryEntriesWithActivities, store.setDiaryEntries),
    load(storage.getDiaryEntryShootingSessions, store.setDiaryEntryShootingSessions),
    load(storage.getDiaryActivities, store.setDiaryActivities),
    load(storage.getAthleteShares, store.setAthleteShares),
    load(storage.getEventShares, store.setEventShares),
    load(storage.getTeamShares, store.setTeamShares),
    load(storage.getEquipmentShares, store.setEquipmentShares),
    load(storage.getAthleteConnections, store.setAthleteConnections),
    load(storage.getTrainingPlans, store.setTrainingPlans),
    load(storage.getPlanCompletions, store.setPlanCompletions),
    load(storage.getAthleteAvailabilities, store.setAthleteAvailabilities),
    load(storage.getDailySleeps, store.setDailySleeps),
    load(storage.getFitnessMetrics, store.setFitnessMetrics),
    load(storage.getFitnessAggregates, store.setFitnessAggregates),
    load(storage.getHealthSettings, store.setHealthSettings),
    load(storage.getPendingHealthItems, store.setPendingHealthItems),
    load(storage.getFemaleCycles, store.setFemaleCycles),
    load(storage.getFemaleCycleBbt, store.setFemaleCycleBbtReadings),
    load(storage.getCycleSettings, store.setCycleSettings),
    load(storage.getConsentSettings, (settings) => {
      if (settings) store.setConsentSettings(settings);
    }),
  ];
  for (const putIntoStore of await Promise.all(loads)) putIntoStore();
}

/** The choices made on this device that a sign-out keeps; the store forgets them. */
export async function loadDeviceSettings(): Promise<void> {
  const store = useStore.getState();
  store.setOfflineOnlyMode(await storage.getOfflineOnlyMode());
  store.setShowSquadAttention(await storage.getShowSquadAttention());
  store.setCollapsedSections(await storage.getCollapsedSections());
}

async function load<Value>(
  read: () => Promise<Value>,
  put: (value: Value) => void,
): Promise<() => void> {
  const value = await read();
  return () => put(value);
}

async function diaryEntriesWithActivities() {
  const [entries, activities] = await Promise.all([
    storage.getDiaryEntries(),
    storage.getDiaryActivities(),
  ]);
  const byEntry = activitiesByEntry(activities);
  return entries.map((entry) => ({ ...entry, activities: byEntry.get(entry.id) ?? [] }));
}
