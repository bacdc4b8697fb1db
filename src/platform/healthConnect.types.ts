import type * as Client from 'react-native-health-connect';

type Operation =
  | 'initialize'
  | 'getSdkStatus'
  | 'requestPermission'
  | 'getGrantedPermissions'
  | 'readRecords'
  | 'aggregateRecord'
  | 'openHealthConnectSettings';

type Enumeration =
  'SdkAvailabilityStatus' | 'SleepStageType' | 'ExerciseType' | 'ExerciseSegmentType';

/** The phone's store of health records, in its client's own words. */
export type HealthConnectClient = Pick<typeof Client, Operation | Enumeration>;

export interface HealthConnect {
  /** Asked each time. */
  client(): HealthConnectClient | 'missing';
  /** In browsers alone: records that the user has as a file stand for the store. Null when they cancel. */
  openFile?(): Promise<'opened' | 'unreadable' | null>;
}
