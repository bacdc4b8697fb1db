/*
 * Compares a whole first sync, from an empty store to records that are in the app's state, with a
 * bare request to the same endpoint. Both use the token from one login, and the client is emptied
 * and signed in again as preparation, outside the measured work.
 */
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { syncService } from '@/server/sync/syncService';
import { compare, type Result } from './timing';

/** Runs in a browser whose page the backend serves, signed in as somebody with a squad's records. */
export async function run(email: string, password: string): Promise<Result> {
  const { token, user } = await apiClient.login(email, password);
  const request = { request_id: 'bench', last_synced_at: null, changes: {} };
  return compare({
    name: 'First pull of the squad, against downloading and parsing the same answer',
    aim: 1.5,
    rounds: 5,
    // The token and the user are set after the logout, so that the logout can't undo them.
    prepare: async () => {
      await storage.clearAll();
      useStore.getState().logout();
      apiClient.setToken(token);
      useStore.getState().setUser(user);
    },
    measured: async () => {
      const { success } = await syncService.sync();
      const count = useStore.getState().shots.length;
      // A failed or partial pull would look fast, so it ends the benchmark instead of counting.
      if (!success || count < 60_000) throw new Error(`Pulled ${count} shots`);
    },
    baseline: () => apiClient.post('/sync', request),
  });
}
