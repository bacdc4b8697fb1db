import type { DiaryTemplate, DiaryTemplateAssignment } from '@/features/diary/model/diaryTemplate';
import { normalizeEquipmentClickValues } from '@/features/equipment/model/clickValue';
import type { PendingHealthItem, PendingWorkout } from '@/features/health/model/pendingHealth';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import type { RecentShareEmail } from '@/features/sharing/model/shares';
import type { Shot } from '@/features/shooting/model/shot';
import type { CollectionName, CollectionRow } from './collections';
import { deduplicateById } from './deduplicateById';
import { STORAGE_KEYS } from './keys';
import type { CycleSettingsByAthlete } from './pendingChanges';
import { StoredSettings } from './settings';

const MAX_RECENT_SHARE_EMAILS = 10;

type Setter<Name extends CollectionName> = (rows: readonly CollectionRow<Name>[]) => Promise<void>;

const bySortOrder = (a: { sort_order?: number }, b: { sort_order?: number }) =>
  (a.sort_order ?? 0) - (b.sort_order ?? 0);

/** Whole lists, and the simple questions asked of them. Nothing here queues a change. */
export class StoredLists extends StoredSettings {
  getAthletes = () => this.rows('athletes');
  setAthletes: Setter<'athletes'> = (rows) => this.setRows('athletes', rows);
  getShootingSessions = () => this.rows('shootingSessions');
  setShootingSessions: Setter<'shootingSessions'> = (rows) =>
    this.setRows('shootingSessions', rows);
  getShots = async () => (await this.rows('shots')).filter((shot) => !shot.deleted);
  setShots: Setter<'shots'> = (rows) => this.setRows('shots', rows);
  getEvents = () => this.rows('events');
  setEvents: Setter<'events'> = (rows) => this.setRows('events', rows);
  getEventAthletes = () => this.rows('eventAthletes');
  setEventAthletes: Setter<'eventAthletes'> = (rows) => this.setRows('eventAthletes', rows);
  getEquipment = async () => normalizeEquipmentClickValues(await this.rows('equipment'));
  setEquipment: Setter<'equipment'> = (rows) => this.setRows('equipment', rows);
  getAthleteEquipment = () => this.rows('athleteEquipment');
  setAthleteEquipment: Setter<'athleteEquipment'> = (rows) =>
    this.setRows('athleteEquipment', rows);
  getEquipmentMaintenance = () => this.rows('equipmentMaintenance');
  setEquipmentMaintenance: Setter<'equipmentMaintenance'> = (rows) =>
    this.setRows('equipmentMaintenance', rows);
  getTeams = () => this.rows('teams');
  setTeams: Setter<'teams'> = (rows) => this.setRows('teams', rows);
  getAthleteTeams = () => this.rows('athleteTeams');
  setAthleteTeams: Setter<'athleteTeams'> = (rows) => this.setRows('athleteTeams', rows);
  getZeroingGroups = () => this.rows('zeroingGroups');
  setZeroingGroups: Setter<'zeroingGroups'> = (rows) => this.setRows('zeroingGroups', rows);
  getZeroingCells = () => this.rows('zeroingCells');
  setZeroingCells: Setter<'zeroingCells'> = (rows) => this.setRows('zeroingCells', rows);
  getDiaryEntries = () => this.rows('diaryEntries');
  setDiaryEntries: Setter<'diaryEntries'> = (rows) => this.setRows('diaryEntries', rows);
  getDiaryEntryShootingSessions = () => this.rows('diaryEntryShootingSessions');
  setDiaryEntryShootingSessions: Setter<'diaryEntryShootingSessions'> = (rows) =>
    this.setRows('diaryEntryShootingSessions', rows);
  getDiaryActivities = () => this.rows('diaryActivities');
  setDiaryActivities: Setter<'diaryActivities'> = (rows) => this.setRows('diaryActivities', rows);
  getTrainingPlans = () => this.rows('trainingPlans');
  setTrainingPlans: Setter<'trainingPlans'> = (rows) => this.setRows('trainingPlans', rows);
  getPlanCompletions = () => this.rows('planCompletions');
  setPlanCompletions: Setter<'planCompletions'> = (rows) => this.setRows('planCompletions', rows);
  getAthleteAvailabilities = () => this.rows('athleteAvailabilities');
  setAthleteAvailabilities: Setter<'athleteAvailabilities'> = (rows) =>
    this.setRows('athleteAvailabilities', rows);
  getDailySleeps = () => this.rows('dailySleeps');
  setDailySleeps: Setter<'dailySleeps'> = (rows) => this.setRows('dailySleeps', rows);
  getFitnessMetrics = () => this.rows('fitnessMetrics');
  setFitnessMetrics: Setter<'fitnessMetrics'> = (rows) => this.setRows('fitnessMetrics', rows);
  getFemaleCycles = () => this.rows('femaleCycles');
  setFemaleCycles: Setter<'femaleCycles'> = (rows) => this.setRows('femaleCycles', rows);
  getFemaleCycleBbt = () => this.rows('femaleCycleBbt');
  setFemaleCycleBbt: Setter<'femaleCycleBbt'> = (rows) => this.setRows('femaleCycleBbt', rows);
  getCycleSettings = () => this.value<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
  setCycleSettings = (settings: CycleSettingsByAthlete) =>
    this.setValue(STORAGE_KEYS.CYCLE_SETTINGS, settings);

  // Lists that the server owns.
  getAthleteShares = () => this.rows('athleteShares');
  setAthleteShares: Setter<'athleteShares'> = (rows) => this.setRows('athleteShares', rows);
  getEventShares = () => this.rows('eventShares');
  setEventShares: Setter<'eventShares'> = (rows) => this.setRows('eventShares', rows);
  getTeamShares = () => this.rows('teamShares');
  setTeamShares: Setter<'teamShares'> = (rows) => this.setRows('teamShares', rows);
  getEquipmentShares = () => this.rows('equipmentShares');
  setEquipmentShares: Setter<'equipmentShares'> = (rows) => this.setRows('equipmentShares', rows);
  getAthleteConnections = () => this.rows('athleteConnections');
  setAthleteConnections: Setter<'athleteConnections'> = (rows) =>
    this.setRows('athleteConnections', rows);
  getFitnessAggregates = () => this.rows('fitnessAggregates');
  setFitnessAggregates: Setter<'fitnessAggregates'> = (rows) =>
    this.setRows('fitnessAggregates', rows);
  getSessionLibrary = () => this.list<LibrarySession>(STORAGE_KEYS.SESSION_LIBRARY);
  setSessionLibrary = (rows: readonly LibrarySession[]) =>
    this.setValue(STORAGE_KEYS.SESSION_LIBRARY, rows);
  getSessionLibraryDeletes = () => this.list<string>(STORAGE_KEYS.SESSION_LIBRARY_DELETES);
  setSessionLibraryDeletes = (ids: readonly string[]) =>
    this.setValue(STORAGE_KEYS.SESSION_LIBRARY_DELETES, ids);

  getDiaryTemplates = () => this.rows('diaryTemplates');
  setDiaryTemplates: Setter<'diaryTemplates'> = (rows) => this.setRows('diaryTemplates', rows);
  upsertDiaryTemplate = (template: DiaryTemplate) =>
    this.change(async (draft) => {
      const templates = await draft.rows('diaryTemplates');
      const isStored = templates.some(({ id }) => id === template.id);
      draft.setRows(
        'diaryTemplates',
        isStored
          ? templates.map((other) => (other.id === template.id ? template : other))
          : [...templates, template],
      );
    });
  removeDiaryTemplate = (id: string) =>
    this.change(async (draft) => {
      const templates = await draft.rows('diaryTemplates');
      draft.setRows(
        'diaryTemplates',
        templates.filter((template) => template.id !== id),
      );
    });
  getDiaryTemplateAssignments = async (athleteId: string) =>
    (await this.list<DiaryTemplateAssignment>(STORAGE_KEYS.DIARY_TEMPLATE_ASSIGNMENTS)).filter(
      (assignment) => assignment.athlete_id === athleteId,
    );
  /** Replaces one athlete's assignments. */
  setDiaryTemplateAssignments = (athleteId: string, rows: readonly DiaryTemplateAssignment[]) =>
    this.editList<DiaryTemplateAssignment>(STORAGE_KEYS.DIARY_TEMPLATE_ASSIGNMENTS, (stored) =>
      deduplicateById([...stored.filter((row) => row.athlete_id !== athleteId), ...rows]),
    );

  // Questions to one list. Whoever has several reads the list once instead.
  getShotsForSession = async (sessionId: string) =>
    (await this.getShots()).filter((shot) => shot.shooting_session_id === sessionId);
  getMaintenanceForEquipment = async (equipmentId: string) =>
    (await this.rows('equipmentMaintenance')).filter((row) => row.equipment_id === equipmentId);
  getTeamsForAthlete = async (athleteId: string) =>
    (await this.rows('athleteTeams'))
      .filter((row) => row.athlete_id === athleteId)
      .map((row) => row.team_id);
  getAthletesForTeam = async (teamId: string) =>
    (await this.rows('athleteTeams'))
      .filter((row) => row.team_id === teamId)
      .map((row) => row.athlete_id);
  getZeroingGroupsForEvent = async (eventId: string) =>
    (await this.rows('zeroingGroups')).filter((row) => row.event_id === eventId).sort(bySortOrder);
  getZeroingCellsForGroup = async (groupId: string) =>
    (await this.rows('zeroingCells')).filter((row) => row.zeroing_group_id === groupId);
  getActivitiesForEntry = async (entryId: string) =>
    (await this.rows('diaryActivities'))
      .filter((row) => row.diary_entry_id === entryId)
      .sort(bySortOrder);
  getAthleteSharesForAthlete = async (athleteId: string) =>
    (await this.rows('athleteShares')).filter((row) => row.athlete_id === athleteId);
  getEventSharesForEvent = async (eventId: string) =>
    (await this.rows('eventShares')).filter((row) => row.event_id === eventId);
  getTeamSharesForTeam = async (teamId: string) =>
    (await this.rows('teamShares')).filter((row) => row.team_id === teamId);
  getEquipmentSharesForEquipment = async (equipmentId: string) =>
    (await this.rows('equipmentShares')).filter((row) => row.equipment_id === equipmentId);

  // Removed shots that the server still has to hear of.
  getDeletedShots = () => this.list<Shot>(STORAGE_KEYS.DELETED_SHOTS);
  getDeletedShotsForSession = async (sessionId: string) =>
    (await this.getDeletedShots()).filter((shot) => shot.shooting_session_id === sessionId);
  clearDeletedShotsForSession = (sessionId: string) =>
    this.editList<Shot>(STORAGE_KEYS.DELETED_SHOTS, (shots) =>
      shots.filter((shot) => shot.shooting_session_id !== sessionId),
    );

  // Values and workouts of the phone's health store that wait for the user's decision.
  getPendingHealthItems = () => this.list<PendingHealthItem>(STORAGE_KEYS.PENDING_HEALTH_ITEMS);
  setPendingHealthItems = (items: readonly PendingHealthItem[]) =>
    this.setValue(STORAGE_KEYS.PENDING_HEALTH_ITEMS, items);
  addPendingHealthItem = (item: PendingHealthItem) =>
    this.addOffer(STORAGE_KEYS.PENDING_HEALTH_ITEMS, item);
  removePendingHealthItem = (id: string) => this.removeOffer(STORAGE_KEYS.PENDING_HEALTH_ITEMS, id);
  clearPendingHealthItems = () => this.setValue(STORAGE_KEYS.PENDING_HEALTH_ITEMS, undefined);
  getPendingWorkouts = () => this.list<PendingWorkout>(STORAGE_KEYS.PENDING_WORKOUTS);
  setPendingWorkouts = (workouts: readonly PendingWorkout[]) =>
    this.setValue(STORAGE_KEYS.PENDING_WORKOUTS, workouts);
  addPendingWorkout = (workout: PendingWorkout) =>
    this.addOffer(STORAGE_KEYS.PENDING_WORKOUTS, workout);
  removePendingWorkout = (id: string) => this.removeOffer(STORAGE_KEYS.PENDING_WORKOUTS, id);
  clearPendingWorkouts = () => this.setValue(STORAGE_KEYS.PENDING_WORKOUTS, undefined);

  getRecentShareEmails = () => this.list<RecentShareEmail>(STORAGE_KEYS.RECENT_SHARE_EMAILS);
  /** Newest first, one entry an address whatever its letter case. */
  addRecentShareEmail = (address: string, name?: string) => {
    const email = address.toLowerCase();
    const entry = { email, name, lastUsed: new Date().toISOString() };
    return this.editList<RecentShareEmail>(STORAGE_KEYS.RECENT_SHARE_EMAILS, (entries) =>
      [entry, ...entries.filter((other) => other.email.toLowerCase() !== email)].slice(
        0,
        MAX_RECENT_SHARE_EMAILS,
      ),
    );
  };

  private async list<Row>(key: string): Promise<Row[]> {
    return [...(await this.value<readonly Row[]>(key, []))];
  }

  private editList<Row>(
    key: string,
    edit: (rows: readonly Row[]) => readonly Row[],
  ): Promise<void> {
    return this.change(async (draft) => draft.set(key, edit(await draft.get<Row[]>(key, []))));
  }

  private addOffer(key: string, offer: { healthSourceId: string }): Promise<void> {
    return this.editList<{ healthSourceId: string }>(key, (offers) =>
      offers.some((other) => other.healthSourceId === offer.healthSourceId)
        ? offers
        : [...offers, offer],
    );
  }

  private removeOffer(key: string, id: string): Promise<void> {
    return this.editList<{ id: string }>(key, (offers) =>
      offers.filter((offer) => offer.id !== id),
    );
  }
}
