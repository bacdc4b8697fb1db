export interface HealthSyncTypeStatus {
  lastSyncedAt: string | null;
  lastSyncError: string | null;
  pendingCount: number;
  syncedCount: number;
}

export type HealthSyncType = 'dailySleep' | 'fitnessMetrics' | 'femaleCycles' | 'femaleCycleBbt';

/** How sending the health records to the server went. */
export type HealthSyncStatus = Record<HealthSyncType, HealthSyncTypeStatus> & {
  lastFullSync: string | null;
  hasErrors: boolean;
};

const initialTypeStatus: HealthSyncTypeStatus = {
  lastSyncedAt: null,
  lastSyncError: null,
  pendingCount: 0,
  syncedCount: 0,
};

export const INITIAL_HEALTH_SYNC_STATUS: HealthSyncStatus = {
  dailySleep: initialTypeStatus,
  fitnessMetrics: initialTypeStatus,
  femaleCycles: initialTypeStatus,
  femaleCycleBbt: initialTypeStatus,
  lastFullSync: null,
  hasErrors: false,
};
