import type { SyncConflict } from '@/shared/syncConflict';

export interface SyncOptions {
  /** Ask for everything, as if this device had never synchronised. */
  fullPull?: boolean;
  /** The user exports data, and the server may answer more slowly. */
  exportMode?: boolean;
}

export interface SyncResult {
  /** Every batch was exchanged and merged. */
  success: boolean;
  /** What the server did not take and the user, or a rule, has to decide. */
  conflicts: SyncConflict[];
}
