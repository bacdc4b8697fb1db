import type { RecordType } from 'react-native-health-connect';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { addDays, toDateString } from '@/shared/days';
import { logger } from '@/shared/logger';
import type { MetricType } from '../model/fitnessMetric';
import type { HealthSettings } from '../model/healthSettings';
import { healthService } from '../store/healthService';
import { syncBbtData } from './syncBbtData';
import {
  asHealthSyncError,
  beginSyncFor,
  checkAvailability,
  createSyncTransaction,
  DEFAULT_SLEEP_DAYS_BACK,
  type HealthSyncError,
  isOver,
  markDataTypeSynced,
  noteSyncStart,
  reportUncommittedImport,
  setLastSyncError,
  shouldSyncDataType,
} from './syncEngine';
import { importedMetrics, syncFitnessMetrics } from './syncFitnessMetrics';
import { syncSleepData } from './syncSleepData';

export interface HealthSyncResult {
  sleepRecords: number;
  bbtRecords: number;
  /** Days of nights that the store can't read; left out where there are none. */
  unreadNights?: readonly string[];
  /** Nothing waits for a confirmation any more. */
  pendingMetrics: 0;
  skipped?: 'no_consent' | 'interval_not_reached' | 'already_running' | 'not_available';
  error?: HealthSyncError;
}

const nothing: HealthSyncResult = { sleepRecords: 0, bbtRecords: 0, pendingMetrics: 0 };

/** Imports what is due of an athlete's health data; `since` is the day from which everything is wanted. */
export async function runHealthSync(
  athleteId: string,
  userId: string,
  force = false,
  since?: string | null,
): Promise<HealthSyncResult> {
  if (!athleteId || !userId) {
    logger.warn('[HealthSync] runHealthSync called with invalid parameters');
    return nothing;
  }
  const { hasHealthConsent, hasCycleConsent, getSleepForDate } = useStore.getState();
  if (!hasHealthConsent()) return { ...nothing, skipped: 'no_consent' };
  beginSyncFor(userId, athleteId);
  const isSleepDue = shouldSyncDataType('sleep', force);
  const due = {
    sleep: isSleepDue || !getSleepForDate(athleteId, toDateString(new Date())),
    fitnessMetrics: shouldSyncDataType('fitnessMetrics', force),
    bbt: hasCycleConsent() && shouldSyncDataType('bbt', force),
  };
  if (!due.sleep && !due.fitnessMetrics && !due.bbt) {
    return { ...nothing, skipped: 'interval_not_reached' };
  }
  const { isHealthSyncing, setIsHealthSyncing } = useStore.getState();
  if (isHealthSyncing) return { ...nothing, skipped: 'already_running' };
  setIsHealthSyncing(true);
  try {
    // A run that may read nothing would note everything as read.
    const { health_enabled } = await storage.getHealthSettings();
    if (!health_enabled || !(await checkAvailability()) || !(await knowsOtherDevices())) {
      return { ...nothing, skipped: 'not_available' };
    }
    noteSyncStart(Date.now());
    return await run({ athleteId, userId, force, since, due, isSleepDue });
  } finally {
    setIsHealthSyncing(false);
  }
}

/** Before the first synchronisation it isn't known here what was corrected or deleted elsewhere. */
async function knowsOtherDevices(): Promise<boolean> {
  if ((await storage.getOfflineOnlyMode()) || (await storage.getLastSync())) return true;
  await syncManager.forceSync();
  return (await storage.getLastSync()) !== null;
}

interface Run {
  athleteId: string;
  userId: string;
  force: boolean;
  since?: string | null;
  due: { sleep: boolean; fitnessMetrics: boolean; bbt: boolean };
  /** False when only today's night is missing. */
  isSleepDue: boolean;
}

async function run({ athleteId, userId, force, since, due, isSleepDue }: Run) {
  const transaction = createSyncTransaction();
  const startedAt = new Date().toISOString();
  const settings = await storage.getHealthSettings();
  const done = force ? [] : await doneKinds(athleteId);
  const outcome = { ...nothing };
  const complete: string[] = [];
  /** Whether the step could read all that it wanted. */
  const step = async (kinds: readonly string[], work: () => Promise<void>) => {
    if (isOver(transaction)) return false;
    const failure = transaction.failure;
    transaction.failure = null;
    await work();
    const isComplete = transaction.failure === null && transaction.isSignedIn();
    if (isComplete) complete.push(...kinds);
    transaction.failure = failure ?? transaction.failure;
    return isComplete;
  };
  try {
    await healthService.beginRun();
    if (settings.health_enabled && healthService.readFailure) {
      // The connect button comes back with it.
      await storage.updateHealthSettings({ health_connected_at: null });
      throw healthService.readFailure;
    }
    const readable = (kinds: readonly string[]) => kinds.filter((kind) => isOn(settings, kind));
    if (due.sleep) {
      const isComplete = await step(isSleepDue ? readable(['sleep']) : [], async () => {
        const start = isSleepDue
          ? (startOf(settings.last_sleep_sync, done.includes('sleep'), since) ??
            DEFAULT_SLEEP_DAYS_BACK)
          : 2;
        outcome.sleepRecords = await syncSleepData(athleteId, userId, start, transaction);
      });
      if (isSleepDue && isComplete) {
        markDataTypeSynced('sleep');
        await storage.updateHealthSettings({ last_sleep_sync: startedAt });
      }
    }
    if (due.fitnessMetrics) {
      let isComplete = true;
      for (const kind of metricKinds) {
        const start = startOf(settings.last_metrics_check, done.includes(kind), since);
        const isRead = await step(readable([kind]), async () => {
          await syncFitnessMetrics(athleteId, userId, start, transaction, [kind]);
        });
        isComplete &&= isRead;
      }
      if (isComplete) {
        markDataTypeSynced('fitnessMetrics');
        await storage.updateHealthSettings({ last_metrics_check: startedAt });
      }
    }
    if (due.bbt) {
      const isComplete = await step(readable(['bbt']), async () => {
        const start = startOf(settings.last_metrics_check, done.includes('bbt'), since);
        outcome.bbtRecords = await syncBbtData(athleteId, start, transaction);
      });
      if (isComplete) markDataTypeSynced('bbt');
    }
    if (transaction.failure) throw transaction.failure;
    transaction.committed = true;
    logger.info('[HealthSync] Sync complete:', outcome);
    const { unreadNights } = transaction;
    return { ...outcome, ...(unreadNights.length > 0 && { unreadNights }) };
  } catch (failure) {
    const error = asHealthSyncError(failure);
    if (!transaction.isSignedIn()) return { ...outcome, error };
    setLastSyncError(error);
    logger.error('[HealthSync] Sync failed:', error);
    reportUncommittedImport(transaction);
    return { ...outcome, error };
  } finally {
    if (complete.length > 0 && transaction.isSignedIn()) {
      await noteComplete(settings, athleteId, complete);
    }
  }
}

const metricKinds = Object.keys(importedMetrics) as MetricType[];

const kinds: Record<string, { setting: keyof HealthSettings; record: RecordType }> = {
  ...importedMetrics,
  sleep: { setting: 'sync_sleep', record: 'SleepSession' },
  bbt: { setting: 'sync_bbt', record: 'BasalBodyTemperature' },
};

/** Whether a kind is switched on, and not known to be refused. */
function isOn(settings: HealthSettings, kind: string): boolean {
  const { setting, record } = kinds[kind]!;
  const isAllowed = kind !== 'bbt' || useStore.getState().hasCycleConsent();
  return isAllowed && settings[setting] === true && healthService.mayRead(record);
}

/** Earlier versions named no athlete: what they noted is read once more. */
const noteOf = (kind: string, athleteId: string) => `${kind} ${athleteId}`;

/** What was read completely for this athlete: after a change of the profile the new one has nothing of it yet. */
async function doneKinds(athleteId: string): Promise<string[]> {
  const noted = await storage.getImportedHealthKinds();
  return Object.keys(kinds).filter((kind) => noted.includes(noteOf(kind, athleteId)));
}

/** A kind that was off or refused in between begins anew from the start when it comes back. */
async function noteComplete(
  settings: HealthSettings,
  athleteId: string,
  complete: readonly string[],
): Promise<void> {
  const before = await doneKinds(athleteId);
  const isStillOn = (kind: string) => before.includes(kind) && isOn(settings, kind);
  const known = Object.keys(kinds).filter((kind) => complete.includes(kind) || isStillOn(kind));
  await storage.setImportedHealthKinds(known.map((kind) => noteOf(kind, athleteId)));
}

/** What was read completely once needs only the last month: watches hand in late, and days grow. */
function startOf(lastRead: string | null, isKnown: boolean, since?: string | null) {
  const monthAgo = (day: string | Date) => addDays(new Date(day), -DEFAULT_SLEEP_DAYS_BACK);
  if (lastRead && isKnown) return monthAgo(lastRead);
  return since ? new Date(Math.min(Date.parse(since), +monthAgo(new Date()))) : undefined;
}
