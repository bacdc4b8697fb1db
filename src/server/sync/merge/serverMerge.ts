import type { CollectionName, CollectionRow } from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { recordTypes } from '@/data/storage/recordChanges';
import { putRows } from '@/data/storage/storageCore';
import { type DiaryActivity, sanitizeActivityType } from '@/features/diary/model/diaryActivity';
import type { BatchKey } from '../splitIntoBatches';
import {
  collectPlanTombstones,
  completionFromServer,
  isTombstone,
  planFromServer,
  type WireRecord,
} from '../wireForms';
import type { MergeGuard } from './mergeGuard';
import { withUnsentParts } from './mergePlans';
import { isSameRow, mergeRows, type StoredRow } from './mergeRows';

/** The server's lists by name; a missing one has no news. */
export type ServerChanges = { [Key in BatchKey]?: WireRecord[] } & {
  athlete_shares?: WireRecord[];
  event_shares?: WireRecord[];
  team_shares?: WireRecord[];
  equipment_shares?: WireRecord[];
  athlete_connections?: WireRecord[];
  fitness_aggregates?: WireRecord[];
  /** All events that the user sees only through an athlete; others of that kind are gone. */
  derived_event_ids?: string[];
  unshared_diary_entry_ids?: unknown[];
};

const wholeLists = {
  athlete_shares: 'athleteShares',
  event_shares: 'eventShares',
  team_shares: 'teamShares',
  equipment_shares: 'equipmentShares',
  athlete_connections: 'athleteConnections',
} as const;

type Ids = ReadonlySet<string>;

/** One answer of the server on its way into the stored collections. */
export class ServerMerge {
  /** The server has something newer of a record that stayed as it is. */
  hasLeftOut = false;
  readonly revokedAthletes = new Set<string>();

  constructor(
    private readonly draft: Draft,
    private readonly changes: ServerChanges,
    private readonly guard: MergeGuard,
  ) {}

  async run(): Promise<void> {
    const teams = await this.merge('teams', 'teams');
    const equipment = await this.merge('equipment', 'equipment');
    const events = new Set([
      ...(await this.merge('events', 'events')),
      ...(await this.dropRevoked('events', 'events')),
      ...(await this.dropUnlistedEvents()),
    ]);
    await this.merge('event_athletes', 'eventAthletes');
    const groups = await this.merge('zeroing_groups', 'zeroingGroups');
    await this.merge('zeroing_cells', 'zeroingCells');
    const deletedAthletes = await this.merge('athletes', 'athletes');
    for (const id of await this.dropRevoked('athletes', 'athletes')) this.revokedAthletes.add(id);
    const athletes = new Set([...deletedAthletes, ...this.revokedAthletes]);
    const sessions = await this.mergeSessions();
    await this.merge('athlete_equipment', 'athleteEquipment');
    await this.merge('equipment_maintenance', 'equipmentMaintenance');
    await this.merge('athlete_teams', 'athleteTeams');
    await this.replaceWholeLists();
    const entries = await this.merge('diary_entries', 'diaryEntries', withKnownActivityTypes);
    await this.merge('diary_entry_shooting_sessions', 'diaryEntryShootingSessions');
    await this.mergeActivities();
    await this.mergePlans();
    await this.mergeCompletions();
    await this.merge('athlete_availabilities', 'athleteAvailabilities');
    await this.merge('daily_sleeps', 'dailySleeps');
    await this.merge('fitness_metrics', 'fitnessMetrics');
    await this.merge('fitness_aggregates', 'fitnessAggregates');
    await this.merge('female_cycles', 'femaleCycles');
    await this.merge('female_cycle_bbt', 'femaleCycleBbt');

    await this.dropChildrenOfAthletes(athletes, sessions, entries);
    await this.dropChildrenOfEvents(events, groups, sessions);
    await this.drop('athleteEquipment', 'equipment_id', equipment);
    await this.drop('equipmentMaintenance', 'equipment_id', equipment);
    await this.drop('athleteTeams', 'team_id', teams);
    await this.drop('zeroingCells', 'zeroing_group_id', groups);
    await this.drop('shots', 'shooting_session_id', sessions);
    for (const id of this.changes.unshared_diary_entry_ids ?? []) {
      if (typeof id === 'string' && id) entries.add(id);
    }
    await this.drop('diaryEntries', 'id', entries);
    await this.drop('diaryEntryShootingSessions', 'diary_entry_id', entries);
    await this.drop('diaryActivities', 'diary_entry_id', entries);
  }

  private async set<Name extends CollectionName>(
    name: Name,
    rows: readonly CollectionRow<Name>[],
  ): Promise<void> {
    if (rows !== (await this.draft.rows(name))) putRows(this.draft, name, rows);
  }

  /** Rows with a conflict that the user still has to settle stay out. */
  private received(key: keyof ServerChanges, type: string): WireRecord[] {
    const rows = (this.changes[key] ?? []) as WireRecord[];
    const wanted = rows.filter((row) => !this.guard.isWithheld(type, row.id));
    if (wanted.length < rows.length) this.hasLeftOut = true;
    return wanted;
  }

  /** Gives the ids of the records that the server has deleted. */
  private async merge<Name extends Exclude<CollectionName, 'shots'>>(
    key: keyof ServerChanges,
    name: Name,
    convert: (row: WireRecord) => WireRecord = (row) => row,
  ): Promise<Set<string>> {
    const type = (recordTypes as { [Key in CollectionName]?: string })[name] ?? '';
    const received = this.received(key, type);
    if (received.length === 0) return new Set();
    const merged = mergeRows(
      (await this.draft.rows(name)) as readonly StoredRow[],
      received.map(convert),
      (id) => this.guard.isKept(type, id),
    );
    await this.set(name, merged.rows as readonly CollectionRow<Name>[]);
    this.hasLeftOut ||= merged.hasLeftOut;
    return new Set(merged.deletedIds);
  }

  private async dropRevoked(key: BatchKey, name: 'events' | 'athletes'): Promise<Ids> {
    const type = recordTypes[name];
    const rows = this.received(key, type).filter((row) => row.share_revoked === true);
    const ids = new Set(rows.map((row) => row.id as string));
    await this.drop(name, 'id', ids);
    return ids;
  }

  private async dropUnlistedEvents(): Promise<Ids> {
    if (!Array.isArray(this.changes.derived_event_ids)) return new Set();
    const listed = new Set(this.changes.derived_event_ids);
    const events = await this.draft.rows('events');
    const unlisted = events.filter((event) => event.is_derived === true && !listed.has(event.id));
    const ids = new Set(unlisted.map(({ id }) => id));
    await this.drop('events', 'id', ids);
    return ids;
  }

  /** Sessions come with all of their shots, which are stored apart. */
  private async mergeSessions(): Promise<Set<string>> {
    const type = 'shooting_session';
    const received = this.received('shooting_sessions', type);
    if (received.length === 0) return new Set();
    const { deletedSessions } = this.guard;
    const isKept = (id: string) => deletedSessions.has(id) || this.guard.isKept(type, id);
    const merged = mergeRows(
      await this.draft.rows('shootingSessions'),
      received.map(({ shots, ...session }) => session),
      isKept,
    );
    await this.set('shootingSessions', merged.rows);
    this.hasLeftOut ||= merged.hasLeftOut;

    const pulled = received.filter((row) => !isTombstone(row) && !isKept(row.id as string));
    await this.replaceShots(pulled);
    return new Set([...merged.deletedIds, ...deletedSessions]);
  }

  private async replaceShots(sessions: readonly WireRecord[]): Promise<void> {
    const pulled = new Set(sessions.map(({ id }) => id));
    const shots = new Map<string, WireRecord>();
    for (const session of sessions) {
      for (const shot of Array.isArray(session.shots) ? session.shots : []) {
        if (shot && !isTombstone(shot)) shots.set(shot.id, { ...shot, is_dirty: false });
      }
    }
    const stored = await this.draft.rows('shots');
    let isChanged = false;
    const kept = stored.flatMap((shot) => {
      const fresh = shots.get(shot.id);
      shots.delete(shot.id);
      if (!fresh && !pulled.has(shot.shooting_session_id)) return shot;
      if (fresh && isSameRow(shot, fresh)) return shot;
      isChanged = true;
      return fresh ? (fresh as unknown as typeof shot) : [];
    });
    if (!isChanged && shots.size === 0) return;
    await this.set('shots', [...kept, ...(shots.values() as Iterable<unknown> as typeof stored)]);
  }

  private async replaceWholeLists(): Promise<void> {
    for (const [key, name] of Object.entries(wholeLists)) {
      const rows = this.changes[key as keyof typeof wholeLists];
      if (!rows) continue;
      const stored = await this.draft.rows(name);
      if (JSON.stringify(stored) !== JSON.stringify(rows)) await this.set(name, rows as never);
    }
  }

  /** An import that another device has made as well is the same activity under another id. */
  private async mergeActivities(): Promise<void> {
    const received = this.received('diary_activities', 'diary_activity');
    if (received.length === 0) return;
    // The deletes come first: an activity may take the place of one that is gone.
    const deleted = received.filter(isTombstone);
    const others = received.filter((row) => !isTombstone(row));
    const gone = new Set(deleted.map(({ id }) => id));
    const entries = await this.draft.rows('diaryEntries');
    const athletes = new Map(entries.map(({ id, athlete_id }) => [id, athlete_id]));
    // One watch can serve several athletes.
    const sourceOf = ({ diary_entry_id, health_source_id }: WireRecord | DiaryActivity) =>
      health_source_id && `${athletes.get(diary_entry_id as string)} ${health_source_id}`;
    const idBySource = new Map<unknown, string>();
    for (const activity of await this.draft.rows('diaryActivities')) {
      const source = sourceOf(activity);
      if (source && !gone.has(activity.id)) idBySource.set(source, activity.id);
    }
    const wanted = others.filter((activity) => {
      const source = sourceOf(activity);
      if (!source) return true;
      const { id } = activity;
      const known = idBySource.get(source);
      if (known !== undefined && known !== id) {
        // The server keeps one of the two, but has not heard of ours yet.
        this.hasLeftOut ||= this.guard.isKept('diary_activity', known);
        return false;
      }
      idBySource.set(source, id as string);
      return true;
    });
    const merged = mergeRows(
      await this.draft.rows('diaryActivities'),
      [...deleted, ...wanted.map(withActivityType)],
      (id) => this.guard.isKept('diary_activity', id),
    );
    await this.set('diaryActivities', merged.rows);
    this.hasLeftOut ||= merged.hasLeftOut;
  }

  private async mergePlans(): Promise<void> {
    const stored = new Map((await this.draft.rows('trainingPlans')).map((plan) => [plan.id, plan]));
    const tombstones = collectPlanTombstones(this.received('training_plans', 'training_plan'));
    await this.merge('training_plans', 'trainingPlans', planFromServer);
    const merged = await this.draft.rows('trainingPlans');
    let isChanged = false;
    const plans = merged.map((plan) => {
      const own = stored.get(plan.id);
      const isWhole = !own || own === plan || this.guard.isSettled('training_plan', plan.id);
      const whole = isWhole ? plan : withUnsentParts(own, plan, tombstones);
      isChanged ||= whole !== plan;
      return whole;
    });
    if (isChanged) await this.set('trainingPlans', plans);
  }

  /** The link to a diary entry that was made here is not lost to an answer that lacks it. */
  private async mergeCompletions(): Promise<void> {
    const rows = await this.draft.rows('planCompletions');
    const stored = new Map(rows.map((completion) => [completion.id, completion]));
    await this.merge('plan_completions', 'planCompletions', completionFromServer);
    const merged = await this.draft.rows('planCompletions');
    let isChanged = false;
    const completions = merged.map((completion) => {
      const own = stored.get(completion.id);
      const { diary_entry_id } = own ?? {};
      if (!own?.is_dirty || !diary_entry_id || completion.diary_entry_id) return completion;
      isChanged = true;
      return { ...completion, diary_entry_id, is_dirty: true };
    });
    if (isChanged) await this.set('planCompletions', completions);
  }

  /** Takes out the rows that name one of the ids, and gives their own ids. */
  private async drop<Name extends CollectionName>(
    name: Name,
    field: keyof CollectionRow<Name>,
    ids: Ids,
  ): Promise<string[]> {
    if (ids.size === 0) return [];
    const dropped: string[] = [];
    const rows = await this.draft.rows(name);
    const left = rows.filter((row) => {
      if (!ids.has(row[field] as string)) return true;
      dropped.push(row.id);
      return false;
    });
    if (dropped.length > 0) await this.set(name, left);
    return dropped;
  }

  private async dropChildrenOfAthletes(
    athletes: Ids,
    sessions: Set<string>,
    entries: Set<string>,
  ): Promise<void> {
    const dropOf = (name: Parameters<typeof this.drop>[0], ids = athletes) =>
      this.drop(name, 'athlete_id' as never, ids);
    for (const id of await dropOf('shootingSessions')) sessions.add(id);
    for (const id of await dropOf('diaryEntries')) entries.add(id);
    await dropOf('eventAthletes');
    await dropOf('athleteEquipment');
    await dropOf('athleteTeams');
    await dropOf('athleteAvailabilities');
    await dropOf('dailySleeps');
    await dropOf('fitnessMetrics');
    await dropOf('femaleCycles', this.revokedAthletes);
    await dropOf('femaleCycleBbt', this.revokedAthletes);
  }

  private async dropChildrenOfEvents(
    events: Ids,
    groups: Set<string>,
    sessions: Set<string>,
  ): Promise<void> {
    if (events.size === 0) return;
    await this.drop('eventAthletes', 'event_id', events);
    for (const id of await this.drop('zeroingGroups', 'event_id', events)) groups.add(id);
    // Sessions that were edited here stay, without the event.
    const stored = await this.draft.rows('shootingSessions');
    const spared = stored.map((session) =>
      events.has(session.event_id ?? '') && this.guard.isKept('shooting_session', session.id)
        ? { ...session, event_id: null }
        : session,
    );
    if (spared.some((session, place) => session !== stored[place])) {
      await this.set('shootingSessions', spared);
    }
    for (const id of await this.drop('shootingSessions', 'event_id', events)) sessions.add(id);
  }
}

const withActivityType = (row: WireRecord): WireRecord => ({
  ...row,
  activity_type: sanitizeActivityType(row.activity_type) ?? 'other',
});

function withKnownActivityTypes(entry: WireRecord): WireRecord {
  return {
    ...entry,
    ...('activity_type' in entry && { activity_type: sanitizeActivityType(entry.activity_type) }),
    ...(Array.isArray(entry.activities) && { activities: entry.activities.map(withActivityType) }),
  };
}
