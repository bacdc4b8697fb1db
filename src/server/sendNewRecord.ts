import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { SyncedRecord } from '@/shared/records';
import { syncManager } from './syncManager';

type List = 'athletes' | 'events' | 'teams' | 'equipment';

/** The server can do nothing with a record that it has never seen. */
export async function sendNewRecord(list: List, id: string): Promise<void> {
  const records: readonly SyncedRecord[] = useStore.getState()[list];
  const [record] = rowsBy(records, 'id', id);
  if (record && record.revision === undefined) await syncManager.forceSync();
}
