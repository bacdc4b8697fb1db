import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { formatDateShort } from '@/shared/dateFormat';
import { addDays, toDateString } from '@/shared/days';
import { logger } from '@/shared/logger';
import { healthService } from '../store/healthService';
import { importWish } from './importWish';
import { syncBbtData } from './syncBbtData';
import {
  asHealthSyncError,
  checkAvailability,
  createSyncTransaction,
  type HealthSyncError,
  isOver,
  reportUncommittedImport,
} from './syncEngine';
import { syncFitnessMetrics } from './syncFitnessMetrics';
import { importNights } from './syncSleepData';

/** So many days are read and written in one step. */
const CHUNK_DAYS = 30;
const DAY_MS = 86_400_000;

export interface HistoricalImportProgress {
  /** In the user's language, like the next. */
  phase: string;
  /** From 1. */
  currentStep: number;
  totalSteps: number;
  currentItem: string;
}

export interface HistoricalImportResult {
  sleepRecords: number;
  fitnessMetrics: number;
  bbtRecords: number;
  /** Days of nights that the store can't read; left out where there are none. */
  unreadNights?: readonly string[];
  error?: HealthSyncError;
}

const refusal = (type: HealthSyncError['type'], message: string): HistoricalImportResult => ({
  sleepRecords: 0,
  fitnessMetrics: 0,
  bbtRecords: 0,
  error: { type, message, recoverable: false },
});

/** Imports what was measured from the start date until now, oldest first. */
export async function runHistoricalImport(
  athleteId: string,
  userId: string,
  startDate: Date,
  onProgress: (progress: HistoricalImportProgress) => void = () => {},
): Promise<HistoricalImportResult> {
  const result: HistoricalImportResult = { sleepRecords: 0, fitnessMetrics: 0, bbtRecords: 0 };
  if (!athleteId || !userId) {
    logger.warn('[HealthSync] runHistoricalImport called with invalid parameters');
    return result;
  }
  const { hasHealthConsent, hasCycleConsent } = useStore.getState();
  if (!hasHealthConsent()) return refusal('PERMISSION_DENIED', 'Health consent not granted');
  if (!(await checkAvailability())) {
    return refusal('SERVICE_UNAVAILABLE', 'Health service not available');
  }
  const settings = await storage.getHealthSettings();
  if (!settings.health_enabled) return refusal('PERMISSION_DENIED', 'Health sync disabled');

  const now = new Date();
  const days = Math.ceil((+now - +startDate) / DAY_MS);
  const chunks = Math.max(0, Math.ceil(days / CHUNK_DAYS));
  const totalSteps = chunks + 2;
  const transaction = createSyncTransaction();
  const isWanted = importWish();
  const tell = (kind: 'sleep' | 'metrics' | 'bbt', currentStep: number, from?: Date) =>
    onProgress({
      phase: i18n.t(`health.import.phases.${kind}`),
      currentItem: i18n.t(`health.import.details.${kind}`, { date: from && formatDateShort(from) }),
      ...{ currentStep, totalSteps },
    });
  try {
    await healthService.beginRun();
    if (healthService.readFailure) throw healthService.readFailure;
    for (let chunk = 0; settings.sync_sleep && chunk < chunks; chunk++) {
      const from = addDays(startDate, chunk * CHUNK_DAYS);
      tell('sleep', chunk + 1, from);
      const nights = Array.from({ length: CHUNK_DAYS }, (_, day) => addDays(from, day));
      const stored = rowsBy(await storage.getDailySleeps(), 'athlete_id', athleteId);
      const known = new Set(stored.map(({ date }) => date));
      result.sleepRecords += await importNights(
        nights.filter((day) => day <= now && !known.has(toDateString(day))),
        { athleteId, userId, transaction, isWanted },
      );
      if (transaction.failure || isOver(transaction)) break;
    }
    tell('metrics', chunks + 1);
    await syncFitnessMetrics(athleteId, userId, startDate, transaction);
    result.fitnessMetrics = transaction.fitnessMetricIds.length;
    if (settings.sync_bbt && hasCycleConsent()) {
      tell('bbt', chunks + 2);
      result.bbtRecords = await syncBbtData(athleteId, startDate, transaction);
    }
    if (transaction.failure) throw transaction.failure;
    transaction.committed = true;
    logger.info('[HistoricalImport] Import complete', result);
    const { unreadNights } = transaction;
    return { ...result, ...(unreadNights.length > 0 && { unreadNights }) };
  } catch (failure) {
    const error = asHealthSyncError(failure);
    logger.error('[HistoricalImport] Import failed:', error);
    reportUncommittedImport(transaction);
    return { ...result, error };
  }
}
