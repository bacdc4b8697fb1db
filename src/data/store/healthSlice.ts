import type { DailySleep } from '@/features/health/model/dailySleep';
import type {
  FitnessAggregate,
  FitnessMetric,
  MetricType,
} from '@/features/health/model/fitnessMetric';
import {
  DEFAULT_HEALTH_SETTINGS,
  type HealthSettings,
} from '@/features/health/model/healthSettings';
import {
  type HealthSyncStatus,
  type HealthSyncType,
  type HealthSyncTypeStatus,
  INITIAL_HEALTH_SYNC_STATUS,
} from '@/features/health/model/healthSyncStatus';
import type { PendingHealthItem, PendingWorkout } from '@/features/health/model/pendingHealth';
import type { ReadinessByAthlete } from '@/features/health/model/sharedReadiness';
import { putRow, rowsBy, withPatch } from '../rows';
import { listActions, type SliceCreator } from './slice';

export const signedOutHealth = {
  healthSettings: DEFAULT_HEALTH_SETTINGS,
  sharedReadiness: {} as ReadinessByAthlete,
  pendingHealthItems: [] as PendingHealthItem[],
  pendingWorkouts: [] as PendingWorkout[],
};

export interface HealthSlice {
  healthSettings: HealthSettings;
  /** What the server last said of athletes who share their readiness. */
  sharedReadiness: ReadinessByAthlete;
  pendingHealthItems: PendingHealthItem[];
  pendingWorkouts: PendingWorkout[];
  isHealthSyncing: boolean;
  healthSyncStatus: HealthSyncStatus;
  setDailySleeps: (nights: DailySleep[]) => void;
  /** One night an athlete and day; an import never replaces one entered by hand. */
  addDailySleep: (night: DailySleep) => void;
  updateDailySleep: (id: string, patch: Partial<DailySleep>) => void;
  deleteDailySleep: (id: string) => void;
  setFitnessMetrics: (metrics: FitnessMetric[]) => void;
  addFitnessMetric: (metric: FitnessMetric) => void;
  updateFitnessMetric: (id: string, patch: Partial<FitnessMetric>) => void;
  deleteFitnessMetric: (id: string) => void;
  setFitnessAggregates: (aggregates: FitnessAggregate[]) => void;
  setPendingHealthItems: (items: PendingHealthItem[]) => void;
  addPendingHealthItem: (item: PendingHealthItem) => void;
  removePendingHealthItem: (id: string) => void;
  clearPendingHealthItems: () => void;
  setPendingWorkouts: (workouts: PendingWorkout[]) => void;
  addPendingWorkout: (workout: PendingWorkout) => void;
  removePendingWorkout: (id: string) => void;
  clearPendingWorkouts: () => void;
  setHealthSettings: (settings: HealthSettings) => void;
  updateHealthSettings: (patch: Partial<HealthSettings>) => void;
  setIsHealthSyncing: (isSyncing: boolean) => void;
  clearHealthData: () => void;
  setHealthSyncStatus: (status: HealthSyncStatus) => void;
  updateHealthSyncTypeStatus: (type: HealthSyncType, patch: Partial<HealthSyncTypeStatus>) => void;
  recordHealthSyncSuccess: (type: HealthSyncType, count: number) => void;
  recordHealthSyncError: (type: HealthSyncType, message: string) => void;
  clearHealthSyncErrors: () => void;
  getPendingWorkoutsForEntry: (day: string, athleteId: string) => PendingWorkout[];
  getHealthSyncStatus: () => HealthSyncStatus;
  hasHealthSyncErrors: () => boolean;
  getSleepsForAthlete: (athleteId: string) => readonly DailySleep[];
  getSleepForDate: (athleteId: string, day: string) => DailySleep | undefined;
  /** Both days included. */
  getSleepsForDateRange: (athleteId: string, from: string, to: string) => DailySleep[];
  getMetricsForAthlete: (athleteId: string) => readonly FitnessMetric[];
  /** Newest first. */
  getMetricsByType: (athleteId: string, type: MetricType) => FitnessMetric[];
  getLatestMetric: (athleteId: string, type: MetricType) => FitnessMetric | undefined;
  getAggregatesForAthlete: (athleteId: string) => readonly FitnessAggregate[];
  /** Newest first. */
  getAggregatesByType: (athleteId: string, type: MetricType) => FitnessAggregate[];
  getAggregateForDate: (
    athleteId: string,
    type: MetricType,
    day: string,
  ) => FitnessAggregate | undefined;
  getDirtySleeps: () => DailySleep[];
  getDirtyMetrics: () => FitnessMetric[];
  isHealthEnabled: () => boolean;
  isHealthConnected: () => boolean;
  getPendingItemsCount: () => number;
  getPendingItemsByType: (type: MetricType) => PendingHealthItem[];
}

const healthSyncTypes: HealthSyncType[] = [
  'dailySleep',
  'fitnessMetrics',
  'femaleCycles',
  'femaleCycleBbt',
];

const hasErrors = (status: HealthSyncStatus) =>
  healthSyncTypes.some((type) => status[type].lastSyncError !== null);

const addOffer = <Offer extends { healthSourceId: string }>(offers: Offer[], offer: Offer) =>
  offers.some((other) => other.healthSourceId === offer.healthSourceId)
    ? offers
    : [...offers, offer];

export const createHealthSlice: SliceCreator<HealthSlice> = (set, get) => {
  const nights = listActions(set, 'dailySleeps');
  const metrics = listActions(set, 'fitnessMetrics');
  const items = listActions(set, 'pendingHealthItems');
  const workouts = listActions(set, 'pendingWorkouts');
  const sleepsOf = (athleteId: string) => rowsBy(get().dailySleeps, 'athlete_id', athleteId);
  const metricsOf = (athleteId: string) => rowsBy(get().fitnessMetrics, 'athlete_id', athleteId);
  const aggregatesOf = (athleteId: string) =>
    rowsBy(get().fitnessAggregates, 'athlete_id', athleteId);
  const getMetricsByType = (athleteId: string, type: MetricType) =>
    metricsOf(athleteId)
      .filter((metric) => metric.metric_type === type)
      .sort((a, b) => Date.parse(b.measured_at) - Date.parse(a.measured_at));
  const patchStatus = (type: HealthSyncType, patch: Partial<HealthSyncTypeStatus>) =>
    set(({ healthSyncStatus: status }) => {
      const next = { ...status, [type]: withPatch(status[type], patch) };
      const isAboutErrors = 'lastSyncError' in patch;
      return {
        healthSyncStatus: isAboutErrors ? { ...next, hasErrors: hasErrors(next) } : next,
      };
    });
  return {
    ...signedOutHealth,
    isHealthSyncing: false,
    healthSyncStatus: INITIAL_HEALTH_SYNC_STATUS,
    setDailySleeps: nights.set,
    addDailySleep: (night) =>
      set(({ dailySleeps }) => {
        const isSameNight = (row: DailySleep) =>
          row.athlete_id === night.athlete_id && row.date === night.date;
        const isByHand = dailySleeps.find(isSameNight)?.source === 'manual';
        if (isByHand && night.source !== 'manual') return {};
        return { dailySleeps: putRow(dailySleeps, isSameNight, night) };
      }),
    updateDailySleep: nights.update,
    deleteDailySleep: nights.remove,
    setFitnessMetrics: metrics.set,
    addFitnessMetric: metrics.add,
    updateFitnessMetric: metrics.update,
    deleteFitnessMetric: metrics.remove,
    setFitnessAggregates: (fitnessAggregates) => set({ fitnessAggregates }),
    setPendingHealthItems: items.set,
    addPendingHealthItem: (item) =>
      set((state) => ({ pendingHealthItems: addOffer(state.pendingHealthItems, item) })),
    removePendingHealthItem: items.remove,
    clearPendingHealthItems: () => items.set([]),
    setPendingWorkouts: workouts.set,
    addPendingWorkout: (workout) =>
      set((state) => ({ pendingWorkouts: addOffer(state.pendingWorkouts, workout) })),
    removePendingWorkout: workouts.remove,
    clearPendingWorkouts: () => workouts.set([]),
    setHealthSettings: (healthSettings) => set({ healthSettings }),
    updateHealthSettings: (patch) =>
      set((state) => ({ healthSettings: { ...state.healthSettings, ...patch } })),
    setIsHealthSyncing: (isHealthSyncing) => set({ isHealthSyncing }),
    clearHealthData: () =>
      set({
        ...signedOutHealth,
        dailySleeps: [],
        fitnessMetrics: [],
        healthSyncStatus: INITIAL_HEALTH_SYNC_STATUS,
      }),
    setHealthSyncStatus: (healthSyncStatus) => set({ healthSyncStatus }),
    updateHealthSyncTypeStatus: patchStatus,
    recordHealthSyncSuccess: (type, count) => {
      const now = new Date().toISOString();
      set(({ healthSyncStatus: status }) => {
        const next = {
          ...status,
          [type]: {
            lastSyncedAt: now,
            lastSyncError: null,
            pendingCount: 0,
            syncedCount: status[type].syncedCount + count,
          },
          lastFullSync: now,
        };
        return { healthSyncStatus: { ...next, hasErrors: hasErrors(next) } };
      });
    },
    recordHealthSyncError: (type, lastSyncError) => patchStatus(type, { lastSyncError }),
    clearHealthSyncErrors: () =>
      set((state) => {
        const status = { ...state.healthSyncStatus, hasErrors: false };
        for (const type of healthSyncTypes) {
          status[type] = withPatch(status[type], { lastSyncError: null });
        }
        return { healthSyncStatus: status };
      }),
    getPendingWorkoutsForEntry: (day, athleteId) =>
      get().pendingWorkouts.filter(
        (workout) => workout.entryDate === day && workout.athleteId === athleteId,
      ),
    getHealthSyncStatus: () => get().healthSyncStatus,
    hasHealthSyncErrors: () => get().healthSyncStatus.hasErrors,
    getSleepsForAthlete: sleepsOf,
    getSleepForDate: (athleteId, day) => sleepsOf(athleteId).find((night) => night.date === day),
    getSleepsForDateRange: (athleteId, from, to) =>
      sleepsOf(athleteId).filter(({ date }) => date >= from && date <= to),
    getMetricsForAthlete: metricsOf,
    getMetricsByType,
    getLatestMetric: (athleteId, type) => getMetricsByType(athleteId, type)[0],
    getAggregatesForAthlete: aggregatesOf,
    getAggregatesByType: (athleteId, type) =>
      aggregatesOf(athleteId)
        .filter((aggregate) => aggregate.metric_type === type)
        .sort((a, b) => b.date.localeCompare(a.date)),
    getAggregateForDate: (athleteId, type, day) =>
      aggregatesOf(athleteId).find(
        (aggregate) => aggregate.metric_type === type && aggregate.date === day,
      ),
    getDirtySleeps: () => get().dailySleeps.filter((night) => night.is_dirty),
    getDirtyMetrics: () => get().fitnessMetrics.filter((metric) => metric.is_dirty),
    isHealthEnabled: () => get().healthSettings.health_enabled,
    isHealthConnected: () => {
      const { health_enabled, health_connected_at } = get().healthSettings;
      return health_enabled && health_connected_at !== null;
    },
    getPendingItemsCount: () => get().pendingHealthItems.length,
    getPendingItemsByType: (type) => get().pendingHealthItems.filter((item) => item.type === type),
  };
};
