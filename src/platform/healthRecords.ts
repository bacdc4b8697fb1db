import {
  ExerciseSegmentType,
  ExerciseType,
  SdkAvailabilityStatus,
  SleepStageType,
} from 'react-native-health-connect/lib/module/constants';
import { countRecordsOnce } from '@/shared/countOnce';
import { groupBy } from '@/shared/groupBy';
import type { HealthConnectClient } from './healthConnect.types';

/** One record as the client of Android's health store returns it. */
export interface StoredHealthRecord {
  recordType: string;
  time?: string;
  startTime?: string;
  endTime?: string;
  metadata?: { id?: string; dataOrigin?: string };
  [field: string]: unknown;
}

export interface GrantedTypes {
  /** The record types that may be read. */
  get: () => Promise<readonly string[]>;
  /** Asks the user; gives what may be read then. */
  request: (types: readonly string[]) => Promise<readonly string[]>;
}

interface Reading {
  timeRangeFilter: { startTime: string; endTime: string };
  dataOriginFilter?: string[];
  pageSize?: number;
  pageToken?: string;
}

const asPermissions = (types: readonly string[]) =>
  types.map((recordType) => ({ accessType: 'read', recordType }));

/** The totals by which workouts are read, with the unit's field. */
const totals: Record<string, (records: readonly StoredHealthRecord[]) => object> = {
  ExerciseSession: () => ({}),
  Distance: (records) => ({
    DISTANCE: { inKilometers: sumOf(records, 'distance', 'inMeters') / 1000 },
  }),
  TotalCaloriesBurned: (records) => ({
    ENERGY_TOTAL: { inKilocalories: sumOf(records, 'energy', 'inKilocalories') },
  }),
  ElevationGained: (records) => ({
    ELEVATION_GAINED_TOTAL: { inMeters: sumOf(records, 'elevation', 'inMeters') },
  }),
};

function sumOf(records: readonly StoredHealthRecord[], field: string, unit: string): number {
  return countRecordsOnce(records, (record) => Number(Object(record[field])[unit]));
}

/** Serves a list of records as the phone's health store would: for browsers, which have none, and for tests. */
export function serveHealthRecords(
  records: readonly StoredHealthRecord[],
  granted: GrantedTypes,
): HealthConnectClient {
  // Once for all: an import asks for one night after the other, among years of records.
  const timed = groupBy(
    records.map((record) => ({
      record,
      time: Date.parse(record.time ?? record.startTime ?? ''),
      origin: record.metadata?.dataOrigin ?? '',
    })),
    ({ record }) => record.recordType,
  );
  const within = async (recordType: string, { timeRangeFilter, dataOriginFilter }: Reading) => {
    if (!(await granted.get()).includes(recordType)) {
      throw new Error(`SecurityException: no permission to read ${recordType}`);
    }
    const [start, end] = [timeRangeFilter.startTime, timeRangeFilter.endTime].map(Date.parse);
    const isWanted = (origin: string) => !dataOriginFilter || dataOriginFilter.includes(origin);
    return (timed.get(recordType) ?? [])
      .filter(({ time, origin }) => time >= start! && time < end! && isWanted(origin))
      .map(({ record }) => record);
  };
  const client = {
    SdkAvailabilityStatus,
    SleepStageType,
    ExerciseType,
    ExerciseSegmentType,
    initialize: async () => true,
    getSdkStatus: async () => SdkAvailabilityStatus.SDK_AVAILABLE,
    getGrantedPermissions: async () => asPermissions(await granted.get()),
    requestPermission: async (wanted: { recordType: string }[]) =>
      asPermissions(await granted.request(wanted.map(({ recordType }) => recordType))),
    openHealthConnectSettings: () => {},
    readRecords: async (recordType: string, reading: Reading) => {
      const found = await within(recordType, reading);
      const start = Number(reading.pageToken ?? 0);
      const next = start + (reading.pageSize ?? 1000);
      return {
        records: found.slice(start, next),
        pageToken: next < found.length ? String(next) : undefined,
      };
    },
    aggregateRecord: async ({ recordType, ...reading }: Reading & { recordType: string }) =>
      totals[recordType]?.(await within(recordType, reading)) ?? {},
  };
  // Its types tell each kind of record apart, and a list does not.
  return client as unknown as HealthConnectClient;
}
