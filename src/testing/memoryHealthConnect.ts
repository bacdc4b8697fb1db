import type { HealthConnect, HealthConnectClient } from '@/platform/healthConnect.types';
import { type StoredHealthRecord, serveHealthRecords } from '@/platform/healthRecords';

let client: HealthConnectClient | 'missing' = 'missing';

/** Stands in for the device's health store: none until a test fills it. */
export const healthConnect: HealthConnect = { client: () => client };

/** With everything allowed, or only the record types named. `change` lays over single operations. */
export function fillHealthStore(
  records: readonly StoredHealthRecord[],
  types: readonly string[] = [...new Set(records.map(({ recordType }) => recordType))],
  change: object = {},
): void {
  const allowed = async () => types;
  client = { ...serveHealthRecords(records, { get: allowed, request: allowed }), ...change };
}

export function removeHealthStore(): void {
  client = 'missing';
}
