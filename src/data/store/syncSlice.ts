import {
  PENDING_CHANGES_WARNING_THRESHOLD,
  type RefusedChange,
} from '@/data/storage/pendingChange';
import type { ConsentType } from '@/features/account/model/consents';
import type { RefusedShooting } from '@/features/shooting/model/shootingSession';
import type { PendingConsentRequest, SyncConflict } from '@/shared/syncConflict';
import type { SliceCreator } from './slice';

export const signedOutSync = {
  pendingChangesCount: 0,
  syncConflicts: [] as SyncConflict[],
  hasSyncError: false,
  isInitialSyncComplete: false,
  changedBySyncAt: null as string | null,
  refusedShootings: [] as readonly RefusedShooting[],
  pendingChangesDataLoss: 0,
  refusedChanges: [] as readonly RefusedChange[],
};

/** How the device stands to the server. */
export interface SyncSlice {
  pendingChangesCount: number;
  /** The queue is nearly full. */
  pendingChangesWarning: boolean;
  /** Changes that no longer fit into the queue: they follow with the next sync. */
  pendingChangesDataLoss: number;
  storageCorrupted: boolean;
  isOnline: boolean;
  isSyncing: boolean;
  lastSyncAt: string | null;
  /** The last synchronisation that changed a record, here or on the server. */
  changedBySyncAt: string | null;
  /** False for a moment after a start: the long lists follow once the app stands. */
  areRecordsLoaded: boolean;
  /** Whose records are there before. */
  loadedAthletes: ReadonlySet<string>;
  /** Whose latest records are there even before. */
  recentAthletes: ReadonlySet<string>;
  syncConflicts: SyncConflict[];
  hasSyncError: boolean;
  lastSyncErrorMessage: string | null;
  isInitialSyncComplete: boolean;
  offlineOnlyMode: boolean;
  failedPhotoUploads: number;
  pendingConsentRequest: PendingConsentRequest | null;
  refusedShootings: readonly RefusedShooting[];
  /** What the server will never take, for the user to read. */
  refusedChanges: readonly RefusedChange[];
  /** Consents that the user declined in this run of the app. */
  suppressedConsentPrompts: ConsentType[];
  setPendingChangesCount: (count: number) => void;
  setPendingChangesWarning: (isShown: boolean) => void;
  setStorageCorrupted: (isCorrupted: boolean) => void;
  incrementPendingChanges: () => void;
  decrementPendingChanges: () => void;
  setIsOnline: (isOnline: boolean) => void;
  setIsSyncing: (isSyncing: boolean) => void;
  setLastSyncAt: (time: string | null) => void;
  setChangedBySyncAt: (time: string) => void;
  setRecordsLoaded: (areLoaded: boolean) => void;
  setSyncConflicts: (conflicts: SyncConflict[]) => void;
  clearSyncConflicts: () => void;
  setSyncError: (hasError: boolean, message?: string | null) => void;
  setInitialSyncComplete: (isComplete: boolean) => void;
  setOfflineOnlyMode: (isOn: boolean) => void;
  setFailedPhotoUploads: (count: number) => void;
  setPendingConsentRequest: (request: PendingConsentRequest) => void;
  clearPendingConsentRequest: () => void;
  suppressConsentPrompt: (type: ConsentType) => void;
  clearSuppressedConsentPrompt: (type: ConsentType) => void;
}

const countedChanges = (pendingChangesCount: number) => ({
  pendingChangesCount,
  pendingChangesWarning: pendingChangesCount >= PENDING_CHANGES_WARNING_THRESHOLD,
});

export const createSyncSlice: SliceCreator<SyncSlice> = (set) => ({
  ...signedOutSync,
  pendingChangesWarning: false,
  storageCorrupted: false,
  isOnline: true,
  isSyncing: false,
  lastSyncAt: null,
  areRecordsLoaded: true,
  loadedAthletes: new Set(),
  recentAthletes: new Set(),
  lastSyncErrorMessage: null,
  offlineOnlyMode: false,
  failedPhotoUploads: 0,
  pendingConsentRequest: null,
  suppressedConsentPrompts: [],
  setPendingChangesCount: (count) => set(countedChanges(count)),
  setPendingChangesWarning: (pendingChangesWarning) => set({ pendingChangesWarning }),
  setStorageCorrupted: (storageCorrupted) => set({ storageCorrupted }),
  incrementPendingChanges: () => set((state) => countedChanges(state.pendingChangesCount + 1)),
  decrementPendingChanges: () =>
    set((state) => ({ pendingChangesCount: Math.max(0, state.pendingChangesCount - 1) })),
  setIsOnline: (isOnline) => set({ isOnline }),
  setIsSyncing: (isSyncing) => set({ isSyncing }),
  setLastSyncAt: (lastSyncAt) => set({ lastSyncAt }),
  setChangedBySyncAt: (changedBySyncAt) => set({ changedBySyncAt }),
  setRecordsLoaded: (areRecordsLoaded) =>
    set({ areRecordsLoaded, loadedAthletes: new Set(), recentAthletes: new Set() }),
  setSyncConflicts: (syncConflicts) => set({ syncConflicts }),
  clearSyncConflicts: () => set({ syncConflicts: [] }),
  setSyncError: (hasSyncError, lastSyncErrorMessage = null) =>
    set({ hasSyncError, lastSyncErrorMessage }),
  setInitialSyncComplete: (isInitialSyncComplete) => set({ isInitialSyncComplete }),
  setOfflineOnlyMode: (offlineOnlyMode) => set({ offlineOnlyMode }),
  setFailedPhotoUploads: (failedPhotoUploads) => set({ failedPhotoUploads }),
  setPendingConsentRequest: (pendingConsentRequest) => set({ pendingConsentRequest }),
  clearPendingConsentRequest: () => set({ pendingConsentRequest: null }),
  suppressConsentPrompt: (type) =>
    set(({ suppressedConsentPrompts: types }) => ({
      suppressedConsentPrompts: types.includes(type) ? types : [...types, type],
    })),
  clearSuppressedConsentPrompt: (type) =>
    set((state) => ({
      suppressedConsentPrompts: state.suppressedConsentPrompts.filter((other) => other !== type),
    })),
});
