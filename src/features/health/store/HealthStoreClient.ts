import type {
  AggregateResultRecordType,
  RecordResult,
  RecordType,
} from 'react-native-health-connect';
import { i18n } from '@/i18n';
import { healthConnect } from '@/platform/healthConnect';
import type { HealthConnectClient } from '@/platform/healthConnect.types';
import { logger } from '@/shared/logger';
import type { HealthStoreStatus } from './healthStoreTypes';

/** All that is asked for at once; the user may grant any of them. */
export const HEALTH_READ_PERMISSIONS = (
  [
    'SleepSession',
    'Weight',
    'Vo2Max',
    'RestingHeartRate',
    'HeartRateVariabilityRmssd',
    'HeartRate',
    'ExerciseSession',
    'Distance',
    'ElevationGained',
    'TotalCaloriesBurned',
    'ActiveCaloriesBurned',
    'BasalBodyTemperature',
    'OxygenSaturation',
    'RespiratoryRate',
    'Steps',
    'BodyFat',
  ] as const
).map((recordType) => ({ accessType: 'read' as const, recordType }));

/** Without them nothing can be read in the background, nor what is older than 30 days before the first grant. */
const furtherPermissions = [
  { accessType: 'read', recordType: 'BackgroundAccessPermission' },
  { accessType: 'read', recordType: 'ReadHealthDataHistory' },
] as const;

const readable = new Set<string>(HEALTH_READ_PERMISSIONS.map(({ recordType }) => recordType));

const permissionKinds = {
  sleep: 'SleepSession',
  weight: 'Weight',
  vo2max: 'Vo2Max',
  restingHeartRate: 'RestingHeartRate',
  hrv: 'HeartRateVariabilityRmssd',
  workouts: 'ExerciseSession',
  oxygenSaturation: 'OxygenSaturation',
  respiratoryRate: 'RespiratoryRate',
  steps: 'Steps',
  activeCalories: 'ActiveCaloriesBurned',
  bodyFatPercentage: 'BodyFat',
} as const;

type PermissionState = 'granted' | 'denied' | 'notDetermined';
type HealthPermissions = Record<keyof typeof permissionKinds, PermissionState>;

const PAGE_SIZE = 1000;
const MAX_PAGES = 50;
const DAY_MS = 86_400_000;

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** The way to the phone's health store: whether it is there, what may be read, and reading page by page. */
export class HealthStoreClient {
  private initialized = false;
  private initializationAttempted = false;
  private initializing: Promise<boolean> | null = null;
  /** The record types that may be read; undefined until a run asks. */
  private granted?: ReadonlySet<string>;
  /** What kept records from being read since `beginRun`. */
  readFailure: unknown = null;

  get client(): HealthConnectClient | null {
    const client = healthConnect.client();
    return client === 'missing' ? null : client;
  }

  isModuleLoaded(): boolean {
    if (this.client) return true;
    logger.warn('[HealthService] Native module not loaded');
    return false;
  }

  /** Callers that come together wait for one attempt. */
  initializeSDK(): Promise<boolean> {
    if (this.initialized) return Promise.resolve(true);
    this.initializing ??= this.initialize().finally(() => {
      this.initializing = null;
    });
    return this.initializing;
  }

  private async initialize(): Promise<boolean> {
    const { client } = this;
    if (!client) {
      logger.error('[HealthService] Cannot initialize - native module not loaded');
      return false;
    }
    if (this.initializationAttempted) {
      logger.warn('[HealthService] SDK initialization already attempted and failed');
      return false;
    }
    this.initializationAttempted = true;
    try {
      this.initialized = await client.initialize();
      if (!this.initialized) {
        logger.warn('[HealthService] Health Connect initialize() returned false');
      }
      return this.initialized;
    } catch (error) {
      logger.error('[HealthService] Health Connect initialization failed:', messageOf(error));
      this.initializationAttempted = false;
      return false;
    }
  }

  resetInitialization(): void {
    this.initialized = false;
    this.initializationAttempted = false;
    logger.info('[HealthService] Initialization state reset');
  }

  async isAvailable(): Promise<boolean> {
    return (await this.getDetailedStatus()).available;
  }

  async getDetailedStatus(): Promise<HealthStoreStatus> {
    const { client } = this;
    if (!client) return statusOf('error');
    try {
      const status = await client.getSdkStatus();
      logger.info('[HealthService] Health Connect SDK status:', status);
      const { SDK_AVAILABLE, SDK_UNAVAILABLE_PROVIDER_UPDATE_REQUIRED } =
        client.SdkAvailabilityStatus;
      if (status === SDK_AVAILABLE) return statusOf('available');
      return statusOf(
        status === SDK_UNAVAILABLE_PROVIDER_UPDATE_REQUIRED ? 'update_required' : 'not_installed',
      );
    } catch (error) {
      logger.error('[HealthService] getDetailedStatus error:', messageOf(error));
      return statusOf('error');
    }
  }

  /** Asks for all of them, whatever is named. True when any records may be read then. */
  async requestPermissions(_kinds?: readonly string[]): Promise<boolean> {
    const { client } = this;
    if (!client || !(await this.isAvailable()) || !(await this.initializeSDK())) {
      logger.warn('[HealthService] Cannot request permissions - SDK not available');
      return false;
    }
    try {
      const granted = await client.requestPermission([
        ...HEALTH_READ_PERMISSIONS,
        ...furtherPermissions,
      ]);
      this.granted = readableOf(granted);
      return this.granted.size > 0;
    } catch (error) {
      logger.error('[HealthService] requestPermissions error:', messageOf(error));
      this.resetInitialization();
      return false;
    }
  }

  async getPermissions(): Promise<HealthPermissions> {
    const granted = this.initialized ? await this.grantedTypes() : null;
    const stateOf = (type: string): PermissionState => {
      if (!granted) return 'notDetermined';
      return granted.has(type) ? 'granted' : 'denied';
    };
    return Object.fromEntries(
      Object.entries(permissionKinds).map(([kind, type]) => [kind, stateOf(type)]),
    ) as HealthPermissions;
  }

  /** Whether the store answers while no screen of the app is open. */
  async canReadInBackground(): Promise<boolean> {
    if (!(await this.initializeSDK())) return false;
    try {
      const granted = await this.client!.getGrantedPermissions();
      return granted.some(({ recordType }) => recordType === 'BackgroundAccessPermission');
    } catch {
      return false;
    }
  }

  /** Null when the store doesn't tell. */
  async grantedTypes(): Promise<ReadonlySet<string> | null> {
    try {
      return readableOf((await this.client?.getGrantedPermissions()) ?? []);
    } catch (error) {
      logger.error('[HealthService] getPermissions error:', messageOf(error));
      return null;
    }
  }

  /** What can't be read from now on is noted in `readFailure`, or it would look like days without data. */
  async beginRun(): Promise<void> {
    this.readFailure = null;
    const granted = (await this.initializeSDK()) ? await this.grantedTypes() : null;
    // Not before: another run may be reading meanwhile.
    this.granted = granted ?? undefined;
    if (granted?.size === 0) {
      this.readFailure = new Error('Health permissions were denied or revoked');
    }
  }

  /** False, too, for what the user is known to have refused. */
  async canRead(type: RecordType): Promise<boolean> {
    if (!this.client || !(await this.initializeSDK())) return false;
    return this.mayRead(type);
  }

  /** As far as the run knows. */
  mayRead(type: RecordType): boolean {
    return this.granted?.has(type) ?? true;
  }

  noteFailure(reader: string, error: unknown): void {
    logger.error(`[HealthService] ${reader} error:`, error);
    this.readFailure ??= error;
  }

  /** The one read that fails towards its caller. */
  async readAllRecords<Type extends RecordType>(
    recordType: Type,
    startTime: string,
    endTime: string,
    dataOrigin?: string,
  ): Promise<RecordResult<Type>[]> {
    const { client } = this;
    if (!client) return [];
    const records: RecordResult<Type>[] = [];
    let pageToken: string | undefined;
    for (let pagesRead = 1; pagesRead <= MAX_PAGES; pagesRead++) {
      const page = await client.readRecords(recordType, {
        timeRangeFilter: { operator: 'between', startTime, endTime },
        ...(dataOrigin && { dataOriginFilter: [dataOrigin] }),
        pageSize: PAGE_SIZE,
        pageToken,
      });
      records.push(...page.records);
      pageToken = page.pageToken || undefined;
      if (!pageToken) return records;
    }
    logger.warn('[HealthService Android] readAllRecords hit page cap; data may be truncated', {
      recordType,
      pagesRead: MAX_PAGES,
      recordsRead: records.length,
    });
    return records;
  }

  /** Part by part, so that the cap of pages can't cut off the newest; each record once. */
  async readInParts<Type extends RecordType>(
    type: Type,
    start: Date,
    end: Date,
    days = 30,
  ): Promise<RecordResult<Type>[]> {
    const records = new Map<string, RecordResult<Type>>();
    for (let from = +start; from < +end; from += days * DAY_MS) {
      const to = Math.min(from + days * DAY_MS, +end);
      const part = await this.readAllRecords(
        type,
        new Date(from).toISOString(),
        new Date(to).toISOString(),
      );
      for (const record of part) {
        const id = (record.metadata as { id?: string } | undefined)?.id;
        records.set(id || JSON.stringify(record), record);
      }
    }
    return [...records.values()];
  }

  /** Undefined where the store has no total. */
  async total<Type extends AggregateResultRecordType>(
    recordType: Type,
    startTime: string,
    endTime: string,
  ) {
    return this.client?.aggregateRecord({
      recordType,
      timeRangeFilter: { operator: 'between', startTime, endTime },
    });
  }
}

function readableOf(permissions: readonly { accessType: string; recordType: string }[]) {
  return new Set(
    permissions
      .filter(({ accessType, recordType }) => accessType === 'read' && readable.has(recordType))
      .map(({ recordType }) => recordType),
  );
}

const statusOf = (status: HealthStoreStatus['status']): HealthStoreStatus => ({
  available: status === 'available',
  status,
  message: i18n.t(`health.storeStatus.${status}`),
});
