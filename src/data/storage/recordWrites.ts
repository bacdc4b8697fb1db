/*
 * Builds the methods through which records are added, changed and dropped on this device. Each of
 * them hands `core.change` a callback that works on a draft, so the new rows and the change queued
 * for the server are made together. Small factories bind the general helpers to one collection and
 * settle who sets the stamps and which action is queued; the methods written out below them have
 * rules of their own, such as one night a day. `is_dirty` steers whether anything is queued: left
 * out or true it means a local edit, false a state that the server already has.
 */
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { availabilityCoversDay } from '@/features/health/model/availability';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { BbtReading, CycleSettings } from '@/features/health/model/femaleCycle';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { logger } from '@/shared/logger';
import { recordKinds } from '@/shared/recordKinds';
import type { RecordCollection, RecordOf } from './collections';
import { STORAGE_KEYS } from './keys';
import type { CycleSettingsByAthlete } from './pendingChanges';
import {
  appendRecord,
  isLocalEdit,
  isOfSameDay,
  now,
  patchRecord,
  putRecord,
  putRecordOfDay,
  queueRecord,
  type RecordPatch,
  takeOutRows,
  upsertRecord,
} from './recordChanges';
import type { StorageCore } from './storageCore';

/** One way in for every change of a synchronised record. */
export function recordWrites(core: StorageCore) {
  // Queues "create" even if a row with the same id was replaced. In the collections that keep
  // repeated ids the record is appended.
  function addRecord<Name extends RecordCollection>(
    name: Name,
    record: RecordOf<Name>,
  ): Promise<void> {
    return core.change((draft) => appendRecord(draft, name, record));
  }

  function adder<Name extends RecordCollection>(name: Name) {
    return (record: RecordOf<Name>) => addRecord(name, record);
  }

  // Unlike `adder`, queues "update" when the id is already stored. The stamps are set here because
  // `upsertRecord` stores the record as it comes.
  function upserter<Name extends RecordCollection>(name: Name) {
    return (record: RecordOf<Name>) =>
      core.change((draft) =>
        upsertRecord(draft, name, { ...record, is_dirty: true, synced_at: null }),
      );
  }

  /** Forms hand in the record that they have `shown`, which other devices may have edited meanwhile. */
  async function updateRecord<Name extends RecordCollection>(
    name: Name,
    id: string,
    patch: RecordPatch<Name>,
    shown?: RecordOf<Name>,
  ): Promise<void> {
    // Whether the record was found is dropped here: an unknown id passes silently. Without `shown`
    // the stored row serves as the former state.
    await core.change((draft) => patchRecord(draft, name, id, patch, { shown }));
  }

  function updater<Name extends RecordCollection>(name: Name) {
    return (id: string, patch: RecordPatch<Name>, shown?: RecordOf<Name>) =>
      updateRecord(name, id, patch, shown);
  }

  /** `updated_at` is the patch's, else the time of a local edit. */
  function stampingUpdater<Name extends RecordCollection>(name: Name, title: string) {
    // With `||` a null stamp in the patch counts as none. A patch from the server with
    // `updated_at` null thus keeps the stored time, while a local one gets the current time.
    const updatedAt = (patch: RecordPatch<Name>) => (isDirty: boolean, stored: RecordOf<Name>) =>
      patch.updated_at || (isDirty ? now() : stored.updated_at);
    return async (id: string, patch: RecordPatch<Name>, shown?: RecordOf<Name>) => {
      const isStored = await core.change((draft) =>
        patchRecord(draft, name, id, patch, { shown, updatedAt: updatedAt(patch) }),
      );
      // Logged once the change is through; a missing record is no error for the caller.
      if (!isStored) logger.warn(`[StorageService] ${title} not found for update: ${id}`);
    };
  }

  /** `updated_at` is the time of the write, whoever writes. */
  function restampingUpdater<Name extends RecordCollection>(name: Name, title: string) {
    // `now` ignores the arguments it is called with and its result is laid over the patch, so an
    // `updated_at` in the patch has no effect.
    return async (id: string, patch: RecordPatch<Name>, shown?: RecordOf<Name>) => {
      const isStored = await core.change((draft) =>
        patchRecord(draft, name, id, patch, { shown, updatedAt: now }),
      );
      if (!isStored) logger.warn(`[StorageService] ${title} not found for update: ${id}`);
    };
  }

  /** The server's copy stays. */
  function forgetRecord(name: RecordCollection, id: string): Promise<void> {
    // Both steps belong together: with only the row taken out, its queued create or update would
    // remain. No delete is queued, and the queue is cleared even if no row was found.
    return core.change(async (draft) => {
      await takeOutRows(draft, name, (row) => row.id === id);
      draft.unqueue({ type: recordKinds[name].type, id });
    });
  }

  function forgetter(name: RecordCollection) {
    return (id: string) => forgetRecord(name, id);
  }

  // The factory chosen for a collection decides its behaviour: `adder` queues "create", `upserter`
  // "create" or "update", and the three updaters differ in how they set `updated_at`.
  return {
    addAthlete: adder('athletes'),
    addEvent: adder('events'),
    addEventAthlete: adder('eventAthletes'),
    addAthleteEquipment: adder('athleteEquipment'),
    addEquipment: adder('equipment'),
    addEquipmentMaintenance: adder('equipmentMaintenance'),
    addTeam: adder('teams'),
    addAthleteTeam: adder('athleteTeams'),
    addZeroingGroup: adder('zeroingGroups'),
    addZeroingCell: adder('zeroingCells'),
    addAthleteAvailability: adder('athleteAvailabilities'),
    addFitnessMetric: adder('fitnessMetrics'),
    addDiaryEntryShootingSession: upserter('diaryEntryShootingSessions'),
    addDiaryActivity: upserter('diaryActivities'),
    addFemaleCycle: upserter('femaleCycles'),

    updateAthlete: updater('athletes'),
    updateEvent: updater('events'),
    updateEventAthlete: updater('eventAthletes'),
    updateAthleteEquipment: updater('athleteEquipment'),
    updateEquipment: updater('equipment'),
    updateEquipmentMaintenance: updater('equipmentMaintenance'),
    updateTeam: updater('teams'),
    updateAthleteTeam: updater('athleteTeams'),
    updateZeroingGroup: updater('zeroingGroups'),
    updateZeroingCell: updater('zeroingCells'),
    updateDiaryEntry: updater('diaryEntries'),
    updateDiaryActivity: updater('diaryActivities'),
    updateFemaleCycle: updater('femaleCycles'),
    updateFemaleCycleBbt: updater('femaleCycleBbt'),
    updateTrainingPlan: stampingUpdater('trainingPlans', 'Training plan'),
    updatePlanCompletion: stampingUpdater('planCompletions', 'Plan completion'),
    updateAthleteAvailability: restampingUpdater('athleteAvailabilities', 'Availability block'),
    updateDailySleep: restampingUpdater('dailySleeps', 'Daily sleep'),
    updateFitnessMetric: restampingUpdater('fitnessMetrics', 'Fitness metric'),

    /** Whoever is back is back from all that had no end yet, or the older one would count again tomorrow. */
    endOpenAvailabilities(athleteId: string, today: string): Promise<void> {
      return core.change(async (draft) => {
        // A block that starts after `today` doesn't cover it and stays open, and one with an end
        // keeps that end, even if it is still to come.
        const open = (await draft.rows('athleteAvailabilities')).filter(
          (block) =>
            block.athlete_id === athleteId && !block.ends_on && availabilityCoversDay(block, today),
        );
        for (const { id } of open) {
          const end = { ends_on: today };
          // Each block is queued as an update of its own, with the missing end as the former
          // value.
          await patchRecord(draft, 'athleteAvailabilities', id, end, { updatedAt: now });
        }
      });
    },

    // These leave the server's copy alone.
    removeAthleteAvailability: forgetter('athleteAvailabilities'),
    removeDailySleep: forgetter('dailySleeps'),
    removeFitnessMetric: forgetter('fitnessMetrics'),
    removeFemaleCycleBbt: forgetter('femaleCycleBbt'),

    /** An entry that was saved on the server first comes with `is_dirty` false and queues nothing. */
    addDiaryEntry(entry: Omit<DiaryEntry, 'is_dirty'> & { is_dirty?: boolean }): Promise<void> {
      return core.change(async (draft) => {
        // A missing `is_dirty` makes it a local edit, stamped as unsent and queued. Otherwise the
        // entry only takes the place of the one with its id, or is appended.
        if (isLocalEdit(entry)) {
          await upsertRecord(draft, 'diaryEntries', { ...entry, is_dirty: true, synced_at: null });
        } else await putRecord(draft, 'diaryEntries', { ...entry, is_dirty: false });
      });
    },

    /** One night an athlete and day; an import never replaces a night entered by hand. */
    addDailySleep(night: DailySleep): Promise<void> {
      return core.change(async (draft) => {
        // Looked up within the change, so that the check and the write below go by the same draft.
        const stored = (await draft.rows('dailySleeps')).find(isOfSameDay(night));
        // Only an import is held back, and only by a night entered by hand: by hand over by hand
        // goes through, as does one import over another.
        if (stored?.source === 'manual' && night.source !== 'manual') {
          logger.info(
            '[StorageService] Preserving manual sleep entry; ignoring import for',
            night.date,
          );
          return;
        }
        // Replaces by athlete and day, not by id, and queues a delete for the old night if its id
        // differs.
        await putRecordOfDay(draft, 'dailySleeps', night);
      });
    },

    /** One reading an athlete and day. */
    addFemaleCycleBbt: (reading: BbtReading) =>
      core.change((draft) => putRecordOfDay(draft, 'femaleCycleBbt', reading)),

    /** Plans and completions come with their stamps set. */
    addTrainingPlan: (plan: TrainingPlan) =>
      core.change((draft) => upsertRecord(draft, 'trainingPlans', plan)),
    // Goes by id although the collection may hold repeated ones: a completion already stored is
    // replaced and queued as "update".
    addPlanCompletion: (completion: PlanCompletion) =>
      core.change((draft) => upsertRecord(draft, 'planCompletions', completion)),

    // Settings lie in one object keyed by athlete instead of a list of rows, so the record helpers
    // don't fit. Unlike other updates this one makes the settings if there are none.
    updateCycleSettings(athleteId: string, patch: Partial<CycleSettings>): Promise<void> {
      return core.change(async (draft) => {
        const all = await draft.get<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
        const stored = all[athleteId];
        const isDirty = isLocalEdit(patch);
        // The order matters: the patch lies over the stored settings, and the fields after it win
        // over both. They use `??`, so sharing set to false is kept and only null or undefined
        // falls back. Settings that are new here get the current time even when they come from the
        // server without a stamp. A local edit clears `synced_at` unless the patch has one.
        const settings: CycleSettings = {
          ...(stored ?? { share_phases_with_coach: false, synced_at: null }),
          ...patch,
          athlete_id: athleteId,
          share_phases_with_coach:
            patch.share_phases_with_coach ?? stored?.share_phases_with_coach ?? false,
          updated_at: patch.updated_at ?? (isDirty || !stored ? now() : stored.updated_at),
          synced_at: patch.synced_at ?? (isDirty ? null : (stored?.synced_at ?? null)),
          is_dirty: isDirty,
        };
        // Spreads the others in again, as the whole object is written at once.
        draft.set(STORAGE_KEYS.CYCLE_SETTINGS, { ...all, [athleteId]: settings });
        if (!isDirty) return;
        // The queue identifies a record by its id, which the stored settings lack; only the queued
        // copy gets one.
        const record = { ...settings, id: athleteId };
        queueRecord(draft, 'cycle_settings', stored ? 'update' : 'create', record);
      });
    },

    addRecord,
    updateRecord,

    forgetRecord,
  };
}
