import { activitiesByEntry } from '@/features/diary/model/mergeDiaryRows';
import { storage } from './storage/storage';
import { useStore } from './store/useStore';

/** Puts every stored collection into the store; nothing of a group when one can't be read. */
export async function loadStoredData(): Promise<void> {
  await loadShortLists();
  await loadLongLists();
}

/** What the first screens show. */
export function loadShortLists(): Promise<void> {
  const store = useStore.getState();
  return loadTogether([
    load(storage.getAthletes, store.setAthletes),
    load(storage.getEvents, store.setEvents),
    load(storage.getEventAthletes, store.setEventAthletes),
    load(storage.getEquipment, store.setEquipment),
    load(storage.getAthleteEquipment, store.setAthleteEquipment),
    load(storage.getEquipmentMaintenance, store.setEquipmentMaintenance),
    load(storage.getTeams, store.setTeams),
    load(storage.getAthleteTeams, store.setAthleteTeams),
    load(storage.getZeroingGroups, store.setZeroingGroups),
    load(() => storage.getLastSync(), store.setLastSyncAt),
    load(storage.getAthleteShares, store.setAthleteShares),
    load(storage.getEventShares, store.setEventShares),
    load(storage.getTeamShares, store.setTeamShares),
    load(storage.getEquipmentShares, store.setEquipmentShares),
    load(storage.getAthleteConnections, store.setAthleteConnections),
    load(storage.getTrainingPlans, store.setTrainingPlans),
    load(storage.getPlanCompletions, store.setPlanCompletions),
    load(storage.getAthleteAvailabilities, store.setAthleteAvailabilities),
    load(storage.getHealthSettings, store.setHealthSettings),
    load(storage.getPendingHealthItems, store.setPendingHealthItems),
    load(storage.getFemaleCycles, store.setFemaleCycles),
    load(storage.getFemaleCycleBbt, store.setFemaleCycleBbtReadings),
    load(storage.getCycleSettings, store.setCycleSettings),
    load(storage.getConsentSettings, (settings) => {
      if (settings) store.setConsentSettings(settings);
    }),
  ]);
}

/**
 * The lists that grow with the years; the app stands before they are read.
 * No record is written meanwhile: its copy in the store would be replaced by what was read before.
 */
export async function loadLongLists(): Promise<void> {
  const store = useStore.getState();
  try {
    await storage.change(() =>
      loadTogether([
        load(storage.getShootingSessions, store.setShootingSessions),
        load(storage.getShots, store.setShots),
        load(storage.getZeroingCells, store.setZeroingCells),
        load(diaryEntriesWithActivities, store.setDiaryEntries),
        load(storage.getDiaryEntryShootingSessions, store.setDiaryEntryShootingSessions),
        load(storage.getDiaryActivities, store.setDiaryActivities),
        load(storage.getDailySleeps, store.setDailySleeps),
        load(storage.getFitnessMetrics, store.setFitnessMetrics),
        load(storage.getFitnessAggregates, store.setFitnessAggregates),
      ]),
    );
  } finally {
    store.setRecordsLoaded(true);
  }
}

/** The choices made on this device that a sign-out keeps; the store forgets them. */
export async function loadDeviceSettings(): Promise<void> {
  const store = useStore.getState();
  store.setOfflineOnlyMode(await storage.getOfflineOnlyMode());
  store.setShowSquadAttention(await storage.getShowSquadAttention());
  store.setCollapsedSections(await storage.getCollapsedSections());
}

async function loadTogether(loads: Promise<() => void>[]): Promise<void> {
  for (const putIntoStore of await Promise.all(loads)) putIntoStore();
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
