import { storage } from '@/data/storage/storage';
import { sameSession } from '@/server/auth/sameSession';
import { addDays } from '@/shared/days';
import { logger } from '@/shared/logger';
import { healthService } from '../store/healthService';

/** The kinds that are imported by themselves, each as often as it changes. */
export type HealthSyncDataType = 'sleep' | 'fitnessMetrics' | 'bbt';

const HOUR_MS = 3_600_000;

export const SYNC_INTERVALS_MS: Record<HealthSyncDataType, number> = {
  sleep: HOUR_MS,
  fitnessMetrics: 4 * HOUR_MS,
  bbt: 12 * HOUR_MS,
};
export const MIN_SYNC_INTERVAL_MS = HOUR_MS / 4;
export const MAX_RETRIES = 3;
export const RETRY_BASE_DELAY_MS = 1000;
export const AVAILABILITY_CACHE_TTL_MS = 300_000;
const AVAILABILITY_TIMEOUT_MS = 5000;
/** Of a failure, which may be over soon. */
const FAILURE_CACHE_TTL_MS = 60_000;
export const DEFAULT_SLEEP_DAYS_BACK = 30;
export const MAX_SLEEP_DAYS_BACK = 730;

/** Neither to come nor too long ago to be asked for. */
export function isValidSyncDate(date: Date): boolean {
  const now = new Date();
  return date <= now && date >= addDays(now, -MAX_SLEEP_DAYS_BACK);
}

export const HealthSyncErrorType = {
  PERMISSION_DENIED: 'PERMISSION_DENIED',
  NETWORK_ERROR: 'NETWORK_ERROR',
  SERVICE_UNAVAILABLE: 'SERVICE_UNAVAILABLE',
  STORAGE_ERROR: 'STORAGE_ERROR',
  DATA_ERROR: 'DATA_ERROR',
  UNKNOWN: 'UNKNOWN',
} as const;
export type HealthSyncErrorType = keyof typeof HealthSyncErrorType;

export interface HealthSyncError {
  type: HealthSyncErrorType;
  message: string;
  recoverable: boolean;
  originalError?: unknown;
}

/** What one run has written so far. */
export interface HealthSyncTransaction {
  sleepRecordIds: string[];
  fitnessMetricIds: string[];
  bbtRecordIds: string[];
  committed: boolean;
  /** False once the user has signed out: nothing of the run may reach the next one. */
  isSignedIn: () => boolean;
  /** The first thing that could not be read. What was written stays, but the import is not complete. */
  failure: HealthSyncError | null;
  /** Days of nights that the store can't read, while it reads others: no import will ever bring them. */
  unreadNights: string[];
}

const neverSynced = { sleep: 0, fitnessMetrics: 0, bbt: 0 };

/** Of this process alone. */
const state = {
  /** Whose data came last, and into whose profile. */
  run: '',
  syncedAt: { ...neverSynced },
  startedAt: 0,
  availability: null as { available: boolean; timestamp: number; lastsMs: number } | null,
  lastError: null as HealthSyncError | null,
};

const errorKinds: [
  type: HealthSyncErrorType,
  words: RegExp,
  message: string,
  isRecoverable: boolean,
][] = [
  // It must wait for the store's next hours: more questions only make it longer.
  ['SERVICE_UNAVAILABLE', /quota|rate limit/, 'Health service is not available', false],
  [
    'PERMISSION_DENIED',
    /permission|denied|unauthorized/,
    'Health permissions were denied or revoked',
    false,
  ],
  ['NETWORK_ERROR', /network|connection|timeout/, 'Network error occurred during sync', true],
  [
    'SERVICE_UNAVAILABLE',
    /unavailable|not available|sdk/,
    'Health service is not available',
    false,
  ],
  ['STORAGE_ERROR', /storage|async|persist/, 'Failed to save health data', true],
];

export function categorizeError(failure: unknown): HealthSyncError {
  const text = failure instanceof Error ? failure.message : String(failure);
  const kind = errorKinds.find(([, words]) => words.test(text.toLowerCase()));
  const [type, , message, recoverable] = kind ?? ['UNKNOWN', null, text, true];
  return {
    type,
    message: message || 'An unknown error occurred',
    recoverable,
    originalError: failure,
  };
}

export function isHealthSyncError(value: unknown): value is HealthSyncError {
  const { type, message, recoverable } = Object(value) as Partial<HealthSyncError>;
  return message !== undefined && recoverable !== undefined && type! in HealthSyncErrorType;
}

export const asHealthSyncError = (failure: unknown): HealthSyncError =>
  isHealthSyncError(failure) ? failure : categorizeError(failure);

export async function checkAvailability(): Promise<boolean> {
  const now = Date.now();
  const cached = state.availability;
  if (cached && now - cached.timestamp < cached.lastsMs) return cached.available;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<never>((_, reject) => {
    const fail = () => reject(new Error('Health availability check timed out'));
    timer = setTimeout(fail, AVAILABILITY_TIMEOUT_MS);
  });
  try {
    const available = await Promise.race([healthService.isAvailable(), limit]);
    state.availability = { available, timestamp: now, lastsMs: AVAILABILITY_CACHE_TTL_MS };
    return available;
  } catch (error) {
    logger.error('[HealthSync] Availability check failed:', (error as Error).message);
    state.availability = { available: false, timestamp: now, lastsMs: FAILURE_CACHE_TTL_MS };
    return false;
  } finally {
    clearTimeout(timer);
  }
}

/** Fails with a `HealthSyncError`. */
export async function withRetry<Result>(
  operation: () => Promise<Result>,
  label: string,
  attempts = MAX_RETRIES,
): Promise<Result> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await operation();
    } catch (failure) {
      const error = asHealthSyncError(failure);
      if (!error.recoverable || attempt >= attempts) throw error;
      const delay = RETRY_BASE_DELAY_MS * 2 ** (attempt - 1);
      logger.warn(
        `[HealthSync] ${label} failed (attempt ${attempt}/${attempts}), retrying in ${delay}ms...`,
      );
      await new Promise((resolve) => setTimeout(resolve, delay));
    }
  }
}

/**
 * The store's readers give nothing when they fail: this tells a failure from a day without data, and tries
 * again where that may help.
 */
export function readStore<Result>(
  read: () => Promise<Result>,
  label: string,
  attempts?: number,
): Promise<Result> {
  const readOnce = async () => {
    healthService.readFailure = null;
    const result = await read();
    if (healthService.readFailure !== null) throw healthService.readFailure;
    return result;
  };
  return withRetry(readOnce, label, attempts);
}

/** Goes on with the given one, whatever that lacks. */
export const createSyncTransaction = (
  begun: Partial<HealthSyncTransaction> = {},
): HealthSyncTransaction =>
  Object.assign(begun, {
    sleepRecordIds: [],
    fitnessMetricIds: [],
    bbtRecordIds: [],
    committed: false,
    isSignedIn: sameSession(),
    failure: null,
    unreadNights: [],
    ...begun,
  });

/** Whether the store refuses all further reads for now, or nobody wants them any more. */
export const isOver = ({ failure, isSignedIn }: HealthSyncTransaction) =>
  failure?.type === 'SERVICE_UNAVAILABLE' || !isSignedIn();

export function reportUncommittedImport(
  transaction: Pick<
    HealthSyncTransaction,
    'sleepRecordIds' | 'fitnessMetricIds' | 'bbtRecordIds' | 'committed'
  >,
): void {
  const { sleepRecordIds, fitnessMetricIds, bbtRecordIds, committed } = transaction;
  const count = sleepRecordIds.length + fitnessMetricIds.length + bbtRecordIds.length;
  if (committed || count === 0) return;
  logger.warn(
    `[HealthSync] Sync failed after importing ${count} record(s); keeping them locally — they stay queued as pending changes and will upload on the next successful sync`,
  );
}

export function shouldSyncDataType(type: HealthSyncDataType, force = false): boolean {
  // The phone's clock may have been set back since.
  return force || Math.abs(Date.now() - state.syncedAt[type]) >= SYNC_INTERVALS_MS[type];
}

export function markDataTypeSynced(type: HealthSyncDataType): void {
  state.syncedAt[type] = Date.now();
}

export function noteSyncStart(startedAt: number): void {
  state.startedAt = startedAt;
  state.lastError = null;
}

export const getLastSyncError = (): HealthSyncError | null => state.lastError;
export function setLastSyncError(error: HealthSyncError): void {
  state.lastError = error;
}

export const getHealthSource = () => 'health_connect' as const;

export async function shouldSync(): Promise<boolean> {
  try {
    const { health_enabled } = await storage.getHealthSettings();
    return health_enabled && Math.abs(Date.now() - state.startedAt) >= MIN_SYNC_INTERVAL_MS;
  } catch (error) {
    logger.error('[HealthSync] shouldSync error:', error);
    return false;
  }
}

/** When another user's data came last, or another profile's, says nothing about these. */
export function beginSyncFor(userId: string, athleteId: string): void {
  const run = `${userId} ${athleteId}`;
  if (state.run !== run) resetSyncState();
  state.run = run;
}

export function resetSyncState(): void {
  Object.assign(state, {
    syncedAt: { ...neverSynced },
    startedAt: 0,
    availability: null,
    lastError: null,
  });
}

export function resetSyncTimeForType(type: HealthSyncDataType): void {
  state.syncedAt[type] = 0;
}

export function clearAvailabilityCache(): void {
  state.availability = null;
}
