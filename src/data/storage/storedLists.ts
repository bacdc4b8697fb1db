import type { DiaryTemplate, DiaryTemplateAssignment } from '@/features/diary/model/diaryTemplate';
import { normalizeEquipmentClickValues } from '@/features/equipment/model/clickValue';
import type { PendingHealthItem, PendingWorkout } from '@/features/health/model/pendingHealth';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import type {
  ConnectionAction,
  PendingConnectionAction,
} from '@/features/sharing/model/athleteConnection';
import type { RecentShareEmail } from '@/features/sharing/model/shares';
import type { Shot } from '@/features/shooting/model/shot';
import { generateId } from '@/shared/ids';
import type { CollectionName, CollectionRow } from './collections';
import { deduplicateById } from './deduplicateById';
import { STORAGE_KEYS } from './keys';
import type { CycleSettingsByAthlete } from './pendingChanges';
import type { StorageCore } from './storageCore';

const MAX_RECENT_SHARE_EMAILS = 10;

const bySortOrder = (a: { sort_order?: number }, b: { sort_order?: number }) =>
  (a.sort_order ?? 0) - (b.sort_order ?? 0);

/** Whole lists, and the simple questions asked of them. Nothing here queues a change. */
export function storedLists(core: StorageCore) {
  const getShots = async () => (await core.rows('shots')).filter((shot) => !shot.deleted);

  // Removed shots that the server still has to hear of.
  const getDeletedShots = () => list<Shot>(STORAGE_KEYS.DELETED_SHOTS);

  function setter<Name extends CollectionName>(name: Name) {
    return (rows: readonly CollectionRow<Name>[]) => core.setRows(name, rows);
  }

  async function list<Row>(key: string): Promise<Row[]> {
    return [...(await core.value<readonly Row[]>(key, []))];
  }

  function editList<Row>(
    key: string,
    edit: (rows: readonly Row[]) => readonly Row[],
  ): Promise<void> {
    return core.change(async (draft) => draft.set(key, edit(await draft.get<Row[]>(key, []))));
  }

  function addOffer(key: string, offer: { healthSourceId: string }): Promise<void> {
    return editList<{ healthSourceId: string }>(key, (offers) =>
      offers.some((other) => other.healthSourceId === offer.healthSourceId)
        ? offers
        : [...offers, offer],
    );
  }

  function removeOffer(key: string, id: string): Promise<void> {
    return editList<{ id: string }>(key, (offers) => offers.filter((offer) => offer.id !== id));
  }

  return {
    getAthletes: () => core.rows('athletes'),
    setAthletes: setter('athletes'),
    getShootingSessions: () => core.rows('shootingSessions'),
    setShootingSessions: setter('shootingSessions'),
    getShots,
    setShots: setter('shots'),
    getEvents: () => core.rows('events'),
    setEvents: setter('events'),
    getEventAthletes: () => core.rows('eventAthletes'),
    setEventAthletes: setter('eventAthletes'),
    getEquipment: async () => normalizeEquipmentClickValues(await core.rows('equipment')),
    setEquipment: setter('equipment'),
    getAthleteEquipment: () => core.rows('athleteEquipment'),
    setAthleteEquipment: setter('athleteEquipment'),
    getEquipmentMaintenance: () => core.rows('equipmentMaintenance'),
    setEquipmentMaintenance: setter('equipmentMaintenance'),
    getTeams: () => core.rows('teams'),
    setTeams: setter('teams'),
    getAthleteTeams: () => core.rows('athleteTeams'),
    setAthleteTeams: setter('athleteTeams'),
    getZeroingGroups: () => core.rows('zeroingGroups'),
    setZeroingGroups: setter('zeroingGroups'),
    getZeroingCells: () => core.rows('zeroingCells'),
    setZeroingCells: setter('zeroingCells'),
    getDiaryEntries: () => core.rows('diaryEntries'),
    setDiaryEntries: setter('diaryEntries'),
    getDiaryEntryShootingSessions: () => core.rows('diaryEntryShootingSessions'),
    setDiaryEntryShootingSessions: setter('diaryEntryShootingSessions'),
    getDiaryActivities: () => core.rows('diaryActivities'),
    setDiaryActivities: setter('diaryActivities'),
    getTrainingPlans: () => core.rows('trainingPlans'),
    setTrainingPlans: setter('trainingPlans'),
    getPlanCompletions: () => core.rows('planCompletions'),
    setPlanCompletions: setter('planCompletions'),
    getAthleteAvailabilities: () => core.rows('athleteAvailabilities'),
    setAthleteAvailabilities: setter('athleteAvailabilities'),
    getDailySleeps: () => core.rows('dailySleeps'),
    setDailySleeps: setter('dailySleeps'),
    getFitnessMetrics: () => core.rows('fitnessMetrics'),
    setFitnessMetrics: setter('fitnessMetrics'),
    getFemaleCycles: () => core.rows('femaleCycles'),
    setFemaleCycles: setter('femaleCycles'),
    getFemaleCycleBbt: () => core.rows('femaleCycleBbt'),
    setFemaleCycleBbt: setter('femaleCycleBbt'),
    getCycleSettings: () => core.value<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {}),
    setCycleSettings: (settings: CycleSettingsByAthlete) =>
      core.setValue(STORAGE_KEYS.CYCLE_SETTINGS, settings),

    // Lists that the server owns.
    getAthleteShares: () => core.rows('athleteShares'),
    setAthleteShares: setter('athleteShares'),
    getEventShares: () => core.rows('eventShares'),
    setEventShares: setter('eventShares'),
    getTeamShares: () => core.rows('teamShares'),
    setTeamShares: setter('teamShares'),
    getEquipmentShares: () => core.rows('equipmentShares'),
    setEquipmentShares: setter('equipmentShares'),
    getAthleteConnections: () => core.rows('athleteConnections'),
    setAthleteConnections: setter('athleteConnections'),
    getFitnessAggregates: () => core.rows('fitnessAggregates'),
    setFitnessAggregates: setter('fitnessAggregates'),
    getSessionLibrary: () => list<LibrarySession>(STORAGE_KEYS.SESSION_LIBRARY),
    setSessionLibrary: (rows: readonly LibrarySession[]) =>
      core.setValue(STORAGE_KEYS.SESSION_LIBRARY, rows),
    getSessionLibraryDeletes: () => list<string>(STORAGE_KEYS.SESSION_LIBRARY_DELETES),
    setSessionLibraryDeletes: (ids: readonly string[]) =>
      core.setValue(STORAGE_KEYS.SESSION_LIBRARY_DELETES, ids),

    getDiaryTemplates: () => core.rows('diaryTemplates'),
    setDiaryTemplates: setter('diaryTemplates'),
    upsertDiaryTemplate: (template: DiaryTemplate) =>
      core.change(async (draft) => {
        const templates = await draft.rows('diaryTemplates');
        const isStored = templates.some(({ id }) => id === template.id);
        draft.setRows(
          'diaryTemplates',
          isStored
            ? templates.map((other) => (other.id === template.id ? template : other))
            : [...templates, template],
        );
      }),
    removeDiaryTemplate: (id: string) =>
      core.change(async (draft) => {
        const templates = await draft.rows('diaryTemplates');
        draft.setRows(
          'diaryTemplates',
          templates.filter((template) => template.id !== id),
        );
      }),
    getDiaryTemplateAssignments: async (athleteId: string) =>
      (await list<DiaryTemplateAssignment>(STORAGE_KEYS.DIARY_TEMPLATE_ASSIGNMENTS)).filter(
        (assignment) => assignment.athlete_id === athleteId,
      ),
    /** Replaces one athlete's assignments. */
    setDiaryTemplateAssignments: (athleteId: string, rows: readonly DiaryTemplateAssignment[]) =>
      editList<DiaryTemplateAssignment>(STORAGE_KEYS.DIARY_TEMPLATE_ASSIGNMENTS, (stored) =>
        deduplicateById([...stored.filter((row) => row.athlete_id !== athleteId), ...rows]),
      ),

    // Questions to one list. Whoever has several reads the list once instead.
    getShotsForSession: async (sessionId: string) =>
      (await getShots()).filter((shot) => shot.shooting_session_id === sessionId),
    getMaintenanceForEquipment: async (equipmentId: string) =>
      (await core.rows('equipmentMaintenance')).filter((row) => row.equipment_id === equipmentId),
    getTeamsForAthlete: async (athleteId: string) =>
      (await core.rows('athleteTeams'))
        .filter((row) => row.athlete_id === athleteId)
        .map((row) => row.team_id),
    getAthletesForTeam: async (teamId: string) =>
      (await core.rows('athleteTeams'))
        .filter((row) => row.team_id === teamId)
        .map((row) => row.athlete_id),
    getZeroingGroupsForEvent: async (eventId: string) =>
      (await core.rows('zeroingGroups'))
        .filter((row) => row.event_id === eventId)
        .sort(bySortOrder),
    getZeroingCellsForGroup: async (groupId: string) =>
      (await core.rows('zeroingCells')).filter((row) => row.zeroing_group_id === groupId),
    getActivitiesForEntry: async (entryId: string) =>
      (await core.rows('diaryActivities'))
        .filter((row) => row.diary_entry_id === entryId)
        .sort(bySortOrder),
    getAthleteSharesForAthlete: async (athleteId: string) =>
      (await core.rows('athleteShares')).filter((row) => row.athlete_id === athleteId),
    getEventSharesForEvent: async (eventId: string) =>
      (await core.rows('eventShares')).filter((row) => row.event_id === eventId),
    getTeamSharesForTeam: async (teamId: string) =>
      (await core.rows('teamShares')).filter((row) => row.team_id === teamId),
    getEquipmentSharesForEquipment: async (equipmentId: string) =>
      (await core.rows('equipmentShares')).filter((row) => row.equipment_id === equipmentId),

    getDeletedShots,
    getDeletedShotsForSession: async (sessionId: string) =>
      (await getDeletedShots()).filter((shot) => shot.shooting_session_id === sessionId),
    clearDeletedShotsForSession: (sessionId: string) =>
      editList<Shot>(STORAGE_KEYS.DELETED_SHOTS, (shots) =>
        shots.filter((shot) => shot.shooting_session_id !== sessionId),
      ),

    // Values and workouts of the phone's health store that wait for the user's decision.
    getPendingHealthItems: () => list<PendingHealthItem>(STORAGE_KEYS.PENDING_HEALTH_ITEMS),
    setPendingHealthItems: (items: readonly PendingHealthItem[]) =>
      core.setValue(STORAGE_KEYS.PENDING_HEALTH_ITEMS, items),
    addPendingHealthItem: (item: PendingHealthItem) =>
      addOffer(STORAGE_KEYS.PENDING_HEALTH_ITEMS, item),
    removePendingHealthItem: (id: string) => removeOffer(STORAGE_KEYS.PENDING_HEALTH_ITEMS, id),
    clearPendingHealthItems: () => core.setValue(STORAGE_KEYS.PENDING_HEALTH_ITEMS, undefined),
    getPendingWorkouts: () => list<PendingWorkout>(STORAGE_KEYS.PENDING_WORKOUTS),
    setPendingWorkouts: (workouts: readonly PendingWorkout[]) =>
      core.setValue(STORAGE_KEYS.PENDING_WORKOUTS, workouts),
    addPendingWorkout: (workout: PendingWorkout) =>
      addOffer(STORAGE_KEYS.PENDING_WORKOUTS, workout),
    removePendingWorkout: (id: string) => removeOffer(STORAGE_KEYS.PENDING_WORKOUTS, id),
    clearPendingWorkouts: () => core.setValue(STORAGE_KEYS.PENDING_WORKOUTS, undefined),

    getConnectionActions: () => list<PendingConnectionAction>(STORAGE_KEYS.CONNECTION_ACTIONS),
    /** What was decided offline about connections goes to the server in this order. */
    queueConnectionAction: (action: ConnectionAction) =>
      editList<PendingConnectionAction>(STORAGE_KEYS.CONNECTION_ACTIONS, (actions) => [
        ...actions,
        { ...action, id: generateId(), createdAt: new Date().toISOString() },
      ]),
    removeConnectionAction: (id: string) => removeOffer(STORAGE_KEYS.CONNECTION_ACTIONS, id),

    getRecentShareEmails: () => list<RecentShareEmail>(STORAGE_KEYS.RECENT_SHARE_EMAILS),
    /** Newest first, one entry an address whatever its letter case. */
    addRecentShareEmail: (address: string, name?: string) => {
      const email = address.toLowerCase();
      const entry = { email, name, lastUsed: new Date().toISOString() };
      return editList<RecentShareEmail>(STORAGE_KEYS.RECENT_SHARE_EMAILS, (entries) =>
        [entry, ...entries.filter((other) => other.email.toLowerCase() !== email)].slice(
          0,
          MAX_RECENT_SHARE_EMAILS,
        ),
      );
    },
  };
}
