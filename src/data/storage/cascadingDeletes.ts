import { logger } from '@/app/shared/logger';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { Draft } from './draft';
import {
  deleteRecord,
  queueDelete,
  type RecordCollection,
  type RecordOf,
  recordTypes,
  takeOutRows,
} from './recordChanges';
import { SessionWrites } from './sessionWrites';

/**
 * Children of a record: who goes with it, and whether the server is told of each. Of a silent one it
 * hears nothing at all any more, since it would refuse a change whose parent is gone.
 */
interface Child<Name extends RecordCollection> {
  collection: Name;
  isOf: (row: RecordOf<Name>) => boolean;
  isSilent?: boolean;
}

function child<Name extends RecordCollection>(
  collection: Name,
  isOf: (row: RecordOf<Name>) => boolean,
  isSilent = false,
): Child<RecordCollection> {
  return { collection, isOf, isSilent } as unknown as Child<RecordCollection>;
}

/** Deletes of records that others hang on: all of it happens, or nothing. */
export class CascadingDeletes extends SessionWrites {
  /** Leaves the athlete's sessions, diary, plans and cycles alone. */
  deleteAthlete(id: string): Promise<void> {
    return this.orRolledBack(`Failed to delete athlete ${id}`, () =>
      this.change((draft) => deleteAthleteIn(draft, id)),
    );
  }

  deleteEvent(id: string): Promise<void> {
    return this.orRolledBack(`Failed to delete event ${id}`, () =>
      this.change(async (draft) => {
        await takeOutRows(draft, 'eventShares', (share) => share.event_id === id);
        await deleteWithChildren(draft, 'events', id, [
          child('eventAthletes', (entry) => entry.event_id === id),
        ]);
      }),
    );
  }

  deleteEquipment(id: string): Promise<void> {
    return this.orRolledBack(`Failed to delete equipment ${id}`, () =>
      this.change((draft) =>
        deleteWithChildren(draft, 'equipment', id, [
          child('athleteEquipment', (link) => link.equipment_id === id),
          child('equipmentMaintenance', (service) => service.equipment_id === id),
        ]),
      ),
    );
  }

  deleteTeam(id: string): Promise<void> {
    return this.orRolledBack(`Failed to delete team ${id}`, () =>
      this.change(async (draft) => {
        await takeOutRows(draft, 'teamShares', (share) => share.team_id === id);
        await deleteWithChildren(draft, 'teams', id, [
          child('athleteTeams', (link) => link.team_id === id),
        ]);
      }),
    );
  }

  deleteZeroingGroup(id: string): Promise<void> {
    return this.change((draft) =>
      deleteWithChildren(draft, 'zeroingGroups', id, [
        child('zeroingCells', (cell) => cell.zeroing_group_id === id),
      ]),
    );
  }

  deleteDiaryEntry(id: string): Promise<void> {
    return this.change((draft) =>
      deleteWithChildren(draft, 'diaryEntries', id, [
        child('diaryEntryShootingSessions', (link) => link.diary_entry_id === id),
        child('diaryActivities', (activity) => activity.diary_entry_id === id),
      ]),
    );
  }

  deleteFemaleCycle(id: string): Promise<void> {
    return this.change((draft) =>
      deleteWithChildren(draft, 'femaleCycles', id, [
        child('femaleCycleBbt', (reading) => reading.cycle_id === id),
      ]),
    );
  }

  /** The plan's completions go silently: the server drops them with the plan. */
  deleteTrainingPlan(id: string): Promise<void> {
    return this.change(async (draft) => {
      await removeCompletions(draft, id);
      await deleteRecord(draft, 'trainingPlans', id);
    });
  }

  removeCompletionsForPlan(planId: string): Promise<void> {
    return this.change((draft) => removeCompletions(draft, planId));
  }

  /** A guest lives only for the events that list them: the last entry takes the athlete along. */
  removeEventAthlete(id: string): Promise<void> {
    return this.change(async (draft) => {
      const entry = (await draft.rows('eventAthletes')).find((row) => row.id === id);
      await deleteRecord(draft, 'eventAthletes', id);
      if (!entry) return;
      const athlete = (await draft.rows('athletes')).find((row) => row.id === entry.athlete_id);
      const isEntered = (await draft.rows('eventAthletes')).some(
        (row) => row.athlete_id === entry.athlete_id,
      );
      if (!athlete?.is_guest || isEntered) return;
      logger.info('[StorageService] Deleting orphaned guest athlete:', athlete.id);
      await deleteAthleteIn(draft, athlete.id);
    });
  }
}

async function deleteAthleteIn(draft: Draft, id: string): Promise<void> {
  const isOfAthlete = (row: { athlete_id: string }) => row.athlete_id === id;
  await takeOutRows(draft, 'athleteShares', isOfAthlete);
  await deleteWithChildren(draft, 'athletes', id, [
    child('athleteEquipment', isOfAthlete),
    child('athleteTeams', isOfAthlete),
    child('eventAthletes', isOfAthlete),
    child('dailySleeps', isOfAthlete),
    child('fitnessMetrics', isOfAthlete),
    child('athleteAvailabilities', isOfAthlete, true),
  ]);
}

/** The server is told of the children first. */
async function deleteWithChildren(
  draft: Draft,
  parent: RecordCollection,
  id: string,
  children: readonly Child<RecordCollection>[],
): Promise<void> {
  const removed: Record<string, number> = {};
  for (const { collection, isOf, isSilent } of children) {
    const rows = await takeOutRows(draft, collection, isOf);
    removed[collection] = rows.length;
    for (const row of rows) {
      if (isSilent) draft.unqueue({ type: recordTypes[collection], id: row.id });
      else queueDelete(draft, recordTypes[collection], row);
    }
  }
  await deleteRecord(draft, parent, id);
  logger.info('[StorageService] Deleted with cascade:', recordTypes[parent], id, removed);
}

async function removeCompletions(draft: Draft, planId: string): Promise<void> {
  const plan = (await draft.rows('trainingPlans')).find((row) => row.id === planId);
  const sessions = new Set(plannedSessionIds(plan));
  const removed = await takeOutRows(draft, 'planCompletions', (row) =>
    sessions.has(row.planned_session_id),
  );
  for (const { id } of removed) draft.unqueue({ type: 'plan_completion', id });
}

function plannedSessionIds(plan: TrainingPlan | undefined): string[] {
  return (plan?.weeks ?? []).flatMap((week) => (week.plannedSessions ?? []).map(({ id }) => id));
}
