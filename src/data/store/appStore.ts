import { create } from 'zustand';
import { shallow } from 'zustand/shallow';
import { storage } from '@/data/storage/storage';
import type { StorageListeners } from '@/data/storage/storageCore';
import { type AthleteSlice, createAthleteSlice, signedOutAthletes } from './athleteSlice';
import { type AuthSlice, createAuthSlice, signedOutAuth } from './authSlice';
import { type AvailabilitySlice, createAvailabilitySlice } from './availabilitySlice';
import {
  type ConnectionSlice,
  createConnectionSlice,
  signedOutConnections,
} from './connectionSlice';
import { type ConsentSlice, createConsentSlice, signedOutConsents } from './consentSlice';
import { createDiarySlice, type DiarySlice } from './diarySlice';
import { createEquipmentSlice, type EquipmentSlice } from './equipmentSlice';
import { createEventSlice, type EventSlice } from './eventSlice';
import { createFemaleCycleSlice, type FemaleCycleSlice, signedOutCycles } from './femaleCycleSlice';
import { createHealthSlice, type HealthSlice, signedOutHealth } from './healthSlice';
import { createLedPanelSlice, type LedPanelSlice, signedOutLedPanel } from './ledPanelSlice';
import {
  createPreferencesSlice,
  type PreferencesSlice,
  signedOutPreferences,
} from './preferencesSlice';
import { createSessionLibrarySlice, type SessionLibrarySlice } from './sessionLibrarySlice';
import { createShareSlice, type ShareSlice } from './shareSlice';
import { createShootingSlice, type ShootingSlice, signedOutShooting } from './shootingSlice';
import { showWritten } from './showWritten';
import type { SetState } from './slice';
import { emptyLists, type StoredLists } from './storedLists';
import { createSyncSlice, type SyncSlice, signedOutSync } from './syncSlice';
import { createTeamSlice, type TeamSlice } from './teamSlice';
import { createTemplateSlice, type TemplateSlice } from './templateSlice';
import { createTrainingPlanSlice, type TrainingPlanSlice } from './trainingPlanSlice';
import {
  createVideoAnalyzerSlice,
  signedOutVideos,
  type VideoAnalyzerSlice,
} from './videoAnalyzerSlice';
import { createZeroingSlice, type ZeroingSlice } from './zeroingSlice';

export interface StoreState
  extends StoredLists,
    AuthSlice,
    AthleteSlice,
    ShootingSlice,
    EventSlice,
    EquipmentSlice,
    TeamSlice,
    ZeroingSlice,
    SyncSlice,
    ShareSlice,
    ConnectionSlice,
    DiarySlice,
    TemplateSlice,
    LedPanelSlice,
    TrainingPlanSlice,
    SessionLibrarySlice,
    HealthSlice,
    AvailabilitySlice,
    FemaleCycleSlice,
    ConsentSlice,
    VideoAnalyzerSlice,
    PreferencesSlice {
  /** Forgets the user and all records, in one change. Storage is cleared by the caller, before. */
  logout: () => void;
}

/** What a sign-out resets. An invitation that waits for a sign-in, for instance, stays. */
const signedOut = {
  ...emptyLists,
  ...signedOutAuth,
  ...signedOutAthletes,
  ...signedOutShooting,
  ...signedOutSync,
  ...signedOutConnections,
  ...signedOutLedPanel,
  ...signedOutHealth,
  ...signedOutCycles,
  ...signedOutConsents,
  ...signedOutVideos,
  ...signedOutPreferences,
};

/** Lists and records are the same when all that they hold directly is. */
function holdsSame(before: unknown, after: unknown): boolean {
  if (Object.is(before, after)) return true;
  if (!Array.isArray(before) || !Array.isArray(after)) return shallow(before, after);
  // From the end, where the newest rows stand: most changes show there at once.
  return (
    before.length === after.length &&
    before.findLastIndex((row, index) => !Object.is(row, after[index])) === -1
  );
}

/**
 * The records and the state that all screens show, for the life of the process. Features see it as
 * `useStore`.
 */
export const appStore = create<StoreState>()((setState, get) => {
  const set: SetState = (change) =>
    setState((state) => {
      const fields = Object.entries(typeof change === 'function' ? change(state) : change);
      const changed = fields.filter(
        ([field, value]) => !holdsSame(state[field as keyof StoreState], value),
      );
      // The same state tells nobody.
      return changed.length > 0 ? Object.fromEntries(changed) : state;
    });
  return {
    ...emptyLists,
    ...createAuthSlice(set, get),
    ...createAthleteSlice(set, get),
    ...createShootingSlice(set, get),
    ...createEventSlice(set, get),
    ...createEquipmentSlice(set, get),
    ...createTeamSlice(set, get),
    ...createZeroingSlice(set, get),
    ...createSyncSlice(set, get),
    ...createShareSlice(set, get),
    ...createConnectionSlice(set, get),
    ...createDiarySlice(set, get),
    ...createTemplateSlice(set, get),
    ...createLedPanelSlice(set, get),
    ...createTrainingPlanSlice(set, get),
    ...createSessionLibrarySlice(set, get),
    ...createHealthSlice(set, get),
    ...createAvailabilitySlice(set, get),
    ...createFemaleCycleSlice(set, get),
    ...createConsentSlice(set, get),
    ...createVideoAnalyzerSlice(set, get),
    ...createPreferencesSlice(set, get),
    logout: () => set(signedOut),
  };
});

Object.assign(storage.listeners, {
  written: (changes) => {
    const state = appStore.getState();
    // What is still written after a sign-out belongs to nobody who could see it.
    const shown = state.user ? showWritten(state, changes) : {};
    if (Object.keys(shown).length > 0) appStore.setState(shown);
  },
  queueNearlyFull: () => appStore.getState().setPendingChangesWarning(true),
  corrupted: () => appStore.getState().setStorageCorrupted(true),
} satisfies Partial<StorageListeners>);
