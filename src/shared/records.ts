/** What another user's record may be used for. */
export type SharePermission = 'view' | 'edit';

/** The fields that every synchronised record has, with the server's names everywhere. */
export interface SyncedRecord {
  /** A random UUID, made on the device. */
  id: string;
  /** A local change waits for the server to take it. */
  is_dirty: boolean;
  /** When the server last took the record; null after every local change. */
  synced_at: string | null;
  created_at?: string;
  updated_at?: string;
  /** Only on rows from the server: the record is gone there and leaves the device too. */
  deleted_at?: string | null;
  /** The three say who shared the record with the user; only the server writes them. */
  is_shared?: boolean;
  shared_permission?: SharePermission | null;
  owner_name?: string | null;
  /** The server's change stamp; devices keep it with the row and send it back. */
  revision?: number;
}
