import { storage } from '@/data/storage/storage';
import { addDays, toDateString } from '@/shared/days';
import { logger } from '@/shared/logger';
import type { DailySleep } from '../model/dailySleep';
import { healthService } from '../store/healthService';
import type { SleepAnalysis } from '../store/healthStoreTypes';
import { importWish } from './importWish';
import {
  createSleepRecord,
  hasSleepChangedSignificantly,
  SLEEP_HOURS_CHANGE_THRESHOLD_MIN,
} from './sleepRecords';
import {
  asHealthSyncError,
  checkAvailability,
  createSyncTransaction,
  DEFAULT_SLEEP_DAYS_BACK,
  type HealthSyncTransaction,
  MAX_RETRIES,
  MAX_SLEEP_DAYS_BACK,
  readStore,
  setLastSyncError,
} from './syncEngine';

/** So many nights are written in one step. */
const NIGHTS_AT_ONCE = 30;

const renewedFields = [
  'sleep_hours',
  'sleep_quality',
  'bedtime',
  'wake_time',
  'deep_sleep_minutes',
  'rem_sleep_minutes',
  'light_sleep_minutes',
  'awake_minutes',
] as const;

const hasStages = (night: DailySleep) =>
  night.deep_sleep_minutes != null || night.rem_sleep_minutes != null;

/** A night only grows: an import may find a part of it. What a phone noted gives way to what the watch hands in. */
function hasGrown(stored: DailySleep, read: DailySleep): boolean {
  if (hasStages(stored) !== hasStages(read)) return hasStages(read);
  return (read.sleep_hours - stored.sleep_hours) * 60 > SLEEP_HOURS_CHANGE_THRESHOLD_MIN;
}

const renewIf =
  (hasChanged: typeof hasGrown) =>
  (stored: DailySleep, read: DailySleep): Partial<DailySleep> | null =>
    stored.date === read.date && hasChanged(stored, read)
      ? Object.fromEntries(renewedFields.map((field) => [field, read[field]]))
      : null;

/** Nights from today back to the start, or so many. Gives how many were new or changed. */
export async function syncSleepData(
  athleteId: string,
  userId: string,
  from: number | Date = DEFAULT_SLEEP_DAYS_BACK,
  begun?: Partial<HealthSyncTransaction>,
  refreshes = false,
): Promise<number> {
  const transaction = createSyncTransaction(begun);
  if (!athleteId || !userId) {
    logger.warn('[HealthSync] syncSleepData called with invalid parameters');
    return 0;
  }
  const isWanted = importWish();
  const settings = await storage.getHealthSettings();
  if (!settings.health_enabled || !settings.sync_sleep || !(await checkAvailability())) return 0;

  const today = new Date();
  const requested = from instanceof Date ? daysSince(from, today) : from;
  const count = Math.min(MAX_SLEEP_DAYS_BACK, Math.max(1, requested));
  const days = Array.from({ length: count }, (_, back) => addDays(today, -back));
  let total = 0;
  for (
    let start = 0;
    start < days.length && !transaction.failure && transaction.isSignedIn();
    start += NIGHTS_AT_ONCE
  ) {
    const part = days.slice(start, start + NIGHTS_AT_ONCE);
    total += await importNights(part, { athleteId, userId, transaction, isWanted, refreshes });
  }
  return total;
}

/** Of a night to come the store knows nothing: only one that reads no sleep at all fails at it. */
async function readsOtherNights(): Promise<boolean> {
  try {
    const toCome = addDays(new Date(), 2);
    await readStore(() => healthService.analyzeSleepForDate(toCome), 'analyzeSleepForDate', 1);
    return true;
  } catch {
    return false;
  }
}

/** Every calendar day that the time touches, today included. */
function daysSince(start: Date, today: Date): number {
  const midnight = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
  return Math.round((midnight(today) - midnight(start)) / 86_400_000) + 1;
}

interface NightImport {
  athleteId: string;
  userId: string;
  transaction: HealthSyncTransaction;
  isWanted: ReturnType<typeof importWish>;
  /** All that differs counts, also where a night was corrected to a shorter one. */
  refreshes?: boolean;
}

/**
 * In one read, since the store answers only so many of them. Where it fails, its halves tell which nights it is.
 * What can't be read is noted in the transaction.
 */
async function readNights(
  days: readonly Date[],
  transaction: HealthSyncTransaction,
): Promise<SleepAnalysis[]> {
  if (days.length === 0 || transaction.failure || !transaction.isSignedIn()) return [];
  const key = toDateString(days[0]!);
  const isOne = days.length === 1;
  try {
    return await readStore(
      () => healthService.analyzeNights(days),
      `analyzeNights(${key})`,
      isOne ? MAX_RETRIES : 1,
    );
  } catch (failure) {
    if (!transaction.isSignedIn()) return [];
    const error = asHealthSyncError(failure);
    if (error.recoverable && !isOne) {
      const middle = Math.ceil(days.length / 2);
      const firstHalf = await readNights(days.slice(0, middle), transaction);
      return [...firstHalf, ...(await readNights(days.slice(middle), transaction))];
    }
    logger.error(`[HealthSync] Error syncing sleep for ${key}:`, error);
    if (error.recoverable && (await readsOtherNights())) transaction.unreadNights.push(key);
    else transaction.failure ??= error;
    return [];
  }
}

/** Reads these nights and writes them in one step. */
export async function importNights(
  days: readonly Date[],
  { athleteId, userId, transaction, isWanted, refreshes }: NightImport,
): Promise<number> {
  const nights = (await readNights(days, transaction))
    .filter(({ totalSleepHours }) => totalSleepHours > 0)
    .map((night) => createSleepRecord(night, athleteId, userId));
  if (nights.length === 0) return 0;
  try {
    const dailySleeps = renewIf(refreshes ? hasSleepChangedSignificantly : hasGrown);
    const options = { isWanted, renew: { dailySleeps } };
    const written = await storage.importHealthRecords({ dailySleeps: nights }, options);
    transaction.sleepRecordIds.push(...(written?.created ?? []));
    return written ? written.created.length + written.updated : 0;
  } catch (failure) {
    logger.error('[HealthSync] Failed to save sleep records:', failure);
    setLastSyncError({
      type: 'STORAGE_ERROR',
      message: 'Failed to save sleep records',
      recoverable: true,
      originalError: failure,
    });
    throw failure;
  }
}
