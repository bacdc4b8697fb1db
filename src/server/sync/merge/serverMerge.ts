import { type RecordKind, recordKinds } from '@/app/shared/recordKinds';
import { rowsBy } from '@/data/rows';
import {
  type CollectionName,
  type CollectionRow,
  isLongCollection,
  type RecordCollection,
  recordCollections,
} from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { putRows } from '@/data/storage/storageCore';
import type { ConsentSettings } from '@/features/account/model/consents';
import type { Athlete } from '@/features/athletes/model/athlete';
import { type DiaryActivity, sanitizeActivityType } from '@/features/diary/model/diaryActivity';
import type { Shot } from '@/features/shooting/model/shot';
import type { BatchKey } from '../splitIntoBatches';
import {
  collectPlanTombstones,
  completionFromServer,
  isTombstone,
  planFromServer,
  type WireRecord,
} from '../wireForms';
import type { MergeGuard } from './mergeGuard';
import { sessionsLostIn, withUnsentParts } from './mergePlans';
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
  /** What is gone, by kind. */
  private readonly gone = new Map<string, Set<string>>();

  constructor(
    private readonly draft: Draft,
    private readonly changes: ServerChanges,
    private readonly guard: MergeGuard,
  ) {}

  /** Parents come first, so that whatever hung on one that is gone can go as well. */
  async run(): Promise<void> {
    for (const name of recordCollections) {
      const { type, parents }: RecordKind = recordKinds[name];
      const gone = await this.mergeKind(name);
      this.gone.set(type, gone);
      for (const parent of parents) {
        const ids = this.gone.get(parent.type);
        if (!ids || parent.isOutlived) continue;
        for (const id of await this.drop(name, parent.field as never, ids)) {
          gone.add(id);
          // The server could only refuse it. What was trained stands in the diary.
          if (parent.type === 'planned_session') this.draft.unqueue({ type, id });
        }
      }
    }
    await this.drop('shots', 'shooting_session_id', this.gone.get('shooting_session')!);
    await this.merge('fitness_aggregates', 'fitnessAggregates');
    await this.replaceWholeLists();
  }

  /** Gives the ids of the records that are gone. */
  private async mergeKind(name: RecordCollection): Promise<Set<string>> {
    switch (name) {
      case 'events':
        return this.mergeEvents();
      case 'athletes':
        return this.mergeAthletes();
      case 'shootingSessions':
        return this.mergeSessions();
      case 'diaryEntries':
        return this.mergeEntries();
      case 'diaryActivities':
        return this.mergeActivities();
      case 'trainingPlans':
        return this.mergePlans();
      case 'planCompletions':
        return this.mergeCompletions();
      default:
        return this.merge(recordKinds[name].list, name);
    }
  }

  private async set<Name extends CollectionName>(
    name: Name,
    rows: readonly CollectionRow<Name>[],
  ): Promise<void> {
    if (rows === (await this.draft.rows(name))) return;
    // To look through tens of thousands for repeated ids takes longer than the merge, which leaves none.
    if (isLongCollection(name)) this.draft.setRows(name, rows);
    else putRows(this.draft, name, rows);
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
    const type = name in recordKinds ? recordKinds[name as RecordCollection].type : '';
    const received = this.received(key, type);
    if (received.length === 0) return new Set();
    const merged = mergeRows(
      (await this.draft.rows(name)) as readonly StoredRow[],
      received.map(convert),
      (id) => this.guard.isKept(type, id),
      this.guard.keepsNewer,
    );
    await this.set(name, merged.rows as readonly CollectionRow<Name>[]);
    this.hasLeftOut ||= merged.hasLeftOut;
    return new Set(merged.deletedIds);
  }

  private async mergeAthletes(): Promise<Set<string>> {
    const before = await this.draft.rows('athletes');
    const deleted = await this.merge('athletes', 'athletes');
    await this.keepWeights(before);
    for (const id of await this.dropRevoked('athletes')) this.revokedAthletes.add(id);
    return new Set([...deleted, ...this.revokedAthletes]);
  }

  /** Without the user's consent the server takes no weight: what was typed stays here. */
  private async keepWeights(before: readonly Athlete[]): Promise<void> {
    const settings = await this.draft.get<ConsentSettings | null>(
      STORAGE_KEYS.CONSENT_SETTINGS,
      null,
    );
    if (!settings || settings.consents.health_data?.granted) return;
    const typed = new Map(before.flatMap(({ id, weight }) => (weight ? [[id, weight]] : [])));
    const merged = await this.draft.rows('athletes');
    const isLost = ({ id, weight, shared_permission }: Athlete) =>
      !weight && shared_permission !== 'view' && typed.has(id);
    if (!merged.some(isLost)) return;
    const kept = merged.map((row) => (isLost(row) ? { ...row, weight: typed.get(row.id) } : row));
    await this.set('athletes', kept);
  }

  private async mergeEvents(): Promise<Set<string>> {
    const deleted = await this.merge('events', 'events');
    const revoked = await this.dropRevoked('events');
    return new Set([...deleted, ...revoked, ...(await this.dropUnlistedEvents())]);
  }

  private async dropRevoked(name: 'events' | 'athletes'): Promise<Ids> {
    const rows = this.received(name, recordKinds[name].type);
    const revoked = rows.filter((row) => row.share_revoked === true);
    const ids = new Set(revoked.map((row) => row.id as string));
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

  /** Without those that the user may no longer see. */
  private async mergeEntries(): Promise<Set<string>> {
    const gone = await this.merge('diary_entries', 'diaryEntries', withKnownActivityTypes);
    for (const id of this.changes.unshared_diary_entry_ids ?? []) {
      if (typeof id === 'string' && id) gone.add(id);
    }
    await this.drop('diaryEntries', 'id', gone);
    return gone;
  }

  /** Sessions come with all of their shots, which are stored apart. */
  private async mergeSessions(): Promise<Set<string>> {
    const type = 'shooting_session';
    const { deletedSessions } = this.guard;
    const received = this.received('shooting_sessions', type);
    if (received.length === 0) return new Set(await this.dropSessionsOfEvents());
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
    const dropped = await this.dropSessionsOfEvents();
    return new Set([...merged.deletedIds, ...deletedSessions, ...dropped]);
  }

  /** But for those that were edited here: they stay, without the event. */
  private async dropSessionsOfEvents(): Promise<string[]> {
    const events = this.gone.get('event')!;
    if (events.size === 0) return [];
    const stored = await this.draft.rows('shootingSessions');
    const spared = stored.map((session) =>
      events.has(session.event_id ?? '') && this.guard.isKept('shooting_session', session.id)
        ? { ...session, event_id: null }
        : session,
    );
    if (spared.some((session, place) => session !== stored[place])) {
      await this.set('shootingSessions', spared);
    }
    return this.drop('shootingSessions', 'event_id', events);
  }

  private async replaceShots(sessions: readonly WireRecord[]): Promise<void> {
    const stored = await this.draft.rows('shots');
    // Mostly they are the device's own: no need to look at all others.
    if (sessions.every((session) => hasSameShots(stored, session))) return;
    const pulled = new Set(sessions.map(({ id }) => id));
    const shots = new Map<string, WireRecord>();
    for (const session of sessions) {
      for (const shot of Array.isArray(session.shots) ? session.shots : []) {
        if (shot && !isTombstone(shot)) shots.set(shot.id, { ...shot, is_dirty: false });
      }
    }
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
  private async mergeActivities(): Promise<Set<string>> {
    const received = this.received('diary_activities', 'diary_activity');
    if (received.length === 0) return new Set();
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
    const imported = new Set<unknown>();
    for (const activity of await this.draft.rows('diaryActivities')) {
      const source = sourceOf(activity);
      if (!source || gone.has(activity.id)) continue;
      idBySource.set(source, activity.id);
      imported.add(activity.id);
    }
    const wanted = others.filter((activity) => {
      const source = sourceOf(activity);
      const { id } = activity;
      // Of two that are both here, one may be the device's alone, refused by the server.
      if (!source || imported.has(id)) return true;
      const known = idBySource.get(source);
      if (known !== undefined && known !== id) {
        // The server keeps one of the two, but has not heard of ours yet.
        if (this.guard.isKept('diary_activity', known)) {
          this.hasLeftOut = true;
          return false;
        }
        // It has refused ours, or deleted it.
        deleted.push({ id: known, deleted_at: activity.synced_at ?? '' });
      }
      idBySource.set(source, id as string);
      return true;
    });
    const merged = mergeRows(
      await this.draft.rows('diaryActivities'),
      [...deleted, ...wanted.map(withActivityType)],
      (id) => this.guard.isKept('diary_activity', id),
      this.guard.keepsNewer,
    );
    await this.set('diaryActivities', merged.rows);
    this.hasLeftOut ||= merged.hasLeftOut;
    return new Set(merged.deletedIds);
  }

  /** Completions hang on the sessions inside a plan. */
  private async mergePlans(): Promise<Set<string>> {
    const stored = new Map((await this.draft.rows('trainingPlans')).map((plan) => [plan.id, plan]));
    const tombstones = collectPlanTombstones(this.received('training_plans', 'training_plan'));
    const gone = await this.merge('training_plans', 'trainingPlans', planFromServer);
    const ofAthletes = await this.drop('trainingPlans', 'athlete_id', this.gone.get('athlete')!);
    for (const id of ofAthletes) gone.add(id);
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
    this.gone.set('planned_session', sessionsLostIn([...stored.values()], plans));
    return gone;
  }

  /** The link to a diary entry that was made here is not lost to an answer that lacks it. */
  private async mergeCompletions(): Promise<Set<string>> {
    const rows = await this.draft.rows('planCompletions');
    const stored = new Map(rows.map((completion) => [completion.id, completion]));
    const gone = await this.merge('plan_completions', 'planCompletions', completionFromServer);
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
    return gone;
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
}

function hasSameShots(stored: readonly Shot[], { id, shots }: WireRecord): boolean {
  const own = rowsBy(stored, 'shooting_session_id', id as string);
  const received = Array.isArray(shots) ? shots.filter((shot) => shot && !isTombstone(shot)) : [];
  return (
    own.length === received.length &&
    received.every((shot) => {
      const old = own.find((each) => each.id === shot.id);
      return old && isSameRow(old, { ...shot, is_dirty: false });
    })
  );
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
