import type { SyncOptions } from '@/server/sync/syncTypes';
import type { Server } from '../createServer';

/** What the network does to the requests of one device. */
interface Faults {
  isOffline: boolean;
  /** The server gets the request and does its work, but the device never hears of it. */
  losesAnswerTo: ((path: string) => boolean) | null;
}

/**
 * The app's own client with a storage, a store and a session of its own, as on a device of its own.
 * Its waits before a retry take no time.
 */
export function openDevice(server: Pick<Server, 'url'>) {
  const faults: Faults = { isOffline: false, losesAnswerTo: null };
  const modules = loadModules();
  const { http, network, apiSettings, syncConfig, useStore, storage } = modules;
  Object.assign(apiSettings, { API_RETRY_BASE_DELAY_MS: 1, API_RETRY_JITTER_MS: 1 });
  Object.assign(syncConfig, { baseRetryDelayMs: 1 });
  network.isConnected = async () => !faults.isOffline;
  // Tests say when to synchronise.
  modules.syncManager.initialize = async () => {};
  http.send = async (url: string, request: RequestInit) => {
    const path = url.slice(apiSettings.API_URL.length);
    if (faults.isOffline) throw new TypeError('Network request failed');
    const answer = await fetch(`${server.url}/api${path}`, request);
    if (faults.losesAnswerTo?.(path)) {
      await answer.text();
      throw new TypeError('Network request failed');
    }
    return answer;
  };
  return {
    ...modules,
    faults,
    /** What the screens show. */
    get state() {
      return useStore.getState();
    },
    signIn: (email: string) => modules.authService.login(email, 'snow and wind'),
    pending: () => storage.getPendingChanges(),
    sync: (options?: SyncOptions) => modules.syncService.sync(options),
  };
}

export type Device = ReturnType<typeof openDevice>;

function loadModules() {
  let modules!: ReturnType<typeof requireModules>;
  jest.isolateModules(() => {
    modules = requireModules();
  });
  return modules;
}

/** Inside `isolateModules` each call makes new ones. */
function requireModules() {
  type Modules = typeof import('@/platform/http') &
    typeof import('@/testing/memoryKeyValueStore') &
    typeof import('@/server/sync/deleteLocalRecord') &
    typeof import('@/platform/network') &
    typeof import('@/testing/memoryFiles') &
    typeof import('@/data/storage/storage') &
    typeof import('@/data/store/appStore') &
    typeof import('@/data/store/useStore') &
    typeof import('@/data/store/storedLists') &
    typeof import('@/data/loadStoredData') &
    typeof import('@/server/apiClient') &
    typeof import('@/server/sync/syncConfig') &
    typeof import('@/server/sync/syncService') &
    typeof import('@/server/sync/syncAndSettle') &
    typeof import('@/server/syncManager') &
    typeof import('@/server/connectionQueue') &
    typeof import('@/server/auth/authService') &
    typeof import('@/features/account/answerQuestion') &
    typeof import('@/features/account/consent/changeConsent') &
    typeof import('@/features/account/setup/createFirstAthlete') &
    typeof import('@/features/diary/saveEntry') &
    typeof import('@/features/diary/loadEntries') &
    typeof import('@/features/diary/deleteEntries') &
    typeof import('@/features/health/cycle/commands') &
    typeof import('@/features/health/records/commands') &
    typeof import('@/features/plans/assignPlan') &
    typeof import('@/features/plans/changePlanStatus') &
    typeof import('@/features/plans/deletePlan') &
    typeof import('@/features/plans/recordPlanCompletion') &
    typeof import('@/features/diary/templates/templateCache') &
    typeof import('@/features/diary/templates/changeTemplate') &
    typeof import('@/features/shooting/refusedShootings') &
    typeof import('@/server/changePreferences') &
    typeof import('@/features/tools/livemap');
  const apiSettings: typeof import('@/server/apiSettings') = require('@/server/apiSettings');
  const modules: Modules = {
    ...require('@/platform/http'),
    ...require('@/platform/keyValueStore'),
    ...require('@/server/sync/deleteLocalRecord'),
    ...require('@/platform/network'),
    ...require('@/platform/files'),
    ...require('@/data/storage/storage'),
    ...require('@/data/store/appStore'),
    ...require('@/data/store/useStore'),
    ...require('@/data/store/storedLists'),
    ...require('@/data/loadStoredData'),
    ...require('@/server/apiClient'),
    ...require('@/server/sync/syncConfig'),
    ...require('@/server/sync/syncService'),
    ...require('@/server/sync/syncAndSettle'),
    ...require('@/server/syncManager'),
    ...require('@/server/connectionQueue'),
    ...require('@/server/auth/authService'),
    ...require('@/features/account/answerQuestion'),
    ...require('@/features/account/consent/changeConsent'),
    ...require('@/features/account/setup/createFirstAthlete'),
    ...require('@/features/diary/saveEntry'),
    ...require('@/features/diary/loadEntries'),
    ...require('@/features/diary/deleteEntries'),
    ...require('@/features/health/cycle/commands'),
    ...require('@/features/health/records/commands'),
    ...require('@/features/plans/assignPlan'),
    ...require('@/features/plans/changePlanStatus'),
    ...require('@/features/plans/deletePlan'),
    ...require('@/features/plans/recordPlanCompletion'),
    ...require('@/features/diary/templates/templateCache'),
    ...require('@/features/diary/templates/changeTemplate'),
    ...require('@/features/shooting/refusedShootings'),
    ...require('@/server/changePreferences'),
    ...require('@/features/tools/livemap'),
  };
  return { ...modules, apiSettings };
}
