import type { User } from '@/features/account/model/user';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { logger } from '@/shared/logger';
import { type Parent, recordKinds } from '@/shared/recordKinds';
import { type RecordCollection, recordCollections } from './collections';
import type { Draft } from './draft';
import { isImported, isImportedList, noteDeletedImport } from './healthImports';
import { STORAGE_KEYS } from './keys';
import { patchRecord, queueDelete, takeOutRows } from './recordChanges';
import { noteRemovedEntries } from './removedEntries';
import { removeSessions } from './sessionWrites';
import type { StorageCore } from './storageCore';

/** What the server deletes when it hears of a parent that it has, and then tells every device. */
const leftToServer: { [Name in RecordCollection]?: readonly RecordCollection[] } = {
  athletes: ['shootingSessions', 'diaryEntries', 'trainingPlans', 'femaleCycles', 'femaleCycleBbt'],
  events: ['zeroingGroups'],
};

const shareLists = {
  athletes: 'athleteShares',
  events: 'eventShares',
  teams: 'teamShares',
} as const;

/** Deletes with all that hangs on a record: all of it happens, or nothing. */
export function cascadingDeletes(
  core: StorageCore,
  deleteShootingSession: (id: string) => Promise<void>,
) {
  function deleteRecord(name: RecordCollection, id: string): Promise<void> {
    if (name === 'shootingSessions') return deleteShootingSession(id);
    const title = recordKinds[name].type.replaceAll('_', ' ');
    return core.orRolledBack(`Failed to delete ${title} ${id}`, () =>
      core.change((draft) => deleteWithChildren(draft, name, id)),
    );
  }

  function deleter(name: RecordCollection) {
    return (id: string) => deleteRecord(name, id);
  }

  return {
    deleteAthlete: deleter('athletes'),
    deleteEvent: deleter('events'),
    /** A guest lives only for the events that list them, and may go with the last entry. */
    removeEventAthlete: deleter('eventAthletes'),
    deleteEquipment: deleter('equipment'),
    removeAthleteEquipment: deleter('athleteEquipment'),
    deleteEquipmentMaintenance: deleter('equipmentMaintenance'),
    deleteTeam: deleter('teams'),
    removeAthleteTeam: deleter('athleteTeams'),
    deleteZeroingGroup: deleter('zeroingGroups'),
    deleteZeroingCell: deleter('zeroingCells'),
    deleteDiaryEntry: deleter('diaryEntries'),
    removeDiaryEntryShootingSession: deleter('diaryEntryShootingSessions'),
    removeDiaryActivity: deleter('diaryActivities'),
    deleteTrainingPlan: deleter('trainingPlans'),
    deletePlanCompletion: deleter('planCompletions'),
    deleteAthleteAvailability: deleter('athleteAvailabilities'),
    deleteDailySleep: deleter('dailySleeps'),
    deleteFitnessMetric: deleter('fitnessMetrics'),
    deleteFemaleCycle: deleter('femaleCycles'),
    deleteFemaleCycleBbt: deleter('femaleCycleBbt'),

    deleteRecord,

    /** The user has left the team: it goes on without them, and the server hears nothing more of it. */
    forgetTeam(id: string): Promise<void> {
      return core.change(async (draft) => {
        const isOfTeam = (row: { team_id: string }) => row.team_id === id;
        await takeOutRows(draft, 'teamShares', isOfTeam);
        for (const link of await takeOutRows(draft, 'athleteTeams', isOfTeam)) {
          draft.unqueue({ type: 'athlete_team', id: link.id });
        }
        await takeOutRows(draft, 'teams', (team) => team.id === id);
        draft.unqueue({ type: 'team', id });
      });
    },

    removeCompletionsForPlan(planId: string): Promise<void> {
      return core.change((draft) => removeCompletions(draft, planId));
    },
  };
}

/** The server is told of the children first, and also of a record that is not stored here. */
export async function deleteWithChildren(
  draft: Draft,
  name: RecordCollection,
  id: string,
): Promise<void> {
  const { type } = recordKinds[name];
  if (name in shareLists) {
    const shares = shareLists[name as keyof typeof shareLists];
    await takeOutRows(draft, shares, (share) => Reflect.get(share, `${type}_id`) === id);
  }
  if (name === 'trainingPlans') await removeCompletions(draft, id);
  if (name === 'femaleCycles') await leaveReadings(draft, id);
  await deleteUnseen(draft, name, id);
  const removed: Record<string, number> = {};
  for (const [child, field] of childrenOf(name)) {
    const rows = await takeOutRows(draft, child, (row) => Reflect.get(row, field) === id);
    removed[child] = rows.length;
    for (const row of rows) {
      // It would refuse a change of them once the athlete is gone.
      if (child === 'athleteAvailabilities') {
        draft.unqueue({ type: recordKinds[child].type, id: row.id });
      } else queueDelete(draft, recordKinds[child].type, row);
    }
  }
  const [record] = await takeOutRows(draft, name, (row) => row.id === id);
  const isImport = record !== undefined && isImportedList(name) && isImported(record as never);
  // Of an import that the server has never seen it needs to know what it was: other phones have it, too.
  const isUnknown = isImport && record.revision === undefined;
  queueDelete(draft, type, record ?? { id }, isUnknown ? record : {});
  if (isImport) await noteDeletedImport(draft, name, record as never);
  logger.info('[StorageService] Deleted with cascade:', type, id, removed);
  if (name === 'eventAthletes' && record) {
    await noteRemovedEntries(draft, [record as EventAthlete]);
    await deleteLostGuest(draft, record);
  }
}

/** The server says nothing of what hangs on a parent that it has never seen: it would stay here. */
async function deleteUnseen(draft: Draft, name: RecordCollection, id: string): Promise<void> {
  const children = leftToServer[name];
  const parent = children && (await draft.rows(name)).find((row) => row.id === id);
  if (!parent || parent.revision !== undefined || parent.synced_at) return;
  for (const child of children) {
    const isOfParent = (row: object) => Reflect.get(row, `${recordKinds[name].type}_id`) === id;
    const ids = (await draft.rows(child)).filter(isOfParent).map((row) => row.id);
    if (child === 'shootingSessions') await removeSessions(draft, new Set(ids));
    else for (const each of ids) await deleteWithChildren(draft, child, each);
  }
}

function childrenOf(name: RecordCollection): [child: RecordCollection, field: string][] {
  const { type } = recordKinds[name];
  return recordCollections.flatMap((child) => {
    const parents: readonly Parent[] = recordKinds[child].parents;
    const parent = parents.find((each) => each.type === type && !each.isOutlived);
    return parent && !leftToServer[name]?.includes(child) ? [[child, parent.field]] : [];
  });
}

/**
 * Temperatures stay without their cycle. The server sees to those that it has; it would refuse others that name a
 * cycle which it never got.
 */
async function leaveReadings(draft: Draft, cycleId: string): Promise<void> {
  const readings = (await draft.rows('femaleCycleBbt')).filter((row) => row.cycle_id === cycleId);
  for (const { id, is_dirty } of readings) {
    await patchRecord(draft, 'femaleCycleBbt', id, { cycle_id: null, is_dirty });
  }
}

/** Only the user's own, whom nobody would see any more: what was shot stays with its athlete. */
async function deleteLostGuest(draft: Draft, entry: object): Promise<void> {
  const athleteId = Reflect.get(entry, 'athlete_id');
  const isOfGuest = (row: { athlete_id: string }) => row.athlete_id === athleteId;
  const guest = (await draft.rows('athletes')).find((row) => row.id === athleteId);
  const user = await draft.get<User | null>(STORAGE_KEYS.USER, null);
  if (!guest?.is_guest || String(guest.user_id) !== String(user?.id)) return;
  if ((await draft.rows('eventAthletes')).some(isOfGuest)) return;
  if ((await draft.rows('shootingSessions')).some(isOfGuest)) return;
  logger.info('[StorageService] Deleting orphaned guest athlete:', guest.id);
  await deleteWithChildren(draft, 'athletes', guest.id);
}

/** Silently: the server drops them with the plan. */
async function removeCompletions(draft: Draft, planId: string): Promise<void> {
  const plan = (await draft.rows('trainingPlans')).find((row) => row.id === planId);
  const sessions = new Set(plannedSessionIds(plan));
  const removed = await takeOutRows(draft, 'planCompletions', (row) =>
    sessions.has(row.planned_session_id),
  );
  for (const { id } of removed) draft.unqueue({ type: 'plan_completion', id });
}

export function plannedSessionIds(plan: TrainingPlan | undefined): string[] {
  return (plan?.weeks ?? []).flatMap((week) => (week.plannedSessions ?? []).map(({ id }) => id));
}
