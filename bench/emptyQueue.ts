import { storage } from '@/data/storage/storage';

/** As if all edits had reached the server. */
export async function emptyQueue(): Promise<void> {
  await storage.removePendingChanges(await storage.getPendingChanges());
}
