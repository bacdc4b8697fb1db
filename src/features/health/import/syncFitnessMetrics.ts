import type { RecordType } from 'react-native-health-connect';
import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { addDays } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { rounded } from '@/shared/rounded';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import type { HealthSettings } from '../model/healthSettings';
import { METRIC_UNITS } from '../model/metricTypes';
import { pickOvernightSamples } from '../model/nightWindows';
import { healthService } from '../store/healthService';
import type { HealthSample } from '../store/healthStoreTypes';
import { atLocalDate, localDateOf } from '../store/placeClock';
import { aggregateSamplesByDay, type DayMode } from './dailyValues';
import { importWish } from './importWish';
import {
  asHealthSyncError,
  checkAvailability,
  createSyncTransaction,
  type HealthSyncTransaction,
  isOver,
  readStore,
} from './syncEngine';

interface ImportedMetric {
  setting: keyof HealthSettings;
  /** The store's name of these records. */
  record: RecordType;
  read: (start: Date, end: Date) => Promise<HealthSample[]>;
  /** How a day's samples become one value; null keeps each of them. */
  mode: DayMode | null;
  isPossible: (value: number) => boolean;
}

const between = (low: number, high: number) => (value: number) => value > low && value < high;
const within = (low: number, high: number) => (value: number) => value >= low && value <= high;

/** In the order in which they are imported. */
export const importedMetrics = {
  vo2max: {
    setting: 'sync_vo2max',
    record: 'Vo2Max',
    read: healthService.getVO2MaxSamples,
    mode: 'latest',
    isPossible: between(0, 100),
  },
  weight: {
    setting: 'sync_weight',
    record: 'Weight',
    read: healthService.getWeightSamples,
    mode: null,
    isPossible: between(20, 300),
  },
  resting_hr: {
    setting: 'sync_resting_hr',
    record: 'RestingHeartRate',
    read: healthService.getRestingHeartRateSamples,
    mode: 'average',
    isPossible: between(30, 200),
  },
  hrv: {
    setting: 'sync_hrv',
    record: 'HeartRateVariabilityRmssd',
    read: healthService.getHRVSamples,
    mode: 'average',
    isPossible: between(0, 500),
  },
  spo2: {
    setting: 'sync_spo2',
    record: 'OxygenSaturation',
    read: healthService.getOxygenSaturationSamples,
    mode: 'average',
    isPossible: within(50, 100),
  },
  respiratory_rate: {
    setting: 'sync_respiratory_rate',
    record: 'RespiratoryRate',
    read: healthService.getRespiratoryRateSamples,
    mode: 'average',
    isPossible: within(4, 60),
  },
  steps: {
    setting: 'sync_steps',
    record: 'Steps',
    read: healthService.getStepsSamples,
    mode: 'sum',
    isPossible: within(1, 200_000),
  },
  active_energy: {
    setting: 'sync_active_calories',
    record: 'ActiveCaloriesBurned',
    read: healthService.getActiveCaloriesSamples,
    mode: 'sum',
    isPossible: within(1, 20_000),
  },
  body_fat: {
    setting: 'sync_body_fat',
    record: 'BodyFat',
    read: healthService.getBodyFatSamples,
    mode: null,
    isPossible: between(1, 75),
  },
} satisfies Record<MetricType, ImportedMetric>;

/**
 * A day's value may still grow. Where the store doesn't tell what the clock showed, it does so only at the place
 * where it was read first: elsewhere noon is another moment, and the day has other hours.
 */
const renewMetric =
  (hasLocalDates: boolean) =>
  (stored: FitnessMetric, read: FitnessMetric): Partial<FitnessMetric> | null => {
    const { mode } = importedMetrics[read.metric_type];
    const isSameDay =
      hasLocalDates ||
      mode === 'latest' ||
      Date.parse(stored.measured_at) === Date.parse(read.measured_at);
    const isChanged = Math.abs(stored.value - read.value) > 0.01;
    const { value, measured_at } = read;
    return mode !== null && isSameDay && isChanged ? { value, measured_at } : null;
  };

/** From the start of its local day, so that no day counts in part. */
export function windowFrom(since: Date | undefined, defaultDays: number): [start: Date, end: Date] {
  const end = new Date();
  end.setHours(23, 59, 59, 999);
  const wanted = since ?? addDays(end, -defaultDays);
  const start = new Date(Math.min(+wanted, +addDays(end, -30)));
  start.setHours(0, 0, 0, 0);
  return [start, end];
}

/** Writes the values of the nine measures. What can't be read is noted in the transaction. */
export async function syncFitnessMetrics(
  athleteId: string,
  userId: string,
  since?: Date,
  begun?: Partial<HealthSyncTransaction>,
  types = Object.keys(importedMetrics) as MetricType[],
): Promise<[]> {
  const transaction = createSyncTransaction(begun);
  if (!athleteId || !userId) {
    logger.warn('[HealthSync] syncFitnessMetrics called with invalid parameters');
    return [];
  }
  const isWanted = importWish();
  const settings = await storage.getHealthSettings();
  if (!settings.health_enabled || !(await checkAvailability())) return [];
  const [start, end] = windowFrom(since, 365);
  const nights = rowsBy(await storage.getDailySleeps(), 'athlete_id', athleteId);
  for (const type of types) {
    const metric: ImportedMetric = importedMetrics[type];
    if (!settings[metric.setting]) continue;
    if (isOver(transaction)) break;
    try {
      // The first day's night begins on the evening before, and elsewhere the day itself may do so.
      const from = addDays(start, -1);
      const all = await readStore(() => metric.read(from, end), metric.setting);
      // A sensor that lost the skin notes a 0, which would spoil its day. The parts of a sum may be small.
      const isUsable = ({ value }: HealthSample) =>
        metric.isPossible(value) || (metric.mode === 'sum' && value < 1);
      const read = all.filter(isUsable);
      const ofDays = type === 'hrv' ? pickOvernightSamples(read.map(atLocalDate), nights) : read;
      // What began before belongs to a day that is not read whole.
      const samples = ofDays.filter((sample) => localDateOf(sample) >= start);
      const values = metric.mode ? aggregateSamplesByDay(samples, type, metric.mode) : samples;
      const records = values
        .filter(({ value }) => Number.isFinite(value) && value > 0 && metric.isPossible(value))
        .map((sample) => createMetric(type, sample, athleteId, userId));
      const renew = renewMetric(read.every(({ localDate }) => localDate));
      transaction.fitnessMetricIds.push(...(await writeByMonths(records, isWanted, renew)));
    } catch (failure) {
      if (!transaction.isSignedIn()) break;
      logger.error(`[HealthSync] Error syncing ${type}:`, failure);
      transaction.failure ??= asHealthSyncError(failure);
    }
  }
  return [];
}

/** A year in one step would keep a shot waiting that is recorded meanwhile. */
async function writeByMonths(
  records: readonly FitnessMetric[],
  isWanted: ReturnType<typeof importWish>,
  fitnessMetrics: ReturnType<typeof renewMetric>,
): Promise<string[]> {
  const created: string[] = [];
  for (const ofMonth of groupBy(records, (each) => each.measured_at.slice(0, 7)).values()) {
    const options = { isWanted, renew: { fitnessMetrics } };
    const written = await storage.importHealthRecords({ fitnessMetrics: ofMonth }, options);
    if (!written) break;
    created.push(...written.created);
  }
  return created;
}

function createMetric(
  metric_type: MetricType,
  { id, date, value }: HealthSample,
  athlete_id: string,
  user_id: string,
): FitnessMetric {
  const now = new Date().toISOString();
  return {
    id: generateId(),
    athlete_id,
    user_id,
    metric_type,
    value: rounded(value, 100),
    unit: METRIC_UNITS[metric_type],
    measured_at: date.toISOString(),
    source: 'health_connect',
    health_source_id: id,
    notes: null,
    synced_at: null,
    is_dirty: true,
    created_at: now,
    updated_at: now,
  };
}
