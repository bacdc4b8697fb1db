import type { StoreApi, UseBoundStore } from 'zustand';
import { appStore, type StoreState } from './appStore';
import type { AthleteSlice } from './athleteSlice';
import type { AvailabilitySlice } from './availabilitySlice';
import type { DiarySlice } from './diarySlice';
import type { EquipmentSlice } from './equipmentSlice';
import type { EventSlice } from './eventSlice';
import type { FemaleCycleSlice } from './femaleCycleSlice';
import type { HealthSlice } from './healthSlice';
import type { ShareSlice } from './shareSlice';
import type { ShootingSlice } from './shootingSlice';
import type { TeamSlice } from './teamSlice';
import type { TrainingPlanSlice } from './trainingPlanSlice';
import type { ZeroingSlice } from './zeroingSlice';

type RecordSlices = keyof (AthleteSlice &
  ShootingSlice &
  EventSlice &
  EquipmentSlice &
  TeamSlice &
  ZeroingSlice &
  ShareSlice &
  DiarySlice &
  TrainingPlanSlice &
  HealthSlice &
  AvailabilitySlice &
  FemaleCycleSlice);

/** What only the store holds, and the cycle settings, which don't follow the storage. */
type Allowed =
  | `set${'Current' | 'PendingScanned' | 'Is'}${string}`
  | `${'set' | 'update' | 'add' | 'remove'}${'Health' | 'Pending'}${string}`
  | `${'set' | 'update'}Cycle${string}`;

type RecordChange = Exclude<
  Extract<RecordSlices, `${'set' | 'add' | 'update' | 'delete' | 'remove'}${string}`>,
  Allowed
>;

/**
 * Without the actions that change synchronised records: they would change the screens alone, and the
 * edit would be gone with the next start. Whoever edits a record calls `storage`; the store follows.
 */
export type AppState = Omit<StoreState, RecordChange>;

export const useStore: UseBoundStore<Omit<StoreApi<AppState>, 'setState'>> = appStore;
