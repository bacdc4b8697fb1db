/*
 * Changes the stored cycles and temperatures, each command within one `storage.change`. An
 * athlete's cycles depend on each other, because the next start decides where one ends and how
 * long it is. Commands that change cycles therefore write the dates first and then call
 * `fitCycles`, which corrects the derived fields of the neighbours too. Temperatures are kept to
 * one a day for each athlete and are linked to the cycle covering that day.
 */
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord, isOfSameDay, now, patchRecord } from '@/data/storage/recordChanges';
import { type RecordEdit, RecordGone, writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { syncManager } from '@/server/syncManager';
import { generateId } from '@/shared/ids';
import { coveringCycle } from '../model/cycleAnalysis';
import type { BbtReading, FemaleCycle } from '../model/femaleCycle';
import { misfits } from './model/fittedCycles';
import { cycleOfPeriodEnd, likelyStart } from './model/periodDays';

type CycleFields = Pick<FemaleCycle, 'start_date' | 'period_end_date'>;
export type ReadingFields = Pick<BbtReading, 'date' | 'temperature' | 'measurement_time'>;

/** A second start on the same day adds nothing. */
export function logPeriodStart(athleteId: string, day: string): Promise<void> {
  // The cycles are read from the draft inside of the change, not taken from the screen, so the
  // check for a duplicate sees what is stored now.
  return storage.change(async (draft) => {
    const cycles = await cyclesOf(draft, athleteId);
    if (cycles.some(({ start_date }) => start_date === day)) return;
    await fitCycles(draft, athleteId, { start_date: day });
  });
}

/** Where the start of that period was never logged, its cycle is made as well. */
export function logPeriodEnd(athleteId: string, day: string): Promise<void> {
  return storage.change(async (draft) => {
    const cycles = await cyclesOf(draft, athleteId);
    const cycle = cycleOfPeriodEnd(cycles, day);
    // The end has to be written before `fitCycles` runs, which reads the rows again and derives
    // the length of the period from it.
    if (cycle) {
      const end = { period_end_date: day };
      await patchRecord(draft, 'femaleCycles', cycle.id, end, { updatedAt: now });
    }
    // Used only if no cycle fits. With starts on 03-01 and 03-29, an end on 04-30 gives a new
    // cycle from 04-26.
    const missing = { start_date: likelyStart(cycles, day), period_end_date: day };
    await fitCycles(draft, athleteId, cycle ? undefined : missing);
  });
}

export function changeCycle(
  edit: RecordEdit<FemaleCycle, CycleFields> & { shown: FemaleCycle },
): Promise<void> {
  // A moved start also changes the cycle before it: when 03-29 becomes 03-31, the one from 03-01
  // grows from 28 to 30 days.
  return storage.change(async (draft) => {
    await writeEdit(draft, 'femaleCycles', edit, edit.shown);
    await fitCycles(draft, edit.shown.athlete_id);
  });
}

/** The temperatures of its days stay. */
export function deleteCycle({ id, athlete_id }: FemaleCycle): Promise<void> {
  // The athlete's id comes from the argument, since the row can't be asked for it after the
  // deletion. If the last start is deleted, the cycle before it is open again.
  return storage.change(async (draft) => {
    await deleteWithChildren(draft, 'femaleCycles', id);
    await fitCycles(draft, athlete_id);
  });
}

/** Two devices may have changed neighbours; only what doesn't fit is written. */
export function repairCycles(athleteId: string): Promise<void> {
  return storage.change((draft) => fitCycles(draft, athleteId));
}

/** The day's only one: another one gives way. */
export function saveReading(
  athlete_id: string,
  edit: RecordEdit<BbtReading, ReadingFields>,
): Promise<void> {
  return storage.change(async (draft) => {
    const { id, shown, changes } = edit;
    const readings = await draft.rows('femaleCycleBbt');
    const stored = readings.find((reading) => reading.id === id);
    // `shown` means that an existing reading was edited. If it is gone by now, saving fails
    // instead of making it anew.
    if (shown && !stored) throw new RecordGone();
    // Without this, saving an imported reading unchanged would turn it into a typed one.
    if (Object.keys(changes).length === 0) return;
    // A correction has only the changed fields, the stored row gives the others. For a new reading
    // there is no row, so `changes` must have all three.
    const { date, temperature, measurement_time } = { ...stored, ...changes } as ReadingFields;
    const isDouble = isOfSameDay({ athlete_id, date });
    // The reading itself is left out by its id, otherwise a correction on the same day would
    // delete what it is about to patch.
    for (const other of readings) {
      if (other.id !== id && isDouble(other)) {
        await deleteWithChildren(draft, 'femaleCycleBbt', other.id);
      }
    }
    // Looked up on each save, because a new date may lie in another cycle, or in none, which gives
    // null.
    const cycle_id = coveringCycle(await cyclesOf(draft, athlete_id), date)?.id ?? null;
    // A typed reading keeps its row and id. New and imported ones go on to be appended below.
    if (shown && stored?.source === 'manual') {
      const patch = { ...changes, cycle_id, updated_at: now() };
      return void (await patchRecord(draft, 'femaleCycleBbt', id, patch, { shown }));
    }
    // Corrected, an imported one counts as typed; noted as deleted, it doesn't come back on its old day.
    if (stored) await deleteWithChildren(draft, 'femaleCycleBbt', id);
    // A corrected import gets a fresh id, as its old one was just deleted. A new reading keeps the
    // id its form gave it.
    await appendRecord(draft, 'femaleCycleBbt', {
      ...newRecord(stored ? generateId() : id),
      ...{ athlete_id, cycle_id, date, temperature, measurement_time, source: 'manual' },
    });
  });
}

export const deleteReading = ({ id }: BbtReading): Promise<void> =>
  storage.deleteFemaleCycleBbt(id);

/** Whether coaches see the colours of her phases on their charts. */
export function sharePhases(athleteId: string, isShared: boolean): Promise<void> {
  syncManager.skipGap();
  return storage.updateCycleSettings(athleteId, { share_phases_with_coach: isShared });
}

const cyclesOf = async (draft: Draft, athleteId: string) =>
  (await draft.rows('femaleCycles')).filter((cycle) => cycle.athlete_id === athleteId);

/**
 * Both times come from one call, so they are equal in a new record. It is marked as not sent yet.
 */
function newRecord(id: string) {
  const created_at = now();
  return { id, created_at, updated_at: created_at, is_dirty: true, synced_at: null };
}

/** Brings all the athlete's cycles in line with their starts, together with one that is new. */
async function fitCycles(
  draft: Draft,
  athlete_id: string,
  added?: Partial<CycleFields> & Pick<CycleFields, 'start_date'>,
): Promise<void> {
  // `added` is spread last, so that its dates win over the empty defaults.
  const cycle: FemaleCycle | undefined = added && {
    ...newRecord(generateId()),
    user_id: null,
    athlete_id,
    period_end_date: null,
    end_date: null,
    cycle_length: null,
    period_length: null,
    ovulation_date: null,
    ovulation_confirmed: false,
    ...added,
  };
  // Read here and not passed in, so that what the calling command has just written is included.
  const stored = await cyclesOf(draft, athlete_id);
  // The new cycle is compared along with the stored ones although it isn't stored yet. This lets
  // the cycle before it get its end, and the new one its own derived fields.
  const patches = misfits(cycle ? [...stored, cycle] : stored);
  for (const { id } of stored) {
    const patch = patches.get(id);
    if (patch) await patchRecord(draft, 'femaleCycles', id, patch, { updatedAt: now });
  }
  // Its patch is merged in before it is appended, since the loop above handles stored rows only.
  if (cycle) await appendRecord(draft, 'femaleCycles', { ...cycle, ...patches.get(cycle.id) });
}
